import { ref } from 'vue'
import type { ResultPair } from '../http'
import { useLoad } from '../loading/useLoad'
import { recordOf, type ApiResponse } from './responses'

/**
 * What a page is about. Where the server has none to show, `emptyText` is what it says of that.
 *
 * @param missing said when it gives no reason
 */
export function useRecord<Thing extends object>(
  ask: () => Promise<ResultPair<ApiResponse<Thing>>>,
  missing: string,
) {
  const emptyText = ref('')
  const loading = useLoad(async () => {
    const asked = ask()
    const [, error] = await asked
    emptyText.value = error?.msg || missing
    return error?.msg ? null : recordOf(asked)
  })

  /** Asks for another reader, who may not see what stands there: it goes at once. */
  function reloadForNewUser() {
    loading.data.value = undefined
    return loading.reload()
  }

  return { ...loading, reloadForNewUser, emptyText }
}
