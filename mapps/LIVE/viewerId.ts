import { computed, ref } from 'vue'
import { getCookie } from 'kit/cloud/cookies'
import { user } from 'kit/user'
import { getStorage, setStorage } from 'kit/utils/storage'
import { isInWeChat } from '#globalData'

/** Storage key for the id of a viewer in WeChat. */
const WECHAT_VIEWER = 'weChatViewer'

/** Returns what distinguishes this login with WeChat from others: the time at which it expires. */
const getLogin = () => getCookie('expireDate') ?? ''

function readWeChatId() {
  const stored = isInWeChat() && getStorage<{ id: string; login: string }>(WECHAT_VIEWER)
  return stored && stored.login === getLogin() ? stored.id : ''
}
const weChatId = ref(readWeChatId())

/** Remembers the id of a viewer in WeChat. The server sends it only in the response to a comment. */
export function setWeChatId(id: string) {
  weChatId.value = id
  setStorage(WECHAT_VIEWER, { id, login: getLogin() })
}

/** The id under which the viewer comments. `undefined` or '' if it isn't known. */
export const viewerId = computed(() => weChatId.value || user.value.id)
