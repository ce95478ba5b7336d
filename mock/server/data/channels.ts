import { editions, type Edition } from '../../editions.ts'
import { settings } from '../../settings.ts'
import { idOf, picture } from './common.ts'
import { affairs } from './stories/affairs.ts'
import { country } from './stories/country.ts'
import { culture } from './stories/culture.ts'
import { economy } from './stories/economy.ts'
import { education } from './stories/education.ts'
import { food } from './stories/food.ts'
import { health } from './stories/health.ts'
import { hot } from './stories/hot.ts'
import { life } from './stories/life.ts'
import { markup } from './stories/markup.ts'
import { albums, clips, talks, videos } from './stories/media.ts'
import { safety } from './stories/safety.ts'
import { sport } from './stories/sport.ts'
import { topics } from './stories/topics.ts'
import type { Theme } from './writing.ts'

/** What a channel publishes: articles, unless it says otherwise. */
type Kind = 'article' | 'video' | 'clip' | 'album' | 'talk' | 'topic'

interface Shelf {
  name: string
  /** What it writes about. */
  theme?: Theme
  kind?: Kind
  /** How many contents it has. */
  count?: number
  /** How many of them its published list holds; usually forty. */
  published?: number
  /** Words that always stand for the same, such as the town of a town's own channel. */
  words?: Record<string, string>
  /** Its children, by alias. */
  children?: string[]
  /** The channels whose contents it shows; those of its children when it has none of its own. */
  gathers?: string[]
  /** What the published record says of its looks. */
  looks?: Record<string, unknown>
  thumb?: string
}

/** A channel that leads to a page about travelling. */
const trip = (name: string, page: string, thumb: string): Shelf => ({
  name,
  thumb,
  looks: { linkUrl: `https://www.velmor.example/tour/${page}.html` },
})

/** What the community takes from the news: heads of its pages, and all about travelling. */
const COMMUNITY: Record<string, Shelf> = {
  topic_channel: { name: '话题', children: ['minsheng', 'meishi'] },
  cyq_paipai: { name: '拍拍', children: ['xiangcun', 'wenlv'] },
  lvyou: { name: '旅游', children: ['wenlv', 'xiangcun'] },
  lvydaohang: { name: '旅游导航', children: ['LY_jq', 'LY_ms', 'LY_zs', 'LY_jt'] },
  LY_jq: trip('景区', 'sights', 'landscape/lake'),
  LY_ms: trip('美食', 'food', 'food/noodles'),
  LY_zs: trip('民宿', 'inns', 'landscape/village'),
  LY_jt: trip('交通', 'ways', 'city/metro'),
  LY_cclb: { name: '中部轮播', children: ['wenlv'] },
  LY_hxlb: { name: '横向轮播', children: ['xiangcun'] },
  LY_lydt: trip('旅游地图', 'map', 'city/river'),
  LY_zby: { name: '周边游', children: ['xiangcun', 'wenlv'] },
  LY_glyj: { name: '攻略游记', children: ['wenlv', 'meishi'] },
  LY_cw: { name: '潮玩', children: ['tiyu', 'wenlv'] },
}

/** What the inquiry takes from the news. */
const INQUIRY: Record<string, Shelf> = {
  bangnitiao: { name: '帮您调解', children: ['minsheng'] },
  wzrownel: { name: '问政溯川', children: ['shizheng'] },
  zbsms: { name: '主播说民生', children: ['shipin'] },
  rwzb: { name: '如我在办', children: ['xiaoshipin'] },
  sbgc: { name: '溯报观察', children: ['jingji', 'xiangcun'] },
  sushuo: { name: '溯说', children: ['xiaoshipin', 'shipin'] },
  yangguangwl: { name: '阳光问廉', children: ['wenlianft', 'xianchangsj', 'wenlianjb'] },
  wenlianft: { name: '问廉访谈', children: ['shipin'], count: 25, published: 15 },
  xianchangsj: { name: '现场实景', children: ['xiaoshipin'] },
  wenlianjb: { name: '曝光台', children: ['shipin'], count: 6 },
}

/** Where the civilisation practice finds what a channel publishes. */
const published = (alias: string) => ({
  jsonPath: `/subDomain/json/practice/${alias}/list.json`,
  carouselJsonPath: `/subDomain/json/carousel/${alias}.carouseljson`,
})

