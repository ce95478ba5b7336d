import { editions, type Edition } from '../../editions.ts'
import { settings } from '../../settings.ts'
import { hashId, imageUrl } from './common.ts'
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
import { albums, audios, shortVideos, videos } from './stories/media.ts'
import { safety } from './stories/safety.ts'
import { sport } from './stories/sport.ts'
import { topics } from './stories/topics.ts'
import type { Subject } from './storyTemplates.ts'

interface Channel {
  name: string
  /**
   * Templates for the channel's own contents. A channel without a `subject` lists the contents of its child
   * channels.
   */
  subject?: Subject
  /** Type of the channel's contents. `article` by default. */
  kind?: 'article' | 'video' | 'shortVideo' | 'album' | 'audio' | 'topic'
  /** Number of contents in the channel's list. */
  count?: number
  /** Number of contents in the published file with the start of the channel's list. 40 by default. */
  publishedCount?: number
  /** Values for placeholders in the channel's stories. The channel of a town sets `town`, for example. */
  placeholderValues?: Record<string, string>
  /** Aliases of the child channels. */
  children?: string[]
  /** Only for the front page: aliases of the channels whose contents it shows. */
  sources?: string[]
  /** Fields that replace the default ones in the channel's published record. */
  recordFields?: Record<string, unknown>
  /** Subject of the channel's image for `imageUrl`, such as `city/river`. */
  thumb?: string
}

/** Creates a channel that opens a web page about travelling. */
const createTravelLink = (name: string, page: string, thumb: string): Channel => ({
  name,
  thumb,
  recordFields: { linkUrl: `https://www.velmor.example/tour/${page}.html` },
})

/** Channels for the mini-app `Circle`. */
const CIRCLE_CHANNELS: Record<string, Channel> = {
  topic_channel: { name: '话题', children: ['minsheng', 'meishi'] },
  cyq_paipai: { name: '拍拍', children: ['xiangcun', 'wenlv'] },
  lvyou: { name: '旅游', children: ['wenlv', 'xiangcun'] },
  lvydaohang: { name: '旅游导航', children: ['LY_jq', 'LY_ms', 'LY_zs', 'LY_jt'] },
  LY_jq: createTravelLink('景区', 'sights', 'landscape/lake'),
  LY_ms: createTravelLink('美食', 'food', 'food/noodles'),
  LY_zs: createTravelLink('民宿', 'inns', 'landscape/village'),
  LY_jt: createTravelLink('交通', 'ways', 'city/metro'),
  LY_cclb: { name: '中部轮播', children: ['wenlv'] },
  LY_hxlb: { name: '横向轮播', children: ['xiangcun'] },
  LY_lydt: createTravelLink('旅游地图', 'map', 'city/river'),
  LY_zby: { name: '周边游', children: ['xiangcun', 'wenlv'] },
  LY_glyj: { name: '攻略游记', children: ['wenlv', 'meishi'] },
  LY_cw: { name: '潮玩', children: ['tiyu', 'wenlv'] },
}

/** Channels for the mini-app `Inquiry`. */
const INQUIRY_CHANNELS: Record<string, Channel> = {
  bangnitiao: { name: '帮您调解', children: ['minsheng'] },
  wzrownel: { name: '问政溯川', children: ['shizheng'] },
  zbsms: { name: '主播说民生', children: ['shipin'] },
  rwzb: { name: '如我在办', children: ['xiaoshipin'] },
  sbgc: { name: '溯报观察', children: ['jingji', 'xiangcun'] },
  sushuo: { name: '溯说', children: ['xiaoshipin', 'shipin'] },
  yangguangwl: { name: '阳光问廉', children: ['wenlianft', 'xianchangsj', 'wenlianjb'] },
  wenlianft: { name: '问廉访谈', children: ['shipin'], count: 25, publishedCount: 15 },
  xianchangsj: { name: '现场实景', children: ['xiaoshipin'] },
  wenlianjb: { name: '曝光台', children: ['shipin'], count: 6 },
}

/**
 * Returns the record fields that contain the paths of a channel's published files. `Dizuzavurere` needs these
 * paths.
 */
const publishedPaths = (alias: string) => ({
  jsonPath: `/subDomain/json/practice/${alias}/list.json`,
  carouselJsonPath: `/subDomain/json/carousel/${alias}.carouseljson`,
})

/**
 * Channels for the mini-app `Dizuzavurere`. The published file of `wm_dongtai` contains the whole list of the
 * channel, and the file of `wm_yaowen` only its start.
 */
