import { reportErrors, type ResultPair } from './index'

type Ask = (...given: never[]) => Promise<ResultPair<unknown>>

/**
 * A call that may set out before the page that needs its answer is there: whoever asks first in the
 * same words gets it.
 */
export function ahead<Call extends Ask>(call: Call) {
  const ask = call as unknown as (...given: unknown[]) => Promise<ResultPair<unknown>>
  const sent = new Map<string, Promise<ResultPair<unknown>>>()

  function send(...given: Parameters<Call>) {
    sent.set(JSON.stringify(given), ask(...given))
  }
  function take(...given: unknown[]) {
    const words = JSON.stringify(given)
    const early = sent.get(words)
    if (!early) return ask(...given)
    sent.delete(words)
    return reportErrors(early)
  }
  return { send, take: take as unknown as Call }
}