/** The news of the civilisation practice: a channel that ends with its list, and one that goes on. */
const PRACTICE: Record<string, Shelf> = {
  wenmingshijian: {
    name: '文明实践',
    children: ['wm_yaowen', 'wm_dongtai', 'wm_ditu'],
    looks: {
      ...published('wm_yaowen'),
      styleCardJsonPath: '/subDomain/json/practice/headlines.json',
    },
  },
  wm_yaowen: {
    name: '要闻',
    children: ['minsheng', 'xiangcun'],
    count: 120,
    published: 50,
    looks: published('wm_yaowen'),
  },
  wm_dongtai: {
    name: '实践动态',
    children: ['jiaoyu', 'jiankang'],
    count: 49,
    published: 49,
    looks: { jsonPath: published('wm_dongtai').jsonPath },
  },
  wm_ditu: {
    name: '实践地图',
    looks: { channelType: 5, linkUrl: 'https://www.velmor.example/practice/index.html' },
  },
  lh: {
    name: '文明头条',
    children: ['wenlv', 'markup'],
    count: 130,
    published: 50,
    looks: published('lh'),
  },
  wenmingpai: { name: '文明拍', children: ['tuji', 'markup'], count: 64 },
}

/** The channels that every edition has. */
const COMMON: Record<string, Shelf> = {
  ...PRACTICE,
  ...COMMUNITY,
  ...INQUIRY,
  shizheng: { name: '时政', theme: affairs },
  minsheng: { name: '民生', theme: life },
  pingan: { name: '平安', theme: safety },
  jingji: { name: '经济', theme: economy },
  wenlv: { name: '文旅', theme: culture },
  meishi: { name: '美食', theme: food },
  xiangcun: { name: '乡村', theme: country },
  jiaoyu: { name: '教育', theme: education },
  jiankang: { name: '健康', theme: health },
  tiyu: { name: '体育', theme: sport },
  shipin: { name: '视频', theme: videos, kind: 'video' },
  xiaoshipin: { name: '小视频', theme: clips, kind: 'clip' },
  tuji: { name: '图集', theme: albums, kind: 'album', count: 220 },
  tingwen: { name: '听闻', theme: talks, kind: 'talk', count: 60 },
  zhuanti: { name: '专题', theme: topics, kind: 'topic', count: topics.stories.length },
  toutiao: {
    name: '头条',
    gathers: `shizheng minsheng pingan jingji wenlv meishi xiangcun jiaoyu jiankang tiyu shipin tuji
      tingwen zhuanti`.split(/\s+/),
  },
  ss_xw: { name: '热点', theme: hot, count: hot.stories.length },
  markup: { name: '标记测试', theme: markup, count: markup.stories.length },
  ysp: { name: '悦视频', theme: clips, kind: 'clip' },
}

const STANDARD =
  'toutiao shizheng minsheng shipin wenlv jingji xiangcun meishi jiaoyu jiankang tiyu tuji tingwen zhuanti'

/** A group whose children are the tabs of the home page. */
const home = (aliases = STANDARD): Shelf => ({ name: '首页', children: aliases.split(/\s+/) })

const TOWNS = `青石镇 柳溪镇 白沙镇 云门镇 沙河镇 桃源镇 石桥镇 渔沟镇 大田镇 松林镇`.split(' ')

/** Children as chips above the list. */
const CHIPS = { isShowSub: 1, subChannelShowStyle: 1 }
/** The first of them stands for everything. */
const CHIPS_AND_ALL = { ...CHIPS, isSubShowAll: 1 }

const vandemir: Record<string, Shelf> = {
  shouye: home(
    `toutiao vandemirjujiao local_vandemir vandemirhao wenti shenghuo minsheng shizheng flycard shipin lb
      jingji zhibo2 jiaoyu vndrs_sorelrongrong tuji jiayuan tingwen smallvideo_fullscreen zhuanti manzhibo`,
  ),
  vandemirjujiao: { name: '聚焦', theme: affairs },
  slwleadernews: { name: '领导活动', theme: affairs, count: 3 },
  gengduobaodao: { name: '更多报道', theme: life },
  local_vandemir: {
    name: '本地',
    children: TOWNS.map((_, at) => `town${at + 1}`),
    looks: CHIPS_AND_ALL,
  },
  ...Object.fromEntries(
    TOWNS.map((town, at) => [
      `town${at + 1}`,
      { name: town, theme: country, count: 90, words: { town } },
    ]),
  ),
  wenti: { name: '文体', children: ['wenlv', 'tiyu', 'tuji'], looks: CHIPS_AND_ALL },
  shenghuo: { name: '生活', children: ['meishi', 'jiankang', 'xiangcun'], looks: CHIPS },
  vandemirhao: { name: '岑南号', looks: { sourceType: 'mp' } },
  flycard: { name: '飞卡', theme: clips, kind: 'clip', count: 20 },
  lb: { name: '轮播', theme: albums, kind: 'album', count: 20 },
  zhibo2: { name: '直播', theme: videos, kind: 'video', count: 20 },
  vndrs_sorelrongrong: { name: '融融', theme: culture, count: 20 },
  jiayuan: { name: '家园', theme: life, count: 20 },
  smallvideo_fullscreen: { name: '全屏视频', theme: clips, kind: 'clip', count: 20 },
  manzhibo: { name: '慢直播', theme: videos, kind: 'video', count: 20 },
}

