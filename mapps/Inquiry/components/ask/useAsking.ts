import { computed, reactive, ref, watch } from 'vue'
import { isInHost } from 'kit/env'
import { useFarewell } from 'kit/frame/useFarewell'
import { useLeaving } from 'kit/frame/useLeaving'
import { requireUser, user } from 'kit/user'
import { getMyIssueList, postPublish, type NewQuestion } from '#api/questions'
import { isPhone } from '#components/code/phone'
import { useFiles } from '#components/upload/useFiles'
import type { Choice } from '#dictionary'
import { tellFailure } from 'kit/failures'
import { createSender } from '#sender'

/** What is said at each field that must not stay empty. */
const REQUIRED = {
  title: '请填写标题',
  content: '请填写内容',
  problemClassify: '请选择问题类型',
  industryClassify: '请选择行业分类',
  regionalClassify: '请选择归属区域',
  realName: '请输入姓名',
  mobile: '请输入手机号',
  verificationCode: '请填写验证码',
}
type Field = keyof typeof REQUIRED

/** The department, or the kind of questions, from whose page the form was opened. */
type Origin = Pick<NewQuestion, 'departmentId' | 'classify'>

/** A question that somebody writes. It is sent once: no tap counts from the first one until that has failed. */
export function useAsking(origin: Origin) {
  /** The one that the host vouches for. */
  const knownPhone = computed(() => user.value.phone ?? '')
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
  watch(knownPhone, (phone, former) => {
    if (form.mobile === former) form.mobile = phone
  })
  const needsCode = computed(() => form.mobile !== knownPhone.value)

  const faults = computed(() => {
    const found: Partial<Record<Field, string>> = {}
    for (const field of Object.keys(REQUIRED) as Field[]) {
      if (!String(form[field] ?? '').trim()) found[field] = REQUIRED[field]
    }
    if (form.mobile && !isPhone(form.mobile)) found.mobile = '手机号码格式错误'
    if (!needsCode.value) delete found.verificationCode
    return found
  })
  /** The fields that say what is wrong with them. */
  const checked = reactive(new Set<string>())

  /** Whether these fields are right, by default all; they say so otherwise. */
  function check(...fields: Field[]) {
    const all = fields.length ? fields : (Object.keys(REQUIRED) as Field[])
    all.forEach((field) => checked.add(field))
    return !all.some((field) => faults.value[field])
  }

  const state = ref<'writing' | 'sending' | 'published'>('writing')
  const isWritten = () => {
    const { mobile: _, ...others } = form
    return needsCode.value || Object.values(others).some(Boolean) || !!attachments.value.length
  }
  const goBack = useLeaving(() => state.value !== 'published' && isWritten())
  const leaveWith = useFarewell(1500)
  const send = createSender({ save: postPublish, listOwn: getMyIssueList })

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

  /** Tells whether the server has it. In a browser the text message's code vouches for who asks. */
  async function sendOnce() {
    if (isInHost() && !(await requireUser())) return false
    const error = await send(toQuestion())
    if (error) tellFailure(error)
    return !error
  }

  async function publish() {
    if (state.value !== 'writing') return
    state.value = 'sending'
    if (!(await sendOnce())) return void (state.value = 'writing')
    state.value = 'published'
    checked.clear()
    Object.assign(form, blank())
    attachments.value.forEach(remove)
    leaveWith('发布成功！')
  }

  return {
    ...{ form, files, needsCode, state, check, publish, goBack },
    /**
     * What a field's row shows and listens to. Its message moves all that stands below, so it waits
     * until the tap that left the field has arrived.
     */
    rowOf: (field: Field) => ({
      message: checked.has(field) ? faults.value[field] : undefined,
      onFocusout: () => setTimeout(() => checked.add(field)),
    }),
  }
}
