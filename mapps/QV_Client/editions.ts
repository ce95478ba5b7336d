import { EDITION_COLORS, type ByEdition } from 'kit/host/editions'

/** A tab of the app's own bottom bar. */
export interface TabItem {
  /** Names the tab, and the pictures of its icon: `/static/<key>.svg` and `/static/<key>-active.svg`. */
  key: string
  name: string
  /** What the start page shows for it. */
  path: string
  /** The page that it is, where it is no part of the start page. */
  page?: `/${string}`
  /** The raised tab in the middle: a larger icon without a name. */
  arc?: boolean
  /** Opens `url` instead of becoming the active tab. */
  link?: boolean
  url?: string
}

/** What sets an edition apart, beyond what its media centre publishes about itself. */
export interface SiteConfig {
  /** Where the edition keeps its web pages and e-papers; the page's own place when empty. */
  BASE_URL: string
  /** Address of its API, for uploads and web apps that don't go through the request layer. */
  SUB_DOMAIN: string
  LOGO?: { path: string; style: { height: string } }
  THEME_COLOR?: string
  /** The group of channels that are the tabs of the home page. */
  HOME_CHANNEL: { alias: string }
  TABS?: TabItem[]
  /** The bottom bar bulges in the middle. */
  CENTER_ARC?: boolean
  /** Runs on servers of its own, with its live broadcasts on our media platform. */
  ALONE?: boolean
  /** Its site id on the media platform. */
  MEDIA_ID?: string
  /** Channels of the home page that only the host app can show, by their aliases. */
  APP_CHANNELS?: string[]
  /** A channel that begins with the news of another one, by their aliases. */
  LEAD?: { channel: string; from: string }
  /** Its papers are entries side by side, without a front page below them. */
  PAPER_ENTRIES?: boolean
}

const vandemirMarket =
  import.meta.env.VITE_O2O_PAGES_VANDEMIR +
  '/statics/cloud-application-o2o-user-h5/pages/customization/vandemir/home/home' +
  '?backType=1&serviceFlag=o2o_half_screen&hideTopView=1'

const vandemirTabs = (folder: string): TabItem[] => [
  { key: `${folder}/home`, name: '首页', path: 'homeNews' },
  { key: `${folder}/service`, name: '服务', path: 'service' },
  { key: `${folder}/focus`, name: '聚焦', path: 'vdmrFocus', arc: true },
  { key: `${folder}/buy`, name: '岑购', path: 'life', link: true, url: vandemirMarket },
  { key: `${folder}/my`, name: '我的', path: 'my' },
]

const brastelTabs: TabItem[] = [
  { key: 'web/brastel/tab-bar/home', name: '首页', path: 'home' },
  {
    key: 'web/brastel/tab-bar/media-account',
    name: '泓远号',
    path: 'mediaAccount',
    page: '/pages/media-account/index',
  },
  {
    key: 'web/brastel/tab-bar/video',
    name: '视频',
    path: 'brastel-video',
    page: '/pages/video/index',
  },
  {
    key: 'web/brastel/tab-bar/newspaper',
    name: '集团报',
    path: 'newspaper',
    page: '/pages/newspaper/index',
  },
  { key: 'web/brastel/tab-bar/my', name: '我的', path: 'my', page: '/pages/user-center/index' },
]

