import { shallowRef, watch } from 'vue'
import type { ArticleDetail } from '#api/news'
import { useNewsStore } from '#stores/news'
import { splitBody, type BodySegment } from './bodySegments'
import { useDetail } from './detail'

/** Milliseconds for which an article that is there waits for its published text. */
const PATIENCE = 3000

const textOf = (detail?: Partial<ArticleDetail>) =>
  typeof detail?.txt === 'string' ? detail.txt : ''

/**
 * An article and its body, which is read from the file of its day. Without a day, or when the file
 * isn't there, the content system's own text takes its place.
 */
export function useArticle(query: { id: string; date: string; contentType: number }) {
  const { getNewsDetailInfo } = useNewsStore()
  const body = shallowRef<BodySegment[]>()
  let published = Promise.resolve('')

  const { detail, state, refresh } = useDetail(() => {
    if (query.date && !body.value) {
      const file = getNewsDetailInfo({ ...query, isRequestJson: true })
      published = file.then(([article]) => textOf(article))
    }
    return getNewsDetailInfo(query)
  })

  async function showBody(article?: ArticleDetail) {
    const tooLate = new Promise<string>((end) => setTimeout(end, PATIENCE, ''))
    const text = await Promise.race([published, tooLate])
    body.value = splitBody(text || textOf(article))
  }
  watch(detail, showBody, { once: true })

  return { article: detail, body, state, load: refresh }
}
