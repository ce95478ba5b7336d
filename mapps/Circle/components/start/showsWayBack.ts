import { isInHost } from 'kit/env'
import { pageDepth, usePageQuery } from 'kit/pages'

/**
 * Whether a start page shows a way back of its own. Whoever opens it may say so. Else it does in a window
 * without a title bar, which nobody could leave; as a tab of the host it has nowhere to go back to.
 */
export function showsWayBack() {
  const query = usePageQuery()
  const isAsked = (query('showBack') || query('hideTopView')) === '1'
  return pageDepth() > 1 || (isInHost() && isAsked)
}
