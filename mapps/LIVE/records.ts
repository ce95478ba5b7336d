/** What a live tells of itself. */
export interface LiveDetail {
  id: string
  title: string
  description?: string
  /** 1 lies, 2 stands, 3 is a page elsewhere, at `linkUrl`. */
  type: number
  /** 1 isn't published yet, 3 was taken offline. */
  state: number
  /** 1 before its start, 2 live, 3 over. */
  liveState: number
  linkUrl?: string
  /** The look of a room that lies: 1 dark, 2 white, 3 red. */
  styleTheme?: number
  /** 1 shows the scenes in a strip under the picture, else they lie in a drawer. */
  styleSceneType?: number
  /** 1 for a live that never starts or ends. */
  isContinuous?: number
  /** In milliseconds. */
  startTime?: number
  publishTime?: number
  coverImg?: string
  posterImg?: string
  backgroundImg?: string
  /** What is seen before the start: 2 a film, else a picture. */
  preResourceType?: number
  preCoverImg?: string
  preCoverVideo?: string
  preCoverVideoImg?: string
  showBulletin?: number
  bulletin?: string
  endInfo?: EndInfo
  staticData: LiveStaticData
}

/** What a live came to. */
export interface EndInfo {
  visitsNum?: number
  praiseNum?: number
}

/** Addresses of the files that are published with a live; one may be missing. */
export type LiveStaticData = Partial<
  Record<
    | 'LIVE_CONFIG'
    | 'LIVE_SCENE'
    | 'LIVE_REVIEW_VIDEO'
    | 'LIVE_REPORT_MANIFEST'
    | 'LIVE_COMMENT_MANIFEST'
    | 'LIVE_TOP_COMMENT'
    | 'LIVE_CUSTOM_MENU'
    | 'LIVE_CUSTOM_ICON'
    | 'LIVE_BACKGROUND_LIST_DATA'
    | 'LIVE_ACTIVITY'
    | 'LIVE_COUPON'
    | 'LIVE_REDPACK_DATA'
    | 'LIVE_SHOP_GOODS_MANIFEST'
    | 'LIVE_SHOP_GOODS_EXPLAINING_DATA'
    | 'LIVE_JOB_POST_DATA'
    | 'LIVE_JOB_POST_EXPLAINING_DATA',
    string
  >
>

/** What viewers may do and see: 1 is on, 0 off. */
export interface LiveConfig {
  permitComment?: number
  /** Viewers in WeChat may comment. */
  permitH5Comment?: number
  permitVoiceComment?: number
  permitPictureComment?: number
  permitSupport?: number
  showSupportNum?: number
  showViewerNum?: number
  /** Passed on with every comment. */
  examineType?: number
  /** 1 asks for a password. */
  ruleType?: number
  /** Recordings are shown after the end. */
  reviewShowState?: number
  /** The background changes with the time of day. */
  backgroundState?: number
  shareTitle?: string
  shareDescription?: string
  shareImg?: string
  showBulletin?: number
  /** Nobody may comment. */
  mutedState?: number
  showActivity?: number
  showCoupon?: number
  showRedpack?: number
  showShop?: number
  showJob?: number
  /** Whether others hear who comes. */
  userJoinReminder?: number
  virtualUserJoinReminder?: number
  /** 0 while the producer has paused the picture. */
  livePictureState?: number
  /** 2 for tabs in the middle. */
  menuShowType?: number
}

/** The same for all lives of the platform: what both records allow is on. */
export type LiveGlobalConfig = Pick<
  LiveConfig,
  'permitComment' | 'permitSupport' | 'showSupportNum'
>

export interface SiteInfo {
  id: string
  name?: string
  logo?: string
  downloadUrl?: string
  /** Settings of the host app's own look; `a2` and `a3` concern its statistics. */
  appStyle?: Record<string, string>
  expandInfo?: {
    /** 1 leaves out the bar that invites into the app. */
    closeLiveH5Guide?: number
    wxPlatformId?: string
    openAppPageUrl?: string
    geTuiDataCode?: string
  }
}

/** One of the places that a live is sent from. The first is the main one. */
export interface LiveScene {
  id: string
  title: string
  /** 1 is pushed, 2 pulled, 4 a film that plays as a live, 5 a still picture. */
  streamType: number
  /** 0 while the producer hides it. */
  displayState: number
  /** 1 for the delayed stream. */
  delayStatus?: number
  coverImg?: string
  /** Of a film, in milliseconds. */
  videoDuration?: number
  /** 1 for a film that begins again at its end. */
  videoCirculate?: number
  resource: {
    url?: string
    hlsUrl?: string
    /** The stream in fewer pixels. */
    hlsTransUrl?: string
    hlsDelayUrl?: string
    /** 1 as it was filmed, 2 in fewer pixels. */
    qualityType?: number
    sceneId?: string
  }
}

