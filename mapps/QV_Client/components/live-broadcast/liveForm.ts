import { computed, onScopeDispose, reactive, ref } from 'vue'
import { busy } from 'kit/busy'
import { confirm } from 'kit/confirm'
import { emit } from 'kit/events'
import { toast } from 'kit/toast'
import { outcome, succeeded } from '#api/answer'
import { LiveState } from '#api/live'
import {
  deleteLive,
  saveLive,
  startLive,
  updateLiveGeneralInfo,
  type LiveForm,
  type ManagedLive,
} from '#api/liveProduction'
import { router } from '#router'
import { formatDateTime } from '#utils/times'
import { LIVE_REFRESH } from './liveActions'

/** What is said at each field that must not stay empty. */
const REQUIRED = {
  title: '请输入直播标题',
  startTime: '请选择开播时间',
  coverImg: '请上传列表图',
  columnId: '请选择直播栏目',
  linkUrl: '请输入直播外链',
}
type Field = keyof typeof REQUIRED

/** A live as the list hands it over; what can't be read is none. */
export function readLive(text: string): Partial<ManagedLive> {
  try {
    return Object(JSON.parse(text))
  } catch {
    return {}
  }
}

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

  const checked = ref(false)
  /** After the first try, what is still missing. */
  const messages = computed(() => {
    const missing: Partial<Record<Field, string>> = {}
    if (!checked.value) return missing
    for (const field of Object.keys(REQUIRED) as Field[]) {
      const isAsked = field !== 'linkUrl' || form.type === 3
      if (isAsked && !String(form[field]).trim()) missing[field] = REQUIRED[field]
    }
    return missing
  })

  function isComplete() {
    checked.value = true
    return !Object.keys(messages.value).length
  }

  let left = false
  onScopeDispose(() => (left = true))
  function leave() {
    if (!left) router.back()
  }

  /** Keeps the live on the server, which names a new one: from then on it is changed. */
  async function keep() {
    const send = form.id ? updateLiveGeneralInfo : saveLive
    const [answer] = await send({ ...form })
    if (!succeeded(answer)) {
      toast(answer?.msg || '保存失败')
      return false
    }
    form.id ||= answer.obj?.id ?? ''
    return true
  }

  /** Also after a failure: only the answer may have been lost. */
  const refreshList = () => emit(LIVE_REFRESH)

  async function save() {
    const isKept = await busy('保存中...', keep)
    refreshList()
    if (!isKept) return
    toast('保存成功')
    leave()
  }

  async function start() {
    if (!(await busy('保存中...', keep))) return refreshList()
    const { done, msg } = await busy('开始直播中...', () => outcome(startLive({ id: form.id })))
    toast(done ? '开始直播成功' : msg || '开始直播失败，请重试')
    refreshList()
    if (done) leave()
  }

  async function send() {
    const { done, msg } = await busy('删除中...', () => outcome(deleteLive({ id: form.id })))
    if (!done) toast(msg || '删除失败，请重试')
    refreshList()
    return done
  }

  /** Asks first; after a failure the question stands for another try. */
  const remove = () =>
    confirm('是否删除?', { work: send }).then((isDeleted) => isDeleted && leave())

  return { form, isNew, messages, isComplete, save, start, remove }
}
