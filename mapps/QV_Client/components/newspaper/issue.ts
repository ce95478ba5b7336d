import { ref, shallowRef, watch, type Ref } from 'vue'
import type { PaperIssue } from '#api/newspaper'
import { useNewspaperStore } from '#stores/newspaper'

/** The issue that a paper published on a day. */
export function useIssue(code: string, date: Ref<string>) {
  const { getPeriodInfo } = useNewspaperStore()
  const issue = shallowRef<PaperIssue>()
  const state = ref<'loading' | 'ready' | 'empty' | 'failed'>('loading')

  async function load() {
    const asked = date.value
    state.value = 'loading'
    const [answer] = await getPeriodInfo(code, asked)
    if (asked !== date.value) return // another day was chosen meanwhile
    const isThere = !!answer?.editionList?.length
    // A day without an issue is a success without pages, or a "404".
    const isNone = answer && ['200', '404'].includes(String(answer.status))
    state.value = isThere ? 'ready' : isNone ? 'empty' : 'failed'
    if (isThere) issue.value = answer
  }
  watch(date, load, { immediate: true })

  return { issue, state, load }
}
