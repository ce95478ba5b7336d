import { defineStore } from 'pinia'
import { ref } from 'vue'
import { md5 } from 'kit/crypto'
import { isInHost } from 'kit/env'
import { ask, type BridgeUserInfo } from 'kit/host'
import { removeStorage, setStorage } from 'kit/storage'
import * as o2o from '#api/o2o'
import * as member from '#api/user'
import type { UserInfo } from '#api/user'
import { getHostUser, qv } from '#host'
import { useFollows } from '#stores/follows'

const USER = 'user'
/** By which the marketing platform knows the reader. */
export const MARKET_TOKENS = 'tokenInfo'

/** Takes as long as people take, but the host must have answered before. */
const logIn = async () =>
  (await ask<BridgeUserInfo>((success) => qv.getUserInfo({ goLogin: true, success }))).info

/** The member service sends phones as Base64, the host as they are. */
function readPhone(phone = '') {
  try {
    const text = atob(phone)
    return /^[ -~]+$/.test(text) ? text : phone
  } catch {
    return phone
  }
}

/** The reader, and all that a reader's account can do. */
export const useUserStore = defineStore('user', () => {
  /** Nothing when nobody is logged in. */
  const userInfo = ref<UserInfo>()

  function updateUserInfo(user?: UserInfo) {
    userInfo.value = user?.id ? { ...user, phone: readPhone(user.phone) } : undefined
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
    updateUserInfo,

    /** The reader; fails when nobody is logged in. With `goLogin` the host lets people log in. */
    async getUserInfoByClient(goLogin = false) {
      if (!userInfo.value && isInHost()) {
        const { info } = await getHostUser()
        updateUserInfo(info ?? (goLogin ? await logIn() : undefined))
      }
      if (!userInfo.value) throw new Error('未登录')
      return userInfo.value
    },

    /** Takes in who has logged in outside the host, with the member service's record as it came. */
    finishLogin(user: UserInfo) {
      removeStorage(MARKET_TOKENS)
      setStorage(USER, user)
      updateUserInfo(user)
    },

    exitLogin() {
      removeStorage(MARKET_TOKENS)
      removeStorage(USER)
      updateUserInfo()
    },

    ...useFollows(userInfo),
    // These two leave the list alone.
    addSubscribe2: member.addSubscribe,
    delSubscribe2: member.delSubscribe,
  }
})
