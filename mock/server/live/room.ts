import { hashId, minutesAgo, imageUrl } from '../data/common.ts'
import { people } from '../data/people.ts'
import { videoNameOf } from '../data/sampleMedia.ts'

/** A boolean as the servers send it: 0 is false, 1 is true. */
export type Flag = 0 | 1

export const SECOND = 1000
export const MINUTE = 60 * SECOND
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

/** Values of `LiveDetail.type`. */
export const LANDSCAPE = 1
export const PORTRAIT = 2
/** A link to a live stream on another website. */
export const EXTERNAL = 3

/** Values of `LiveDetail.liveState`. */
export const UPCOMING = 1
export const ON_AIR = 2
export const ENDED = 3

/** Values of `LiveDetail.state`. */
export const UNPUBLISHED = 1
export const PUBLISHED = 2
export const OFFLINE = 3

/**
 * Values of `Scene.streamType`. For a pushed stream, the streamer sends the video to the streaming server.
 * For a pulled stream, the streaming server fetches it from another server.
 */
export const PUSHED_STREAM = 1
export const PULLED_STREAM = 2
export const VIDEO = 4
export const IMAGE = 5

/** One of the video sources that viewers can switch between, such as the stage and a drone. */
export interface Scene {
  /** Called `sceneId` in messages. */
  id: string
  title: string
  roomId: number
  streamType: number
  /** 0 hides the scene from viewers. */
  displayState: Flag
  /** 1 if viewers see the delayed stream, `hlsDelayUrl`. */
  delayStatus: Flag
  coverImg: string
  /** Milliseconds. */
  videoDuration: number
  /** 1 repeats the video. */
  videoCirculate: Flag
  resource: {
    url: string
    hlsUrl: string
    hlsTransUrl: string
    hlsDelayUrl: string
    /** 1 original quality, 2 lower quality (`hlsTransUrl`). */
    qualityType: 1 | 2
    /** Id on the streaming server. Differs from the scene's `id`. */
    sceneId: number
  }
}

/** A recording, which viewers can watch after the live stream or beside it. */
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
  /** HTML. */
  content: string
  createTime: string
  examineTime: string
  /** 1 waits for a moderator, 2 is published, 3 was rejected. */
  status: 1 | 2 | 3
  /** 0 if the comment was deleted. */
  delFlag: Flag
  hasViolation: Flag
  /** 0 text only, 1 image, 2 voice, 3 video. */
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

/** A post of a reporter, shown beside the live stream. */
export interface Report {
  id: number
  reporter: string
  content: string
  /** 1 text with or without images, 2 video. */
  type: 1 | 2
  publishTime: number
  /** 1 waits for approval, 2 is approved. */
  auditStatus: 1 | 2
  auditUserName: string
  isDeleted?: boolean
  resources: { type: 1 | 2; path: string; coverImg: string }[]
}

/** A tab below the player. */
export interface Tab {
  /** 1 chat, 2 reports, 3 photo wall, 4 text, 5 embedded page, 6 external page, 7 programme. */
  type: number
  cName: string
  /** HTML of a tab with text, or URL of a tab with a page. */
  content?: string
  detailJsonUrl?: string
}

/**
 * Images of the photo wall by album name, oldest first. The names are only published if there are several
 * albums.
 */
export type Albums = Record<string, { id: number; imageUrl: string }[]>

/** A gift of money. Each viewer can open it once. */
export interface RedPacket {
  batchNo: string
  /** 1: many packets rain over the screen, and viewers catch them. 2: a card. */
  hbStyle: 1 | 2
  /** 1: the packet can't be opened before `delayedTime`. 0: it can be opened at once. */
  delayedFlag: Flag
  delayedTime: number
  createTime: number
  /** 1 requires a captcha. */
  captchaSwitch: Flag
  logoImg: string
  senderName: string
  leadingWords: string
}

