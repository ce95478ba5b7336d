import { editions, type Edition } from '../../editions.ts'
import { sortNewestFirst, minutesAgo, imageUrl } from './common.ts'
import { oncePerEdition } from './oncePerEdition.ts'

/** Values of `LiveStream.liveState`. */
export const UPCOMING = 1
export const ON_AIR = 2
export const ENDED = 3
export const INTERRUPTED = 4

/** Values of `LiveStream.onlineState`. Only streamers see unpublished live streams. */
export const PUBLISHED = 1
export const UNPUBLISHED = 2

/** Values of `LiveStream.type`: the orientation of the video, or `EXTERNAL` for a link to another website. */
export const LANDSCAPE = 1
export const PORTRAIT = 2
export const EXTERNAL = 3

/**
 * Upcoming live streams. They start in `days` days at `hour` o'clock, or a day later if that time has passed.
 */
const UPCOMING_STREAMS: [title: string, cover: string, days: number, hour: number][] = [
  ['稻田音乐会：从日落唱到星光满天', 'landscape/fields', 0, 19],
  ['新春灯会点亮古城墙，主播带你逛头一晚', 'city/river', 1, 20],
  ['中考体育怎么考？教研员在线答疑', 'product/books', 2, 15],
  ['跨江二桥合龙时刻', 'city/river', 2, 9],
  ['高校毕业生专场招聘会，三百个岗位直播带岗', 'city/hall', 4, 10],
  ['海岛马拉松：沿着灯塔跑一圈', 'landscape/sea', 7, 7],
]

/** Live streams on air, which started `minutes` minutes ago. */
const CURRENT_STREAMS: [title: string, cover: string, minutes: number][] = [
  ['春运第一天，记者在高铁站', 'city/metro', 95],
  ['跟着老周去进货：一家早点铺的烟火气', 'food/buns', 40],
  ['非遗剪纸课堂，一张红纸剪出十二生肖', 'product/lamp', 15],
]

