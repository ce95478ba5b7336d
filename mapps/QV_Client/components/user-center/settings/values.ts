/** What the host takes for a setting that is switched, or asked about. */
export const ASK = 0
export const ON = 1
export const OFF = 2
