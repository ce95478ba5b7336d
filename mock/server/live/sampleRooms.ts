/*
 * Turns short plans into complete rooms and holds the plans of the sample rooms. `createRoom`
 * fills in defaults, lays the plan's `detail` and `config` over them, adds a scene, comments and
 * closing figures as the state requires, and finally lets `customize` replace whole fields.
 * `findRoom` calls it the first time a room is asked for, also for live streams that have no plan
 * here. Start times are given in minutes relative to that moment, so a room begins in the intended
 * phase whenever it is created. The plans themselves are evaluated once, when the module loads,
 * but their `customize` functions run only on creation.
 */
import { imageUrl } from '../data/common.ts'
import { videoNameOf, videoFieldsOf } from '../data/sampleMedia.ts'
import {
  createScene,
  DAY,
  ENDED,
  endInfoOf,
  EXTERNAL,
  IMAGE,
  LANDSCAPE,
  MINUTE,
  OFFLINE,
  ON_AIR,
  PORTRAIT,
  PUBLISHED,
  PULLED_STREAM,
  UNPUBLISHED,
  UPCOMING,
  VIDEO,
  type LiveConfig,
  type LiveDetail,
  type Replay,
  type Room,
  type Tab,
} from './room.ts'
import { createAlbum, createComments, createReports, type ReportSample } from './sampleContent.ts'
import {
  CARD,
  createActivities,
  createCoupons,
  createJobs,
  createLottery,
  createProducts,
  createRedPacket,
} from './sampleOffers.ts'

const STREAM_SERVER = 'https://stream.velmor.example'

/** The live stream that the app opens if its URL has no `liveId`. */
export const DEFAULT_LIVE_ID = 4043

/** Properties of a room. `createRoom` adds default values for all others. */
interface RoomPlan {
  /** Note for developers on the pages of `/desk/`, such as what they can try in this room. */
  summary: string
  title: string
  /** Subject of the cover and the video, such as `city/river`. */
  cover: string
  /**
   * `LANDSCAPE` if omitted. Set it here and not in `detail`: `createRoom` chooses the image sizes
   * from this value.
   */
  type?: number
  /**
   * `ON_AIR` if omitted. It also decides whether the room gets comments and closing figures, which
   * a `liveState` inside `detail` would not do.
   */
  liveState?: number
  /** Negative if the live stream has started already. */
  startsInMinutes: number
  /**
   * 34 if omitted. It has no effect on an upcoming live stream, which starts without comments.
   */
  commentCount?: number
  /**
   * Laid over the default details, so it wins over all of them except `showBulletin`, which
   * `createRoom` takes from `config`.
   */
  detail?: Partial<LiveDetail>
  config?: Partial<LiveConfig>
  /** Changes the finished room: returns new values for some of its fields. */
  customize?: (room: Room) => Partial<Room>
}

/**
 * Commenting is permitted by default, while the shop, coupons, activities, red packets and jobs
 * are off. A plan that fills one of those lists therefore also turns on its switch, as room 4001
 * does with `showShop` for its products. Each room gets a copy, so changing a room's config does
 * not reach this object.
 */
const DEFAULT_CONFIG: LiveConfig = {
  permitComment: 1,
  permitH5Comment: 1,
  permitVoiceComment: 1,
  permitPictureComment: 1,
  permitSupport: 1,
  showSupportNum: 1,
  showViewerNum: 1,
  examineType: 2,
  ruleType: 0,
  reviewShowState: 1,
  backgroundState: 0,
  shareTitle: '',
  shareDescription: '',
  shareImg: '',
  showBulletin: 0,
  mutedState: 0,
  showActivity: 0,
  showCoupon: 0,
  showRedpack: 0,
  showShop: 0,
  showJob: 0,
  userJoinReminder: 1,
  virtualUserJoinReminder: 0,
  livePictureState: 1,
  menuShowType: 1,
}

/**
 * This object and `REPORT_TAB` are shared by all rooms that list them. Replace a tab in a room's
 * `tabs` instead of changing its fields, or the change shows up in other rooms too.
 */
const CHAT_TAB: Tab = { type: 1, cName: '聊天' }
const REPORT_TAB: Tab = { type: 2, cName: '图文' }
const createDescriptionTab = (content: string): Tab => ({ type: 4, cName: '简介', content })

/**
 * Builds the plain object first, because the helpers for scenes, comments and closing figures take
 * the room as an argument. The later steps then fill it in an order that matters: `customize`
 * comes last and can draw on everything before it.
 */
