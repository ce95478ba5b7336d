import { formatTime } from 'kit/utils/format'
import type { ChannelArticle } from '#api/news'
import { formatRelativeTime, readTime } from '#times'

const timeOf = ({ data }: ChannelArticle) => data.publishTime?.trim() ?? ''

/** The date of an article; one without a time stands alone. */
export const dayOf = (article: ChannelArticle) => timeOf(article).slice(0, 10) || article.id

export const dayLabel = (article: ChannelArticle) =>
  formatTime(readTime(timeOf(article).slice(0, 10)), 'MM月DD日') || '未知日期'

export function clockOf(article: ChannelArticle) {
  const time = timeOf(article)
  return (time.length < 16 ? formatRelativeTime(time) : time.slice(11, 16)) || '--'
}

/** Puts articles of one day together, where the first of them stands. */
export function inDays(articles: ChannelArticle[]) {
  const days = new Map<string, ChannelArticle[]>()
  for (const article of articles) {
    const day = days.get(dayOf(article))
    if (day) day.push(article)
    else days.set(dayOf(article), [article])
  }
  return [...days.values()].flat()
}
