import type { Edition } from '../../editions.ts'
import { dateInDays, minutesAgo, imageUrl } from './common.ts'

/** Types of channels and programmes, as numbered by the radio API. */
export const TV = 1
export const RADIO = 2

/** A day in minutes. */
const DAY = 24 * 60
/** A minute in ms. */
const MINUTE = 60_000

/** Folder of the public web pages for channels and episodes. */
const WEB_PAGES = 'https://www.velmor.example/html/rft'

/** Folder of the channels' logos, whose names are the channels' ids. */
const LOGOS = 'https://static.velmor.example/pictures/channel'

interface LiveChannel {
  type: number
  name: string
  /** Frequency of a radio channel, or short name of a TV channel. */
  code: string
  /** What the channel's image shows, such as `city/hall`. */
  cover: string
  /** Whether the channel belongs to another broadcaster and opens on that broadcaster's web page. */
  isExternal?: boolean
  /** Whether the channel has no public web page yet. */
  hasNoPage?: boolean
}

const LIVE_CHANNELS: LiveChannel[] = [
  { type: RADIO, name: '新闻综合广播', code: 'FM97.4', cover: 'city/hall' },
  { type: RADIO, name: '交通之声', code: 'FM103.2', cover: 'city/street' },
  { type: RADIO, name: '城市音乐台', code: 'FM89.6', cover: 'product/headphones' },
  { type: RADIO, name: '乡村广播', code: 'AM846', cover: 'landscape/village' },
  { type: RADIO, name: '故事书场', code: 'FM94.1', cover: 'product/books' },
  { type: RADIO, name: '江城经济广播', code: 'FM92.7', cover: 'city/port', isExternal: true },
  { type: RADIO, name: '私家车广播', code: 'FM105.8', cover: 'city/metro' },
  { type: RADIO, name: '健康之声', code: 'FM100.3', cover: 'product/plant' },
  { type: RADIO, name: '旅游广播', code: 'FM88.1', cover: 'landscape/lake' },
  { type: RADIO, name: '戏曲曲艺广播', code: 'AM1125', cover: 'product/lamp', hasNoPage: true },
  { type: RADIO, name: '少儿广播', code: 'FM107.5', cover: 'product/bear' },
  { type: TV, name: '新闻综合频道', code: '综合', cover: 'city/river' },
  { type: TV, name: '公共频道', code: '公共', cover: 'city/hall' },
  { type: TV, name: '都市生活频道', code: '都市', cover: 'city/street' },
  { type: TV, name: '影视频道', code: '影视', cover: 'landscape/sea' },
  { type: TV, name: '少儿科教频道', code: '少儿', cover: 'product/books' },
]

export const findLiveChannel = (id: unknown) => LIVE_CHANNELS[Number(id) - 1]

/**
 * Returns the published records of an edition's live channels: those of a type, or all if `type` is missing.
 */
export const liveChannelsOf = ({ siteId, region }: Edition, type?: unknown) =>
  LIVE_CHANNELS.map(({ name, cover, isExternal, hasNoPage, ...channel }, index) => ({
    ...channel,
    id: index + 1,
    channelName: isExternal ? name : `${region}${name}`,
    coverImg: imageUrl(cover, `live${index}`, 600, 600),
    coverImg_s:
      channel.type === TV ? `${LOGOS}/${index + 1}.svg` : imageUrl(cover, `live${index}`, 200, 200),
    mCoverImg_s:
      channel.type === TV ? imageUrl(cover, `live${index}`, 640, 360) : `${LOGOS}/${index + 1}.svg`,
    url: `https://stream.velmor.example/live/${index + 1}.m3u8`,
    shareUrl: hasNoPage
      ? ''
      : `${WEB_PAGES}/liveChannel.html?channelId=${index + 1}&siteId=${siteId}`,
    linkType: isExternal ? 1 : 0,
    otherUrl: isExternal ? `${WEB_PAGES}/neighbour.html` : '',
    siteId,
  })).filter((channel) => !type || channel.type === Number(type))

