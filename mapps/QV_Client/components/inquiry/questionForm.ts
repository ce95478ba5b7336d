import { computed, onUnmounted, reactive, ref } from 'vue'
import { toast } from 'kit/toast'
import { requireUser } from 'kit/user'
import { succeeded } from '#api/answer'
import type { UploadedFile } from '#api/inquiry'
import { router } from '#router'
import { useInquiryStore } from '#stores/inquiry'

/** What is said at each field that must not stay empty. */
const REQUIRED = {
  realName: '请填写真实姓名',
  mobile: '请填写联系方式',
  type: '请选择类型',
  dep: '请选择受理单位',
  areaCode: '请选择区域',
  title: '请填写标题',
  intro: '请填写内容',
}
type Field = keyof typeof REQUIRED

/** How long the reader sees that it worked, in milliseconds. */
const GOODBYE = 1200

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
  const agreed = ref(false)
  const checked = ref(false)
  const state = ref<'writing' | 'sending' | 'published'>('writing')

  const isEmpty = (field: Field) => !String(field === 'dep' ? form.dep.id : form[field]).trim()

  /** After the first try, what is still missing. */
  const messages = computed(() => {
    const missing: Partial<Record<Field, string>> = {}
    if (!checked.value) return missing
    for (const field of Object.keys(REQUIRED) as Field[]) {
      if (isEmpty(field)) missing[field] = REQUIRED[field]
    }
    return missing
  })

  /** Whether the question may be sent; says otherwise what is missing. */
  function check() {
    if (!agreed.value) {
      toast('请勾选我已阅读并同意遵守《群“言”直达站发帖须知》')
      return false
    }
    checked.value = true
    return !Object.keys(messages.value).length
  }

  let leaving: number | undefined
  let left = false
  onUnmounted(() => {
    left = true
    clearTimeout(leaving)
  })

  async function publish({ files, fileType }: { files: UploadedFile[]; fileType: 0 | 1 }) {
    if (state.value !== 'writing') return
    state.value = 'sending'
    const { intro, dep, ...rest } = form
    const [answer] = await useInquiryStore().publishVdmrInquiry({
      ...rest,
      content: intro,
      annexIds: files.map(({ annexId }) => annexId).join(','),
      fileType,
      isPublished: true,
      departmentId: dep.id,
      departmentName: dep.name,
    })
    if (succeeded(answer)) {
      state.value = 'published'
      toast('发布成功！')
      if (!left) leaving = window.setTimeout(() => router.back(), GOODBYE)
      return
    }
    state.value = 'writing'
    toast(answer?.msg || '提交失败，请稍后再试')
    if (answer?.status) requireUser()
  }

  return { form, agreed, messages, state, check, publish }
}
