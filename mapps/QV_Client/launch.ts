import { applyHostFont, loadScript } from 'kit/boot'
import { VelmorClient } from 'kit/client'
import { md5 } from 'kit/crypto'
import { getUserAgentValue, isAlipay, isInHost, isMiniProgram } from 'kit/env'
import { emit } from 'kit/events'
import type { BridgeUserInfo } from 'kit/host'
import { getStorage, removeStorage, setStorage } from 'kit/storage'
import { getSystemInfo } from 'kit/system'
import type { SiteInfo } from '#api/global'
import type { UserInfo } from '#api/user'
import { qma } from '#host'
import { useAppStore } from '#stores/app'
import { EnvType, useGlobalStore } from '#stores/global'
import { useUserStore } from '#stores/user'

declare global {
  interface Window {
    /** What the guide bar's script offers. */
    qvMediaToolkit?: {
      init: (options: { siteInfo?: SiteInfo }) => void
      /** Invites the reader to open the host app. */
      createGuideBar: () => void
      /** What WeChat's own menu shares. */
      wx: {
        config: () => void | Promise<void>
        setShareInfo: (card: Record<'title' | 'desc' | 'link' | 'imgUrl', string>) => void
      }
    }
  }
}

/** What changes when the window is turned or resized. */
function readWindow() {
  const { setSafeArea, setIsTablet, globalInfo } = useGlobalStore()
  const { windowWidth, windowHeight, safeArea } = getSystemInfo()
  setSafeArea({ bottomHeight: windowHeight - safeArea.bottom })
  setIsTablet(windowWidth > 1024 || globalInfo.inFrame)
}

/** What the host's user agent tells at once. */
function readHost() {
  const { setEnv, setStatusBarHeight } = useGlobalStore()
  const { appInfo } = useAppStore()
  setEnv(EnvType.CLIENT)
  setStatusBarHeight(Number(getUserAgentValue('statusBarHeight')) || 0)
  appInfo.themeColor = getUserAgentValue('subjectColor') || appInfo.themeColor
  applyHostFont()
}

/** Follows the host, where people log in and out in screens of its own. */
function followUser(user: BridgeUserInfo) {
  const { globalInfo, setFirstEntry } = useGlobalStore()
  const { userInfo, updateUserInfo } = useUserStore()
  const isChange = userInfo?.id !== user.id && !globalInfo.firstEntry
  updateUserInfo(user.info)
  setFirstEntry(false)

  if (!user.id || user.id !== getStorage('userId')) {
    setStorage('userId', user.id ?? '')
    removeStorage('h5_token') // it was the former user's
  }
  if (isChange) emit('userChange', user)
}

let asked = 0

/** Runs each time the app comes to the front. */
export function readHostUser() {
  if (!isInHost()) return
  const turn = ++asked
  // An answer that comes after the next question may name who was logged in before.
  const success = (user: BridgeUserInfo) => turn === asked && followUser(user)
  qma.qv.getUserInfo({ goLogin: false, success })
}

/** Invites readers in a browser to the host app. The page does as well without. */
async function loadGuideBar(siteInfo?: SiteInfo) {
  const { inFrame } = useGlobalStore().globalInfo
  if (inFrame || isInHost() || isAlipay() || isMiniProgram()) return
  const platform = import.meta.env.VITE_MEDIA_PLATFORM
  await loadScript(`${platform}/js/velmor-sdk/velmor-media-toolkit.js`, [platform])
  const toolkit = window.qvMediaToolkit
  toolkit?.init({ siteInfo })
  toolkit?.createGuideBar()
  toolkit?.wx.config()
}

/** Fills the stores that every page reads. What is known at once stands before the first page does. */
export async function launch() {
  const { appInfo, getSiteInfo } = useAppStore()
  const user = getStorage<UserInfo>('user')
  if (user) useUserStore().updateUserInfo(user)

  useGlobalStore().setDeviceId(getUserAgentValue('appId') || md5(getSystemInfo().deviceId))
  readWindow()
  window.addEventListener('resize', readWindow)
  if (isInHost()) readHost()

  VelmorClient.useState().then((state) => (appInfo.clientState = state), console.error)
  loadGuideBar(await getSiteInfo()).catch(() => {})
}
