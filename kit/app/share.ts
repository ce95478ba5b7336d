import { watchEffect } from 'vue'
import { isInHost } from '../host/env'
import { operations } from '../host/operations'
import { toPlainText } from '../html/markup'
import { usePage } from '../pages/pageHooks'
import { toast } from '../ui/toast'
import { toolkitReady } from './appBanner'

/** Texts, link and image that represent a page when it is shared. */
export interface ShareCard {
  title: string
  desc?: string
  /** URL of the page. May be missing until the site is loaded; the page can't be shared without it. */
  link?: string
  imgUrl?: string
  /** Id of the shared content, for the host's statistics. */
  contentId?: string
  contentType?: number
}

/** Removes HTML tags from the title and the description, because share menus would show the tags as text. */
const toPlainCard = <Card extends ShareCard>(card: Card): Card => ({
  ...card,
  title: toPlainText(card.title),
  desc: card.desc && toPlainText(card.desc),
})

/**
 * Opens the share menu of the host app or the browser. Shows a message instead if the browser has no share
 * menu, or if the card has no link.
 */
export function share(card: ShareCard) {
  const plainCard = toPlainCard(card)
  const { title, link } = plainCard
  if (!link) toast('暂时无法分享，请稍后重试')
  else if (isInHost()) operations.showShareMenu(plainCard)
  else if (!('share' in navigator)) toast('请使用浏览器菜单中的“分享”')
  else navigator.share({ title, url: link }).catch(() => {}) // also rejects if the user cancels
}

/**
 * Passes a card to a share menu outside the page, such as the menu of WeChat. After each `await`, the
 * function must call `isCurrent`, and stop if it returns `false`: the card is then outdated.
 */
type SetShareCard = (card: ShareCard, isCurrent: () => boolean) => Promise<void>

/** Sets the card for the share menu of WeChat, as soon as the script of the app banner is loaded. */
export const setWeChatShareCard: SetShareCard = async (card, isCurrent) => {
  const { title, desc = '', link = '', imgUrl = '' } = toPlainCard(card)
  const { wx } = await toolkitReady
  if (!isCurrent()) return
  await wx.config()
  if (isCurrent()) wx.setShareInfo({ title, desc, link, imgUrl })
}

/**
 * Sets the card for the share menu of WeChat while the page is visible.
 *
 * @param getCard returns the card, and is called again when its reactive data changes. If it returns
 * `undefined`, the menu keeps the previous card.
 * @param setShareCard passes the card to a share menu, by default to the one of WeChat. Errors are ignored.
 *
 * @example
 * useShareCard(() => post.value && { title: post.value.title, link: location.href })
 */
export function useShareCard(
  getCard: () => ShareCard | undefined,
  setShareCard = setWeChatShareCard,
) {
  const { isVisible } = usePage()
  watchEffect((onCleanup) => {
    const card = isVisible.value && getCard()
    if (!card) return
    let isCurrent = true
    onCleanup(() => {
      isCurrent = false
    })
    setShareCard(card, () => isCurrent).catch(() => {})
  })
}
