/** Phones with WeChat leave out what the data is, break its lines and misspell its type. */
export function mendImageData(data: string) {
  const whole = data.startsWith('data:image') ? data : `data:image/jpeg;base64,${data}`
  return whole.replace(/[\r\n]/g, '').replace('data:image/jgp', 'data:image/jpeg')
}
