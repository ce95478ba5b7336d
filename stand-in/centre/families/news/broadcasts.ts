import type { Family } from '../../../centre.ts'
import { signedWith } from '../../../asked.ts'
import { broadcastOf, monthsOf, searchEpisodes } from '../../records/broadcasts.ts'
import { pageOf } from '../../records/common.ts'

const NEWS = '/rftapi/api/news'

/** The programme service's calls for single programmes by their codes: days, broadcasts, search. */
export default {
  /** The programme itself, without an envelope. */
  [`POST ${NEWS}/getProgramNewsList`]: signedWith(
    'period code',
    ({ site, form: { code, period } }) =>
      broadcastOf(site!, code, period) ?? { status: '200', msg: '当天没有节目' },
  ),
  [`POST ${NEWS}/getProgramPeriodsOfYearV2`]: signedWith('code year', ({ site, form }) => ({
    status: '200',
    list: monthsOf(site!, form.code, form.year),
  })),
  [`POST ${NEWS}/search`]: signedWith('keyword code pageNum pageSize', ({ site, form }) => ({
    status: '200',
    ...pageOf(searchEpisodes(site!, form), form),
  })),
} satisfies Family
