/** The MP3 file consists of frames with 1152 samples each. */
const FRAMES_PER_SECOND = 44_100 / 1152
const FRAME_BYTES = 104

/** Creates an MP3 file with silence. Returns it in Base64. */
export function createSilentRecording(seconds: number) {
  const bytes = new Uint8Array(Math.ceil(seconds * FRAMES_PER_SECOND) * FRAME_BYTES)
  for (let offset = 0; offset < bytes.length; offset += FRAME_BYTES) {
    bytes.set([0xff, 0xfb, 0x10, 0xc4], offset)
  }
  return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))
}
