/** Size of the mock phone's screen, without the keys below it. */
export const SCREEN_SIZE = { width: 375, height: 812 }

export const KEYS_HEIGHT = 48

/** Returns the size of a browser window in which the phone has this screen size. */
export const viewportFor = ({ width, height } = SCREEN_SIZE) => ({
  width,
  height: height + KEYS_HEIGHT,
})
