/** Size of the mock phone's screen, without the keys below it. */
export const SCREEN_SIZE = { width: 375, height: 812 }

export const KEYS_HEIGHT = 48

/** Returns the size that the browser window must have, so that the phone's screen has the given size. */
export const viewportFor = ({ width, height } = SCREEN_SIZE) => ({
  width,
  height: height + KEYS_HEIGHT,
})