export function createRoom(id: number, plan: RoomPlan): Room {
  const { summary, title, cover, type = LANDSCAPE, liveState = ON_AIR, startsInMinutes } = plan
  // A plan with -95 thus started 95 minutes before the room was created, and one with 3 starts
  // three minutes after.
  const startTime = Date.now() + startsInMinutes * MINUTE
  // Every type other than `PORTRAIT`, including `EXTERNAL`, gets landscape images.
  const [width, height] = type === PORTRAIT ? [720, 1280] : [1280, 720]
  const coverImg = imageUrl(cover, `room${id}`, width!, height!)
  const description = `<p>${title}。跟着我们的镜头，一起去现场看看。</p>`
  const room: Room = {
    id,
    summary,
    password: '',
    detail: {
      id,
      title,
      description,
      type,
      state: PUBLISHED,
      liveState,
      linkUrl: '',
      styleTheme: 1,
      styleSceneType: 2,
      isContinuous: 0,
      startTime,
      publishTime: startTime - DAY,
      coverImg,
      posterImg: imageUrl(cover, `room${id}`, 750, 1334),
      backgroundImg: imageUrl(cover, `back${id}`, width!, height!),
      preResourceType: 1,
      preCoverImg: '',
      preCoverVideo: '',
      preCoverVideoImg: '',
      showBulletin: 0,
      bulletin: '',
      endInfo: {},
      ...plan.detail,
    },
    config: { ...DEFAULT_CONFIG, ...plan.config },
    scenes: [],
    replays: [],
    tabs: [CHAT_TAB, createDescriptionTab(description)],
    iconLinks: [],
    backgrounds: [],
    programme: [],
    albums: {},
    comments: [],
    pinnedComments: [],
    reports: [],
    activities: [],
    coupons: [],
    redPackets: [],
    lotteries: [],
    products: [],
    jobs: [],
    visitCount: 1200 + (id % 97) * 131,
    likeCount: 300 + (id % 89) * 17,
    streamStartTime: startTime,
    hasAutoStart: false,
    mutedUsers: new Map(),
    lotteryEntries: new Map(),
    reportLikes: new Map(),
    sentMessages: [],
  }
  // The flag exists in both objects. Copying it keeps them equal at the start, and overrides a
  // `showBulletin` in the plan's `detail`.
  room.detail.showBulletin = room.config.showBulletin
  // Every room starts with this one scene, numbered 1. A plan that returns `scenes` from
  // `customize` replaces it, unless it passes `room.scenes[0]` on as the default room does.
  room.scenes = [createScene(room, 1, '主会场', { cover })]
  if (liveState !== UPCOMING) room.comments = createComments(room, plan.commentCount ?? 34)
  // The plan's figures are spread once more, since the assignment replaces the `endInfo` that came
  // with `plan.detail`. Room 4008 therefore keeps its 18,204 visits and 6,377 likes, and a plan
  // that gives just one figure has the others filled in by `endInfoOf`.
  if (liveState === ENDED) room.detail.endInfo = { ...endInfoOf(room), ...plan.detail?.endInfo }
  // The assignment is shallow: a `customize` that returned `detail` or `config` would replace the
  // whole object, not merge it. Without `customize`, the source is undefined and `Object.assign`
  // skips it.
  return Object.assign(room, plan.customize?.(room))
}

/**
 * The id is the room's id times ten plus `index`, so 40062 is the second replay of room 4006. Keep
 * `index` between 0 and 9, because 10 would already yield 40070, which belongs to the range of
 * room 4007. Without `videoUrl`, the address is composed from the seed and the name of a video
 * that suits the cover and the room's orientation.
 */
function createReplay(
  room: Room,
  index: number,
  title: string,
  cover: string,
  videoUrl?: string,
): Replay {
  const seed = `replay${room.id}-${index}`
  const videoName = videoNameOf(cover, room.detail.type === PORTRAIT)
  return {
    id: room.id * 10 + index,
    title,
    roomId: room.id,
    url: videoUrl ?? `${STREAM_SERVER}/vod/${seed}-${videoName}.m3u8`,
    coverImg: imageUrl(cover, seed, 640, 360),
  }
}

/**
 * Creates programme items that follow one another. `startsIn` and `duration` (of each item) are in minutes.
 */
