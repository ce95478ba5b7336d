/** The screen that pages have on most phones. */
export const SCREEN = { width: 375, height: 812 }

/** Height of the keys below it. */
export const KEYS = 48

/** The browser window in which the phone has such a screen. */
export const windowFor = ({ width, height } = SCREEN) => ({ width, height: height + KEYS })
