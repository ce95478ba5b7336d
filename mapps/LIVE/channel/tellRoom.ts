import { waitBriefly } from 'kit/host'
import { isOutcomeUnknown, type ResultPair } from 'kit/http'
import { toastError, defaultErrorMessage } from 'kit/http/errorMessages'
import { deliver, type DeliveryResult } from 'kit/submission/deliver'
import { listenFor, type LiveMessage } from './messages'

interface Deed<Told> {
  /**
   * Tells it from all else that is done here, such as a comment's writer and words. Left out where doing
   * it twice is no harm.
   */
  name?: string
  send: () => Promise<ResultPair<Told>>
  /** Knows the message by which everybody in the room hears of it. */
  isIt: (message: LiveMessage) => boolean
  /** Whether this settles only then: nobody should do it again meanwhile. */
  awaitsWord?: boolean
}

/** They go on listening while nobody knows what became of a deed. */
const listeners = new Map<unknown, ReturnType<typeof listenFor>>()

/** Milliseconds after which whoever does the same means to do it again. */
const MEMORY = 5 * 60_000

/**
 * Does something of which the whole room hears by its channel. When the server's answer is lost, that
 * tells that it was done.
 */
export async function tellRoom<Told>({ name, send, isIt, awaitsWord }: Deed<Told>) {
  const key = name ?? Symbol('deed')
  const listener = listeners.get(key) ?? listenFor(isIt)
  listeners.set(key, listener)
  const { isTold, stop } = listener
  const arrived = isTold.then((): DeliveryResult<Told> => [{}, undefined])

  let isSent = false
  const [told, error] = (await deliver<Partial<Told>>(key, {
    send() {
      isSent = true
      return Promise.race([send(), arrived])
    },
    // Before another try there has been time enough for the word to come.
    wasReceived: async () =>
      !!(await (isSent ? waitBriefly(isTold) : Promise.race([isTold, false]))),
  }))!
  if (told && awaitsWord) await waitBriefly(isTold)

  function forget() {
    stop()
    if (listeners.get(key) === listener) listeners.delete(key)
  }
  if (name && isOutcomeUnknown(error)) setTimeout(forget, MEMORY)
  else forget()
  return [told, error] as DeliveryResult<Told>
}

/** The same for people who wait for it: says what went wrong, and tells whether it was done. */
export async function act(deed: Deed<unknown>) {
  const [done, error] = await tellRoom(deed)
  if (error) toastError(error, defaultErrorMessage(error))
  return !!done
}
