/** The bytes of a data address; of plain Base64, too, which doesn't tell its type. */
export function base64ToFile(data: string, type = ''): Blob {
  const [, named = type, base64 = ''] = /^(?:data:([^;,]*)[^,]*,)?([^]*)$/.exec(data)!
  const bytes = Uint8Array.from(atob(base64), (char) => char.charCodeAt(0))
  return new Blob([bytes], { type: named })
}

/** Phones with WeChat leave out what the data is, break its lines and misspell its type. */
export function mendImageData(data: string) {
  const whole = data.startsWith('data:image') ? data : `data:image/jpeg;base64,${data}`
  return whole.replace(/[\r\n]/g, '').replace('data:image/jgp', 'data:image/jpeg')
}
