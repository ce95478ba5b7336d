import { isInHost } from '../host/env'
import { usePageQuery } from '../pages'

/**
 * Returns whether a start page needs a back button of its own. In browsers, it never does. In the host app,
 * the query parameter `showBack=1` asks for one. Without that parameter, `hideTopView=1` does, because the
 * window then has no native title bar. Call this function in `setup`.
 */
export function hasBackButton() {
  const query = usePageQuery()
  return isInHost() && (query('showBack') || query('hideTopView')) === '1'
}
