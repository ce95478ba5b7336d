import { editions, type Edition } from '../../editions.ts'
import { byTime, minutesAgo, picture } from './common.ts'
import { perEdition } from './memory.ts'

/** States of a live, by the live service's numbers. */
export const UPCOMING = 1
export const ON_AIR = 2
export const REPLAY = 3
/** Neither to come nor on air nor over: no list asks for these alone. */
export const HALTED = 4

/** What viewers see, and what only streamers do. */
export const PUBLISHED = 1
export const UNPUBLISHED = 2

/** Kinds of lives; a link leads to a broadcast elsewhere. */
export const BROAD = 1
export const UPRIGHT = 2
export const LINK = 3

/** What is to come, with the days until then and the hour. */
const PLANNED: [title: string, cover: string, days: number, hour: number][] = [
  ['稻田音乐会：从日落唱到星光满天', 'landscape/fields', 0, 19],
  ['新春灯会点亮古城墙，主播带你逛头一晚', 'city/river', 1, 20],
  ['中考体育怎么考？教研员在线答疑', 'product/books', 2, 15],
  ['跨江二桥合龙时刻', 'city/river', 2, 9],
  ['高校毕业生专场招聘会，三百个岗位直播带岗', 'city/hall', 4, 10],
  ['海岛马拉松：沿着灯塔跑一圈', 'landscape/sea', 7, 7],
]

/** What is on air, with the minutes since it began. */
const RUNNING: [title: string, cover: string, minutes: number][] = [
  ['春运第一天，记者在高铁站', 'city/metro', 95],
  ['跟着老周去进货：一家早点铺的烟火气', 'food/buns', 40],
  ['非遗剪纸课堂，一张红纸剪出十二生肖', 'product/lamp', 15],
]

/** What goes on all day. */
const SLOW: [title: string, cover: string][] = [
  ['江心洲的白鹭', 'landscape/lake'],
  ['云上梯田', 'landscape/terraces'],
  ['老城十字街口', 'city/street'],
  ['茶山晨雾', 'landscape/tea'],
  ['渔港归航', 'landscape/sea'],
  ['港口龙门吊', 'city/port'],
  ['水库大坝', 'landscape/lake'],
  ['林场瞭望塔', 'landscape/forest'],
  ['江滨夜景', 'city/river'],
  ['古村水车', 'landscape/village'],
  ['油菜花田', 'landscape/fields'],
  ['地铁施工现场', 'city/site'],
]

/** Series, with what their episodes were about. */
const SERIES: [title: string, cover: string, episodes: string][] = [
  ['市民议事厅', 'city/hall', '加装电梯怎么谈 停车位从哪来 菜市场该不该改造 噪声归谁管'],
  ['名医讲堂', 'product/plant', '换季咳嗽 颈椎自救 血压怎么量 孩子长高的秘密'],
  ['乡村大集', 'landscape/village', '云上村的年货 渡口乡的鱼市 石桥镇的竹器 茶亭镇的早市'],
  ['老街寻味', 'food/noodles', '一碗面的浇头 烧饼的三种吃法 糖水铺的账本 半夜的馄饨担'],
  ['少年科学课', 'product/books', '彩虹怎么来的 给风称称重 造一座纸桥 看见声音'],
  ['非遗工坊', 'product/lamp', '竹编灯笼 木偶的手 蓝印花布 油纸伞'],
  ['城市这样建', 'city/site', '地铁站台下面 新图书馆探营 江底隧道 老厂房新生'],
]

const REPLAYS = 28

/** Columns in which editors put lives; 69 stands on the radio's page. */
export const columns = [
  { id: 69, code: 'kshgb', name: '看得见的广播' },
  { id: 70, code: 'town', name: '城事直播' },
  { id: 71, code: 'village', name: '乡村直播' },
]

/** Broadcasts of others. */
const LINKED: [title: string, cover: string, liveState: number, days: number][] = [
  ['春运回家路：车窗外的风景', 'city/metro', ON_AIR, -1],
  ['全民健身大会开幕式', 'city/river', UPCOMING, 3],
]
const ELSEWHERE = 'https://static.velmor.example/special/journey.html'

