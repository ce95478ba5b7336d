import { watch } from 'vue'
import { showAppBanner, toolkitReady } from 'kit/app/appBanner'
import { md5 } from 'kit/crypto/md5'
import type { BridgeUserInfo } from 'kit/host'
import { applyHostFont } from 'kit/host/appearance'
import { getUserAgentValue, isAlipay, isInHost, isMiniProgram } from 'kit/host/env'
import { statusBarHeight } from 'kit/host/statusBar'
import { watchWindowSize, getSystemInfo } from 'kit/host/system'
import { VelmorClient } from 'kit/signing'
import { user } from 'kit/user'
import { getStorage, removeStorage, setStorage } from 'kit/utils/storage'
import type { SiteInfo } from '#api/global'
import type { UserInfo } from '#api/user'
import { leavePushes } from '#components/live-production/pushes'
import { useAppStore } from '#stores/app'
import { EnvType, useGlobalStore } from '#stores/global'
import { useUserStore } from '#stores/user'

/** What changes when the window is turned or resized. */
function readWindow({ windowWidth, windowHeight, safeArea }: ReturnType<typeof getSystemInfo>) {
  const { setSafeArea, setIsTablet, globalInfo } = useGlobalStore()
  setSafeArea({ bottomHeight: windowHeight - safeArea.bottom })
  setIsTablet(windowWidth > 1024 || globalInfo.inFrame)
}

/** Removes what would let the next user stream in the name of the previous one. */
function forgetFormerUser({ id = '' }: BridgeUserInfo) {
  const former = getStorage('userId')
  if (id && id === former) return
  leavePushes(former)
  setStorage('userId', id)
  removeStorage('h5_token')
}

/** Takes in what the host's user agent tells at once, and whom it names later. */
export function followHost() {
  const { setEnv, setStatusBarHeight } = useGlobalStore()
  const { appInfo } = useAppStore()
  setEnv(EnvType.CLIENT)
  setStatusBarHeight(statusBarHeight)
  appInfo.themeColor = getUserAgentValue('subjectColor') || appInfo.themeColor
  applyHostFont()
  watch(user, forgetFormerUser, { flush: 'sync' })
}

/** Outside the host the browser keeps who is logged in, for the other column of the window, too. */
function followStorage() {
  const read = () => useUserStore().updateUserInfo(getStorage<UserInfo>('user') || undefined)
  read()
  window.addEventListener('storage', ({ key }) => key === 'user' && read())
}

/** Invites readers in a browser to the host app, and prepares what WeChat's own menu shares. */
async function invite(siteInfo?: SiteInfo) {
  const { inFrame } = useGlobalStore().globalInfo
  if (inFrame || isInHost() || isAlipay() || isMiniProgram()) return
  showAppBanner(siteInfo)
  const { wx } = await toolkitReady
  await wx.config()
}

/** Fills the stores that every page reads. What is known at once stands before the first page does. */
export async function launch() {
  const { appInfo, getSiteInfo } = useAppStore()
  appInfo.clientState = VelmorClient.state // the record itself: it fills when the host answers
  if (isInHost()) followHost()
  else followStorage()

  useGlobalStore().setDeviceId(getUserAgentValue('appId') || md5(getSystemInfo().deviceId))
  watchWindowSize(readWindow)
  invite(await getSiteInfo()).catch(() => {})
}