interface Series {
  name: string
  /** What the images show, such as `city/hall`. */
  cover: string
  /** Code by which mini-apps request the programme. By default, it is made from the programme's id. */
  code?: string
  summary?: string
  episodeCount?: number
  episodeMinutes?: number
  /** 1 by default. */
  daysBetweenEpisodes?: number
  /** 0 by default. */
  daysSinceLatestEpisode?: number
}

interface Category {
  type: number
  name: string
  /** Whether the programmes are news, which also have clips of single reports. */
  isNews?: boolean
  series: Series[]
}

const AUDIOBOOKS = `三国演义 水浒传 西游记 隋唐演义 杨家将 岳飞传 包公案 封神榜 东周列国 聊斋故事 镜花缘 儒林外史
  老残游记 七侠五义 呼家将 薛家将 狄青传 大明英烈 济公传 白蛇传 梁祝 牛郎织女 孟姜女 民间故事精选 成语故事
  唐诗里的故事 宋词里的故事 长江传奇 古镇往事 老街旧闻 渡口人家 灯塔守望者 山里的邮差 铁路工人的歌 第一座大桥
  茶马古道 瓷器之路 草原上的图书馆 海岛日记 春天的信 外婆的菜园 小城之夏 夜航船 城南旧人 车站`

const CATEGORIES: Category[] = [
  {
    type: RADIO,
    name: '新闻资讯',
    isNews: true,
    series: [
      {
        name: '早安，家乡',
        cover: 'landscape/fields',
        episodeCount: 1260,
        episodeMinutes: 30,
        summary:
          '每天清晨七点，用半小时陪你醒来：昨夜今晨的本地新闻、出门前要知道的天气和路况，还有一条值得记住的好消息。记者在菜市场、在公交站、在田埂上，把声音带回给你。节目由新闻中心早班组采制，自开播以来从未间断，听众来信每周六集中回复。',
      },
      { name: '记者在现场', cover: 'city/site', summary: '新闻发生时，我们在。' },
      { name: '一线', cover: 'city/port' },
      { name: '走近身边的乡村振兴带头人物', cover: 'landscape/terraces' },
      { name: '政策一分钟', cover: 'city/hall', episodeMinutes: 1 },
    ],
  },
  {
    type: RADIO,
    name: '生活服务',
    series: [
      { name: '路上有我', cover: 'city/street', summary: '晚高峰的陪伴，听众连线报路况。' },
      { name: '家常菜', cover: 'food/rice', episodeMinutes: 12 },
      { name: '名医在线，把健康带回家', cover: 'product/plant' },
      { name: '周末去哪儿', cover: 'landscape/lake', episodeMinutes: 18 },
    ],
  },
  { type: RADIO, name: '乐活', series: [] },
  {
    type: RADIO,
    name: '评书故事',
    series: AUDIOBOOKS.split(/\s+/).map((name, index) => ({
      name,
      cover: ['product/books', 'landscape/village', 'product/lamp', 'landscape/sea'][index % 4]!,
      episodeMinutes: 24,
    })),
  },
  {
    type: TV,
    name: '新闻',
    isNews: true,
    series: [
      { name: '今日新闻', cover: 'city/river', episodeCount: 400, summary: '每晚七点半。' },
      { name: '民生面对面', cover: 'city/hall' },
      { name: '看见', cover: 'city/site' },
    ],
  },
  {
    type: TV,
    name: '生活',
    series: [
      { name: '一方水土', cover: 'landscape/tea', summary: '一集一座村庄。' },
      { name: '老味道', cover: 'food/noodles' },
      { name: '少年科学课', cover: 'product/books' },
    ],
  },
  {
    type: TV,
    name: '联播',
    isNews: true,
    series: [
      {
        name: '全国联播',
        code: 'cctv_live',
        cover: 'city/hall',
        episodeCount: 640,
        summary: '每晚半小时，看见今天的中国。',
      },
      {
        name: '城市直通车',
        code: 'city_live',
        cover: 'city/street',
        episodeCount: 420,
        summary: '记者在路上，您的身边事。',
        daysBetweenEpisodes: 7 / 6,
      },
      {
        name: '早间新闻',
        code: 'morning_news',
        cover: 'landscape/lake',
        episodeCount: 260,
        daysBetweenEpisodes: 7 / 5,
      },
      {
        name: '问政面对面',
        code: 'weekly_talk',
        cover: 'city/site',
        episodeCount: 64,
        daysBetweenEpisodes: 7,
        daysSinceLatestEpisode: 2,
      },
      { name: '岚江新闻', code: 'mw_live', cover: 'city/river', episodeCount: 148 },
      {
        name: '雁汀新闻',
        code: 'obn_news',
        cover: 'landscape/sea',
        episodeCount: 36,
        daysBetweenEpisodes: 2,
      },
    ],
  },
]

