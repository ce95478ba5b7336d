/*
 * If the app opens with its index page, requests both lists early, with one timestamp.
 */
import { askEarly, opensWith } from 'kit/http/preload'

if (opensWith('/pages/broadcast/pages/index/index')) {
  const query = `type=2&currentTimeMillis=${Date.now()}`
  askEarly(`/rftapi/api/rft/getLiveList?${query}`)
  askEarly(`/rftapi/api/rft/getCategoryChoiceProgramList?${query}`)
}
