import { reactive } from 'vue'
import { busy } from 'kit/busy'
import { emit } from 'kit/events'
import { toast } from 'kit/toast'
import { useAttachments } from 'kit/uploads/attachments'
import { submitFeedback, submitFeedbackWithPictures } from '#api/user'
import { useSubmit } from '#components/account/useSubmit'
import { router } from '#router'

/** Raised when feedback may have reached the editors: the answer can be lost on its way back. */
export const FEEDBACK_SENT = 'feedbackSent'

/** What a reader writes to the editors. */
export function useFeedbackForm() {
  const form = reactive({ type: 1, content: '' })
  const pictures = useAttachments(async (file) => file) // they leave with the text, not before it
  const { accepted, run } = useSubmit(() => router.back())

  async function send() {
    const files = pictures.attachments.value.flatMap((one) => one.files)
    const result = await (files.length
      ? submitFeedbackWithPictures({ ...form }, files)
      : submitFeedback({ ...form }))
    emit(FEEDBACK_SENT)
    return result
  }

  function submit() {
    if (!form.content.trim()) return toast('请输入意见反馈')
    return run(async () => {
      await busy('正在提交...', () => accepted(send()))
      return '提交成功，感谢您的参与'
    })
  }

  return { form, pictures, submit }
}
