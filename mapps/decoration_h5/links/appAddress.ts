/** Where this window's pages lie, up to their route: others open in windows of their own. */
export const appAddress = () => `${location.href.split('#')[0]}#`
