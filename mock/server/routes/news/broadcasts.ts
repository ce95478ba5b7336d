import { broadcastOf, monthsOf, searchEpisodes } from '../../data/broadcasts.ts'
import { pageOf } from '../../data/common.ts'
import { signedWith } from '../../requestFields.ts'
import type { Family } from '../../server.ts'

const NEWS = '/rftapi/api/news'

/** The evening news have their day only in their times, of which one is a number. */
const withTimes = ({ period, ...episode }: ReturnType<typeof searchEpisodes>[number]) => ({
  ...episode,
  date: Date.parse(period),
  publishTime: `${period} 19:00:00`,
})

/** The programme service's calls for single programmes by their codes: days, broadcasts, search. */
export default {
  /** The programme itself, without an envelope: so on a day without one there is nothing to send. */
  [`POST ${NEWS}/getProgramNewsList`]: signedWith(
    'period code',
    ({ site, form: { code, period } }) => broadcastOf(site!, code, period) ?? null,
  ),
  [`POST ${NEWS}/getProgramPeriodsOfYearV2`]: signedWith('code year', ({ site, form }) => ({
    status: '200',
    list: monthsOf(site!, form.code, form.year),
  })),
  [`POST ${NEWS}/search`]: signedWith('keyword code pageNum pageSize', ({ site, form }) => {
    const page = pageOf(searchEpisodes(site!, form), form)
    return { status: '200', ...page, ...(!form.channelType && { list: page.list.map(withTimes) }) }
  }),
} satisfies Family
