import { isInHost } from '../host/env'
import { usePageQuery } from '../pages'

/**
 * Returns whether a start page, or a page that was opened with a shared link, needs a back button of its own.
 * In browsers, it never does. In the host app, the query parameter `showBack=1` adds the button. If `showBack`
 * is missing, `hideTopView=1` also adds it, because the window then has no native title bar. Call this function
 * in `setup`.
 */
export function hasBackButton() {
  const query = usePageQuery()
  return isInHost() && (query('showBack') || query('hideTopView')) === '1'
}
