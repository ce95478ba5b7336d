import type { Edition } from '../../editions.ts'
import { dayIn, minutesAgo, picture } from './common.ts'

/** Kinds of channels and programmes, by the programme service's numbers. */
export const TV = 1
export const RADIO = 2

const DAY = 24 * 60
const MINUTE = 60_000

/** Where the media centre's own web pages of channels and episodes lie. */
const WEB = 'https://www.velmor.example/html/rft'

/** Where the signs of the channels are drawn. */
const SIGNS = 'https://static.velmor.example/pictures/channel'

interface Listed {
  type: number
  name: string
  /** The frequency, or a word for it. */
  code: string
  cover: string
  /** A neighbour's channel, which has its page elsewhere. */
  isForeign?: boolean
  /** Nobody has published its page yet. */
  isNew?: boolean
}

const LIVE: Listed[] = [
  { type: RADIO, name: '新闻综合广播', code: 'FM97.4', cover: 'city/hall' },
  { type: RADIO, name: '交通之声', code: 'FM103.2', cover: 'city/street' },
  { type: RADIO, name: '城市音乐台', code: 'FM89.6', cover: 'product/headphones' },
  { type: RADIO, name: '乡村广播', code: 'AM846', cover: 'landscape/village' },
  { type: RADIO, name: '故事书场', code: 'FM94.1', cover: 'product/books' },
  { type: RADIO, name: '江城经济广播', code: 'FM92.7', cover: 'city/port', isForeign: true },
  { type: RADIO, name: '私家车广播', code: 'FM105.8', cover: 'city/metro' },
  { type: RADIO, name: '健康之声', code: 'FM100.3', cover: 'product/plant' },
  { type: RADIO, name: '旅游广播', code: 'FM88.1', cover: 'landscape/lake' },
  { type: RADIO, name: '戏曲曲艺广播', code: 'AM1125', cover: 'product/lamp', isNew: true },
  { type: RADIO, name: '少儿广播', code: 'FM107.5', cover: 'product/bear' },
  { type: TV, name: '新闻综合频道', code: '综合', cover: 'city/river' },
  { type: TV, name: '公共频道', code: '公共', cover: 'city/hall' },
  { type: TV, name: '都市生活频道', code: '都市', cover: 'city/street' },
  { type: TV, name: '影视频道', code: '影视', cover: 'landscape/sea' },
  { type: TV, name: '少儿科教频道', code: '少儿', cover: 'product/books' },
]

/** What the drawn sign of a channel says. */
export const signOf = (id: unknown) => LIVE[Number(id) - 1]

/** The live channels of a site. */
export const channelsOf = ({ siteId, place }: Edition, type?: unknown) =>
  LIVE.map(({ name, cover, isForeign, isNew, ...channel }, at) => ({
    ...channel,
    id: at + 1,
    channelName: isForeign ? name : `${place}${name}`,
    coverImg: picture(cover, `live${at}`, 600, 600),
    coverImg_s:
      channel.type === TV ? `${SIGNS}/${at + 1}.svg` : picture(cover, `live${at}`, 200, 200),
    mCoverImg_s:
      channel.type === TV ? picture(cover, `live${at}`, 640, 360) : `${SIGNS}/${at + 1}.svg`,
    url: `https://stream.velmor.example/live/${at + 1}.m3u8`,
    shareUrl: isNew ? '' : `${WEB}/liveChannel.html?channelId=${at + 1}&siteId=${siteId}`,
    linkType: isForeign ? 1 : 0,
    otherUrl: isForeign ? `${WEB}/neighbour.html` : '',
    siteId,
  })).filter((channel) => !type || channel.type === Number(type))

interface Series {
  name: string
  cover: string
  /** By which the pages of single programmes know it. */
  code?: string
  summary?: string
  episodes?: number
  minutes?: number
  /** Days from one episode to the next; usually one comes every day. */
  pace?: number
  /** Days since the latest. */
  rest?: number
}

interface Category {
  type: number
  name: string
  /** Its programmes report, each of many things: clips are cut out of them. */
  isNews?: boolean
  series: Series[]
}

