import { computed, shallowRef } from 'vue'
import { useRecord } from 'kit/api/useRecord'
import { isInHost } from 'kit/host/env'
import { fetchUser, isUserKnown } from 'kit/user'
import { onAppEvent } from 'kit/utils/appEvents'
import { openedQuestion } from '#ahead'
import type { InquiryQuestion } from '#api/questions'
import { isHushed, isPublic } from '#components/question/privacy'
import { questionCard } from './sharing'

/** The question that a page is about, for who may read it. */
export function useQuestion(id: string) {
  const { data, state, refresh, reloadForNewUser, emptyText } = useRecord(
    () => openedQuestion.fetch(id),
    '问题不存在或已删除',
  )

  /** The private one that somebody else may see; each time that it is loaded they prove it. */
  const admitted = shallowRef<InquiryQuestion>()
  function admit() {
    admitted.value = data.value
  }

  /** The page tells what lists do; whoever follows a shared link sees only what surely is public. */
  const isReadable = (found: InquiryQuestion) =>
    found === admitted.value || (isInHost() ? !isHushed(found) : isPublic(found))
  const question = computed(() => (data.value && isReadable(data.value) ? data.value : undefined))

  onAppEvent('appraisal', refresh)
  onAppEvent('userChange', () => {
    admitted.value = undefined
    // What waits for review is shown to its asker alone; whoever reads another one goes on.
    return question.value?.reviewStatus === 1 ? refresh() : reloadForNewUser()
  })

  /** The host may still name its asker. */
  const isUnsure = computed(
    () => !!data.value && !question.value && isInHost() && !isUserKnown.value,
  )
  const isHeld = computed(() => !!data.value && !question.value && !isUnsure.value)

  function retry() {
    fetchUser().catch(() => {})
    return refresh()
  }

  return {
    question,
    absence: emptyText,
    isHeld,
    admit,
    retry,
    state: computed(() => (isUnsure.value ? 'loading' : state.value)),
    card: computed(() => data.value && questionCard(data.value)),
  }
}
