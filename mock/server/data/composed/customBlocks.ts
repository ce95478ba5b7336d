import type { Edition } from '../../../editions.ts'
import { channelIdOf } from '../channels.ts'
import type { Blocks } from './blocks.ts'
import { GOVERNMENT } from './services.ts'

/** @param instructions settings of the component, as an object or JSON text */
const createCustomBlock = (componentCode: string, instructions?: object | string) => ({
  type: 7,
  code: 703,
  componentCode,
  ...(instructions && {
    instructions: typeof instructions === 'string' ? instructions : JSON.stringify(instructions),
  }),
})

/**
 * Creates the sample blocks with custom components. Most of these components are made for a single edition.
 * `componentCode` is the name of the component.
 */
export const customBlocks = (edition: Edition) =>
  ({
    rvdTop: createCustomBlock('rvd_top'),
    rvdSecondTop: createCustomBlock('rvd_top2'),
    rvdServices: createCustomBlock('rvd_nav'),
    rvdRecommendations: createCustomBlock('rvd_tuijian'),
    yceTop: createCustomBlock('yce_home_top'),
    yceCalendar: createCustomBlock('yce_calendar'),
    yceLicences: createCustomBlock('yce_wdzz'),
    yceFood: createCustomBlock('yce_czcy'),
    yceSearch: createCustomBlock('yce_search'),
    title: createCustomBlock('top_nav', { title: '便民服务' }),
    events: createCustomBlock('obq_rmhd', {
      channelId: channelIdOf(edition, 'wenlv'),
      api: 'searchTyTimeByLabel',
    }),
    allEvents: createCustomBlock('obq_rmhd_more'),
    umqTop: createCustomBlock('umq_top'),
    top: createCustomBlock('costom_top', {
      bgCode: 'composed_top',
      gnCode: 'composed_functions',
      color: '31, 122, 140',
      height: '560',
    }),
    topWithoutBackground: createCustomBlock('costom_top', { gnCode: 'composed_functions' }),
    topWithInvalidJson: createCustomBlock('costom_top', '{"bgCode":'),
    services: createCustomBlock('costom_nav'),
    government: createCustomBlock('zw_nav', { id: GOVERNMENT }),
    unknown: createCustomBlock('costomTop'),
  }) satisfies Blocks
