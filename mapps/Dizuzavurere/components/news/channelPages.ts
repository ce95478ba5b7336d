import { listOf, createPageLoader, type PageQuery } from 'kit/api/responses'
import { toPage, type Page } from 'kit/lists/usePaging'
import { originalLength } from 'kit/utils/json'
import {
  loadNewsListJson,
  loadNewsPageList,
  type ChannelArticle,
  type PracticeChannel,
  type PracticeChannelConfig,
} from '#api/news'

const NAMES = ['alias', 'id', 'longCode', 'name', 'fullName', 'recommendCode'] as const

/** The channel that a code means: the one whose file it names, or one below that, by any of its names. */
export function channelBy(code: string, config: PracticeChannelConfig): PracticeChannel {
  const wanted = code.trim().toLowerCase()
  const isMeant = (channel: PracticeChannel) =>
    NAMES.some((name) => channel[name]?.toLowerCase().includes(wanted))
  return [config, ...(config.list ?? [])].find(isMeant) ?? config
}

/** What a channel publishes are the first pages of its list. One that publishes less has no more. */
const PUBLISHED_PAGES = 5

/** Page 1 is all that a channel publishes; those that follow go on in its list. */
export async function loadArticles(
  { id, jsonPath }: PracticeChannel,
  { pageNum, pageSize }: PageQuery,
  known: ChannelArticle[],
): Promise<Page<ChannelArticle> | undefined> {
  if (pageNum === 1) {
    if (!jsonPath) return []
    const rows = await listOf(loadNewsListJson(jsonPath))
    return rows && { rows, hasMore: originalLength(rows) >= PUBLISHED_PAGES * pageSize }
  }
  const load = createPageLoader(loadNewsPageList, { query: () => ({ channelId: id }) })
  const page = await load(pageNum - 1 + PUBLISHED_PAGES, pageSize)
  if (!page) return
  const { rows, hasMore } = toPage(page, pageSize)
  // Since the file was published, others have come in front.
  return { rows: rows.filter((row) => !known.some((article) => article.id === row.id)), hasMore }
}
