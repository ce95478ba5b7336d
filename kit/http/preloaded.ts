declare global {
  interface Window {
    /** What the document asked before the app's code was here, by its words. */
    early?: Record<string, Early | undefined>
  }
}

interface Early {
  request: XMLHttpRequest
  /** When it was sent. */
  since: number
}

/** Milliseconds after which an answer is old: the window may have been hidden since. */
const OLD = 20_000

/** Fields that only tell when something is asked. */
const TIMES = /[?& ](_?t|_tamp|liveTemp|currentTimeMillis)=\d{13}\b/g

/** What is asked, whenever that is. */
export const nameOf = (method: string, address: string, content: unknown = '') =>
  `${method} ${address} ${content}`.replace(TIMES, '')

/** The request in these words that is under way or answered just now, else a new one. */
export function requestFor(...words: Parameters<typeof nameOf>) {
  const name = window.early && nameOf(...words)
  const early = name && window.early![name]
  if (!early) return new XMLHttpRequest()
  window.early![name] = undefined
  const { request, since } = early
  const isUseless = request.readyState === 4 && (!request.status || Date.now() - since > OLD)
  return isUseless ? new XMLHttpRequest() : request
}
