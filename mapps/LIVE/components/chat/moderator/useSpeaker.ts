/*
 * Lets a moderator comment as the manager or as a virtual user, and edit either of them.
 * `isManager` decides for all of it: whom `speaker` shows, where `send` posts and which person
 * `modify` changes. A text goes from `say` to `send`, which makes sure that there is a speaker,
 * has the words checked and then leaves the posting to `act`.
 */
import { computed, ref } from 'vue'
import { recordOf } from 'kit/api/responses'
import { toPlainText } from 'kit/html/markup'
import { toastError, defaultErrorMessage } from 'kit/http/errorMessages'
import { confirm } from 'kit/overlays/confirm'
import { toast } from 'kit/ui/toast'
import { once } from 'kit/utils/once'
import {
  checkSensitiveWord,
  getManagerInfo,
  getRandomVirtualUser,
  getVirtualUserInfo,
  managerModifyInfo,
  managerSend,
  virtualSend,
  virtualUserModifyInfo,
  type Person,
  type VirtualUser,
} from '#api/moderator'
import { act } from '#channel/tellRoom'
import { writeContent } from '#components/chat/input/content'
import { globalData } from '#globalData'
import { takeIn } from '#room/takeIn'

/** The two under whose names a moderator speaks: the manager, and somebody among the viewers. */
export function useSpeaker() {
  const { liveId } = globalData
  const isManager = ref(false)
  const manager = ref<Person>()
  const virtualUser = ref<VirtualUser>()

  /** The one who speaks now; nobody until the server has told. */
  const speaker = computed<Person | undefined>(() => {
    if (isManager.value) return manager.value
    // Until a virtual user is known, the empty object leaves `userName` undefined and so nobody
    // speaks. An empty name still counts as somebody.
    const { name: userName, headImg } = virtualUser.value ?? {}
    return userName === undefined ? undefined : { userName, headImg: headImg! }
  })

  async function loadManager() {
    const record = await recordOf(getManagerInfo(liveId))
    // The record is spread last, so the empty texts only fill in for fields that it lacks.
    if (record) manager.value = { userName: '', headImg: '', ...record }
  }
  async function loadVirtualUser(ask = getVirtualUserInfo) {
    // When no record comes, the user known so far stays.
    virtualUser.value = (await recordOf(ask(liveId))) ?? virtualUser.value
  }
  /** Asks for whoever isn't known yet. Rejects while one of them isn't. */
  const load = once(async () => {
    // Someone already known is passed as a plain value, so another try after half a failure asks
    // only for the one still missing.
    await Promise.all([
      manager.value ?? loadManager(),
      virtualUser.value ?? loadVirtualUser(getRandomVirtualUser),
    ])
    // The loaders also resolve when no record came, so the rejection has to be made here.
    if (!manager.value || !virtualUser.value) throw new Error('Nobody to speak as')
    return true
  })
  takeIn(load, () => {})

  // Returns once the server has answered. The person is read again without being awaited, so
  // `speaker` may show the old one a little longer.
  async function modify(person: Person) {
    const change = isManager.value ? managerModifyInfo : virtualUserModifyInfo
    const [answer, error] = await change({ ...person, liveId })
    if (error) toastError(error, defaultErrorMessage(error))
    else if (isManager.value) void loadManager()
    else void loadVirtualUser()
    return !!answer
  }

  /** Tells whether the text may be said: the server finds nothing in it, or the moderator insists. */
  async function isHarmless(content: string) {
    const [answer, error] = await checkSensitiveWord({ liveId, content })
    // A check that fails counts as a no, so nothing is sent unchecked.
    if (error) {
      toastError(error, defaultErrorMessage(error))
      return false
    }
    const { hasViolation, violation } = answer.obj ?? {}
    if (hasViolation !== 1) return true
    return confirm(`敏感词：${violation}`, {
      title: '内容中有敏感词，是否继续提交',
      confirmText: '确定',
    })
  }

  const isSending = ref(false)
  /** Tells whether it was said. */
  async function say(content: string) {
    // This also holds while the question about a sensitive word is open, since `send` waits for
    // its answer.
    if (isSending.value) return false
    if (!content.trim()) {
      toast('请输入有效内容')
      return false
    }
    isSending.value = true
    // A rejection becomes false here; otherwise `isSending` would stay true and block every later
    // comment.
    const isSaid = await send(content).catch(() => false)
    isSending.value = false
    if (isSaid) toast('评论成功')
    return isSaid
  }

  async function send(text: string) {
    // The outcome of `load` isn't what counts: it rejects when only the virtual user is missing,
    // and the manager can speak all the same.
    if (!speaker.value) await load().catch(() => {})
    if (!speaker.value) {
      toast('身份加载失败，请稍后重试')
      return false
    }
    if (!(await isHarmless(text))) return false
    const { id: virtualUserId } = virtualUser.value ?? { id: '' }
    const content = writeContent(text, [])
    return act({
      name: `comment ${isManager.value ? 'manager' : virtualUserId} ${text}`,
      send: () =>
        isManager.value
          ? managerSend({ liveId, content })
          : virtualSend({ liveId, content, virtualUserId }),
      // The message is recognised by its content, and both sides go through `toPlainText` to be
      // compared in the same form.
      isIt: ({ msgType, operate, data }) =>
        msgType === 'comment' &&
        operate === 0 &&
        toPlainText(Object(data).content ?? '') === toPlainText(content),
    })
  }

  return { speaker, isManager, isSending, say, modify }
}
