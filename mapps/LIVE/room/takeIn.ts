import { watch } from 'vue'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'

/**
 * Loads data for which the room shows no retry button, and passes it to `take`. After an error, it loads again in
 * the background: viewers stay for hours, and the network may fail for a while.
 *
 * @param ask returns `undefined` if the request failed
 */
export function takeIn<Data>(ask: () => Promise<Data | undefined>, take: (data: Data) => void) {
  const { data } = retryInBackground(useLoad(ask))
  watch(data, (loaded) => take(loaded as Data), { flush: 'sync' })
}
