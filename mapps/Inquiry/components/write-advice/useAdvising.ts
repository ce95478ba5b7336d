/*
 * Holds the form of a new advice together with its validation, the guard on leaving and the
 * sending. The choices must be filled before publish runs, as it reads their ids without testing
 * them.
 */
import { reactive } from 'vue'
import { useLeaveGuard } from 'kit/forms/useLeaveGuard'
import { useValidation } from 'kit/forms/useValidation'
import { checkList } from 'kit/submission/deliver'
import { useSubmission } from 'kit/submission/useSubmission'
import { getMyAdviceList, postAdvice, type NewAdvice } from '#api/advice'
import type { Choice } from '#dictionary'

/**
 * An advice that somebody writes.
 *
 * @param activity the topic from whose page it is written
 */
export function useAdvising(activity?: Choice) {
  const form = reactive({
    title: '',
    content: '',
    regionalClassify: undefined as Choice | undefined,
    involveFields: undefined as Choice | undefined,
    activity,
  })
  const { errorMessages, validateFields, touch } = useValidation(form, {
    title: '请输入标题',
    content: '请输入建言内容',
    regionalClassify: '请选择县市',
    involveFields: '请选择领域',
    activity: '请选择议题',
  })
  const { isSubmitting, isDone, submit } = useSubmission()

  // The topic counts only when it differs from the one given at the start, so a form opened from a
  // topic's page begins as unwritten.
  const isWritten = () =>
    !!(form.title || form.content || form.regionalClassify || form.involveFields) ||
    form.activity?.id !== activity?.id
  const goBack = useLeaveGuard(() => !isDone.value && isWritten())

  function publish() {
    const advice: NewAdvice = {
      title: form.title.trim(),
      content: form.content.trim(),
      involveFields: form.involveFields!.id,
      activityId: form.activity!.id,
      regionalClassify: form.regionalClassify!.id,
    }
    // Compares with the trimmed texts, as those are what was sent. A listed activityId of 7 still
    // equals '7' through String; district and field are not compared.
    const isSame = ({ title, content, activityId }: Partial<NewAdvice>) =>
      title === advice.title &&
      content === advice.content &&
      String(activityId) === advice.activityId
    return submit({
      send: () => postAdvice(advice),
      // Only the first ten of the writer's own advice are searched.
      listCheck: () => checkList(() => getMyAdviceList({ pageNum: 1, pageSize: 10 }), isSame),
      successMessage: '发布成功！',
      leaveOnSuccess: true,
    })
  }

  return {
    form,
    errorMessages,
    visit: touch,
    check: validateFields,
    isBusy: isSubmitting,
    publish,
    goBack,
  }
}
