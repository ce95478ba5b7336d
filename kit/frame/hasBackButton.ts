import { isInHost } from '../host/env'
import { usePageQuery } from '../pages'

/**
 * Whether a start page needs a back button of its own. Only in the host app, and if the link says so
 * with `showBack=1`; without that parameter, if the window has no native title bar (`hideTopView=1`).
 * Call it in `setup`.
 */
export function hasBackButton() {
  const query = usePageQuery()
  return isInHost() && (query('showBack') || query('hideTopView')) === '1'
}
