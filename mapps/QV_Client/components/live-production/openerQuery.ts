import { ref, watch } from 'vue'
import { usePageQuery } from 'kit/pages'
import { user } from 'kit/user'

/**
 * What the page was opened with, for whoever opened it: it names a live of theirs. The next reader on
 * the phone gets nothing of it.
 */
export function useOpenerQuery() {
  const query = usePageQuery()
  const opener = ref(user.value.id)
  function follow(id?: string) {
    opener.value ||= id
  }
  watch(() => user.value.id, follow, { flush: 'sync' })
  return (name: string) => (user.value.id === opener.value ? query(name) : '')
}