const STORIES = `三国演义 水浒传 西游记 隋唐演义 杨家将 岳飞传 包公案 封神榜 东周列国 聊斋故事 镜花缘 儒林外史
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
        episodes: 1260,
        minutes: 30,
        summary:
          '每天清晨七点，用半小时陪你醒来：昨夜今晨的本地新闻、出门前要知道的天气和路况，还有一条值得记住的好消息。记者在菜市场、在公交站、在田埂上，把声音带回给你。节目由新闻中心早班组采制，自开播以来从未间断，听众来信每周六集中回复。',
      },
      { name: '记者在现场', cover: 'city/site', summary: '新闻发生时，我们在。' },
      { name: '一线', cover: 'city/port' },
      { name: '走近身边的乡村振兴带头人物', cover: 'landscape/terraces' },
      { name: '政策一分钟', cover: 'city/hall', minutes: 1 },
    ],
  },
  {
    type: RADIO,
    name: '生活服务',
    series: [
      { name: '路上有我', cover: 'city/street', summary: '晚高峰的陪伴，听众连线报路况。' },
      { name: '家常菜', cover: 'food/rice', minutes: 12 },
      { name: '名医在线，把健康带回家', cover: 'product/plant' },
      { name: '周末去哪儿', cover: 'landscape/lake', minutes: 18 },
    ],
  },
  { type: RADIO, name: '乐活', series: [] },
  {
    type: RADIO,
    name: '评书故事',
    series: STORIES.split(/\s+/).map((name, at) => ({
      name,
      cover: ['product/books', 'landscape/village', 'product/lamp', 'landscape/sea'][at % 4]!,
      minutes: 24,
    })),
  },
  {
    type: TV,
    name: '新闻',
    isNews: true,
    series: [
      { name: '今日新闻', cover: 'city/river', episodes: 400, summary: '每晚七点半。' },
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
        episodes: 640,
        summary: '每晚半小时，看见今天的中国。',
      },
      {
        name: '城市直通车',
        code: 'city_live',
        cover: 'city/street',
        episodes: 420,
        summary: '记者在路上，您的身边事。',
        pace: 7 / 6,
      },
      {
        name: '早间新闻',
        code: 'morning_news',
        cover: 'landscape/lake',
        episodes: 260,
        pace: 7 / 5,
      },
      {
        name: '问政面对面',
        code: 'weekly_talk',
        cover: 'city/site',
        episodes: 64,
        pace: 7,
        rest: 2,
      },
      { name: '岚江新闻', code: 'mw_live', cover: 'city/river', episodes: 48 },
      { name: '雁汀新闻', code: 'obn_news', cover: 'landscape/sea', episodes: 36, pace: 2 },
    ],
  },
]

const channelFor = (type: number, at: number) => (type === RADIO ? 1 : 12) + (at % 4)

/** All programmes, with the category that lists them. */
export const programmes = CATEGORIES.flatMap(({ type, isNews = false, series }, category) =>
  series.map(({ name, cover, code, summary = '', ...rhythm }, at) => ({
    id: (category + 1) * 100 + at + 1,
    programName: name,
    code: code ?? `rft${(category + 1) * 100 + at + 1}`,
    summary,
    type,
    isNews,
    categoryId: category + 1,
    channelId: channelFor(type, at),
    cover: picture(cover, `show${category}${at}`, 600, 600),
    cover_s: picture(cover, `show${category}${at}`, 300, 300),
    scene: cover,
    episodes: 8 + name.length * 3,
    minutes: 20,
    pace: 1,
    rest: 0,
    ...rhythm,
  })),
)
export type Programme = (typeof programmes)[number]

/** How many of its programmes a category shows before somebody asks for all of them. */
const CHOSEN = 8

export const categoriesOf = (type: unknown) =>
  CATEGORIES.map(({ name, ...category }, at) => ({
    ...category,
    categoryId: at + 1,
    category: name,
    programList: programmes.filter(({ categoryId }) => categoryId === at + 1).slice(0, CHOSEN),
  }))
    .filter((category) => category.type === Number(type))
    .map(({ categoryId, category, programList }) => ({ categoryId, category, programList }))

const TOPICS =
  `春耕时节的田间课堂 老小区装上了新电梯 夜班公交上的最后一位乘客 一所山村小学的早晨 桥通了，集市也热闹了
  菜价为什么这几天降了 医生提醒：换季这样穿 图书馆里的退休志愿者 放学以后去哪儿 一封来自海岛的听众来信
  雨季行车要留意的三件事 老手艺遇上年轻人 水库边的守坝人 新修的步道，走一圈要多久 这座城市的声音地图`.split(
    /\s+/,
  )

/** Episode ids tell the programme and the number within it. */
const EPISODES = 10_000

/** Recordings are streams, and a few of them plain files. */
export const recordingOf = (type: number, id: number) =>
  `https://stream.velmor.example/vod/${id}.${type === RADIO ? 'mp3' : id % 4 === 3 ? 'mp4' : 'm3u8'}`

