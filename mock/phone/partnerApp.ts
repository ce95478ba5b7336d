import { getAccount } from './accounts'
import { openLink } from './links'
import { addLogEntry } from './log'
import { frameOf, pagePathOf, type Page } from './pages'
import { closeScreen, screenOf } from './screens'
import { showEmbeddedPlayer } from './screens/embeddedPlayer'
import { openLogin } from './screens/login'
import { openShareSheet, type ShareCard } from './screens/shareSheet'

interface MethodParameters {
  goLogin?: boolean
  url?: string
  title?: string
  description?: string
  imageUrl?: string
}

/**
 * Returns the user, or `undefined` for a guest. If `goLogin` is true, opens the login screen for a guest
 * first.
 */
async function getUser({ goLogin }: MethodParameters) {
  const account = getAccount() ?? (goLogin ? await openLogin() : undefined)
  return (
    account && {
      token: `token-${account.id}`,
      userId: account.id,
      username: account.username,
      headimg: account.headimg,
      phone: account.phoneNum,
    }
  )
}

const methods: Record<string, (parameters: MethodParameters, page: Page) => unknown> = {
  freeLogin: getUser,
  openNewPage: ({ url }) => openLink(url!),
  pageReturn: (_, page) => closeScreen(screenOf(frameOf(page))),
  share: ({ title, description: desc, imageUrl: imgUrl, url: link }) =>
    openShareSheet({ title, desc, imgUrl, link }),
}

/**
 * Runs a method of the partner app and returns its response. A partner app is another company's app that can
 * also open mini-apps. Pages call its methods through the partner's script or through the bridge.
 */
export async function callPartnerApp(
  action: string,
  parameters: MethodParameters | null,
  page: Page,
) {
  const isKnown = Object.hasOwn(methods, action)
  const note = isKnown ? '合作客户端' : '合作客户端不认识'
  addLogEntry({ kind: 'call', page: pagePathOf(page), action, parameters: parameters ?? {}, note })
  if (isKnown) return methods[action]!(parameters ?? {}, page)
}

/**
 * Creates the bridge through which pages call a partner app if the partner provides no script for that. Its
 * method names have no prefix `qv`, unlike those of the host.
 */
export const createPartnerBridge = (page: Page) => ({
  async JSCallNative(text: string) {
    const { actionName, parameters, callbackActionName } = JSON.parse(text)
    const response = await callPartnerApp(actionName, parameters, page)
    if (!callbackActionName || response === undefined) return
    page.webJSBridge?.nativeCallJS({ actionName: callbackActionName, parameters: response })
  },
})

/** Creates the methods that old host apps offer to pages on Android, in addition to the bridge. */
export const createAndroidBridge = (page: Page) => ({
  nativePlayVideo: (video: string) => showEmbeddedPlayer(JSON.parse(video), page),
  nativeShareElector: (card: ShareCard) => openShareSheet(card),
})
