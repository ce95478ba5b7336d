import { isInHost } from './env'
import { isWebUrl, openLink } from './links'
import { operations } from './operations'

/**
 * Opens a web page or a file outside the app. Browsers show it in a new window. In the host app, the host has
 * to open it, because its web view may not open new windows.
 */
export function openOutsideApp(url = '') {
  if (!isInHost()) openLink(url)
  else if (isWebUrl(url)) operations.openOutWindow({ url })
}
