import { account } from './accounts'
import { openAddress } from './addresses'
import { log } from './log'
import { frameOf, nameOf, type Page } from './pages'
import { close, screenOf } from './screens'
import { showFilm } from './screens/film'
import { askLogin } from './screens/login'
import { openShare, type Card } from './screens/share'

interface Given {
  goLogin?: boolean
  url?: string
  title?: string
  description?: string
  imageUrl?: string
}

/** The reader, as an app of another maker tells of him. */
async function logIn({ goLogin }: Given) {
  const user = account() ?? (goLogin ? await askLogin() : undefined)
  return (
    user && {
      token: `token-${user.id}`,
      userId: user.id,
      username: user.username,
      headimg: user.headimg,
      phone: user.phoneNum,
    }
  )
}

const actions: Record<string, (given: Given, page: Page) => unknown> = {
  freeLogin: logIn,
  openNewPage: ({ url }) => openAddress(url!),
  pageReturn: (_, page) => close(screenOf(frameOf(page))),
  share: ({ title, description: desc, imageUrl: imgUrl, url: link }) =>
    openShare({ title, desc, imgUrl, link }),
}

/** Plays the app of another maker, in which a page of ours runs: it does what its script asks. */
export async function partner(action: string, given: Given, page: Page) {
  const isKnown = Object.hasOwn(actions, action)
  const remark = isKnown ? '合作客户端' : '合作客户端不认识'
  log({ kind: 'call', window: nameOf(page), action, parameters: given ?? {}, remark })
  if (isKnown) return actions[action]!(given ?? {}, page)
}

/** The way to such an app without its script: messages without a prefix, as text. */
export const partnerBridge = (page: Page) => ({
  async JSCallNative(text: string) {
    const { actionName, parameters, callbackActionName } = JSON.parse(text)
    const answer = await partner(actionName, parameters, page)
    if (!callbackActionName || answer === undefined) return
    page.webJSBridge?.nativeCallJS({ actionName: callbackActionName, parameters: answer })
  },
})

/** What old host apps put into the pages of Android phones. */
export const androidBridge = (page: Page) => ({
  nativePlayVideo: (film: string) => showFilm(JSON.parse(film), page),
  nativeShareElector: (card: Card) => openShare(card),
})
