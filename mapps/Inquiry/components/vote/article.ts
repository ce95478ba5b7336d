import { CANNOT_OPEN } from 'kit/failures'
import { toast } from 'kit/toast'
import { getVoteFile } from '#api/votes'
import { openNews } from '#links'

async function readArticle(voteId: string) {
  const [file] = await getVoteFile(voteId)
  try {
    return JSON.parse(file?.otherData ?? 'null')
  } catch {
    return null
  }
}

let isOpening = false

/** Opens the article about a vote. */
export async function openArticle(voteId: string) {
  if (isOpening) return
  isOpening = true
  const data = await readArticle(voteId)
  isOpening = false
  if (!data) return toast(CANNOT_OPEN)
  const { id, siteId, carouselColor, contentIds, contentType, istop } = data
  const article = { id, siteId, carouselColor, contentId: contentIds, contentType, isTop: istop }
  openNews({ ...article, data })
}
