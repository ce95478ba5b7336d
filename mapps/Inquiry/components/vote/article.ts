/*
 * Fetches the file of a vote, parses the article kept as JSON in its otherData and opens it.
 */
import { CANNOT_OPEN } from 'kit/http/errorMessages'
import { toast } from 'kit/ui/toast'
import { tryParseJson } from 'kit/utils/json'
import type { NewsRecord } from '#api/news'
import { getVoteFile } from '#api/votes'
import { openNews } from '#links'

interface VotedArticle extends Omit<NewsRecord, 'data'> {
  siteId?: string
  carouselColor?: string
  contentIds?: string
  contentType?: number
  istop?: number
  title: string
}

async function readArticle(voteId: string) {
  const [file] = await getVoteFile(voteId)
  return tryParseJson<VotedArticle>(file?.otherData)
}

/**
 * Shared by the whole module: while one article loads, a tap on another vote is dropped too.
 */
let isOpening = false

/** Opens the article about a vote. */
export async function openArticle(voteId: string) {
  if (isOpening) return
  isOpening = true
  const data = await readArticle(voteId)
  isOpening = false
  if (!data) return toast(CANNOT_OPEN)
  const { id, siteId, carouselColor, contentIds, contentType, istop } = data
  // Two fields change their names here, while the parsed record travels along whole as data.
  const article = { id, siteId, carouselColor, contentId: contentIds, contentType, isTop: istop }
  openNews({ ...article, data })
}
