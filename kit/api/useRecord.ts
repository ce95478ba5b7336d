import { ref } from 'vue'
import type { ResultPair } from '../http'
import { useLoad } from '../loading/useLoad'
import { recordOf, type ApiResponse } from './responses'

/**
 * Loads the record that a page is about, such as a post. If the server rejects the request with a message,
 * e.g. that the post was deleted, the state is `empty` and `emptyText` is that message.
 *
 * @param defaultEmptyText used as `emptyText` if the server sends no message
 *
 * @example
 * const { data: post, state, refresh, emptyText } = useRecord(() => getPost(id), '帖子不存在')
 * // <LoadState :state :empty-text="emptyText" @retry="refresh">…</LoadState>
 */
export function useRecord<Data extends object>(
  fetchRecord: () => Promise<ResultPair<ApiResponse<Data>>>,
  defaultEmptyText: string,
) {
  const emptyText = ref('')
  const { data, state, refresh, reload } = useLoad(async () => {
    const request = fetchRecord()
    const [, error] = await request
    emptyText.value = error?.msg || defaultEmptyText
    return error?.msg ? null : recordOf(request)
  })

  function reloadForNewUser() {
    data.value = undefined
    return reload()
  }

  return {
    /** The loaded record. Valid only while `state` is `ready`. */
    data,
    state,
    /** Loads the record again. The old one stays visible, also if this fails. */
    refresh,
    /** Loads another record, after a parameter has changed. */
    reload,
    /**
     * Loads the record again after a login or logout. Clears the record first, because the new user may not
     * be allowed to see it.
     */
    reloadForNewUser,
    /** Message to show while the state is `empty`. */
    emptyText,
  }
}