/** What nobody has published, or what was taken back. */
const HIDDEN: [title: string, cover: string, liveState: number, days: number][] = [
  ['元宵猜灯谜，主播等你来答', 'product/lamp', UPCOMING, 9],
  ['老城夜市探店（试播）', 'food/skewers', UPCOMING, 1],
  ['设备调试', 'city/site', REPLAY, -6],
]

export interface Live {
  id: number
  type: number
  title: string
  liveState: number
  onlineState: number
  /** As planned. */
  startTime: string
  /** Some begin with `/root/`, which stands for `https://`. */
  coverImg: string
  /** Old lives have one cover only. */
  cover_s: string
  columnId: number
  /** Where a broadcast elsewhere is to be seen. */
  linkUrl: string
  userName: string
  isSlow: boolean
  isRecommended: boolean
}

/** That hour of a day some days away; the first such moment ahead when it is `coming`. */
function hourOf(days: number, hour: number, coming = false) {
  const time = new Date()
  time.setDate(time.getDate() + days)
  time.setHours(hour, 0, 0, 0)
  if (coming && time.getTime() < Date.now()) time.setDate(time.getDate() + 1)
  return minutesAgo((Date.now() - time.getTime()) / 60_000)
}

type Planned = Pick<Live, 'title' | 'liveState' | 'startTime'> & Partial<Live> & { cover: string }

const schedule = (): Planned[] => [
  ...PLANNED.map(([title, cover, days, hour]) => ({
    title,
    cover,
    liveState: UPCOMING,
    startTime: hourOf(days, hour, true),
  })),
  ...RUNNING.map(([title, cover, minutes]) => ({
    title,
    cover,
    liveState: ON_AIR,
    startTime: minutesAgo(minutes),
  })),
  ...SLOW.map(([title, cover], at) => ({
    title,
    cover,
    liveState: ON_AIR,
    startTime: hourOf(-at - 3, 6),
    isSlow: true,
  })),
  ...Array.from({ length: REPLAYS }, (_, at) => {
    const [series, cover, episodes] = SERIES[at % SERIES.length]!
    const episode = episodes.split(' ')[Math.floor(at / SERIES.length)]
    const startTime = hourOf(-at * 2 - 1, [19, 15, 10][at % 3]!)
    return { title: `${series}｜${episode}`, cover, liveState: REPLAY, startTime }
  }),
  ...LINKED.map(([title, cover, liveState, days]) => ({
    title,
    cover,
    liveState,
    type: LINK,
    linkUrl: ELSEWHERE,
    startTime: hourOf(days, 6),
    isSlow: liveState === ON_AIR,
  })),
  ...HIDDEN.map(([title, cover, liveState, days]) => ({
    title,
    cover,
    liveState,
    onlineState: UNPUBLISHED,
    startTime: hourOf(days, 20),
  })),
  {
    title: '防汛演练，信号中断',
    cover: 'landscape/lake',
    liveState: HALTED,
    startTime: hourOf(-2, 9),
    columnId: 70,
    isRecommended: true,
  },
]

/** No two editions give their lives the same ids. */
const firstIdOf = (site: Edition) => 10_000 * (editions.indexOf(site) + 1)

/** Every live of an edition, those last that began it; streamers add to them and change them. */
export const livesOf = perEdition((site) =>
  schedule().map(({ cover, ...live }, at): Live => {
    const image = picture(cover, `live${at}`, 960, 540)
    return {
      id: firstIdOf(site) + at,
      type: (at % 2) + 1,
      onlineState: PUBLISHED,
      linkUrl: '',
      userName: site.name,
      columnId: columns[at % columns.length]!.id,
      coverImg: at % 4 === 2 ? image.replace('https://', '/root/') : image,
      cover_s: at % 9 === 8 ? '' : picture(cover, `live${at}`, 400, 225),
      isSlow: false,
      isRecommended: at % 8 === 1 && !live.isSlow,
      ...live,
    }
  }),
)

