import { idOf, minutesAgo, picture } from '../data/common.ts'
import { people } from '../data/people.ts'
import { filmNameOf } from '../data/recordings.ts'

/** Switches in the files of a room are numbers. */
export type Switch = 0 | 1

export const SECOND = 1000
export const MINUTE = 60 * SECOND
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

export const BROAD = 1
export const UPRIGHT = 2
export const LINK = 3

export const UPCOMING = 1
export const ON_AIR = 2
export const ENDED = 3

export const UNPUBLISHED = 1
export const PUBLISHED = 2
export const OFFLINE = 3

/** How a venue is filmed. */
export const PUSHED = 1
export const PULLED = 2
export const RECORDED = 4
export const STILL = 5

export interface Scene {
  /** Messages call it `sceneId`. */
  id: string
  title: string
  roomId: number
  streamType: number
  displayState: Switch
  delayStatus: Switch
  coverImg: string
  videoDuration: number
  videoCirculate: Switch
  resource: {
    url: string
    hlsUrl: string
    hlsTransUrl: string
    hlsDelayUrl: string
    qualityType: 1 | 2
    /** The streaming side's own id. */
    sceneId: number
  }
}

export interface Replay {
  id: number
  title: string
  url: string
  coverImg: string
  roomId: number
}

export interface Comment {
  id: number | string
  msgId: string
  type: number
  userId: string
  userName: string
  userHeadImg: string
  userPhone: string
  /** Markup. */
  content: string
  createTime: string
  examineTime: string
  /** 1 waits for a moderator, 2 is published, 3 was refused. */
  status: 1 | 2 | 3
  delFlag: Switch
  hasViolation: Switch
  /** 1 picture, 2 voice, 3 video. */
  resourceType: number
  resourceUrl: string
  resourceLength: number
  resourceHeight: number
  resourceWidth: number
  coverImage?: string
  citeMsgId: string
  citeMsgContent?: string
  replyUserName?: string
  extendData?: string
}

export interface Report {
  id: number
  reporter: string
  content: string
  /** 1 with pictures or without, 2 with a film. */
  type: 1 | 2
  publishTime: number
  auditStatus: 1 | 2
  auditUserName: string
  isDeleted?: boolean
  resources: { type: 1 | 2; path: string; coverImg: string }[]
}

export interface MenuEntry {
  type: number
  cName: string
  content?: string
  detailJsonUrl?: string
}

/** Each list of pictures on the wall, the oldest first; a wall with one list has no names. */
export type Wall = Record<string, { id: number; imageUrl: string }[]>

export interface Packet {
  batchNo: string
  /** 1 a rain, 2 a card. */
  hbStyle: 1 | 2
  /** Opens at `delayedTime` instead of at once. */
  delayedFlag: Switch
  delayedTime: number
  createTime: number
  captchaSwitch: Switch
  logoImg: string
  senderName: string
  leadingWords: string
}

export interface Lottery {
  activityId: string
  prizeName: string
  winNum: number
  startTime: number
  endTime: number
  status: 1 | 2
  content: string
}

export type Activity = {
  id: string
  activityName: string
  activityCoverImg: string
  activityType: number
  url: string
}
export type Coupon = { id: string; name: string } & Record<string, unknown>
export type Goods = { id: string; title: string; explaining: Switch } & Record<string, unknown>
export type Job = { id: string; postName: string; explaining: Switch } & Record<string, unknown>

export interface Detail {
  id: number
  title: string
  description: string
  type: number
  state: number
  liveState: number
  linkUrl: string
  styleTheme: number
  styleSceneType: number
  isContinuous: Switch
  startTime: number
  publishTime: number
  coverImg: string
  posterImg: string
  backgroundImg: string
  preResourceType: number
  preCoverImg: string
  preCoverVideo: string
  preCoverVideoImg: string
  showBulletin: Switch
  bulletin: string
  endInfo: Record<string, unknown>
}

export interface Config {
  permitComment: Switch
  permitH5Comment: Switch
  permitVoiceComment: Switch
  permitPictureComment: Switch
  permitSupport: Switch
  showSupportNum: Switch
  showViewerNum: Switch
  /** 1 comments wait for a moderator, 2 they are published at once. */
  examineType: 1 | 2
  /** 1 asks for a password. */
  ruleType: Switch
  reviewShowState: Switch
  backgroundState: Switch
  shareTitle: string
  shareDescription: string
  shareImg: string
  showBulletin: Switch
  mutedState: Switch
  showActivity: Switch
  showCoupon: Switch
  showRedpack: Switch
  showShop: Switch
  showJob: Switch
  userJoinReminder: Switch
  virtualUserJoinReminder: Switch
  /** 0 pauses the picture. */
  livePictureState: Switch
  menuShowType: 1 | 2
}

