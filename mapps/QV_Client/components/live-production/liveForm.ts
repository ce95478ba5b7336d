import { computed, onScopeDispose, reactive, ref } from 'vue'
import { useValidation } from 'kit/forms/useValidation'
import type { HttpError } from 'kit/http'
import { toastError } from 'kit/http/errorMessages'
import { confirm } from 'kit/overlays/confirm'
import { withLoading } from 'kit/overlays/loadingOverlay'
import { deliver } from 'kit/submission/deliver'
import { toast } from 'kit/ui/toast'
import { emitAppEvent } from 'kit/utils/appEvents'
import { tryParseJson } from 'kit/utils/json'
import { LiveState } from '#api/live'
import {
  saveLive,
  updateLiveGeneralInfo,
  type LiveForm,
  type ManagedLive,
} from '#api/liveProduction'
import { router } from '#router'
import { formatDateTime } from '#utils/times'
import { DELETE, findLive, LIVE_REFRESH, perform, START } from './liveActions'

/** A live as the list hands it over; what can't be read is none. */
export const readLive = (text: string): Partial<ManagedLive> => Object(tryParseJson(text))

const blank = (): LiveForm => ({
  id: '',
  type: 1,
  title: '',
  startTime: formatDateTime(Date.now()),
  coverImg: '',
  liveState: LiveState.UPCOMING,
  columnId: '',
  linkUrl: '',
})

/** Creates a live, or changes the one that it was opened with. */
export function useLiveForm(opened: Partial<ManagedLive>) {
  const isNew = !opened.id
  const form = reactive(blank())
  if (!isNew) {
    for (const field of Object.keys(form)) {
      const value = opened[field as keyof LiveForm]
      if (value != null) Object.assign(form, { [field]: value })
    }
  }

  /** The form as the server has it. The id comes from there. */
  const kept = ref('')
  const written = () => JSON.stringify({ ...form, id: '' })
  function settle(what = written()) {
    kept.value = what
  }
  settle()
  const isUnsaved = computed(() => written() !== kept.value)

  const { errorMessages, validateFields: isComplete } = useValidation(form, {
    title: '请输入直播标题',
    startTime: '请选择开播时间',
    coverImg: '请上传列表图',
    columnId: '请选择直播栏目',
    linkUrl: () => (form.type === 3 && !form.linkUrl.trim() ? '请输入直播外链' : undefined),
  })

  let left = false
  onScopeDispose(() => {
    left = true
  })
  function leave() {
    if (!left) router.back()
  }

  /** A new live as it was last sent. */
  let sent = { ...form }
  const creation = {
    send: () => saveLive((sent = { ...form })),
    async wasReceived() {
      const { title, startTime } = sent
      const live = await findLive((one) => one.title === title && one.startTime === startTime)
      if (live) form.id = live.id
      return live === undefined ? undefined : !!live
    },
  }

  /** Has the server keep the live; gives why it doesn't. It names a new one: from then on that is changed. */
  async function keep(): Promise<HttpError | undefined> {
    if (!form.id) {
      const [answer, error] = (await deliver(creation, creation))!
      if (answer?.obj) form.id = answer.obj.id
      if (error || answer?.obj || !form.id) return error
    }
    // What a lost answer left behind may be older than the form.
    const [, error] = await updateLiveGeneralInfo({ ...form })
    return error
  }

  /** Tells whether it is kept. */
  async function isKept() {
    const sending = written()
    const error = await withLoading('保存中...', keep)
    if (error) toastError(error, '保存失败')
    else settle(sending)
    emitAppEvent(LIVE_REFRESH) // also after a failure: only the answer may have been lost
    return !error
  }

  async function save() {
    if (!(await isKept())) return
    toast('保存成功')
    leave()
  }

  async function start() {
    if (!(await isKept()) || !(await perform(START, form.id))) return
    toast('开始直播成功')
    leave()
  }

  /** Asks first; after a failure the question stands for another try. */
  async function remove() {
    if (!(await confirm('是否删除?', { onConfirm: () => perform(DELETE, form.id) }))) return
    settle()
    leave()
  }

  return { form, isNew, errorMessages, isComplete, isUnsaved, save, start, remove }
}