/** Returns the id of the channel that broadcasts a programme. */
const channelIdOf = (type: number, index: number) => (type === RADIO ? 1 : 12) + (index % 4)

/** All programmes. Some API responses contain a whole record, so a new field here changes these responses. */
export const programmes = CATEGORIES.flatMap(({ type, isNews = false, series }, categoryIndex) =>
  series.map(({ name, cover, code, summary = '', ...schedule }, index) => ({
    id: (categoryIndex + 1) * 100 + index + 1,
    programName: name,
    code: code ?? `rft${(categoryIndex + 1) * 100 + index + 1}`,
    summary,
    type,
    isNews,
    categoryId: categoryIndex + 1,
    channelId: channelIdOf(type, index),
    cover: imageUrl(cover, `show${categoryIndex}${index}`, 600, 600),
    cover_s: imageUrl(cover, `show${categoryIndex}${index}`, 300, 300),
    scene: cover,
    episodeCount: 8 + name.length * 3,
    episodeMinutes: 20,
    daysBetweenEpisodes: 1,
    daysSinceLatestEpisode: 0,
    ...schedule,
  })),
)
export type Programme = (typeof programmes)[number]

/** Number of programmes in the overview of a category. */
const FEATURED_COUNT = 8

/** Returns the categories of TV or radio programmes, each with its first programmes. */
export const categoriesOf = (type: unknown) =>
  CATEGORIES.map(({ name, ...category }, index) => ({
    ...category,
    categoryId: index + 1,
    category: name,
    programList: programmes
      .filter(({ categoryId }) => categoryId === index + 1)
      .slice(0, FEATURED_COUNT),
  }))
    .filter((category) => category.type === Number(type))
    .map(({ categoryId, category, programList }) => ({ categoryId, category, programList }))

const EPISODE_TOPICS =
  `春耕时节的田间课堂 老小区装上了新电梯 夜班公交上的最后一位乘客 一所山村小学的早晨 桥通了，集市也热闹了
  菜价为什么这几天降了 医生提醒：换季这样穿 图书馆里的退休志愿者 放学以后去哪儿 一封来自海岛的听众来信
  雨季行车要留意的三件事 老手艺遇上年轻人 水库边的守坝人 新修的步道，走一圈要多久 这座城市的声音地图`.split(
    /\s+/,
  )

/** Factor in the ids of episodes: episode 7 of programme 101 has the id 1010007. */
const EPISODE_ID_FACTOR = 10_000

/** Returns the URL of a recording. Most TV recordings are streams, and some are files. */
export function recordingUrl(type: number, id: number) {
  const tvExtension = id % 4 === 3 ? 'mp4' : 'm3u8'
  return `https://stream.velmor.example/vod/${id}.${type === RADIO ? 'mp3' : tvExtension}`
}