/** The channels of single editions, by the edition's host. */
const OWN: Record<string, Record<string, Shelf>> = {
  vandemir,
  test: { ...vandemir, ywyw: vandemir.shouye! },
  brastel: {
    mainTab: home(
      'toutiao shizheng jingji shipin minsheng wenlv pingan xiangcun jiaoyu tuji zhuanti tiyu',
    ),
    brastel_video: {
      name: '视频',
      children: ['kanjian', 'zhibojian', 'hangpai', 'xiaopian', 'yugao'],
    },
    kanjian: { name: '看见', theme: videos, kind: 'video', looks: { channelType: 2 } },
    zhibojian: { name: '直播间', theme: videos, kind: 'video', looks: { channelType: 2 } },
    hangpai: { name: '航拍', theme: videos, kind: 'video', looks: { channelType: 3 } },
    xiaopian: { name: '小片', theme: clips, kind: 'clip', looks: { channelType: 3 } },
    yugao: { name: '预告', looks: { channelType: 2 } },
  },
  pvtr: {
    home: home('toutiao jingji shizheng jiankang wenlv jiaoyu tingwen zhuanti tuji minsheng'),
  },
  iskard: { sy: home() },
  lurmos: { dsjmjxsp: { name: '精选视频', theme: videos, kind: 'video', count: 90 } },
  pelsor: {
    LumoShiPin: { name: '流光视频', theme: clips, kind: 'clip' },
    civox: { name: '声音', children: ['shengsheng', 'chengshi', 'haishang', 'jiyi'] },
    shengsheng: { name: '声声入耳', theme: life, thumb: 'product/headphones' },
    chengshi: { name: '城市回响', theme: economy, thumb: 'city/river' },
    haishang: { name: '海上来信', theme: culture, thumb: 'landscape/sea' },
    jiyi: { name: '记忆之声', theme: food, thumb: 'landscape/village' },
  },
}

const shelves = new Map(
  editions.map((site) => [site, { ...COMMON, ...OWN[site.host] } as Record<string, Shelf>]),
)
const shelvesOf = (site: Edition) => shelves.get(site)!

/** Aliases of the channels of an edition that publish something themselves. */
export const publishersOf = (site: Edition) =>
  Object.entries(shelvesOf(site)).flatMap(([alias, { theme }]) => (theme ? alias : []))

export function shelfOf(site: Edition, alias: string): Shelf | undefined {
  const known = shelvesOf(site)
  return Object.hasOwn(known, alias) ? known[alias] : undefined
}

/** Some pages know their channel's id without being told. */
export const channelIdOf = ({ siteId }: Edition, alias: string) =>
  settings[`VITE_CHANNEL_${alias.toUpperCase()}`] ?? idOf(`${siteId}/${alias}`)

/** Alias of the channel with this id. */
export const aliasOf = (site: Edition, id: unknown) =>
  Object.keys(shelvesOf(site)).find((alias) => channelIdOf(site, alias) === id)

/** A channel as it is published, with its children; nothing for an unknown one. */
export function channelOf(site: Edition, alias: string): object | undefined {
  const shelf = shelfOf(site, alias)
  if (!shelf) return
  const { name, children = [], looks, thumb = 'city/river' } = shelf
  return {
    id: channelIdOf(site, alias),
    alias,
    name,
    siteId: site.siteId,
    sourceType: 'news',
    channelType: 1,
    isshow: 1,
    isFixed: 0,
    isShowSub: 0,
    subChannelShowStyle: 0,
    isSubShowAll: 0,
    thumb: picture(thumb, alias, 750, 300),
    ...looks,
    list: children.map((child) => channelOf(site, child)),
  }
}
