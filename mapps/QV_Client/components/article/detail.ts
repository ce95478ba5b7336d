import { watch } from 'vue'
import type { ResultPair } from 'kit/http'
import { useLoad } from 'kit/load'
import { user } from 'kit/user'
import type { Answer } from '#api/answer'

/** What servers say of a content, or an account, that they don't have. */
export const GONE = '404'

/** The content that a page shows. */
export function useDetail<Detail extends object>(
  ask: () => Promise<ResultPair<Detail & Partial<Answer>>>,
) {
  const { data: detail, ...loading } = useLoad<Detail>(async () => {
    const [answer] = await ask()
    if (answer?.status === GONE) return null
    return answer && 'title' in answer ? answer : undefined
  })
  // It also says what the reader did with the content, and that changes with a login.
  watch(() => user.value.id, loading.load)
  return { detail, ...loading }
}