/** A recording of a live. */
export interface ReviewVideo {
  id: string
  title: string
  url: string
  coverImg?: string
}

/** A tab of a room that lies. */
export interface LiveMenuEntry {
  cName: string
  /** 1 chat, 2 reports, 3 pictures, 4 and 8 text, 5 a page within, 6 a page elsewhere, 7 programme. */
  type: number
  /** Markup of a text, or the address of a page. */
  content?: string
  /** Where the pictures and the programme are published. */
  detailJsonUrl?: string
}

/** A list that is published in pieces, the oldest first. */
export interface PiecewiseManifest {
  /** Grows with every change. */
  version?: number
  data?: { piecewiseList?: { jsonUrl: string }[]; lastItemTime?: number }
}

/** Somebody's report from the place of the live. */
export interface LiveReport {
  id: string
  reporter?: string
  content?: string
  /** 1 with pictures, 2 with a film. */
  type: number
  /** In milliseconds; one that lies ahead isn't shown before. */
  publishTime: number
  resources?: { path: string; coverImg?: string; type: number }[]
  likeStatus?: boolean
  likeCount?: number
}

/** An entry of the chat: a comment, or a notice of the room. */
export interface ChatItem {
  id: string
  msgId: string
  /** 1 to 3 are people's comments; 4 and above are notices. */
  type: number
  userId?: string
  userName?: string
  userHeadImg?: string
  content?: string
  createTime?: string
  /** 1 until the room's channel has brought one's own comment back. */
  msgState?: number
  /** 1 picture, 2 voice, 3 film; empty for a text. */
  resourceType?: number
  resourceUrl?: string
  /** Of a voice, in seconds. */
  resourceLength?: number
  resourceHeight?: number
  resourceWidth?: number
  coverImage?: string
  citeMsgId?: string
  citeMsgContent?: string
  replyUserName?: string
  /** JSON text of what a notice is about. */
  extendData?: string
}

export interface RedPacket {
  batchNo: string
  /** 1 rains, 2 is a card. */
  hbStyle: number
  /** 1 when it was announced for `delayedTime`. */
  delayedFlag?: number
  delayedTime?: number
  createTime?: number
  /** 1 asks for a captcha before it opens. */
  captchaSwitch?: number
  logoImg?: string
  senderName?: string
  leadingWords?: string
}

/** Something that is sold in the room. */
export interface LiveProduct {
  id: string
  title?: string
  mainPic?: string
  /** What the streamer calls it by. Without one its place counts, which begins at 0. */
  number?: number
  sort?: number
  /** 1 is sent or picked up, 2 sold elsewhere, 3 in a shop. */
  goodsType?: number
  mallExpress?: number
  mallPickUp?: number
  /** 1 while the streamer explains it. */
  explaining?: number
  /** In the room; without one `actualPrice` counts. */
  livePrice?: number | string
  actualPrice?: number | string
  originPrice?: number | string
  /** Has a query. */
  link?: string
}

/** A vacancy that is told of in the room. */
export interface LiveJobPost {
  id: string
  postSort?: number
  relPostName?: string
  postName?: string
  recommend?: number
  /** Wanted urgently. */
  isWanted?: number
  workingYearsRequire?: number
  minWorkingYears?: number
  maxWorkingYears?: number
  employmentForm?: string
  educationRequire?: number
  /** 1 primary school … 8 doctor. */
  minEducation?: number
  industryInfo?: string
  /** Paid by: 1 month, 2 day, 3 hour. */
  salaryType?: number
  /** The pay is to be agreed on. */
  isSalaryFace?: number
  minimumWage?: number
  maximumWage?: number
  postProfile?: string
  contacts?: string
  contactNumber?: string
  workingAddressDetail?: string
  logo?: string
  companyName?: string
  businessName?: string
  famousBusiness?: number
  platformCertificationStatus?: number
  groupName?: string
  /** What a search looks through. */
  keyword?: string
  /** 1 while the streamer explains it. */
  explaining?: number
  /** Has a query. */
  url?: string
}

export interface CommentLottery {
  activityId: string
  startTime: number
  endTime: number
  /** 2 when it is over. */
  status?: number
  prizeName?: string
  /** How many win. */
  winNum?: number
  /** The words that take part. */
  content?: string
}

/** Somebody who comes in. */
export interface Visitor {
  userName?: string
  name?: string
}