/** Editions with settings of their own; any other runs with what its media centre publishes. */
export const SITE_CONFIGS: ByEdition<SiteConfig> = {
  test: {
    BASE_URL: import.meta.env.VITE_WEB_TEST,
    SUB_DOMAIN: import.meta.env.VITE_API_TEST,
    LOGO: { path: '/static/home/logo.svg', style: { height: '68rpx' } },
    THEME_COLOR: EDITION_COLORS.test,
    HOME_CHANNEL: { alias: 'ywyw' },
    TABS: vandemirTabs('vdmr'),
  },
  brastel: {
    BASE_URL: import.meta.env.VITE_API_BRASTEL,
    SUB_DOMAIN: import.meta.env.VITE_API_BRASTEL,
    LOGO: { path: '/static/web/brastel/logo.svg', style: { height: '68rpx' } },
    THEME_COLOR: EDITION_COLORS.brastel,
    HOME_CHANNEL: { alias: 'mainTab' },
    TABS: brastelTabs,
  },
  vandemir: {
    BASE_URL: import.meta.env.VITE_MEDIA_PLATFORM,
    SUB_DOMAIN: import.meta.env.VITE_API_VANDEMIR,
    LOGO: {
      path: `${import.meta.env.VITE_API_VANDEMIR}/image/wechat_mini_program/sorel_news_icon.png`,
      style: { height: '72rpx' },
    },
    THEME_COLOR: EDITION_COLORS.vandemir,
    HOME_CHANNEL: { alias: 'shouye' },
    TABS: vandemirTabs('tab-bar/vdmr'),
    CENTER_ARC: true,
    APP_CHANNELS:
      'flycard lb zhibo2 vndrs_sorelrongrong jiayuan smallvideo_fullscreen manzhibo'.split(' '),
    LEAD: { channel: 'vandemirjujiao', from: 'slwleadernews' },
  },
  pvtr: {
    BASE_URL: import.meta.env.VITE_MEDIA_PLATFORM,
    SUB_DOMAIN: import.meta.env.VITE_API_PVTR,
    HOME_CHANNEL: { alias: 'home' },
  },
  iskard: {
    BASE_URL: import.meta.env.VITE_WEB_ISKARD,
    SUB_DOMAIN: import.meta.env.VITE_API_ISKARD,
    HOME_CHANNEL: { alias: 'sy' },
    ALONE: true,
    PAPER_ENTRIES: true,
  },
  farune: {
    BASE_URL: import.meta.env.VITE_WEB_FARUNE,
    SUB_DOMAIN: import.meta.env.VITE_API_FARUNE,
    HOME_CHANNEL: { alias: '' },
  },
  holven: {
    BASE_URL: '',
    SUB_DOMAIN: import.meta.env.VITE_API_HOLVEN,
    HOME_CHANNEL: { alias: '' },
    ALONE: true,
    MEDIA_ID: import.meta.env.VITE_MEDIA_ID_HOLVEN,
  },
  lurmos: {
    BASE_URL: import.meta.env.VITE_WEB_LURMOS,
    SUB_DOMAIN: import.meta.env.VITE_API_LURMOS,
    HOME_CHANNEL: { alias: '' },
    ALONE: true,
    MEDIA_ID: import.meta.env.VITE_MEDIA_ID_LURMOS,
  },
  orbeln: {
    BASE_URL: import.meta.env.VITE_WEB_ORBELN,
    SUB_DOMAIN: import.meta.env.VITE_API_ORBELN,
    HOME_CHANNEL: { alias: '' },
    ALONE: true,
    MEDIA_ID: import.meta.env.VITE_MEDIA_ID_ORBELN,
  },
  pelsor: {
    BASE_URL: import.meta.env.VITE_API_PELSOR,
    SUB_DOMAIN: import.meta.env.VITE_API_PELSOR,
    HOME_CHANNEL: { alias: '' },
    ALONE: true,
    MEDIA_ID: import.meta.env.VITE_MEDIA_ID_PELSOR,
  },
  santel: {
    BASE_URL: import.meta.env.VITE_WEB_SANTEL,
    SUB_DOMAIN: import.meta.env.VITE_API_SANTEL,
    HOME_CHANNEL: { alias: '' },
    ALONE: true,
    MEDIA_ID: import.meta.env.VITE_MEDIA_ID_SANTEL,
  },
  corvel: {
    BASE_URL: import.meta.env.VITE_MEDIA_PLATFORM,
    SUB_DOMAIN: import.meta.env.VITE_API_CORVEL,
    HOME_CHANNEL: { alias: '' },
  },
  umbris: {
    BASE_URL: import.meta.env.VITE_API_UMBRIS,
    SUB_DOMAIN: import.meta.env.VITE_API_UMBRIS,
    HOME_CHANNEL: { alias: '' },
    ALONE: true,
    MEDIA_ID: import.meta.env.VITE_MEDIA_ID_UMBRIS,
  },
  talvyn: {
    BASE_URL: import.meta.env.VITE_WEB_TALVYN,
    SUB_DOMAIN: import.meta.env.VITE_API_TALVYN,
    HOME_CHANNEL: { alias: '' },
  },
  ferrinCloud: {
    BASE_URL: import.meta.env.VITE_CLOUD_PLATFORM,
    SUB_DOMAIN: import.meta.env.VITE_API_FERRIN_CLOUD,
    HOME_CHANNEL: { alias: '' },
  },
  ferrin: {
    BASE_URL: import.meta.env.VITE_WEB_FERRIN,
    SUB_DOMAIN: import.meta.env.VITE_API_FERRIN,
    HOME_CHANNEL: { alias: '' },
  },
}
