import { reportErrors, type ResultPair } from './index'

type RequestFunction = (...parameters: never[]) => Promise<ResultPair<unknown>>

/**
 * Lets a request be sent before the page that needs its response has loaded.
 *
 * @returns `prefetch` sends the request. `fetch` returns the prefetched response if the parameters are the
 * same, but only once; otherwise it sends the request.
 *
 * @example
 * export const latestPosts = withPrefetch(getPosts)
 * latestPosts.prefetch({ pageNum: 1 }) // at the start of the app
 * const [response] = await latestPosts.fetch({ pageNum: 1 }) // in the page
 */
export function withPrefetch<Send extends RequestFunction>(sendRequest: Send) {
  const send = sendRequest as unknown as (...parameters: unknown[]) => Promise<ResultPair<unknown>>
  const prefetched = new Map<string, Promise<ResultPair<unknown>>>()

  function prefetch(...parameters: Parameters<Send>) {
    prefetched.set(JSON.stringify(parameters), send(...parameters))
  }

  function takeOrSend(...parameters: unknown[]) {
    const key = JSON.stringify(parameters)
    const response = prefetched.get(key)
    if (!response) return send(...parameters)
    prefetched.delete(key)
    return reportErrors(response)
  }

  return { prefetch, fetch: takeOrSend as unknown as Send }
}
