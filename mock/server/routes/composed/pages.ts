import { editionOf, type Edition } from '../../../editions.ts'
import { channelIdOf } from '../../data/channels.ts'
import { idOf, pageOf, picture } from '../../data/common.ts'
import { tabsOf } from '../../data/composed/activities.ts'
import { specialOn } from '../../data/composed/blocks.ts'
import { coupons, inStoreGoods } from '../../data/composed/offers.ts'
import * as pages from '../../data/composed/pages.ts'
import { rowsOf } from '../../data/lists.ts'
import { columns, publishedLives, toViewed } from '../../data/lives.ts'
import { webPage } from '../../html.ts'
import { needs } from '../../requestFields.ts'
import { Refusal, type Call, type Family, type Handler } from '../../server.ts'

const done = { status: 200, msg: 'success' }

/** News with a picture that fills a screen's width; some titles have quotes as entities. */
const slidesOf = (site: Edition, alias: string) =>
  rowsOf(site, alias)!
    .filter(({ data }) => data.mCoverImg)
    .slice(0, 4)
    .map(({ data, ...row }) => ({
      ...row,
      data: { ...data, mCarouselImg: data.mCoverImg, mCarouselImg_s: data.mCoverImg_s },
    }))

/** Carousels behind the heads of pages, which have them at full size. */
const HEADS = ['RSH_top_image', 'RSH_top_image2', 'dingbubeijing', 'composed_top']

const livesOf = (site: Edition) => publishedLives(site).map((live) => toViewed(site, live))

/** What blocks read from files: lists to insert, and answers like the shops'. */
const lists: Record<string, (site: Edition, asked: Call['query']) => object> = {
  carousel: (site) => ({ list: slidesOf(site, 'wenlv') }),
  /** One of each state, the replay first, as the live service answers. */
  lives: (site) => ({
    status: '200',
    list: [3, 1, 2].map((state) => livesOf(site).find(({ liveState }) => liveState === state)),
  }),
  empty: () => ({ ...done, list: [], total: 0 }),
  inStore: (_, asked) => ({ ...done, ...pageOf(inStoreGoods, asked) }),
  coupons: () => ({ ...done, list: coupons.slice(2, 3) }),
}

type Entry = [name: string, sign: string, linkUrl: string]

const ENTRIES: Entry[] = [
  ['扫一扫', 'camera', 'innerModule:scan'],
  ['我的订单', 'cart', specialOn('我的订单', 'from=orders')],
  ['社区', 'chat', 'MediaConvergenceVelmor-Circle#/?hideTopView=1&showstatusbar=0'],
  ['实名认证', 'shield', 'innerModule:4'],
  ['公交出行', 'bus', specialOn('公交出行', 'from=bus')],
  ['活动', 'gift', specialOn('活动', 'from=events')],
  ['留言', 'pen', ''],
  ['更多', 'flower', 'innerModule:47'],
]

const functions = (count: number) => () => ({
  isshow: 1,
  list: ENTRIES.slice(0, count).map(([name, sign, linkUrl]) => ({
    id: idOf(`function/${name}`),
    name,
    linkUrl,
    thumb: picture(`icon/${sign}`, name, 120, 120),
  })),
})

const FOOD = `老城面馆 骨汤熬了四十年
  街坊小馆 一人一锅煲仔饭
  茶亭镇早市 六点的豆腐脑
  江边烤串 最后一锅九点半
  云雾山茶业 明前茶上新
  甜水巷 红糖糍粑现打`.split('\n')

const listFood: Handler = ({ site }) => ({
  isshow: 1,
  list: FOOD.map((line, at) => {
    const [name, description] = line.trim().split(' ')
    const [alias, sourceTitle] = at % 2 ? ['xiangcun', '乡村'] : ['meishi', '美食']
    return {
      id: at === 3 ? '' : idOf(name!),
      name,
      description,
      alias,
      sourceTitle,
      sourceInfo: channelIdOf(site!, alias!),
    }
  }),
})

const LOCATIONS: [name: string, cover: string][] = [
  ['环湖步道', 'landscape/lake'],
  ['老城十字街', 'city/street'],
  ['云上梯田', 'landscape/terraces'],
]

/** Films, a few of them without a cover, and articles among them. */
function listMixed(site: Edition) {
  const clips = rowsOf(site, 'xiaoshipin')!.slice(0, 13)
  const list = clips.map((row, at) =>
    at === 4 ? { ...row, data: { ...row.data, mCoverImg_s: '' } } : row,
  )
  list.splice(2, 0, ...rowsOf(site, 'minsheng')!.slice(1, 3))
  return { list, total: list.length }
}

const listColumn = needs('columnId pageNum pageSize', ({ query }) => {
  const column = columns.find(({ id }) => id === Number(query.columnId))
  if (!column) return new Refusal('栏目不存在')
  const lives = livesOf(editionOf(query.siteId)!).filter(({ columnId }) => columnId === column.id)
  return { ...done, ...pageOf(lives, query) }
})

/** Lives of any edition, for whoever names it. The editions' own servers want a signature. */
const listLives: Handler = (call) =>
  !call.site && editionOf(call.query.siteId) ? listColumn(call) : undefined

/** Pages that operators compose, and the files from which their blocks read. */
export default {
  'GET /json/page-composer/:code/assembly_content.json': ({ site, params }) =>
    pages.pageOf(site!, params.code!),
  'GET /json/composer/:name.json'({ site, params, query }) {
    const name = params.name!
    return Object.hasOwn(lists, name) ? lists[name]!(site!, query) : undefined
  },

  'GET /json/ycy3-home.json': () => ({
    locations: LOCATIONS.map(([name, cover], at) => ({
      name,
      coverImage: picture(cover, `home${at}`, 750, 560),
      jumpUrl: at === 1 ? '#' : specialOn(name, `from=${at}`),
    })),
  }),

  ...Object.fromEntries(
    HEADS.map((alias, at): [string, Handler] => [
      `GET /json/carousel/${alias}.carouseljson`,
      ({ site }) => ({ list: slidesOf(site!, ['wenlv', 'xiangcun'][at % 2]!) }),
    ]),
  ),
  'GET /json/channel/RSH_header.channeljson': functions(4),
  'GET /json/channel/ycy3_home_function.channeljson': functions(3),
  'GET /json/channel/dingbugongneng.channeljson': functions(8),
  'GET /json/channel/composed_functions.channeljson': functions(6),
  'GET /json/channel/ycy3_home_wdzz.channeljson': functions(0),
  'GET /json/channel/ycy3_home_czcy.channeljson': listFood,
  'GET /json/channel/ycyfwzq_hdzx.channeljson': ({ site }) => ({
    list: tabsOf(site!).map(({ news, ...tab }) => tab),
  }),
  /** JSON within JSON. */
  'GET /json/channel/composed_text/list.json': ({ site }) => JSON.stringify(listMixed(site!)),

  'GET */liveapi/live/getColumnLiveList': listLives,
  'GET jobs/': () => webPage('招聘信息', '本地企业正在招聘的职位。'),
} satisfies Family
