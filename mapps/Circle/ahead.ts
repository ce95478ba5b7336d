import { withPrefetch } from 'kit/http/withPrefetch'
import { getJsonData } from '#api/files'
import { getLiveListByColumnCode } from '#api/lives'
import { getAllContentList } from '#api/posts'
import { CARDS, LIVES, SLIDES } from '#startPage'

/** What the start page's posts wait for. */
export const posts = withPrefetch(getAllContentList)
export const lives = withPrefetch(getLiveListByColumnCode)
export const files = withPrefetch(getJsonData)

/** Asks for it while the code of the page is on the way. */
export function askForStart() {
  posts.prefetch({ pageNum: 1, pageSize: 10 })
  lives.prefetch(LIVES)
  for (const file of [SLIDES, ...Object.values(CARDS)]) files.prefetch(file)
}
