import { reactive, ref } from 'vue'
import { useFarewell } from 'kit/frame/useFarewell'
import { useLeaving } from 'kit/frame/useLeaving'
import { requireUser } from 'kit/user'
import { getMyAdviceList, postAdvice, type NewAdvice } from '#api/advice'
import type { Choice } from '#dictionary'
import { tellFailure } from 'kit/failures'
import { useRequired } from 'kit/required'
import { createSender } from '#sender'

/** What is said at each field that must not stay empty. */
const REQUIRED = {
  title: '请输入标题',
  content: '请输入建言内容',
  regionalClassify: '请选择县市',
  involveFields: '请选择领域',
  activity: '请选择议题',
}

/**
 * An advice that somebody writes. It is sent once: no tap counts from the first one until that has
 * failed.
 *
 * @param activity the topic from whose page it is written
 */
export function useWriting(activity?: Choice) {
  const form = reactive({
    title: '',
    content: '',
    regionalClassify: undefined as Choice | undefined,
    involveFields: undefined as Choice | undefined,
    activity,
  })

  const required = useRequired(form, REQUIRED)

  const state = ref<'writing' | 'sending' | 'published'>('writing')
  const isWritten = () =>
    !!(form.title || form.content || form.regionalClassify || form.involveFields) ||
    form.activity?.id !== activity?.id
  const goBack = useLeaving(() => state.value !== 'published' && isWritten())
  const leaveWith = useFarewell()
  const send = createSender({ save: postAdvice, listOwn: getMyAdviceList })

  const toAdvice = (): NewAdvice => ({
    title: form.title.trim(),
    content: form.content.trim(),
    involveFields: form.involveFields!.id,
    activityId: form.activity!.id,
    regionalClassify: form.regionalClassify!.id,
  })

  /** Tells whether the server has it. */
  async function sendOnce() {
    if (!(await requireUser())) return false
    const error = await send(toAdvice())
    if (error) tellFailure(error)
    return !error
  }

  async function publish() {
    if (state.value !== 'writing') return
    state.value = 'sending'
    if (!(await sendOnce())) return void (state.value = 'writing')
    state.value = 'published'
    leaveWith('发布成功！')
  }

  return { form, ...required, state, publish, goBack }
}
