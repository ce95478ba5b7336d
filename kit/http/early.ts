declare global {
  interface Window {
    /** What the document asked before the app's code was here, by its words. */
    early?: Record<string, XMLHttpRequest | undefined>
  }
}

/** What is asked, but for the time at which. */
export const nameOf = (address: string, content = '') =>
  `${address} ${content}`.replace(/\b\d{13}\b/g, '')

/** The request in these words that is under way already, or a new one. */
export function requestFor(address: string, content?: unknown) {
  const name = window.early && nameOf(address, typeof content === 'string' ? content : undefined)
  const early = name && window.early![name]
  if (!early) return new XMLHttpRequest()
  window.early![name] = undefined
  return early
}
