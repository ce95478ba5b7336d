import { share, useShareCard } from 'kit/app/share'
import type { PaperArticle } from '#api/newspaper'
import { useAppStore } from '#stores/app'

/** Kind of content by which the host knows the articles of papers. */
const PAPER_ARTICLE = 10001

const cardOf = ({ title, txt, picList }: PaperArticle) => ({
  title,
  desc: (txt ?? '').slice(0, 30),
  imgUrl: picList?.[0]?.url ?? '',
})

/** Opens the host's share sheet. Its link leads to the site's own web pages of the papers. */
export async function shareInHost(article: PaperArticle) {
  const site = await useAppStore().getSiteInfo()
  const page = '/h5/newspaper/index.html#/pages/newspaper/article-detail'
  const query = `id=${encodeURIComponent(article.id)}&hideTopView=1&showstatusbar=0`
  share({
    ...cardOf(article),
    link: site?.domain && `${site.domain}${page}?${query}`,
    contentId: article.id,
    contentType: PAPER_ARTICLE,
  })
}

/** Sets what WeChat's own menu shares. */
export function useArticleCard(article: () => PaperArticle | undefined) {
  const { appInfo } = useAppStore()
  useShareCard(() => {
    const shown = article()
    if (!shown) return
    const card = cardOf(shown)
    return { ...card, link: location.href, imgUrl: card.imgUrl || (appInfo.siteInfo?.logo ?? '') }
  })
}
