import { findEdition, type Edition } from '../../../editions.ts'
import { listItemsOf } from '../../data/channelLists.ts'
import { channelIdOf } from '../../data/channels.ts'
import { hashId, imageUrl, paginate } from '../../data/common.ts'
import { samplePageUrl } from '../../data/composed/blocks.ts'
import { calendarTabsOf } from '../../data/composed/events.ts'
import { coupons, inStoreGoods } from '../../data/composed/offers.ts'
import { composedPageOf } from '../../data/composed/pages.ts'
import { columns, publishedLiveStreams, toViewerRecord } from '../../data/liveStreams.ts'
import { createWebPage } from '../../html.ts'
import { requireFields } from '../../requestFields.ts'
import { Rejection, type Handler, type MockRequest, type Routes } from '../../server.ts'

const success = { status: 200, msg: 'success' }

/**
 * Returns the first four articles of a channel that have an image. Copies the image to the fields that
 * carousels read.
 */
const carouselItemsOf = (edition: Edition, alias: string) =>
  listItemsOf(edition, alias)!
    .filter(({ data }) => data.mCoverImg)
    .slice(0, 4)
    .map(({ data, ...article }) => ({
      ...article,
      data: { ...data, mCarouselImg: data.mCoverImg, mCarouselImg_s: data.mCoverImg_s },
    }))

/** Names of the files with the carousels that are shown in the background of page headers. */
const HEADER_CAROUSELS = ['RSH_top_image', 'RSH_top_image2', 'dingbubeijing', 'composed_top']

const liveStreamRecordsOf = (edition: Edition) =>
  publishedLiveStreams(edition).map((liveStream) => toViewerRecord(edition, liveStream))

/** Contents of the JSON files from which blocks load their list, by file name. */
const listFiles: Record<string, (edition: Edition, query: MockRequest['query']) => object> = {
  carousel: (edition) => ({ list: carouselItemsOf(edition, 'wenlv') }),
  /** One live stream that has ended, one that is upcoming and one that is on air. */
  lives: (edition) => ({
    status: '200',
    list: [3, 1, 2].map((state) =>
      liveStreamRecordsOf(edition).find(({ liveState }) => liveState === state),
    ),
  }),
  empty: () => ({ ...success, list: [], total: 0 }),
  inStore: (_, query) => ({ ...success, ...paginate(inStoreGoods, query) }),
  coupons: () => ({ ...success, list: coupons.slice(2, 3) }),
}

const QUICK_LINKS: [name: string, icon: string, linkUrl: string][] = [
  ['扫一扫', 'camera', 'innerModule:scan'],
  ['我的订单', 'cart', samplePageUrl('我的订单', 'from=orders')],
  ['社区', 'chat', 'MediaConvergenceVelmor-Circle#/?hideTopView=1&showstatusbar=0'],
  ['实名认证', 'shield', 'innerModule:4'],
  ['公交出行', 'bus', samplePageUrl('公交出行', 'from=bus')],
  ['活动', 'gift', samplePageUrl('活动', 'from=events')],
  ['留言', 'pen', ''],
  ['更多', 'flower', 'innerModule:47'],
]

/** Creates the handler for a file with the first `count` quick links of a page header. */
const listQuickLinks = (count: number) => () => ({
  isshow: 1,
  list: QUICK_LINKS.slice(0, count).map(([name, icon, linkUrl]) => ({
    id: hashId(`function/${name}`),
    name,
    linkUrl,
    thumb: imageUrl(`icon/${icon}`, name, 120, 120),
  })),
})

/** Names and descriptions of restaurants and food shops. */
const RESTAURANTS = `老城面馆 骨汤熬了四十年
  街坊小馆 一人一锅煲仔饭
  茶亭镇早市 六点的豆腐脑
  江边烤串 最后一锅九点半
  云雾山茶业 明前茶上新
  甜水巷 红糖糍粑现打`.split('\n')

