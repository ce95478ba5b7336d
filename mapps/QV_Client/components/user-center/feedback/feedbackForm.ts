import { computed, reactive } from 'vue'
import type { ApiResponse } from 'kit/api/responses'
import { useValidation } from 'kit/forms/useValidation'
import { defaultErrorMessage } from 'kit/http/errorMessages'
import { withLoading } from 'kit/overlays/loadingOverlay'
import { checkList } from 'kit/submission/deliver'
import { useSubmission, type Submission } from 'kit/submission/useSubmission'
import { useAttachments } from 'kit/uploads/useAttachments'
import { emitAppEvent } from 'kit/utils/appEvents'
import { getFeedbackList, submitFeedback, submitFeedbackWithPictures } from '#api/user'

/** Raised when feedback may have reached the editors: the answer can be lost on its way back. */
export const FEEDBACK_SENT = 'feedbackSent'

const lines = (text: string) => text.split(/\r?\n/).join('\n')

/** What a reader writes to the editors. */
export function useFeedbackForm() {
  const form = reactive({ type: 1, content: '' })
  const pictures = useAttachments(async (file) => file) // they leave with the text, not before it
  const { errorMessages, validate } = useValidation(form, { content: '请输入意见反馈' })
  const { isDone, submit: send } = useSubmission()
  const isUnsaved = computed(
    () => !isDone.value && !!(form.content.trim() || pictures.attachments.value.length),
  )

  async function submit() {
    if (!validate()) return
    const feedback = { ...form }
    const files = pictures.attachments.value.flatMap((one) => one.files)
    const submission: Submission<ApiResponse, unknown> = {
      send: () =>
        files.length ? submitFeedbackWithPictures(feedback, files) : submitFeedback(feedback),
      listCheck: () =>
        checkList(
          () => getFeedbackList({ pageNum: 1, pageSize: 20 }),
          ({ content }) => lines(content) === lines(feedback.content),
        ),
      successMessage: '提交成功，感谢您的参与',
      errorMessage: defaultErrorMessage,
      leaveOnSuccess: true,
    }
    await withLoading('正在提交...', () => send(submission))
    emitAppEvent(FEEDBACK_SENT)
  }

  return { form, errorMessages, pictures, isUnsaved, submit }
}
