/*
 * Keeps the state of the form for a new question and sends it. Fields live in `form` and
 * attachments in `files`; `publish` joins both with `origin` into one request and empties them
 * once that has succeeded. It doesn't validate anything itself, and `toQuestion` relies on the
 * three choices being set, so `check` has to pass first. The phone that the user record holds runs
 * through all of it: it fills the field, decides whether a code is needed and is discounted when
 * the form is checked for input.
 */
import { computed, reactive, watch } from 'vue'
import { useLeaveGuard } from 'kit/forms/useLeaveGuard'
import { useValidation } from 'kit/forms/useValidation'
import { isInHost } from 'kit/host/env'
import { checkList } from 'kit/submission/deliver'
import { useSubmission } from 'kit/submission/useSubmission'
import { requireUser, user } from 'kit/user'
import { getMyIssueList, postPublish, type NewQuestion } from '#api/questions'
import { phoneFault } from '#components/code/phone'
import { useFiles } from '#components/upload/useFiles'
import type { Choice } from '#dictionary'

/** The department, or the kind of questions, from whose page the form was opened. */
export type Origin = Pick<NewQuestion, 'departmentId' | 'classify'>

/** In a browser nobody is logged in: the text message's code vouches for who asks. */
const identify = async () => (isInHost() ? requireUser() : {})

/** A question that somebody writes. */
export function useAsking(origin: Origin) {
  /** The one that the host vouches for. */
  const knownPhone = computed(() => user.value.phone ?? '')
  // A function, not a constant: every call makes a fresh object with the phone known at that
  // moment, so emptying the form later doesn't bring back an outdated number.
  const blank = () => ({
    title: '',
    content: '',
    problemClassify: undefined as Choice | undefined,
    industryClassify: undefined as Choice | undefined,
    regionalClassify: undefined as Choice | undefined,
    realName: '',
    mobile: knownPhone.value,
    verificationCode: '',
  })
  const form = reactive(blank())
  const files = useFiles()
  const { attachments, remove } = files.uploads
  // The field follows the known phone only while it still holds the former one. When that goes
  // from '' to a number, an empty field is filled, but a number typed meanwhile stays.
  watch(knownPhone, (phone, former) => {
    if (form.mobile === former) form.mobile = phone
  })
  const needsCode = computed(() => form.mobile !== knownPhone.value)

  const { errorMessages, touch, validateFields, reset } = useValidation(form, {
    title: '请填写标题',
    content: '请填写内容',
    problemClassify: '请选择问题类型',
    industryClassify: '请选择行业分类',
    regionalClassify: '请选择归属区域',
    realName: '请输入姓名',
    mobile: () => phoneFault(form.mobile),
    // The code counts only for a number other than the known one. If the user goes back to the
    // known number, a code left in the field is neither checked nor sent.
    verificationCode: () =>
      needsCode.value && !form.verificationCode ? '请填写验证码' : undefined,
  })
  const { isSubmitting, isDone, submit } = useSubmission({ leaveDelay: 1500, getSender: identify })

  const isWritten = () => {
    // `mobile` is left out because it may be filled in without the user's doing; a number that
    // differs from the known one still counts, through `needsCode`.
    const { mobile: _, ...others } = form
    return needsCode.value || Object.values(others).some(Boolean) || !!attachments.value.length
  }
  const goBack = useLeaveGuard(() => !isDone.value && isWritten())

  function toQuestion(): NewQuestion {
    const sent = files.getFilesObj()
    return {
      ...origin,
      title: form.title.trim(),
      content: form.content.trim(),
      problemClassify: form.problemClassify!.id,
      industryClassify: form.industryClassify!.id,
      regionalClassify: form.regionalClassify!.id,
      realName: form.realName.trim(),
      mobile: form.mobile,
      isPublic: true,
      verificationCode: needsCode.value ? form.verificationCode : '',
      annexIds: sent.files.map(({ annexId }) => annexId).join(','),
      fileType: sent.isVideo ? 1 : 0,
    }
  }

  /** Tells whether the server has it; then the form is empty again. */
  async function publish() {
    // Built once, before sending, so that the request and the comparison in `isSame` use the same
    // trimmed texts even if the form changes in the meantime.
    const question = toQuestion()
    const isSame = ({ title, content }: Partial<NewQuestion>) =>
      title === question.title && content === question.content
    const isPublished = await submit({
      send: () => postPublish(question),
      // In a browser nobody is logged in, and guests have no list of their questions.
      ...(isInHost()
        ? { listCheck: () => checkList(() => getMyIssueList({ pageNum: 1, pageSize: 10 }), isSame) }
        : { warnBeforeRetry: true }),
      successMessage: '发布成功！',
      leaveOnSuccess: true,
    })
    if (!isPublished) return false
    reset()
    Object.assign(form, blank())
    attachments.value.forEach(remove)
    return true
  }

  return {
    form,
    files,
    needsCode,
    errorMessages,
    visit: touch,
    check: validateFields,
    isBusy: isSubmitting,
    publish,
    goBack,
  }
}
