import { computed } from 'vue'
import { md5 } from 'kit/crypto/md5'
import { promisify, withHostTimeout, type MemberInfo } from 'kit/host'
import { getUserAgentValue, isInHost } from 'kit/host/env'
import { fetchUser, isUserKnown, requireUser, setUser, user } from 'kit/user'
import { removeStorage, setStorage } from 'kit/utils/storage'
import * as member from '#api/user'
import type { UserInfo } from '#api/user'
import * as o2o from '#api/weChatLogin'
import { qv } from '#host'
import { defineStore } from '#stores/defineStore'
import { useFollows } from '#stores/follows'

const USER = 'user'
/** By which the marketing platform knows the reader. */
export const MARKET_TOKENS = 'tokenInfo'

/** The member service sends phones as Base64, the host as they are. */
function readPhone(phone = '') {
  try {
    const text = atob(phone)
    return /^[ -~]+$/.test(text) ? text : phone
  } catch {
    return phone
  }
}

const hearUser = (success: (answer: { info: MemberInfo }) => void) =>
  qv.execCustomMethod('updateUserInfo', { success })

/** The reader, and all that a reader's account can do. */
export const useUserStore = defineStore('user', () => {
  /** Nothing when nobody is logged in. */
  const userInfo = computed(() => {
    const { id, info } = user.value as { id?: string; info?: UserInfo & MemberInfo }
    return id ? { ...info, id, phone: readPhone(info?.phone || info?.phoneNum) } : undefined
  })

  /**
   * Id of the user for whom requests are signed; '' for a guest. Until the host app has returned the user, it
   * comes from the user agent, so that the first requests needn't wait. When it changes, whatever depends on
   * the user must be loaded again.
   */
  const signedUserId = computed(
    () => (isUserKnown.value ? user.value.id : getUserAgentValue('userId')) ?? '',
  )

  const updateUserInfo = (reader?: UserInfo) =>
    setUser(reader?.id ? { id: reader.id, info: reader } : {})

  function exitLogin() {
    removeStorage(MARKET_TOKENS)
    removeStorage(USER)
    updateUserInfo()
  }

  return {
    ...member,
    ...o2o,
    getMyCommentList: member.getCommentList,
    getMyMediaCommentList: member.getMediaCommentList,
    queryTranslatorStatus: member.requestTranslatorStatus,
    getWxSessionKey: ({ appId, code }: { appId: string; code: string }) =>
      o2o.getWxSessionKey(appId, code),

    // Passwords leave the phone as digests.
    modifyPassword: (old: string, password: string) =>
      member.modifyPassword(md5(old), md5(password)),
    findBackPassword: (phone: string, password: string, code: string) =>
      member.findBackPassword(phone, md5(password), code),
    findBackPasswordByNonce: (phone: string, password: string, code: string) =>
      member.findBackPasswordByNonce(phone, md5(password), code),

    userInfo,
    signedUserId,
    updateUserInfo,

    /** The reader; fails when nobody is logged in. With `goLogin` the host lets people log in. */
    async getUserInfoByClient(goLogin = false) {
      if (!userInfo.value && isInHost()) await (goLogin ? requireUser() : fetchUser())
      if (!userInfo.value) throw new Error('未登录')
      return userInfo.value
    },

    /** Takes in who has logged in outside the host, with the member service's record as it came. */
    finishLogin(reader: UserInfo) {
      removeStorage(MARKET_TOKENS)
      setStorage(USER, reader)
      updateUserInfo(reader)
    },

    /**
     * Takes in what the member service has just changed in the reader's record. The host reads the
     * record anew and tells it; elsewhere, and when the host keeps silent, the page knows what changed.
     *
     * @param id whose record it is: somebody else may have logged in since
     */
    async refreshUser(id: string | undefined, change: Partial<UserInfo>) {
      const reader = user.value
      if (!id || id !== reader.id) return
      const known = { ...reader.info, ...change } as UserInfo
      if (change.phone) known.phone = btoa(change.phone) // as the service sends it
      if (!isInHost()) setStorage(USER, known)
      const told = isInHost()
        ? await withHostTimeout(promisify(hearUser)).catch(() => undefined)
        : undefined
      if (user.value.id === id) setUser({ ...user.value, info: told?.info ?? known })
    },

    exitLogin,

    /** Logs the reader out, of the host too. Rejects when that keeps silent; a late answer still counts. */
    async logOut() {
      if (!isInHost()) return exitLogin()
      const answer = promisify((success) => qv.execCustomMethod('logout', { success }))
      await withHostTimeout(answer.then(exitLogin))
    },

    ...useFollows(signedUserId),
    // These two leave the list alone.
    addSubscribe2: member.addSubscribe,
    delSubscribe2: member.delSubscribe,
  }
})