const createProgramme = (names: string[], duration: number, startsIn: number) =>
  names.map((name, index) => {
    // With three names, a duration of 40 and a start of -50, the items begin at -50, -10 and 30
    // minutes. When the room is created, the first is over, the second is running and the third is
    // still to come.
    const startTime = Date.now() + (startsIn + index * duration) * MINUTE
    return { name, startTime, endTime: startTime + duration * MINUTE }
  })

/**
 * Between them, the rows have no media, one, two and six images, and a video. Keep them oldest
 * first, since `createReports` derives the publishing time from the position: with seven rows and
 * an interval of 12, the first is 84 minutes old and the last 12. The clock times in the texts are
 * fixed and do not follow along.
 */
const STATION_REPORTS: ReportSample[] = [
  [
    '陈志远',
    '【06:30】首趟临客从一站台发车，六百多名务工人员踏上回家路。',
    'city/metro',
    'city/street',
  ],
  ['周敏', '【07:10】候车厅里，志愿者推出“爱心姜茶”，免费为旅客暖身。', 'food/tea'],
  [
    '林晓芳',
    '【08:00】今天预计发送旅客 4.2 万人次，比去年同期多一成。车站提醒：请提前一个半小时到站，身份证原件随身带好，大件行李可在南广场免费寄送。',
  ],
  ['陈志远', '【08:45】跟着客运员老赵巡一趟站台，一上午要走两万步。', 'video'],
  [
    '周敏',
    '【09:20】母婴候车室、自助取票机、移动充电柜……这些地方请记好。',
    'city/hall',
    'product/bag',
    'city/metro',
    'product/phone',
    'city/street',
    'product/ticket',
  ],
  ['林晓芳', '【10:05】第一次独自坐火车的小姑娘，口袋里装着妈妈写的纸条。', 'portrait/woman'],
  ['周敏', '【10:40】下一站：跟随列车长上车，看看餐车今天卖什么。', 'food/rice', 'food/greens'],
]

/**
 * Used with an interval of 200 minutes, so these two are 400 and 200 minutes old although the live
 * stream is still days away.
 */
const PARADE_REPORTS: ReportSample[] = [
  ['何静', '灯会主灯组今晚点亮，高 18 米，用了三千多盏小灯。', 'landscape/lake', 'city/river'],
  ['罗平', '东门、西门各开放两条通道，请大家顺时针游览，照看好老人和孩子。'],
]

/**
 * `as const` makes each row a pair of known length, so that destructuring gives a title and a
 * cover that cannot be undefined.
 */
const DEBATE_REPLAYS = [
  ['加装电梯怎么谈', 'city/street'],
  ['停车位从哪来', 'city/river'],
  ['菜市场该不该改造', 'food/greens'],
  ['噪声归谁管', 'portrait/elder'],
] as const

/**
 * Content of the description tab only. The room's `detail.description` remains the short text that
 * `createRoom` makes from the title.
 */
const RICH_DESCRIPTION = `<p style="text-align:center"><strong>春运第一天</strong></p>
<p>从凌晨到深夜，六路记者分赴<span style="color:#c8102e">高铁站、汽车站、服务区</span>，陪您回家。</p>
<p><img src="${imageUrl('city/metro', 'plan', 1200, 500)}" alt="高铁站"></p>
<table><tbody><tr><th>时间</th><th>地点</th></tr><tr><td>06:30</td><td>高铁站一站台</td></tr>
<tr><td>10:00</td><td>城东服务区</td></tr><tr><td>20:00</td><td>末班列车</td></tr></tbody></table>
<p>咨询热线：<a href="tel:12306">12306</a></p>`