const listRestaurants: Handler = ({ edition }) => ({
  isshow: 1,
  list: RESTAURANTS.map((line, index) => {
    const [name, description] = line.trim().split(' ')
    const [alias, sourceTitle] = index % 2 ? ['xiangcun', '乡村'] : ['meishi', '美食']
    return {
      id: index === 3 ? '' : hashId(name!),
      name,
      description,
      alias,
      sourceTitle,
      sourceInfo: channelIdOf(edition!, alias!),
    }
  }),
})

const LOCATIONS: [name: string, image: string][] = [
  ['环湖步道', 'landscape/lake'],
  ['老城十字街', 'city/street'],
  ['云上梯田', 'landscape/terraces'],
]

/** Returns a list of short videos, one of them without a cover, and two articles. */
function createMixedList(edition: Edition) {
  const videos = listItemsOf(edition, 'xiaoshipin')!.slice(0, 13)
  const list = videos.map((video, index) =>
    index === 4 ? { ...video, data: { ...video.data, mCoverImg_s: '' } } : video,
  )
  list.splice(2, 0, ...listItemsOf(edition, 'minsheng')!.slice(1, 3))
  return { list, total: list.length }
}

const listLiveStreamsOfColumn = requireFields('columnId pageNum pageSize', ({ query }) => {
  const column = columns.find(({ id }) => id === Number(query.columnId))
  if (!column) return new Rejection('栏目不存在')
  const liveStreams = liveStreamRecordsOf(findEdition(query.siteId)!).filter(
    ({ columnId }) => columnId === column.id,
  )
  return { ...success, ...paginate(liveStreams, query) }
})

/**
 * Lists the live streams of any edition without checking a signature. This applies only to the server that
 * all editions share. The servers of single editions require a signature and have another route for this
 * list.
 */
const listLiveStreams: Handler = (request) =>
  !request.edition && findEdition(request.query.siteId)
    ? listLiveStreamsOfColumn(request)
    : undefined

/** Composed pages, and the JSON files from which their blocks load data. */
export default {
  'GET /json/page-composer/:code/assembly_content.json': ({ edition, params }) =>
    composedPageOf(edition!, params.code!),
  'GET /json/composer/:name.json'({ edition, params, query }) {
    const name = params.name!
    return Object.hasOwn(listFiles, name) ? listFiles[name]!(edition!, query) : undefined
  },

  'GET /json/ycy3-home.json': () => ({
    locations: LOCATIONS.map(([name, image], index) => ({
      name,
      coverImage: imageUrl(image, `home${index}`, 750, 560),
      jumpUrl: index === 1 ? '#' : samplePageUrl(name, `from=${index}`),
    })),
  }),

  ...Object.fromEntries(
    HEADER_CAROUSELS.map((alias, index): [string, Handler] => [
      `GET /json/carousel/${alias}.carouseljson`,
      ({ edition }) => ({ list: carouselItemsOf(edition!, ['wenlv', 'xiangcun'][index % 2]!) }),
    ]),
  ),
  'GET /json/channel/RSH_header.channeljson': listQuickLinks(4),
  'GET /json/channel/ycy3_home_function.channeljson': listQuickLinks(3),
  'GET /json/channel/dingbugongneng.channeljson': listQuickLinks(8),
  'GET /json/channel/composed_functions.channeljson': listQuickLinks(6),
  'GET /json/channel/ycy3_home_wdzz.channeljson': listQuickLinks(0),
  'GET /json/channel/ycy3_home_czcy.channeljson': listRestaurants,
  'GET /json/channel/ycyfwzq_hdzx.channeljson': ({ edition }) => ({
    list: calendarTabsOf(edition!).map(({ channel, ...tab }) => tab),
  }),
  /** The list is encoded as JSON twice: the response is a string that contains the list as JSON. */
  'GET /json/channel/composed_text/list.json': ({ edition }) =>
    JSON.stringify(createMixedList(edition!)),

  'GET */liveapi/live/getColumnLiveList': listLiveStreams,
  'GET jobs/': () => createWebPage('招聘信息', '本地企业正在招聘的职位。'),
} satisfies Routes
