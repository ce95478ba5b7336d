/*
 * Sends the home page's two list requests early, but only when the app starts on that page.
 */
import { sendEarlyRequest, isStartRoute } from 'kit/http/sendEarlyRequest'

if (isStartRoute('/pages/broadcast/pages/index/index')) {
  const query = `type=2&currentTimeMillis=${Date.now()}`
  sendEarlyRequest(`/rftapi/api/rft/getLiveList?${query}`)
  sendEarlyRequest(`/rftapi/api/rft/getCategoryChoiceProgramList?${query}`)
}