const PRACTICE_CHANNELS: Record<string, Channel> = {
  wenmingshijian: {
    name: '文明实践',
    children: ['wm_yaowen', 'wm_dongtai', 'wm_ditu'],
    recordFields: {
      ...publishedPaths('wm_yaowen'),
      styleCardJsonPath: '/subDomain/json/practice/headlines.json',
    },
  },
  wm_yaowen: {
    name: '要闻',
    children: ['minsheng', 'xiangcun'],
    count: 120,
    publishedCount: 50,
    recordFields: publishedPaths('wm_yaowen'),
  },
  wm_dongtai: {
    name: '实践动态',
    children: ['jiaoyu', 'jiankang'],
    count: 49,
    publishedCount: 49,
    recordFields: { jsonPath: publishedPaths('wm_dongtai').jsonPath },
  },
  wm_ditu: {
    name: '实践地图',
    recordFields: { channelType: 5, linkUrl: 'https://www.velmor.example/practice/index.html' },
  },
  lh: {
    name: '文明头条',
    children: ['wenlv', 'markup'],
    count: 130,
    publishedCount: 50,
    recordFields: publishedPaths('lh'),
  },
  wenmingpai: { name: '文明拍', children: ['tuji', 'markup'], count: 64 },
}

/** Channels of all editions. */
const COMMON_CHANNELS: Record<string, Channel> = {
  ...PRACTICE_CHANNELS,
  ...CIRCLE_CHANNELS,
  ...INQUIRY_CHANNELS,
  shizheng: { name: '时政', subject: affairs },
  minsheng: { name: '民生', subject: life },
  pingan: { name: '平安', subject: safety },
  jingji: { name: '经济', subject: economy },
  wenlv: { name: '文旅', subject: culture },
  meishi: { name: '美食', subject: food },
  xiangcun: { name: '乡村', subject: country },
  jiaoyu: { name: '教育', subject: education },
  jiankang: { name: '健康', subject: health },
  tiyu: { name: '体育', subject: sport },
  shipin: { name: '视频', subject: videos, kind: 'video' },
  xiaoshipin: { name: '小视频', subject: shortVideos, kind: 'shortVideo' },
  tuji: { name: '图集', subject: albums, kind: 'album', count: 220 },
  tingwen: { name: '听闻', subject: audios, kind: 'audio', count: 60 },
  zhuanti: { name: '专题', subject: topics, kind: 'topic', count: topics.stories.length },
  toutiao: {
    name: '头条',
    sources: `shizheng minsheng pingan jingji wenlv meishi xiangcun jiaoyu jiankang tiyu shipin tuji
      tingwen zhuanti`.split(/\s+/),
  },
  ss_xw: { name: '热点', subject: hot, count: hot.stories.length },
  markup: { name: '标记测试', subject: markup, count: markup.stories.length },
  ysp: { name: '悦视频', subject: shortVideos, kind: 'shortVideo' },
}

const HOME_TABS =
  'toutiao shizheng minsheng shipin wenlv jingji xiangcun meishi jiaoyu jiankang tiyu tuji tingwen zhuanti'

/** Creates a channel whose children are the tabs of the home page. */
const createHome = (aliases = HOME_TABS): Channel => ({
  name: '首页',
  children: aliases.split(/\s+/),
})

const TOWNS = `青石镇 柳溪镇 白沙镇 云门镇 沙河镇 桃源镇 石桥镇 渔沟镇 大田镇 松林镇`.split(' ')

/** Record fields that make mini-apps show the child channels as chips above the list. */
const WITH_CHIPS = { isShowSub: 1, subChannelShowStyle: 1 }
/** Like `WITH_CHIPS`, with an additional chip for the contents of all child channels. */
const WITH_CHIPS_AND_ALL = { ...WITH_CHIPS, isSubShowAll: 1 }

const VANDEMIR_CHANNELS: Record<string, Channel> = {
  shouye: createHome(
    `toutiao vandemirjujiao local_vandemir vandemirhao wenti shenghuo minsheng shizheng flycard shipin lb
      jingji zhibo2 jiaoyu vndrs_sorelrongrong tuji jiayuan tingwen smallvideo_fullscreen zhuanti manzhibo`,
  ),
  vandemirjujiao: { name: '聚焦', subject: affairs },
  slwleadernews: { name: '领导活动', subject: affairs, count: 3 },
  gengduobaodao: { name: '更多报道', subject: life },
  local_vandemir: {
    name: '本地',
    children: TOWNS.map((_, index) => `town${index + 1}`),
    recordFields: WITH_CHIPS_AND_ALL,
  },
  ...Object.fromEntries(
    TOWNS.map((town, index) => [
      `town${index + 1}`,
      { name: town, subject: country, count: 90, placeholderValues: { town } },
    ]),
  ),
  wenti: { name: '文体', children: ['wenlv', 'tiyu', 'tuji'], recordFields: WITH_CHIPS_AND_ALL },
  shenghuo: {
    name: '生活',
    children: ['meishi', 'jiankang', 'xiangcun'],
    recordFields: WITH_CHIPS,
  },
  vandemirhao: { name: '岑南号', recordFields: { sourceType: 'mp' } },
  flycard: { name: '飞卡', subject: shortVideos, kind: 'shortVideo', count: 20 },
  lb: { name: '轮播', subject: albums, kind: 'album', count: 20 },
  zhibo2: { name: '直播', subject: videos, kind: 'video', count: 20 },
  vndrs_sorelrongrong: { name: '融融', subject: culture, count: 20 },
  jiayuan: { name: '家园', subject: life, count: 20 },
  smallvideo_fullscreen: { name: '全屏视频', subject: shortVideos, kind: 'shortVideo', count: 20 },
  manzhibo: { name: '慢直播', subject: videos, kind: 'video', count: 20 },
}

