import { isInHost } from 'kit/host/env'
import { isWebUrl, openLink } from 'kit/host/links'
import { toast } from 'kit/ui/toast'
import type { ChannelArticle } from '#api/news'
import { qv } from '#host'
import { formatRelativeTime } from '#times'

/** Returns the title, which may contain HTML: show it with `InlineHtml`. */
export const articleTitle = ({ data }: ChannelArticle) => data.shorttitle || data.title || ''

export const articleMeta = ({ data }: ChannelArticle) =>
  `${data.sourceName ?? ''} ${formatRelativeTime(data.publishTime)}`.trim()

export const articleCover = ({ data }: ChannelArticle) => data.mCoverImg_s || data.mCoverImg || ''

export const articleSlide = ({ data }: ChannelArticle) =>
  data.mCarouselImg_s || data.mCarouselImg || ''

const articleUrl = ({ data }: ChannelArticle) => data.url || data.otherUrl || ''

/** Opens an article in the phone's own page for it, in a browser where it lies on the web. */
export function openArticle(article: ChannelArticle) {
  const url = articleUrl(article)
  if (isInHost()) qv.openNewsDetail({ data: article })
  else if (isWebUrl(url)) openLink(url)
  else toast('当前环境暂不支持打开稿件详情')
}
