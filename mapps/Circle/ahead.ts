import { ahead } from 'kit/http/prefetch'
import { getJsonData } from '#api/files'
import { getLiveListByColumnCode } from '#api/lives'
import { getAllContentList } from '#api/posts'
import { CARDS, LIVES, SLIDES } from '#startPage'

/** What the start page's posts wait for. */
export const posts = ahead(getAllContentList)
export const lives = ahead(getLiveListByColumnCode)
export const files = ahead(getJsonData)

/** Asks for it while the code of the page is on the way. */
export function askForStart() {
  posts.send({ pageNum: 1, pageSize: 10 })
  lives.send(LIVES)
  for (const file of [SLIDES, ...Object.values(CARDS)]) files.send(file)
}