function createEpisode(programme: Programme, number: number, { siteId }: Edition) {
  const age =
    Math.round((programme.episodeCount - number) * programme.daysBetweenEpisodes) +
    programme.daysSinceLatestEpisode
  const id = programme.id * EPISODE_ID_FACTOR + number
  const createtime = minutesAgo(age * DAY + 90)
  const coverUrl = imageUrl(programme.scene, `e${id}`, 480, 360)
  return {
    id,
    title: `第${number}期　${EPISODE_TOPICS[number % EPISODE_TOPICS.length]}`,
    createtime,
    period: dateInDays(-age),
    // Nobody has watched or heard today's episode yet.
    visitCount: age ? ((number * 7919) % 9000) + 35 : 0,
    length: programme.episodeMinutes * MINUTE + ((number * 37) % 55) * 1000,
    coverImg: coverUrl,
    coverImg_s: coverUrl,
    mCoverImg_s: coverUrl,
    path: recordingUrl(programme.type, id),
    shareUrl: `${WEB_PAGES}/broadcastDetail.html?programId=${programme.id}&vodId=${id}&siteId=${siteId}`,
    programId: programme.id,
    channelId: programme.channelId,
    siteId,
  }
}

/** Returns the episodes of a programme, newest first. */
export const episodesOf = (programme: Programme, edition: Edition) =>
  Array.from({ length: programme.episodeCount }, (_, index) =>
    createEpisode(programme, programme.episodeCount - index, edition),
  )

export const findProgramme = (id: unknown) =>
  programmes.find((programme) => programme.id === Number(id))

export const findProgrammeByCode = (code: unknown) =>
  programmes.find((programme) => programme.code === code)

/** Returns an episode with its `programme`, or `undefined` if there is no such programme. */
export function findEpisode(id: unknown, edition: Edition) {
  const programme = findProgramme(Math.floor(Number(id) / EPISODE_ID_FACTOR))
  return (
    programme && {
      ...createEpisode(programme, Number(id) % EPISODE_ID_FACTOR, edition),
      programme,
    }
  )
}

interface PageItem {
  title?: string
  channelName?: string
  cover: string
}

/** Creates a list of contents that the host app can open with its method `openNewsDetail`. */
const createPageList = (alias: string, { siteId }: Edition, height: number, items: PageItem[]) =>
  items.map(({ cover, ...data }, index) => {
    const id = `${alias}${index + 1}`
    const image = imageUrl(cover, id, 960, height)
    return {
      id,
      siteId,
      contentId: id,
      contentType: 1,
      // Every second item also has its image in `coverImg`.
      data: { ...data, id, mCarouselImg: image, ...(index % 2 && { coverImg: image }) },
    }
  })

/** Functions that return the published lists of the radio home page. */
export const radioPageLists = {
  carousel: (edition: Edition) =>
    createPageList('broadcast', edition, 384, [
      { title: '主播带你逛花市', cover: 'product/bouquet' },
      { title: '声音里的四季：&ldquo;听众作品&rdquo;征集', cover: 'landscape/terraces' },
      { title: '今晚八点，城市音乐台开放日', cover: 'city/river' },
    ]),
  liveProgrammes: (edition: Edition) =>
    createPageList('tgb_zb', edition, 720, [
      { title: '直播：高速返程路况', cover: 'city/street' },
      { channelName: `${edition.region}交通之声`, cover: 'city/metro' },
      { title: '<em>直播</em>：稻田音乐会，从日落唱到星光满天', cover: 'landscape/fields' },
    ]),
  talkShows: (edition: Edition) =>
    createPageList('tgb_zb_list', edition, 540, [
      { title: '市长热线进直播间', cover: 'city/hall' },
      { title: '茶山上的早市 &amp; 晚市', cover: 'landscape/tea' },
      { title: '海岛灯塔连线', cover: 'landscape/sea' },
    ]),
}
