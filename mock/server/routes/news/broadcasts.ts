import { broadcastDaysByMonth, findBroadcast, searchEpisodes } from '../../data/broadcasts.ts'
import { paginate } from '../../data/common.ts'
import { requireSignedFields } from '../../requestFields.ts'
import type { MockRequest, Routes } from '../../server.ts'

type Episode = ReturnType<typeof searchEpisodes>[number]

/** Replaces an episode's `period` with `date` and `publishTime`, which the evening news have instead. */
const toEveningNews = ({ period, ...episode }: Episode) => ({
  ...episode,
  date: Date.parse(period),
  publishTime: `${period} 19:00:00`,
})

/** Searches episodes. Requests without a `channelType` come from the search page of the evening news. */
function searchBroadcasts({ edition, form }: MockRequest) {
  const page = paginate(searchEpisodes(edition!, form), form)
  const list = form.channelType ? page.list : page.list.map(toEveningNews)
  return { status: '200', ...page, list }
}

const API = '/rftapi/api/news'

/** Broadcasts of programmes that mini-apps find by their code. */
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
