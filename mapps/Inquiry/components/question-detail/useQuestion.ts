import { computed, shallowRef } from 'vue'
import { useDetail } from 'kit/detail'
import { isInHost } from 'kit/env'
import { on } from 'kit/events'
import { openedQuestion } from '#ahead'
import type { InquiryQuestion } from '#api/questions'

/** The question that a page is about. */
export function useQuestion(id: string) {
  const { data, state, load, reload, absence } = useDetail(
    () => openedQuestion.take(id),
    '问题不存在或已删除',
  )
  on('appraisal', load)
  on('userChange', reload) // what waits for review is shown to its asker alone

  /** The private one that a reader outside the host may see; each time that it is loaded they prove it. */
  const admitted = shallowRef<InquiryQuestion>()
  const isHeld = computed(
    () => !!data.value && !data.value.isPublic && !isInHost() && data.value !== admitted.value,
  )
  const admit = () => (admitted.value = data.value)

  return { question: data, state, load, absence, isHeld, admit }
}
