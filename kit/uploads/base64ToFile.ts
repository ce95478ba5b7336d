/**
 * Converts a data URL or plain Base64 to a `Blob`.
 *
 * @param type MIME type for plain Base64. A data URL contains its own.
 */
export function base64ToFile(data: string, type = ''): Blob {
  const [, mimeType = type, base64 = ''] = /^(?:data:([^;,]*)[^,]*,)?([^]*)$/.exec(data)!
  const bytes = Uint8Array.from(atob(base64), (char) => char.charCodeAt(0))
  return new Blob([bytes], { type: mimeType })
}
