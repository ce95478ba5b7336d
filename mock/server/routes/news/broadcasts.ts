import { broadcastDaysByMonth, findBroadcast, searchEpisodes } from '../../data/broadcasts.ts'
import { paginate } from '../../data/common.ts'
import { requireSignedFields } from '../../requestFields.ts'
import type { MockRequest, Routes } from '../../server.ts'

type Episode = ReturnType<typeof searchEpisodes>[number]

/** Converts an episode to the format of the evening news: `date` and `publishTime` instead of `period`. */
const toEveningNews = ({ period, ...episode }: Episode) => ({
  ...episode,
  date: Date.parse(period),
  publishTime: `${period} 19:00:00`,
})

/**
 * Searches episodes. Requests without a `channelType` come from the pages of the evening news, whose episodes
 * have another format.
 */
function searchBroadcasts({ edition, form }: MockRequest) {
  const page = paginate(searchEpisodes(edition!, form), form)
  const list = form.channelType ? page.list : page.list.map(toEveningNews)
  return { status: '200', ...page, list }
}

const API = '/rftapi/api/news'

/** Broadcasts of radio and TV programmes. Requests contain the `code` of the programme. */
export default {
  /** Returns the broadcast of a date, or `null` if there is none. The response has no `status`. */
  [`POST ${API}/getProgramNewsList`]: requireSignedFields(
    'period code',
    ({ edition, form: { code, period } }) => findBroadcast(edition!, code, period) ?? null,
  ),
  [`POST ${API}/getProgramPeriodsOfYearV2`]: requireSignedFields(
    'code year',
    ({ edition, form }) => ({
      status: '200',
      list: broadcastDaysByMonth(edition!, form.code, form.year),
    }),
  ),
  [`POST ${API}/search`]: requireSignedFields('keyword code pageNum pageSize', searchBroadcasts),
} satisfies Routes
