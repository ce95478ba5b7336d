import { watch } from 'vue'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import { useUserStore } from '#stores/user'

const removeMarks = <Row extends object>(row: Row): Row => ({ ...row, isPraise: 0, isCollect: 0 })

/**
 * Like `useLoad`, for a record or a list that says what the user has done with it, such as `isPraise`. If
 * another user takes over, removes these marks at once and loads the data again. Meanwhile the rest stays in
 * `data`, even if the request fails. A failed request is repeated in the background.
 */
export function useMarkedData<Data extends object>(
  fetchData: () => Promise<Data | null | undefined>,
) {
  const { data, state, refresh, reload } = retryInBackground(useLoad(fetchData))
  function loadForNewUser() {
    const old = data.value
    if (old) data.value = Array.isArray(old) ? (old.map(removeMarks) as Data) : removeMarks(old)
    reload()
  }
  watch(() => useUserStore().signedUserId, loadForNewUser)
  return { data, state, refresh }
}