export const findLive = (site: Edition, id: unknown) =>
  livesOf(site).find((live) => String(live.id) === String(id))

/** What a streamer says of a live. */
export type LiveForm = Pick<
  Live,
  'type' | 'title' | 'startTime' | 'coverImg' | 'liveState' | 'columnId' | 'linkUrl'
>

/** Adds a live that nobody but its streamer sees yet. */
export function addLive(site: Edition, userName: string, form: LiveForm) {
  const lives = livesOf(site)
  const id = Math.max(firstIdOf(site), ...lives.map((live) => live.id)) + 1
  lives.unshift({
    id,
    onlineState: UNPUBLISHED,
    userName,
    ...form,
    cover_s: '',
    isSlow: false,
    isRecommended: false,
  })
  return id
}

export function removeLive(site: Edition, live: Live) {
  const lives = livesOf(site)
  lives.splice(lives.indexOf(live), 1)
}

const STREAM = 'https://stream.velmor.example'

/** What of a live can be seen, by its state: until it begins, a film or a picture that invites to it. */
function filmsOf({ id, type, liveState }: Live, image: string) {
  if (type === LINK) return {}
  if (liveState === ON_AIR) return { hlsUrl: `${STREAM}/live/12.m3u8` }
  if (liveState === REPLAY) return { reviewUrl: `${STREAM}/vod/${id}.m3u8` }
  if (id % 2) return { preResourceType: 1, preCoverImg: image }
  const preCoverVideo = `${STREAM}/vod/${id}.mp4`
  return { preResourceType: 2, preCoverVideo, preCoverVideoImg: image }
}

/** Where the room of a live is published. */
export const roomAddress = ({ host, siteId }: Edition, id: number) =>
  `https://${host}.velmor.example/statics/qvmm-live-h5/index.html#/?liveId=${id}&siteId=${siteId}`

/** A live as its streamer sees it. The rooms of upright ones have an address without a query. */
export const toManaged = (site: Edition, live: Live) => ({
  ...live,
  siteId: site.siteId,
  columnName: columns.find(({ id }) => id === live.columnId)!.name,
  h5Url: `https://media.velmor.example/live/${site.siteId}/${live.id}.html${live.type === UPRIGHT ? '' : '?from=app'}`,
})

/** The same for viewers, with what there is to be seen. */
export function toViewed(site: Edition, live: Live) {
  const managed = toManaged(site, live)
  const image = live.coverImg.replace(/^\/root\//, 'https://')
  return {
    ...managed,
    coverImg: image,
    liveTitle: live.title,
    liveCoverImg: image,
    ...filmsOf(live, image),
    shareUrl: live.liveState === HALTED ? '' : live.linkUrl || roomAddress(site, live.id),
  }
}

/** What viewers see, in the order in which it matters: the next that comes, else the latest. */
export function publishedLives(site: Edition) {
  const lives = byTime(
    livesOf(site).filter(({ onlineState }) => onlineState === PUBLISHED),
    ({ startTime }) => startTime,
  )
  const isComing = ({ liveState }: Live) => liveState === UPCOMING
  return [...lives.filter(isComing).reverse(), ...lives.filter((live) => !isComing(live))]
}

/** The column that the community shows on its start page. It has no lives of its own. */
export const COMMUNITY_COLUMN = 'hide_ydsq'

/** What that column gathers: what is on air, then what comes next. One edition leaves it empty. */
export function communityLivesOf(site: Edition) {
  if (site.host === 'holven') return []
  const lives = publishedLives(site).filter(({ type, isSlow }) => type !== LINK && !isSlow)
  const inState = (state: number) => lives.filter(({ liveState }) => liveState === state)
  return [...inState(ON_AIR), ...inState(UPCOMING)].slice(0, 6)
}

/** The places from which a live is filmed. */
export const scenesOf = ({ id, type }: Live) =>
  type === LINK
    ? []
    : ['主会场', '观众席机位', '航拍'].slice(0, (id % 3) + 1).map((title, at) => ({
        id: id * 10 + at,
        title,
      }))
