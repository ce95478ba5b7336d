/*
 * Holds the fields of a question, validates them and sends them through useSubmission. A page
 * calls check before publish, which doesn't validate by itself. Readers without a login may send
 * too: a refusal leads them to log in and the same question is sent once more. Whether the reader
 * is known also decides how a retry is guarded against a second copy.
 */
import { computed, reactive, ref } from 'vue'
import { useValidation } from 'kit/forms/useValidation'
import { isOutcomeUnknown } from 'kit/http'
import { toastError, defaultErrorMessage } from 'kit/http/errorMessages'
import { checkList } from 'kit/submission/deliver'
import { useSubmission } from 'kit/submission/useSubmission'
import { toast } from 'kit/ui/toast'
import { requireUser, user } from 'kit/user'
import type { UploadedFile } from '#api/inquiry'
import { useInquiryStore } from '#stores/inquiry'

/** A question that a reader writes to a department. */
export function useQuestionForm() {
  const form = reactive({
    realName: '',
    mobile: '',
    type: '',
    dep: { id: '', name: '' },
    areaCode: '',
    title: '',
    intro: '',
    anonymous: true,
    returnVisit: true,
  })
  // Taken before any input, as text, because form is changed in place. Typing something and
  // deleting it again makes isFilled false.
  const blank = JSON.stringify(form)
  const isFilled = computed(() => JSON.stringify(form) !== blank)
  const agreed = ref(false)
  const { errorMessages, validateFields: isFilledIn } = useValidation(form, {
    realName: '请填写真实姓名',
    mobile: '请填写联系方式',
    type: '请选择类型',
    // dep is an object and so never empty itself; its id tells whether a department was chosen.
    dep: () => (form.dep.id ? undefined : '请选择受理单位'),
    areaCode: '请选择区域',
    title: '请填写标题',
    intro: '请填写内容',
  })

  /** Whether the question may be sent; says otherwise what is missing. */
  function check() {
    if (!agreed.value) toast('请勾选我已阅读并同意遵守《群“言”直达站发帖须知》')
    // Without agreement the fields aren't validated, so the reader sees the toast alone.
    return agreed.value && isFilledIn()
  }

  const { publishVdmrInquiry, getMyInquiryList } = useInquiryStore()
  const { isSubmitting, isDone, submit } = useSubmission({ getSender: async () => user.value })

  function publish({ files, fileType }: { files: UploadedFile[]; fileType: 0 | 1 }) {
    // The values are copied out here, so a second send and the list check use the same question
    // even if the form changes meanwhile. intro and dep are taken out because they are sent under
    // other names.
    const { intro, dep, ...rest } = form
    const question = {
      ...rest,
      content: intro,
      annexIds: files.map(({ annexId }) => annexId).join(','),
      fileType,
      isPublished: true as const,
      departmentId: dep.id,
      departmentName: dep.name,
    }
    /** Whom the service refuses as a stranger logs in, and the question goes on. */
    async function send() {
      const result = await publishVdmrInquiry(question)
      const [, error] = result
      // An unknown outcome is returned as it is, since the question may have arrived and sending
      // again could post it twice. A known reader's error isn't about a missing login.
      if (!error || isOutcomeUnknown(error) || user.value.id) return result
      toastError(error) // the reason may be another one than the missing login
      // Whoever gives up the login gets the first result, with its error.
      return (await requireUser()) ? publishVdmrInquiry(question) : result
    }
    // A question counts as arrived when title and content both match one among the first 20 of the
    // reader's own list.
    const listCheck = () =>
      checkList(
        () => getMyInquiryList({ pageNum: 1, pageSize: 20 }),
        ({ title, content }) => title === question.title && content === question.content,
      )
    return submit({
      send,
      // Strangers have no list.
      ...(user.value.id ? { listCheck } : { warnBeforeRetry: true }),
      successMessage: '发布成功！',
      errorMessage: defaultErrorMessage,
      leaveOnSuccess: true,
    })
  }

  return {
    form,
    agreed,
    errorMessages,
    isBusy: isSubmitting,
    isSent: isDone,
    isFilled,
    check,
    publish,
  }
}
