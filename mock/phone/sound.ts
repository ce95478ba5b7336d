/** A second of silence as MP3 takes so many pieces. */
const PIECES_A_SECOND = 44_100 / 1152
const PIECE = 104

/** What the phone has recorded in so many seconds: silence, as Base64 text of an MP3 file. */
export function recordSilence(seconds: number) {
  const bytes = new Uint8Array(Math.ceil(seconds * PIECES_A_SECOND) * PIECE)
  for (let at = 0; at < bytes.length; at += PIECE) bytes.set([0xff, 0xfb, 0x10, 0xc4], at)
  return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))
}