/** Sample rooms, in which developers can try things out, by the id of their live stream. */
export const roomPlans: Record<number, RoomPlan> = {
  [DEFAULT_LIVE_ID]: {
    summary: '横屏直播中，什么都有：三个会场、所有栏目、商品、活动、优惠券、红包、评论抽奖',
    title: '春运第一天，记者在高铁站',
    cover: 'city/metro',
    startsInMinutes: -95,
    commentCount: 64,
    detail: { bulletin: '今晚八点抽取十份年货礼包，发评论就能参与，请文明发言。' },
    config: {
      showBulletin: 1,
      showActivity: 1,
      showCoupon: 1,
      showRedpack: 1,
      showShop: 1,
      virtualUserJoinReminder: 1,
      shareTitle: '陪您回家｜春运第一天全程直播',
    },
    // The first scene is the one from `createRoom`. The pinned comment is the ninth from the end,
    // number 55 of 0 to 63, and is the same object as in `comments`, so a change to one shows in
    // both. The second album starts at 100 to keep image ids apart: the first takes 4043000 to
    // 4043025, the second 4043100 to 4043108. More than 100 images in the first would make them
    // collide.
    customize: (room) => ({
      scenes: [
        room.scenes[0]!,
        createScene(room, 2, '城东服务区餐厅', {
          cover: 'food/noodles',
          streamType: PULLED_STREAM,
        }),
        createScene(room, 3, '候车大厅全景', {
          cover: 'city/hall',
          streamType: IMAGE,
          resource: { url: imageUrl('city/hall', 'still', 1280, 720) },
        }),
      ],
      replays: [
        createReplay(room, 1, '06:30 首趟临客发车', 'city/metro'),
        createReplay(room, 2, '客运员老赵的一天', 'portrait/elder'),
      ],
      tabs: [
        CHAT_TAB,
        REPORT_TAB,
        { type: 3, cName: '照片墙' },
        { type: 7, cName: '节目单' },
        createDescriptionTab(RICH_DESCRIPTION),
        { type: 5, cName: '专题', content: 'https://static.velmor.example/special/journey.html' },
        { type: 6, cName: '抢票', content: 'https://static.velmor.example/special/tickets.html' },
      ],
      iconLinks: [
        ['我的预约', 'calendar', 'https://static.velmor.example/special/bookings.html'],
        ['失物招领', 'search', 'https://static.velmor.example/special/lost.html'],
      ].map(([name, icon, link]) => ({
        name: name!,
        path: imageUrl(`icon/${icon}`, 'menu', 120, 120),
        link: link!,
      })),
      programme: [
        ...createProgramme(
          ['连线汽车客运站', '带您认识一张火车票的前世今生与它背后的人', '记者跟车'],
          40,
          -50,
        ),
        ...createProgramme(['早高峰：地铁里的返乡人', '对话列车长', '晚间总结'], 60, 22 * 60),
      ],
      albums: {
        网友随手拍: createAlbum(room, ['city/metro', 'landscape/village', 'food/dumplings'], 26),
        现场图集: createAlbum(room, ['city/hall', 'city/street', 'town/market'], 9, 100),
      },
      pinnedComments: room.comments.slice(-9, -8),
      reports: createReports(room, STATION_REPORTS, 12),
      activities: createActivities(room, 3),
      coupons: createCoupons(room, 4),
      redPackets: [createRedPacket(CARD)],
      lotteries: [createLottery(room, 0, 30)],
      products: createProducts(room),
    }),
  },

  4001: {
    summary: '竖屏直播中，带货',
    title: '跟着老周去进货：一家早点铺的烟火气',
    cover: 'food/buns',
    startsInMinutes: -40,
    type: PORTRAIT,
    config: { showShop: 1, showRedpack: 1, showCoupon: 1 },
    customize: (room) => ({ products: createProducts(room), coupons: createCoupons(room, 2) }),
  },
  4002: {
    summary: '竖屏，录像当直播循环播放',
    title: '江心洲的白鹭',
    cover: 'landscape/lake',
    startsInMinutes: -600,
    type: PORTRAIT,
    detail: { isContinuous: 1 },
    // Replaces the default scene, which has no recording. The `true` asks for the portrait version
    // of the video and has to match the room's type.
    customize: (room) => ({
      scenes: [
        createScene(room, 1, '湿地机位', {
          cover: 'landscape/lake',
          streamType: VIDEO,
          videoDuration: 12_000,
          videoCirculate: 1,
          resource: createVideoResource('landscape/lake', true),
        }),
      ],
    }),
  },
  4003: {
    summary: '横屏，三分钟后开播（到点自己开始）',
    title: '稻田音乐会：从日落唱到星光满天',
    cover: 'landscape/fields',
    startsInMinutes: 3,
    liveState: UPCOMING,
    // The only plan that sets this flag. Its three minutes count from the first request for the
    // room, not from the start of the server.
    customize: () => ({ hasAutoStart: true }),
  },
  4004: {
    summary: '横屏，五天后开播，有预告片',
    title: '新春灯会点亮古城墙，主播带你逛头一晚',
    cover: 'city/river',
    startsInMinutes: 5 * 24 * 60,
    liveState: UPCOMING,
    detail: {
      preResourceType: 2,
      preCoverVideo: `${STREAM_SERVER}/films/river.webm`,
      preCoverVideoImg: imageUrl('city/river', 'trailer', 1280, 720),
    },
    // The order of the array is the order of the tabs, so reports come before the chat here. The
    // chat starts empty because the live stream is upcoming.
    customize: (room) => ({
      reports: createReports(room, PARADE_REPORTS, 200),
      tabs: [
        REPORT_TAB,
        CHAT_TAB,
        createDescriptionTab('<p>灯会持续到正月十五，每晚六点亮灯。</p>'),
      ],
    }),
  },
  4005: {
    summary: '竖屏，明天开播，预告是一张图',
    title: '高校毕业生专场招聘会探营',
    cover: 'city/hall',
    startsInMinutes: 24 * 60,
    type: PORTRAIT,
    liveState: UPCOMING,
  },
  4006: {
    summary: '横屏回看，四段录像',
    title: '市民议事厅',
    cover: 'city/hall',
    startsInMinutes: -2 * 24 * 60,
    liveState: ENDED,
    // Replay numbers start at 1, so the ids run from 40061 to 40064.
    customize: (room) => ({
      replays: DEBATE_REPLAYS.map(([title, cover], index) =>
        createReplay(room, index + 1, title, cover),
      ),
    }),
  },
  4007: {
    summary: '竖屏回看，两段录像',
    title: '老街寻味：半夜的馄饨担',
    cover: 'food/noodles',
    startsInMinutes: -3 * 24 * 60,
    type: PORTRAIT,
    liveState: ENDED,
    // The first replay passes the address of a video file, so `createReplay` does not compose one.
    // The second has its cover emptied after creation, since `createReplay` always sets one.
    customize: (room) => ({
      replays: [
        createReplay(
          room,
          1,
          '第一摊：小馄饨',
          'food/noodles',
          createVideoResource('food/skewers', true).hlsUrl,
        ),
        { ...createReplay(room, 2, '第二摊：烤串', 'food/skewers'), coverImg: '' },
      ],
    }),
  },
  4008: {
    summary: '横屏，已结束，没有回看',
    title: '跨江二桥合龙时刻',
    cover: 'city/river',
    startsInMinutes: -26 * 60,
    liveState: ENDED,
    detail: { endInfo: { visitsNum: 18_204, praiseNum: 6_377 } },
  },
  4009: {
    summary: '横屏直播中，要口令：huijia88',
    title: '全市教师培训（内部直播）',
    cover: 'product/books',
    startsInMinutes: -20,
    config: { ruleType: 1 },
    // `RoomPlan` has no field for the password, so it is set on the finished room. `ruleType` in
    // the config is a separate value; a plan for such a room gives both.
    customize: () => ({ password: 'huijia88' }),
  },
  4010: {
    summary: '外链直播：离开直播间，打开另一个网页',
    title: '春运回家路：车窗外的风景',
    cover: 'city/metro',
    startsInMinutes: -60,
    type: EXTERNAL,
    detail: { linkUrl: 'https://static.velmor.example/special/journey.html' },
    config: { shareDescription: '一路向南，看看窗外的家乡。' },
  },
  4011: {
    summary: '未发布（客户端里进不去）',
    title: '元宵猜灯谜，主播等你来答',
    cover: 'product/lamp',
    startsInMinutes: 9 * 24 * 60,
    liveState: UPCOMING,
    detail: { state: UNPUBLISHED },
  },
  4012: {
    summary: '已下线（客户端里进不去）',
    title: '老城夜市探店',
    cover: 'food/skewers',
    startsInMinutes: -30 * 60,
    liveState: ENDED,
    detail: { state: OFFLINE },
  },
  4013: {
    summary: '红色主题；六个会场排在画面下面，一个隐藏、一个是录像、一个是图片；按时段换背景',
    title: '我们的村晚',
    cover: 'landscape/village',
    startsInMinutes: -30,
    commentCount: 120,
    detail: { styleTheme: 3, styleSceneType: 1, bulletin: '节目单在“简介”里，评论区聊起来！' },
    config: { backgroundState: 1, showBulletin: 1, menuShowType: 2 },
    // The tests of the live rooms use this room and expect the scene numbered 2 in second place,
    // so keep its position. The background hours are built in the server's time zone, on one and
    // the same day for both entries. They meet at 18 and leave the time from 23 to 6 uncovered.
    // Each row mixes numbers and a string, hence the conversions with `Number` and `String`.
    customize: (room) => ({
      scenes: [
        createScene(room, 1, '云上村戏台', { cover: 'town/stage' }),
        createScene(room, 2, '渡口乡分会场', {
          cover: 'landscape/lake',
          streamType: PULLED_STREAM,
        }),
        createScene(room, 3, '后台（暂未开放）', { cover: 'town/market', displayState: 0 }),
        createScene(room, 4, '石桥镇龙灯', {
          cover: 'landscape/terraces',
          streamType: VIDEO,
          videoDuration: 12_000,
          videoCirculate: 1,
          resource: createVideoResource('landscape/terraces'),
        }),
        createScene(room, 5, '航拍全景', {
          cover: 'landscape/fields',
          streamType: IMAGE,
          resource: { url: imageUrl('landscape/fields', 'air', 1280, 720) },
        }),
        createScene(room, 6, '茶亭镇早市和它旁边那条一直热闹到天黑的老街', {
          cover: 'town/market',
          delayStatus: 1,
        }),
      ],
      backgrounds: [
        [6, 18, 'landscape/fields'],
        [18, 23, 'landscape/village'],
      ].map(([startHour, endHour, subject]) => ({
        path: imageUrl(String(subject), 'hours', 1280, 720),
        startTime: new Date(2026, 0, 1, Number(startHour)).getTime(),
        endTime: new Date(2026, 0, 1, Number(endHour)).getTime(),
      })),
    }),
  },
  4014: {
    summary: '白色主题，慢直播；标题很长，带标签和符号；没有任何封面',
    title:
      '老街 & 小巷慢直播：<b>石板路</b>、茶馆、晒太阳的猫，和 3 < 5 棵桂花树的一整天&nbsp;——从天亮到天黑',
    cover: 'city/street',
    startsInMinutes: -3 * 24 * 60,
    commentCount: 3,
    detail: {
      styleTheme: 2,
      isContinuous: 1,
      coverImg: '',
      posterImg: '',
      backgroundImg: '',
      description: '<p>镜头不说话，<em>老街</em>自己讲。A&amp;B 两个机位 &lt;轮流&gt; 值班。</p>',
    },
    // The default scene was created with the plan's cover, so it is replaced by one whose
    // `coverImg` is empty. The emptied images in `detail` do not affect scenes.
    customize: (room) => ({
      scenes: [createScene(room, 1, '十字街口', { coverImg: '' })],
      tabs: [CHAT_TAB],
    }),
  },
  4015: {
    summary: '横屏直播中，画面已被导播暂停，全员禁言',
    title: '名医讲堂：换季咳嗽',
    cover: 'product/plant',
    startsInMinutes: -15,
    config: { livePictureState: 0, mutedState: 1 },
  },
  4016: {
    summary: '横屏直播中，带岗招聘；评论要审核',
    title: '三百个岗位直播带岗',
    cover: 'town/factory',
    startsInMinutes: -50,
    config: { showJob: 1, examineType: 1 },
    // `createJobs` sets `explaining` to 0 throughout; here the first job gets 1, so exactly one is
    // being presented.
    customize: (room) => ({
      jobs: createJobs(room).map((job, index) => ({ ...job, explaining: index ? 0 : 1 })),
    }),
  },
  4017: {
    summary: '横屏直播中，信号断了：画面打不开',
    title: '海岛马拉松：沿着灯塔跑一圈',
    cover: 'landscape/sea',
    startsInMinutes: -5,
    // No clock time ever reaches `Infinity`, so the stream never counts as started.
    // `detail.startTime` stays five minutes in the past and the room itself is on air.
    customize: () => ({ streamStartTime: Infinity }),
  },
  4018: {
    summary: '横屏直播中，RTMP 画面（由客户端自己的播放器播放）',
    title: '非遗剪纸课堂',
    cover: 'product/lamp',
    startsInMinutes: -15,
    // The normal and the delayed address both hold the RTMP URL, despite their `hls` names, and
    // `hlsTransUrl` stays empty. The room's id is part of the URL, which is why the scene is built
    // here and not in the plan's fixed values.
    customize: (room) => {
      const url = `rtmp://play.velmor.example/live/${room.id}`
      const resource = { hlsUrl: url, hlsTransUrl: '', hlsDelayUrl: url }
      return { scenes: [createScene(room, 1, '主会场', { cover: 'product/lamp', resource })] }
    },
  },
}

/** Returns a scene's `resource` with a video file instead of streams. */
function createVideoResource(cover: string, isPortrait = false) {
  // The same file goes into `url` and two of the stream fields, so code that reads a recording and
  // code that reads a stream both find it. The plans above can call this function because
  // declarations are hoisted.
  const url = videoFieldsOf(cover, isPortrait).moVideoPath
  return { url, hlsUrl: url, hlsTransUrl: '', hlsDelayUrl: url }
}
