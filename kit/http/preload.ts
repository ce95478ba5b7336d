import { isInHost } from '../host/env'
import { nameOf } from './preloaded'

/** In the host alone nobody knows the site's address yet. There the app's code comes from the phone itself. */
const canAsk = !isInHost()
if (canAsk) window.early = {}

/**
 * For an app's `early.ts`: asks the page's own server what the first screen will ask. The call that does
 * so in the same words gets the answer.
 *
 * @param then gets the answer, to ask on by what stands in it
 * @param form makes it a POST
 */
export function askEarly<Answer>(
  address: string,
  then?: (answer: Answer) => void,
  form?: string,
): void {
  if (!canAsk) return
  const method = form ? 'POST' : 'GET'
  const request = new XMLHttpRequest()
  window.early![nameOf(method, address, form)] = { request, since: Date.now() }
  request.open(method, address)
  request.setRequestHeader('x-requested-with', 'XMLHttpRequest')
  if (form) request.setRequestHeader('content-type', 'application/x-www-form-urlencoded')
  request.addEventListener('load', () => {
    try {
      then?.(JSON.parse(request.responseText))
    } catch {
      // the app does as well without
    }
  })
  request.send(form)
}

/** The time, as calls for published files tell it: within ten seconds caches have one answer for all. */
export const mark = Math.floor(Date.now() / 1e4) * 1e4

/** Whether the address opens the app's first page, by its route or by none. */
export const opensWith = (route: string) =>
  ['', route].includes(location.hash.replace(/^#|\/?(\?.*)?$/g, ''))