/** A prize draw. Viewers take part by posting a comment with the text `content`. */
export interface Lottery {
  activityId: string
  prizeName: string
  /** Number of winners. */
  winNum: number
  startTime: number
  endTime: number
  /** 1: open. 2: over, the winners have been drawn. */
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
export type Product = { id: string; title: string; explaining: Flag } & Record<string, unknown>
export type Job = { id: string; postName: string; explaining: Flag } & Record<string, unknown>

export interface LiveDetail {
  id: number
  title: string
  description: string
  type: number
  state: number
  liveState: number
  linkUrl: string
  styleTheme: number
  styleSceneType: number
  isContinuous: Flag
  startTime: number
  publishTime: number
  coverImg: string
  posterImg: string
  backgroundImg: string
  preResourceType: number
  preCoverImg: string
  preCoverVideo: string
  preCoverVideoImg: string
  showBulletin: Flag
  bulletin: string
  endInfo: Record<string, unknown>
}

export interface LiveConfig {
  permitComment: Flag
  permitH5Comment: Flag
  permitVoiceComment: Flag
  permitPictureComment: Flag
  permitSupport: Flag
  showSupportNum: Flag
  showViewerNum: Flag
  /** 1 if comments wait for a moderator, 2 if they are published at once. */
  examineType: 1 | 2
  /** 1 requires a password. */
  ruleType: Flag
  reviewShowState: Flag
  backgroundState: Flag
  shareTitle: string
  shareDescription: string
  shareImg: string
  showBulletin: Flag
  mutedState: Flag
  showActivity: Flag
  showCoupon: Flag
  showRedpack: Flag
  showShop: Flag
  showJob: Flag
  userJoinReminder: Flag
  virtualUserJoinReminder: Flag
  /** 0 while the producer has paused the video. */
  livePictureState: Flag
  menuShowType: 1 | 2
}

/** State of a live room. Its published JSON files are generated from this on each request. */
export interface Room {
  /** The live stream's id. */
  id: number
  /** Note for developers on the pages of `/desk/`, such as what they can try in this room. */
  summary: string
  password: string
  detail: LiveDetail
  config: LiveConfig
  scenes: Scene[]
  replays: Replay[]
  tabs: Tab[]
  iconLinks: { name: string; path: string; link: string }[]
  backgrounds: { path: string; startTime: number; endTime: number }[]
  programme: { name: string; startTime: number; endTime: number }[]
  albums: Albums
  comments: Comment[]
  /** The comment that was pinned last is first. */
  pinnedComments: Comment[]
  reports: Report[]
  activities: Activity[]
  coupons: Coupon[]
  redPackets: RedPacket[]
  lotteries: Lottery[]
  products: Product[]
  jobs: Job[]
  visitCount: number
  likeCount: number
  /** Time at which the video begins. The live stream may start earlier, without video. */
  streamStartTime: number
  /** Whether the live stream starts automatically at `detail.startTime`, without a producer. */
  hasAutoStart: boolean
  /** Users who may not comment, by user id. */
  mutedUsers: Map<string, RoomUser>
  /** Users who take part in a lottery, by lottery id and user id. */
  lotteryEntries: Map<string, Map<string, { userName: string; winStatus: 0 | 1 }>>
  /** Ids of the users (or devices of guests) who like a report, by report id. */
  reportLikes: Map<number, Set<string>>
  /** Messages to viewers, oldest first. Pages that reconnect get the chat messages and reports they missed. */
  sentMessages: Message[]
}

/** Name, portrait and phone number of a user in a live room. */
export interface RoomUser {
  userId: string
  userName: string
  userHeadImg: string
  userPhone: string
}

/** A message of the room's web socket. */
export interface Message {
  msgType: string
  /**
   * Number of the event. Its meaning depends on `msgType`: 4 is “ended” for `live`, but “deleted” for
   * `comment`.
   */
  operate: number
  data: object
  /** Time of the message in milliseconds. */
  ts: number
}

const NO_USER = { userId: '', userName: '', userHeadImg: '', userPhone: '' }

/** Creates a comment. By default, it is a published text that was written now. */
export function createComment(fields: Partial<Comment> & { msgId: string }): Comment {
  const createTime = fields.createTime ?? minutesAgo(0)
  return {
    id: fields.msgId,
    type: 1,
    ...NO_USER,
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
    ...fields,
  }
}

/** Returns one of the sample viewers. */
export function viewerAt(index: number): RoomUser {
  const { id, name, portrait } = people[index % people.length]!
  return { userId: id, userName: name, userHeadImg: portrait, userPhone: '' }
}

type SceneOptions = Partial<Omit<Scene, 'resource'>> & {
  /** Subject of the cover and the video, such as `city/river`. */
  cover?: string
  resource?: Partial<Scene['resource']>
}

/** Creates a scene of a room. By default, it shows a video stream while the room is on air. */
export function createScene(
  room: Room,
  index: number,
  title: string,
  { cover = 'city/river', ...fields }: SceneOptions = {},
): Scene {
  const id = `${room.id * 10 + index}`
  const videoName = videoNameOf(cover, room.detail.type === PORTRAIT)
  const stream = `https://stream.velmor.example/live/room-${id}-${videoName}`
  const streams = {
    hlsUrl: `${stream}.m3u8`,
    hlsTransUrl: `${stream}.m3u8?quality=sd`,
    hlsDelayUrl: `${stream}.m3u8?delay=60`,
  }
  return {
    id,
    title,
    roomId: room.id,
    streamType: PUSHED_STREAM,
    displayState: 1,
    delayStatus: 0,
    coverImg: imageUrl(cover, `scene${id}`, 640, 360),
    videoDuration: 0,
    videoCirculate: 0,
    ...fields,
    resource: {
      url: `rtmp://push.velmor.example/live/${id}`,
      ...(fields.streamType === IMAGE ? { hlsUrl: '', hlsTransUrl: '', hlsDelayUrl: '' } : streams),
      qualityType: 1,
      sceneId: 900_000 + Number(id),
      ...fields.resource,
    },
  }
}

/** Returns the totals that are shown after the end of a live stream. */
export const endInfoOf = ({ visitCount, likeCount }: Room) => ({
  visitsNum: visitCount,
  praiseNum: likeCount,
})

/** Returns the same id for the same room, kind and index. */
export const createId = (room: Room, kind: string, index: number) =>
  hashId(`${room.id}/${kind}/${index}`)
