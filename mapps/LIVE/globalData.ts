import { reactive } from 'vue'
import { md5 } from 'kit/crypto/md5'
import { getQueryParam, isInHost, isWeChat } from 'kit/host/env'
import { getDeviceId } from 'kit/host/system'
import { getStorage, setStorage } from 'kit/utils/storage'
import { editionOf } from '#editions'

/** Where the room runs: in the host app or one like it, in WeChat, or in another browser. */
export const LiveEnv = { CLIENT: 1, WECHAT: 2, OTHER: 3 } as const

/** A sister of the host app that has no bridge. */
const isSister = navigator.userAgent.includes('tsrMediaX')

function readEnv() {
  if (isInHost() || isSister) return LiveEnv.CLIENT
  return isWeChat() ? LiveEnv.WECHAT : LiveEnv.OTHER
}

const VISITOR = 'visitorUserId'

/** Names this browser wherever no user does. */
function readVisitor() {
  const visitor = getStorage(VISITOR) || md5(getDeviceId())
  setStorage(VISITOR, visitor)
  return visitor
}

const siteId = getQueryParam('siteId')

/** What the room was opened with, and where it runs. */
export const globalData = reactive({
  liveId: getQueryParam('liveId') || '4043',
  siteId,
  env: readEnv(),
  /** The link leads outside: nothing is signed, and nobody is asked for. */
  outLink: getQueryParam('out') === '1',
  preview: {
    isPreview: getQueryParam('preview') === '1',
    status: Number(getQueryParam('status')) || 0,
  },
  /** A moderator's key to the room. Whoever has one is a moderator only once the server says so. */
  mbktToken: getQueryParam('mbktToken'),
  admin: false,
  deviceId: readVisitor(),
  ...editionOf(siteId),
  /** The host is a partner's app, which is reached by its own script. */
  thirdApp: false,
  thirdToken: '',
})

/** Whether the room runs in the host app or one like it. */
export const isInApp = () => globalData.env === LiveEnv.CLIENT

export const isInWeChat = () => globalData.env === LiveEnv.WECHAT

/**
 * Whether the host says at the start who watches. For links from outside, and in apps of an edition's
 * own, it is asked only once the viewer does something that needs a login.
 */
export const asksAtOnce = () => !globalData.outLink && !globalData.aloneDeploy