function episode(programme: Programme, number: number, { siteId }: Edition) {
  const age = Math.round((programme.episodes - number) * programme.pace) + programme.rest
  const id = programme.id * EPISODES + number
  const createtime = minutesAgo(age * DAY + 90)
  const scene = picture(programme.scene, `e${id}`, 480, 360)
  return {
    id,
    title: `第${number}期　${TOPICS[number % TOPICS.length]}`,
    createtime,
    period: dayIn(-age),
    // The newest has yet to find its listeners.
    visitCount: age ? ((number * 7919) % 9000) + 35 : 0,
    length: programme.minutes * MINUTE + ((number * 37) % 55) * 1000,
    coverImg: scene,
    coverImg_s: scene,
    mCoverImg_s: scene,
    path: recordingOf(programme.type, id),
    shareUrl: `${WEB}/broadcastDetail.html?programId=${programme.id}&vodId=${id}&siteId=${siteId}`,
    programId: programme.id,
    channelId: programme.channelId,
    siteId,
  }
}

/** The episodes of a programme, newest first. */
export const episodesOf = (programme: Programme, site: Edition) =>
  Array.from({ length: programme.episodes }, (_, at) =>
    episode(programme, programme.episodes - at, site),
  )

export const findProgramme = (id: unknown) => programmes.find((one) => one.id === Number(id))
export const findByCode = (code: unknown) => programmes.find((one) => one.code === code)

export function findEpisode(id: unknown, site: Edition) {
  const programme = findProgramme(Math.floor(Number(id) / EPISODES))
  return programme && { ...episode(programme, Number(id) % EPISODES, site), programme }
}

interface Item {
  title?: string
  channelName?: string
  cover: string
}

/** Entries of a list that editors publish, as `openNewsDetail` takes them. */
const published = (alias: string, { siteId }: Edition, height: number, items: Item[]) =>
  items.map(({ cover, ...data }, at) => {
    const id = `${alias}${at + 1}`
    const image = picture(cover, id, 960, height)
    return {
      id,
      siteId,
      contentId: id,
      contentType: 1,
      // Entries carry one or another of these pictures.
      data: { ...data, id, mCarouselImg: image, ...(at % 2 && { coverImg: image }) },
    }
  })

/** The files behind the radio guide's home page, by the place that editors fill. */
export const radioFiles = {
  banner: (site: Edition) =>
    published('broadcast', site, 384, [
      { title: '主播带你逛花市', cover: 'product/bouquet' },
      { title: '声音里的四季：&ldquo;听众作品&rdquo;征集', cover: 'landscape/terraces' },
      { title: '今晚八点，城市音乐台开放日', cover: 'city/river' },
    ]),
  onAir: (site: Edition) =>
    published('tgb_zb', site, 720, [
      { title: '直播：高速返程路况', cover: 'city/street' },
      { channelName: `${site.place}交通之声`, cover: 'city/metro' },
      { title: '<em>直播</em>：稻田音乐会，从日落唱到星光满天', cover: 'landscape/fields' },
    ]),
  talks: (site: Edition) =>
    published('tgb_zb_list', site, 540, [
      { title: '市长热线进直播间', cover: 'city/hall' },
      { title: '茶山上的早市 &amp; 晚市', cover: 'landscape/tea' },
      { title: '海岛灯塔连线', cover: 'landscape/sea' },
    ]),
}
