import { isInHost } from '../host/env'
import { usePageQuery } from '../pages'

/**
 * Whether a start page shows a way back of its own. Whoever opens it may say so. Else it does in a window
 * without a title bar, which nobody could leave; as a tab of the host it has nowhere to go back to.
 */
export function hasBackButton() {
  const query = usePageQuery()
  return isInHost() && (query('showBack') || query('hideTopView')) === '1'
}