/** Additional channels of some editions, by subdomain. */
const EDITION_CHANNELS: Record<string, Record<string, Channel>> = {
  vandemir: VANDEMIR_CHANNELS,
  test: { ...VANDEMIR_CHANNELS, ywyw: VANDEMIR_CHANNELS.shouye! },
  brastel: {
    mainTab: createHome(
      'toutiao shizheng jingji shipin minsheng wenlv pingan xiangcun jiaoyu tuji zhuanti tiyu',
    ),
    brastel_video: {
      name: '视频',
      children: ['kanjian', 'zhibojian', 'hangpai', 'xiaopian', 'yugao'],
    },
    kanjian: { name: '看见', subject: videos, kind: 'video', recordFields: { channelType: 2 } },
    zhibojian: { name: '直播间', subject: videos, kind: 'video', recordFields: { channelType: 2 } },
    hangpai: { name: '航拍', subject: videos, kind: 'video', recordFields: { channelType: 3 } },
    xiaopian: {
      name: '小片',
      subject: shortVideos,
      kind: 'shortVideo',
      recordFields: { channelType: 3 },
    },
    yugao: { name: '预告', recordFields: { channelType: 2 } },
  },
  pvtr: {
    home: createHome('toutiao jingji shizheng jiankang wenlv jiaoyu tingwen zhuanti tuji minsheng'),
  },
  iskard: { sy: createHome() },
  lurmos: { dsjmjxsp: { name: '精选视频', subject: videos, kind: 'video', count: 90 } },
  pelsor: {
    LumoShiPin: { name: '流光视频', subject: shortVideos, kind: 'shortVideo' },
    civox: { name: '声音', children: ['shengsheng', 'chengshi', 'haishang', 'jiyi'] },
    shengsheng: { name: '声声入耳', subject: life, thumb: 'product/headphones' },
    chengshi: { name: '城市回响', subject: economy, thumb: 'city/river' },
    haishang: { name: '海上来信', subject: culture, thumb: 'landscape/sea' },
    jiyi: { name: '记忆之声', subject: food, thumb: 'landscape/village' },
  },
}

/** Channels by edition and alias. */
const channels = new Map(
  editions.map((edition) => {
    const editionChannels: Record<string, Channel> = {
      ...COMMON_CHANNELS,
      ...EDITION_CHANNELS[edition.subdomain],
    }
    return [edition, editionChannels]
  }),
)

/** Returns the aliases of the channels that publish contents of their own. */
export const aliasesWithContents = (edition: Edition) =>
  Object.entries(channels.get(edition)!).flatMap(([alias, { subject }]) => (subject ? alias : []))

export function findChannel(edition: Edition, alias: string): Channel | undefined {
  const editionChannels = channels.get(edition)!
  return Object.hasOwn(editionChannels, alias) ? editionChannels[alias] : undefined
}

/** Returns the id of a channel. Some channels have fixed ids, which are in the settings of the mini-apps. */
export const channelIdOf = ({ siteId }: Edition, alias: string) =>
  settings[`VITE_CHANNEL_${alias.toUpperCase()}`] ?? hashId(`${siteId}/${alias}`)

export const findChannelAlias = (edition: Edition, id: unknown) =>
  Object.keys(channels.get(edition)!).find((alias) => channelIdOf(edition, alias) === id)

/**
 * Returns the published record of a channel, including its child channels, or `undefined` if there is no such
 * channel.
 */
export function publishedChannel(edition: Edition, alias: string): object | undefined {
  const channel = findChannel(edition, alias)
  if (!channel) return
  const { name, children = [], recordFields, thumb = 'city/river' } = channel
  return {
    id: channelIdOf(edition, alias),
    alias,
    name,
    siteId: edition.siteId,
    sourceType: 'news',
    channelType: 1,
    isshow: 1,
    isFixed: 0,
    isShowSub: 0,
    subChannelShowStyle: 0,
    isSubShowAll: 0,
    thumb: imageUrl(thumb, alias, 750, 300),
    ...recordFields,
    list: children.map((child) => publishedChannel(edition, child)),
  }
}
