import { ref } from 'vue'
import type { ResultPair } from '../http'
import { useLoad } from '../loading/useLoad'
import { recordOf, type Answer } from './responses'

/**
 * What a page is about. Where the server has none to show, `absence` is what it says of that.
 *
 * @param missing said when it gives no reason
 */
export function useDetail<Thing extends object>(
  ask: () => Promise<ResultPair<Answer<Thing>>>,
  missing: string,
) {
  const absence = ref('')
  const loading = useLoad(async () => {
    const asked = ask()
    const [, error] = await asked
    absence.value = error?.msg || missing
    return error?.msg ? null : recordOf(asked)
  })

  /** Asks for another reader, who may not see what stands there: it goes at once. */
  function renew() {
    loading.data.value = undefined
    return loading.reload()
  }

  return { ...loading, renew, absence }
}
