/*
 * Builds blocks that share type 7 and code 703 and differ only in `componentCode` and optional
 * instructions. The component code is thus what tells one from another, and it has to be kept
 * letter by letter, even where its spelling looks odd.
 */
import type { Edition } from '../../../editions.ts'
import { channelIdOf } from '../channels.ts'
import type { Blocks } from './blocks.ts'
import { GOVERNMENT } from './services.ts'

/**
 * Instructions travel as JSON text: `{ title: '便民服务' }` becomes `{"title":"便民服务"}`. A string is
 * passed on as it is, which lets `topBroken` hold JSON that can't be parsed. Without instructions
 * the field is left out altogether.
 */
const seat = (componentCode: string, instructions?: object | string) => ({
  type: 7,
  code: 703,
  componentCode,
  ...(instructions && {
    instructions: typeof instructions === 'string' ? instructions : JSON.stringify(instructions),
  }),
})

/** The places that variants fill by themselves. */
export const seatBlocks = (site: Edition) =>
  ({
    rvdTop: seat('rvd_top'),
    rvdSecondTop: seat('rvd_top2'),
    rvdServices: seat('rvd_nav'),
    rvdRecommendations: seat('rvd_tuijian'),
    yceTop: seat('yce_home_top'),
    yceCalendar: seat('yce_calendar'),
    yceLicences: seat('yce_wdzz'),
    yceFood: seat('yce_czcy'),
    yceSearch: seat('yce_search'),
    title: seat('top_nav', { title: '便民服务' }),
    events: seat('obq_rmhd', {
      channelId: channelIdOf(site, 'wenlv'),
      api: 'searchTyTimeByLabel',
    }),
    allEvents: seat('obq_rmhd_more'),
    umqTop: seat('umq_top'),
    top: seat('costom_top', {
      bgCode: 'composed_top',
      gnCode: 'composed_functions',
      color: '31, 122, 140',
      height: '560',
    }),
    topAlone: seat('costom_top', { gnCode: 'composed_functions' }),
    topBroken: seat('costom_top', '{"bgCode":'),
    services: seat('costom_nav'),
    government: seat('zw_nav', { id: GOVERNMENT }),
    unknown: seat('costomTop'),
  }) satisfies Blocks
