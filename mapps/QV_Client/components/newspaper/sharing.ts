import type { PaperArticle } from '#api/newspaper'
import { qv } from '#host'
import { useAppStore } from '#stores/app'

/** Kind of content by which the host knows the articles of papers. */
const PAPER_ARTICLE = 10001

const cardOf = ({ title, txt }: PaperArticle) => ({ title, desc: (txt ?? '').slice(0, 30) })

/** Opens the host's share sheet. Its link leads to the site's own web pages of the papers. */
export async function shareInHost(article: PaperArticle) {
  const site = await useAppStore().getSiteInfo()
  if (!site) return
  const page = '/h5/newspaper/index.html#/pages/newspaper/article-detail'
  qv.showShareMenu({
    ...cardOf(article),
    link: `${site.domain}${page}?id=${encodeURIComponent(article.id)}&hideTopView=1&showstatusbar=0`,
    imgUrl: article.picList?.[0]?.url ?? '',
    contentId: article.id,
    contentType: PAPER_ARTICLE,
  })
}

/** Sets what WeChat's own menu shares, unless the article has been closed by then. */
export async function shareInWeChat(article: PaperArticle, isOpen: () => boolean) {
  const site = await useAppStore().getSiteInfo()
  await new Promise((later) => setTimeout(later, 460)) // the toolkit comes after the site
  const wx = window.qvMediaToolkit?.wx
  if (!wx || !isOpen()) return
  await wx.config()
  if (!isOpen()) return
  wx.setShareInfo({
    ...cardOf(article),
    link: location.href,
    imgUrl: article.picList?.[0]?.url ?? site?.logo ?? '',
  })
}