/** All that a producer keeps of a live room. Its files are written from this whenever somebody asks. */
export interface Room {
  id: number
  /** What there is to be seen in it, for whoever looks for a room to try. */
  about: string
  password: string
  detail: Detail
  config: Config
  scenes: Scene[]
  replays: Replay[]
  menu: MenuEntry[]
  icons: { name: string; path: string; link: string }[]
  backgrounds: { path: string; startTime: number; endTime: number }[]
  programme: { name: string; startTime: number; endTime: number }[]
  walls: Wall
  comments: Comment[]
  /** The latest first. */
  pinned: Comment[]
  reports: Report[]
  activities: Activity[]
  coupons: Coupon[]
  packets: Packet[]
  lotteries: Lottery[]
  goods: Goods[]
  jobs: Job[]
  visits: number
  praises: number
  /** When the streams begin: later than the live when the crew is late. */
  streamsFrom: number
  /** Begins by itself when its time has come. */
  isPunctual: boolean
  /** People who may not write, by their ids. */
  muted: Map<string, Person>
  /** Who joined a comment lottery, by its id, with the names under which they did. */
  joined: Map<string, Map<string, { userName: string; winStatus: 0 | 1 }>>
  /** Who likes a report, by its id. */
  likes: Map<number, Set<string>>
  /** What was sent to the viewers, the oldest first: who was away hears it later. */
  sent: Message[]
}

export interface Person {
  userId: string
  userName: string
  userHeadImg: string
  userPhone: string
}

/** What the room's socket tells. */
export interface Message {
  msgType: string
  operate: number
  data: object
  ts: number
}

const NOBODY = { userId: '', userName: '', userHeadImg: '', userPhone: '' }

/** A comment of the chat, with what it doesn't say filled in. */
export function toComment(given: Partial<Comment> & { msgId: string }): Comment {
  const createTime = given.createTime ?? minutesAgo(0)
  return {
    id: given.msgId,
    type: 1,
    ...NOBODY,
    content: '',
    createTime,
    examineTime: createTime,
    status: 2,
    delFlag: 1,
    hasViolation: 0,
    resourceType: 0,
    resourceUrl: '',
    resourceLength: 0,
    resourceHeight: 0,
    resourceWidth: 0,
    citeMsgId: '',
    ...given,
  }
}

/** One of the many who watch, as messages name them. */
export function viewer(at: number) {
  const { id, name, portrait } = people[at % people.length]!
  return { userId: id, userName: name, userHeadImg: portrait, userPhone: '' }
}

type Filmed = Partial<Omit<Scene, 'resource'>> & {
  cover?: string
  resource?: Partial<Scene['resource']>
}

/** A venue with its streams, which run while the live does. */
export function toScene(
  room: Room,
  at: number,
  title: string,
  { cover = 'city/river', ...given }: Filmed = {},
): Scene {
  const id = `${room.id * 10 + at}`
  const film = filmNameOf(cover, room.detail.type === UPRIGHT)
  const stream = `https://stream.velmor.example/live/room-${id}-${film}`
  const streams = {
    hlsUrl: `${stream}.m3u8`,
    hlsTransUrl: `${stream}.m3u8?quality=sd`,
    hlsDelayUrl: `${stream}.m3u8?delay=60`,
  }
  return {
    id,
    title,
    roomId: room.id,
    streamType: PUSHED,
    displayState: 1,
    delayStatus: 0,
    coverImg: picture(cover, `scene${id}`, 640, 360),
    videoDuration: 0,
    videoCirculate: 0,
    ...given,
    resource: {
      url: `rtmp://push.velmor.example/live/${id}`,
      ...(given.streamType === STILL ? { hlsUrl: '', hlsTransUrl: '', hlsDelayUrl: '' } : streams),
      qualityType: 1,
      sceneId: 900_000 + Number(id),
      ...given.resource,
    },
  }
}

/** What a live came to. */
export const sumOf = ({ visits, praises }: Room) => ({ visitsNum: visits, praiseNum: praises })

export const newId = (room: Room, kind: string, at: number) => idOf(`${room.id}/${kind}/${at}`)
