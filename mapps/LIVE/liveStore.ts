import { reactive } from 'vue'
import type {
  LiveConfig,
  LiveDetail,
  LiveGlobalConfig,
  LiveScene,
  PiecewiseManifest,
  ReviewVideo,
  SiteInfo,
} from '#records'

/** What all parts of the room know of the live. */
export const liveStore = reactive({
  /** Nothing until the live is known. */
  liveDetail: undefined as LiveDetail | undefined,
  liveConfigData: {} as LiveConfig,
  globalConfig: {} as LiveGlobalConfig,
  siteInfoData: undefined as SiteInfo | undefined,
  /** 1 before the start, 2 live, 3 over; the room's channel moves it on. */
  liveState: 0,
  /** The room is closed until its password has been given. */
  isLocked: false,
  visitCount: 0,
  praiseCount: 0,
  /** The first is the main one. */
  sceneJsonData: [] as LiveScene[],
  reviewJsonData: [] as ReviewVideo[],
  customMenuIcon: [] as { name: string; path: string; link?: string }[],
  reportJsonData: undefined as PiecewiseManifest | undefined,
  commentJsonData: undefined as PiecewiseManifest | undefined,
  /** The background at this time of day. */
  backgroundImage: '',
  appointmentData: { loadEnd: false, appointment: false },
  /** Ids of what can be had now: who taps an older notice hears that it is over. */
  activityListData: [] as string[],
  couponListData: [] as string[],
  /** Buttons float over the room's right edge. */
  hasOffers: false,
})
