import type { Edition } from '../../../editions.ts'
import { channelIdOf } from '../channels.ts'
import { topicsOf } from '../community/topics.ts'
import { composed, headed, padded, specialOn, type Blocks } from './blocks.ts'
import { inserts } from './offerBlocks.ts'
import { IN_STORE_GROUP, onlineGoods } from './offers.ts'

const EVENTS: [sourceTitle: string, cover: string][] = [
  ['环湖健步走', 'town/stadium'],
  ['社区大舞台', 'town/stage'],
  ['江边放灯', 'city/river'],
]
const events = EVENTS.map(([sourceTitle, cover], at) => ({
  coverImg: at === 2 ? '' : composed(cover, at, 400, 300),
  publishTime: '本周六 14:00',
  sourceTitle,
  url: specialOn(sourceTitle, `event=${at}`),
}))

/** Tabs of all kinds: goods, goods in shops, shops, posts, places, news twice, and the community's home. */
const tabs = (site: Edition) => [
  {
    navTitle: '好物',
    dataType: 1,
    dataConfig: { searchType: 1 },
    carouselAndLive: inserts(site, 3, 6),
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
      data: { id: channelIdOf(site, 'wenlv') },
      carouselAndLive: inserts(site),
    },
  },
  {
    navTitle: '要闻',
    dataType: 6,
    displayType: 1,
    dataConfig: { styleType: 1, data: { id: channelIdOf(site, 'shizheng') } },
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
    dataConfig: { searchType: 2, searchInfo: { id: topicsOf(site)[2]!.id } },
  },
]

const places = [
  { title: '文化场馆', sourceId: 'culture' },
  { title: '便民服务', sourceId: 'everyday' },
  { title: '避暑纳凉', sourceId: 'shelter' },
]

/** Activities, places and the tabs of what is near. */
export const localLifeBlocks = (site: Edition) =>
  ({
    events: {
      type: 7,
      code: 701,
      contentExtractType: '1',
      alias: 'wenlv',
      isLoop: 1,
      showTime: 1,
      ...headed('热门活动'),
      ...padded,
      totalNum: 7,
      sourceId: channelIdOf(site, 'wenlv'),
      sourceTitle: '文旅',
    },
    eventsChosen: {
      type: 7,
      code: 701,
      contentExtractType: 2,
      dataList: events,
      isLoop: 1,
      showTime: 1,
      ...headed('本周活动'),
    },
    places: { type: 7, code: 702, pageSize: 8, dataList: places, ...headed('生活圈') },
    placesOfOneKind: { type: 7, code: 702, dataList: places.slice(0, 1), ...headed('文化地图') },
    localLife: { type: 7, code: 704, navMenuStyle: 1, data: tabs(site), ...headed('本地生活') },
    localLifeRounded: {
      type: 7,
      code: 704,
      navMenuStyle: 2,
      navMenuBgColor: '#b5472f',
      dataList: tabs(site).slice(3, 5),
    },
    community: { type: 7, code: 704, data: [tabs(site)[7]!] },
  }) satisfies Blocks
