import { ref, shallowRef, watch } from 'vue'
import type { ResultPair } from 'kit/http'
import type { Answer } from '#api/answer'
import { useUserStore } from '#stores/user'

/** What the content system says of a content that it doesn't have. */
const GONE = '404'

/**
 * The content that a page shows, asked for at once. `load` asks again: what is shown stays until
 * then, and only the last answer counts.
 */
export function useDetail<Detail extends { id: string }>(
  ask: () => Promise<ResultPair<Detail & Partial<Answer>>>,
) {
  const detail = shallowRef<Detail>()
  const state = ref<'loading' | 'ready' | 'empty' | 'failed'>('loading')
  let turn = 0

  async function load() {
    const asked = ++turn
    if (!detail.value) state.value = 'loading'
    const [answer] = await ask()
    if (asked !== turn) return
    if (answer?.id) detail.value = answer
    if (detail.value) state.value = 'ready'
    else state.value = answer?.status === GONE ? 'empty' : 'failed'
  }
  load()
  // It also says what the reader did with the content, and that changes with a login.
  watch(() => useUserStore().userInfo?.id, load)

  return { detail, state, load }
}
