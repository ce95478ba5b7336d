import { watchEffect } from 'vue'
import { isInHost } from '../host/env'
import { operations } from '../host/operations'
import { toPlainText } from '../html/markup'
import { usePage } from '../pages/pageHooks'
import { toast } from '../ui/toast'
import { toolkitReady } from './openInApp'

/** How a page looks where it is shared. */
export interface ShareCard {
  title: string
  desc?: string
  /** Empty as long as nobody knows which site publishes the page. */
  link?: string
  imgUrl?: string
  /** By which the host counts what is shared. */
  contentId?: string
  contentType?: number
}

/** No menu draws the marks that a title may carry. */
const inWords = <Card extends ShareCard>(card: Card): Card => ({
  ...card,
  title: toPlainText(card.title),
  desc: card.desc && toPlainText(card.desc),
})

/** Passes a page on: by the host's share sheet, or as far as the browser lets pages do it. */
export function share(given: ShareCard) {
  const card = inWords(given)
  const { title, link } = card
  if (!link) toast('暂时无法分享，请稍后重试')
  else if (isInHost()) operations.showShareMenu(card)
  else if (!('share' in navigator)) toast('请使用浏览器菜单中的“分享”')
  else navigator.share({ title, url: link }).catch(() => {}) // who changes their mind is no fault
}

/** Tells a menu of the browser; `isShown` says whether the card still is the one to share. */
type Tell = (card: ShareCard, isShown: () => boolean) => Promise<void>

export const tellWeChat: Tell = async (card, isShown) => {
  const { title, desc = '', link = '', imgUrl = '' } = inWords(card)
  const { wx } = await toolkitReady
  if (!isShown()) return
  await wx.config()
  if (isShown()) wx.setShareInfo({ title, desc, link, imgUrl })
}

/** Sets what WeChat's own menu shares while the page is the one on show. */
export function useShareCard(card: () => ShareCard | undefined, tell = tellWeChat) {
  const { isVisible } = usePage()
  watchEffect((onCleanup) => {
    const current = isVisible.value && card()
    if (!current) return
    let isShown = true
    onCleanup(() => {
      isShown = false
    })
    tell(current, () => isShown).catch(() => {}) // the page does as well without
  })
}
