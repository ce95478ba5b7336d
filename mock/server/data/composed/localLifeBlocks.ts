/*
 * Puts together type 7 blocks for events, places and tabbed lists. `createTabs` runs anew for each
 * of the three blocks with code 704, which then select tabs by position: `localLife` takes the
 * whole list, `localLifeRounded` takes indexes 3 and 4 (posts and places), and `community` takes
 * index 7. A tab inserted or moved before those positions changes what these blocks show, so new
 * tabs belong at the end.
 */
import type { Edition } from '../../../editions.ts'
import { channelIdOf } from '../channels.ts'
import { topicsOf } from '../community/topics.ts'
import { createHeader, imagePath, PADDING, samplePageUrl, type Blocks } from './blocks.ts'
import { createInserts } from './offerBlocks.ts'
import { IN_STORE_GROUP, onlineGoods } from './offers.ts'

/**
 * Order counts: the third event is the one that ends up without a cover, so its subject here has
 * no effect.
 */
const EVENTS: [sourceTitle: string, cover: string][] = [
  ['环湖健步走', 'town/stadium'],
  ['社区大舞台', 'town/stage'],
  ['江边放灯', 'city/river'],
]
/**
 * Built once at load, because nothing in it depends on the edition. The index serves as image seed
 * and as query parameter: the first event gets seed 0 and `event=0`, which keeps the URLs
 * distinct.
 */
const chosenEvents = EVENTS.map(([sourceTitle, cover], index) => ({
  coverImg: index === 2 ? '' : imagePath(cover, index, 400, 300),
  publishTime: '本周六 14:00',
  sourceTitle,
  url: samplePageUrl(sourceTitle, `event=${index}`),
}))

/**
 * Creates tabs with all types of content. Values of `dataType`: 1 online goods, 2 goods in shops, 3 shops, 4
 * posts, 5 places, 6 news.
 */
const createTabs = (edition: Edition) => [
  {
    navTitle: '好物',
    dataType: 1,
    dataConfig: { searchType: 1 },
    carouselAndLive: createInserts(edition, 3, 6),
  },
  {
    navTitle: '团购',
    dataType: 2,
    dataConfig: { searchType: 2, searchInfo: { id: IN_STORE_GROUP } },
  },
  { title: '商家', dataType: 3, dataConfig: { searchType: 1 } },
  { navTitle: '帖子', dataType: 4, dataConfig: { searchType: 1 } },
  {
    navTitle: '身边',
    dataType: 5,
    dataConfig: { searchType: 1, data: { code: 'everyday' } },
  },
  {
    navTitle: '文旅',
    dataType: 6,
    displayType: 2,
    dataConfig: {
      styleType: 2,
      data: { id: channelIdOf(edition, 'wenlv') },
      carouselAndLive: createInserts(edition),
    },
  },
  {
    navTitle: '要闻',
    dataType: 6,
    displayType: 1,
    dataConfig: { styleType: 1, data: { id: channelIdOf(edition, 'shizheng') } },
  },
  { navTitle: '社区', dataType: 4, dataConfig: { searchType: 0, styleType: 2, showEntrance: 1 } },
  {
    navTitle: '已选',
    dataType: 1,
    dataConfig: { searchType: 3, data: onlineGoods.slice(0, 4).map(({ id }) => ({ id })) },
  },
  {
    navTitle: '话题',
    dataType: 4,
    dataConfig: { searchType: 2, searchInfo: { id: topicsOf(edition)[2]!.id } },
  },
]

/**
 * `places` lists all three, while `placesOfOneType` slices off the first under a header about
 * culture, so the culture entry has to stay in front.
 */
const placeTypes = [
  { title: '文化场馆', sourceId: 'culture' },
  { title: '便民服务', sourceId: 'everyday' },
  { title: '避暑纳凉', sourceId: 'shelter' },
]

/** Creates the sample blocks with events, places and tabs of local offers and news. */
export const localLifeBlocks = (edition: Edition) =>
  ({
    events: {
      type: 7,
      code: 701,
      contentExtractType: '1',
      alias: 'wenlv',
      isLoop: 1,
      showTime: 1,
      ...createHeader('热门活动'),
      ...PADDING,
      totalNum: 7,
      sourceId: channelIdOf(edition, 'wenlv'),
      sourceTitle: '文旅',
    },
    chosenEvents: {
      type: 7,
      code: 701,
      contentExtractType: 2,
      dataList: chosenEvents,
      isLoop: 1,
      showTime: 1,
      ...createHeader('本周活动'),
    },
    places: { type: 7, code: 702, pageSize: 8, dataList: placeTypes, ...createHeader('生活圈') },
    placesOfOneType: {
      type: 7,
      code: 702,
      dataList: placeTypes.slice(0, 1),
      ...createHeader('文化地图'),
    },
    localLife: {
      type: 7,
      code: 704,
      navMenuStyle: 1,
      data: createTabs(edition),
      ...createHeader('本地生活'),
    },
    localLifeRounded: {
      type: 7,
      code: 704,
      navMenuStyle: 2,
      navMenuBgColor: '#b5472f',
      dataList: createTabs(edition).slice(3, 5),
    },
    community: { type: 7, code: 704, data: [createTabs(edition)[7]!] },
  }) satisfies Blocks
