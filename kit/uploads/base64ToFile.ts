/** The bytes of a data address; of plain Base64, too, which doesn't tell its type. */
export function base64ToFile(data: string, type = ''): Blob {
  const [, named = type, base64 = ''] = /^(?:data:([^;,]*)[^,]*,)?([^]*)$/.exec(data)!
  const bytes = Uint8Array.from(atob(base64), (char) => char.charCodeAt(0))
  return new Blob([bytes], { type: named })
}