/** Live streams that never end, such as the view of a river. */
const SLOW_STREAMS: [title: string, cover: string][] = [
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

/** Series of recordings. `episodes` are the episodes' titles, separated by spaces. */
const SERIES: [title: string, cover: string, episodes: string][] = [
  ['市民议事厅', 'city/hall', '加装电梯怎么谈 停车位从哪来 菜市场该不该改造 噪声归谁管'],
  ['名医讲堂', 'product/plant', '换季咳嗽 颈椎自救 血压怎么量 孩子长高的秘密'],
  ['乡村大集', 'landscape/village', '云上村的年货 渡口乡的鱼市 石桥镇的竹器 茶亭镇的早市'],
  ['老街寻味', 'food/noodles', '一碗面的浇头 烧饼的三种吃法 糖水铺的账本 半夜的馄饨担'],
  ['少年科学课', 'product/books', '彩虹怎么来的 给风称称重 造一座纸桥 看见声音'],
  ['非遗工坊', 'product/lamp', '竹编灯笼 木偶的手 蓝印花布 油纸伞'],
  ['城市这样建', 'city/site', '地铁站台下面 新图书馆探营 江底隧道 老厂房新生'],
]

const RECORDING_COUNT = 28

/** Columns to which live streams belong. Column 69 is shown on the radio page. */
export const columns = [
  { id: 69, code: 'kshgb', name: '看得见的广播' },
  { id: 70, code: 'town', name: '城事直播' },
  { id: 71, code: 'village', name: '乡村直播' },
]

/** Live streams on other websites, which start in `days` days. Negative numbers mean the past. */
const EXTERNAL_STREAMS: [title: string, cover: string, liveState: number, days: number][] = [
  ['春运回家路：车窗外的风景', 'city/metro', ON_AIR, -1],
  ['全民健身大会开幕式', 'city/river', UPCOMING, 3],
]
const EXTERNAL_URL = 'https://static.velmor.example/special/journey.html'

/** Live streams that only streamers see. They start in `days` days. Negative numbers mean the past. */
const UNPUBLISHED_STREAMS: [title: string, cover: string, liveState: number, days: number][] = [
  ['元宵猜灯谜，主播等你来答', 'product/lamp', UPCOMING, 9],
  ['老城夜市探店（试播）', 'food/skewers', UPCOMING, 1],
  ['设备调试', 'city/site', ENDED, -6],
]

export interface LiveStream {
  id: number
  type: number
  title: string
  liveState: number
  onlineState: number
  /** Planned start, in the format `2027-01-31 08:05:00`. */
  startTime: string
  /** Some URLs start with `/root/` instead of `https://`. */
  coverImg: string
  /** Small cover. Some live streams have none. */
  cover_s: string
  columnId: number
  /** URL of an external live stream. */
  linkUrl: string
  userName: string
  /** Whether the live stream never ends, such as the view of a river. */
  isSlow: boolean
  isRecommended: boolean
}

/**
 * Returns the time at `hour` o'clock, `days` days from now.
 *
 * @param isFuture whether the time must be in the future. If it has passed, a day is added
 */
function timeIn(days: number, hour: number, isFuture = false) {
  const time = new Date()
  time.setDate(time.getDate() + days)
  time.setHours(hour, 0, 0, 0)
  if (isFuture && time.getTime() < Date.now()) time.setDate(time.getDate() + 1)
  return minutesAgo((Date.now() - time.getTime()) / 60_000)
}

type StreamPlan = Pick<LiveStream, 'title' | 'liveState' | 'startTime'> &
  Partial<LiveStream> & { cover: string }

const createPlans = (): StreamPlan[] => [
  ...UPCOMING_STREAMS.map(([title, cover, days, hour]) => ({
    title,
    cover,
    liveState: UPCOMING,
    startTime: timeIn(days, hour, true),
  })),
  ...CURRENT_STREAMS.map(([title, cover, minutes]) => ({
    title,
    cover,
    liveState: ON_AIR,
    startTime: minutesAgo(minutes),
  })),
  ...SLOW_STREAMS.map(([title, cover], index) => ({
    title,
    cover,
    liveState: ON_AIR,
    startTime: timeIn(-index - 3, 6),
    isSlow: true,
  })),
  ...Array.from({ length: RECORDING_COUNT }, (_, index) => {
    const [series, cover, episodes] = SERIES[index % SERIES.length]!
    const episode = episodes.split(' ')[Math.floor(index / SERIES.length)]
    const startTime = timeIn(-index * 2 - 1, [19, 15, 10][index % 3]!)
    return { title: `${series}｜${episode}`, cover, liveState: ENDED, startTime }
  }),
  ...EXTERNAL_STREAMS.map(([title, cover, liveState, days]) => ({
    title,
    cover,
    liveState,
    type: EXTERNAL,
    linkUrl: EXTERNAL_URL,
    startTime: timeIn(days, 6),
    isSlow: liveState === ON_AIR,
  })),
  ...UNPUBLISHED_STREAMS.map(([title, cover, liveState, days]) => ({
    title,
    cover,
    liveState,
    onlineState: UNPUBLISHED,
    startTime: timeIn(days, 20),
  })),
  {
    title: '防汛演练，信号中断',
    cover: 'landscape/lake',
    liveState: INTERRUPTED,
    startTime: timeIn(-2, 9),
    columnId: 70,
    isRecommended: true,
  },
]

/** Returns the first id for the live streams of an edition. No two editions use the same ids. */
const firstIdOf = (edition: Edition) => 10_000 * (editions.indexOf(edition) + 1)

/** Returns the live streams of an edition. The array changes when streamers add or remove some. */
export const liveStreamsOf = oncePerEdition((edition) =>
  createPlans().map(({ cover, ...plan }, index): LiveStream => {
    const image = imageUrl(cover, `live${index}`, 960, 540)
    return {
      id: firstIdOf(edition) + index,
      type: (index % 2) + 1,
      onlineState: PUBLISHED,
      linkUrl: '',
      userName: edition.name,
      columnId: columns[index % columns.length]!.id,
      coverImg: index % 4 === 2 ? image.replace('https://', '/root/') : image,
      cover_s: index % 9 === 8 ? '' : imageUrl(cover, `live${index}`, 400, 225),
      isSlow: false,
      isRecommended: index % 8 === 1 && !plan.isSlow,
      ...plan,
    }
  }),
)

export const findLiveStream = (edition: Edition, id: unknown) =>
  liveStreamsOf(edition).find((liveStream) => String(liveStream.id) === String(id))

/** Fields that a streamer can set. */
export type LiveStreamForm = Pick<
  LiveStream,
  'type' | 'title' | 'startTime' | 'coverImg' | 'liveState' | 'columnId' | 'linkUrl'
>

/** Adds an unpublished live stream and returns its id. */
export function addLiveStream(edition: Edition, userName: string, form: LiveStreamForm) {
  const liveStreams = liveStreamsOf(edition)
  const id = Math.max(firstIdOf(edition), ...liveStreams.map((liveStream) => liveStream.id)) + 1
  liveStreams.unshift({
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

export function removeLiveStream(edition: Edition, liveStream: LiveStream) {
  const liveStreams = liveStreamsOf(edition)
  liveStreams.splice(liveStreams.indexOf(liveStream), 1)
}

const STREAM_SERVER = 'https://stream.velmor.example'

/**
 * Returns the URLs of what viewers can watch: the stream, the recording, or an image or video that
 * announces an upcoming live stream.
 */
function mediaFieldsOf({ id, type, liveState }: LiveStream, image: string) {
  if (type === EXTERNAL) return {}
  if (liveState === ON_AIR) return { hlsUrl: `${STREAM_SERVER}/live/12.m3u8` }
  if (liveState === ENDED) return { reviewUrl: `${STREAM_SERVER}/vod/${id}.m3u8` }
  if (id % 2) return { preResourceType: 1, preCoverImg: image }
  const preCoverVideo = `${STREAM_SERVER}/vod/${id}.mp4`
  return { preResourceType: 2, preCoverVideo, preCoverVideoImg: image }
}

/** Returns the public URL of a live stream's room. */
export const roomUrl = ({ subdomain, siteId }: Edition, id: number) =>
  `https://${subdomain}.velmor.example/statics/qvmm-live-h5/index.html#/?liveId=${id}&siteId=${siteId}`

/**
 * Returns a live stream in the form that streamers get. `h5Url` has a query string, except for live streams
 * of the type `PORTRAIT`.
 */
export const toStreamerRecord = (edition: Edition, liveStream: LiveStream) => ({
  ...liveStream,
  siteId: edition.siteId,
  columnName: columns.find(({ id }) => id === liveStream.columnId)!.name,
  h5Url: `https://media.velmor.example/live/${edition.siteId}/${liveStream.id}.html${liveStream.type === PORTRAIT ? '' : '?from=app'}`,
})

/** Returns a live stream in the form that viewers get. */
export function toViewerRecord(edition: Edition, liveStream: LiveStream) {
  const { id, title, liveState, linkUrl } = liveStream
  const image = liveStream.coverImg.replace(/^\/root\//, 'https://')
  return {
    ...toStreamerRecord(edition, liveStream),
    coverImg: image,
    liveTitle: title,
    liveCoverImg: image,
    ...mediaFieldsOf(liveStream, image),
    shareUrl: liveState === INTERRUPTED ? '' : linkUrl || roomUrl(edition, id),
  }
}

/**
 * Returns the published live streams: first the upcoming ones, starting with the next, and then all others,
 * starting with the latest.
 */
export function publishedLiveStreams(edition: Edition) {
  const liveStreams = sortNewestFirst(
    liveStreamsOf(edition).filter(({ onlineState }) => onlineState === PUBLISHED),
    ({ startTime }) => startTime,
  )
  const isUpcoming = ({ liveState }: LiveStream) => liveState === UPCOMING
  return [
    ...liveStreams.filter(isUpcoming).reverse(),
    ...liveStreams.filter((liveStream) => !isUpcoming(liveStream)),
  ]
}

/**
 * Code of the column that the community's start page shows. No live stream belongs to this column: it
 * contains a selection from all other columns.
 */
export const COMMUNITY_COLUMN = 'hide_ydsq'

/** Returns the live streams in `COMMUNITY_COLUMN`: first those on air, then upcoming ones. */
export function communityLiveStreams(edition: Edition) {
  if (edition.subdomain === 'holven') return [] // to test the empty state
  const liveStreams = publishedLiveStreams(edition).filter(
    ({ type, isSlow }) => type !== EXTERNAL && !isSlow,
  )
  const filterByState = (state: number) =>
    liveStreams.filter(({ liveState }) => liveState === state)
  return [...filterByState(ON_AIR), ...filterByState(UPCOMING)].slice(0, 6)
}

/**
 * Returns the scenes of a live stream, such as the stage and the audience. Streamers choose the scene for which
 * they send video.
 */
export const scenesOf = ({ id, type }: LiveStream) =>
  type === EXTERNAL
    ? []
    : ['主会场', '观众席机位', '航拍'].slice(0, (id % 3) + 1).map((title, index) => ({
        id: id * 10 + index,
        title,
      }))
