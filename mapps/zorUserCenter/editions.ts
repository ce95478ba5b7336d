import { editionOf, themeColorOf, type ByEdition } from 'kit/host/editions'
import { toRgb } from 'kit/utils/contrast'
import { isHostAfter } from '#hostVersion'

/** What can stand on the tab below its header; an edition's own stand in its order. */
export type Section =
  | 'banner'
  | 'carousel'
  | 'civilization'
  | 'collectible'
  | 'orders'
  | 'services'
  | 'signIn'
  | 'tools'
  | 'tradeUnion'
  | 'wallet'

/** What a reader may be allowed, as published files and servers say. */
export type Permission =
  | 'checkIn'
  | 'collaboration'
  | 'inquiry'
  | 'inquiryDepartment'
  | 'manuscripts'
  | 'opinion'
  | 'planning'
  | 'reporter'
  | 'staff'

export type Figure = 'balance' | 'cash' | 'coin' | 'coupon'

/** A line below "about us", which may open a page in the app or a document outside it. */
export interface LegalLine {
  text: string
  page?: string
  document?: string
  /** Begins a block of its own. */
  apart?: boolean
}

/** What only settings say: the addresses, ids and texts of single editions. */
interface Settings {
  mallApi: string
  coinApi: string
  signApi: string
  signFiles: string
  /** Where the market's pages for the wallet and for coupons lie; the host names the place for most. */
  walletPages?: string
  couponPages?: string
  /** Where the pages of the coin mall lie, and its app; the host names both for most. */
  coinPages?: string
  coinApp?: string
  /** Keys with which tokens of the mall and of the coins are asked for; the host names one for most. */
  mallKey?: string
  coinKey?: string
  /** A moving picture that leads to the coins. */
  coinPicture?: string
  /** Where messages are read. */
  messagePage?: string
  /** Says who runs the app. */
  hostUnit?: string
  legalLines: LegalLine[]
}

interface Edition extends Settings {
  /** Which of the two tabs it has; some have none. */
  layout?: 'one' | 'two'
  sections: Section[]
  /** Shows its pages in the host's font. */
  hostFont?: boolean
  /** Which permissions it asks for. What needs others is shown to nobody. */
  permissions: Permission[]
  /** Which permissions open items, by their alias: one of them is enough. */
  gates: Record<string, Permission[]>

  /** The header: who reads stands on the left with their level, or above the points. */
  identity: 'plain' | 'withLevel'
  /** Of names and icons on the header's ground. */
  ink: string
  /** Behind the reader's level, where the usual blue doesn't go with the header. */
  levelGround?: string
  /** Picture behind the header. */
  ground?: string
  /** Stands where somebody has no picture. */
  avatar: string
  showsPoints?: boolean
  showsVerification?: boolean
  /** Their picture leads to where it is changed, not to the account. */
  changesPicture?: boolean
  /** Where a reader's own page lies, as others see it. */
  homePage?: 'account' | 'community'

  /** The wallet card. */
  purse: { title: string; figures: { type: Figure; name: string }[]; isLight?: boolean }
  /** Leads from there to the coins. */
  earnCoins: string
  coinMall: string
  /** Of the servers that count coins. */
  coinVersion: 2 | 3
  /** Readers are asked by whom they were invited. */
  asksInvitation?: boolean
}

/** Of what stands on a dark header, the phone's clock among it. */
export const LIGHT = '#fff'
const DARK = '#000'

const WALLET = '我的钱包'

const others: Edition = {
  sections: ['signIn', 'orders', 'tools', 'services'],
  permissions: [],
  gates: { ydcb: ['staff'], xzs: ['staff'], daka: ['checkIn'] },
  identity: 'plain',
  ink: '#343434',
  avatar: '/static/avatar/blue.svg',
  purse: { title: WALLET, figures: [] },
  earnCoins: '赚汐珠',
  coinMall: 'earn-coins-h5',
  coinVersion: 2,
  mallApi: import.meta.env.VITE_MARKET_API,
  coinApi: import.meta.env.VITE_MARKET_API,
  signApi: import.meta.env.VITE_SIGN_API,
  signFiles: import.meta.env.VITE_SIGN_FILES,
  legalLines: [],
}

const REPORTERS: Edition['gates'] = {
  ydcb: ['reporter'],
  xzs: ['reporter'],
  user_common_tool_zb: ['reporter'],
}

const editions: ByEdition<Partial<Edition>> = {
  lurmos: {
    layout: 'two',
    sections: ['wallet', 'signIn', 'orders', 'tools', 'services'],
    ink: DARK,
    ground: '/static/header/lurmos.svg',
    homePage: 'community',
    purse: {
      title: '我的权益',
      figures: [
        { type: 'coupon', name: '卡券' },
        { type: 'coin', name: '汐珠' },
        { type: 'cash', name: '收益' },
      ],
    },
    coinMall: 'lrm-coins-h5',
    coinVersion: 3,
  },
  nordal: {
    layout: 'two',
    sections: ['signIn', 'carousel', 'orders', 'tools', 'services'],
    ground: '/static/header/nordal.svg',
    avatar: '/static/avatar/red.svg',
    showsPoints: true,
  },
  orbeln: {
    layout: 'two',
    sections: ['wallet', 'signIn', 'orders', 'tools', 'services'],
    hostFont: true,
    permissions: ['staff'],
    ink: LIGHT,
    ground: '/static/header/orbeln.svg',
    purse: {
      title: WALLET,
      isLight: true,
      figures: [
        { type: 'coupon', name: '卡券' },
        { type: 'coin', name: '金币' },
        { type: 'cash', name: '收益' },
      ],
    },
    earnCoins: '查看详情',
    coinMall: 'obz-coins-h5',
    coinVersion: 3,
    asksInvitation: true,
  },
  torvan: {
    layout: 'one',
    sections: ['banner', 'tools', 'services'],
    gates: REPORTERS,
    ink: LIGHT,
    avatar: '/static/avatar/grey.svg',
  },
  harvek: {
    layout: 'two',
    identity: 'withLevel',
    ground: '/static/header/harvek.svg',
    showsPoints: true,
  },
  iskard: { hostFont: true },
  vande: {
    layout: 'two',
    sections: ['orders', 'tools', 'services'],
    permissions: ['collaboration', 'manuscripts', 'planning'],
    ground: '/static/header/vande.svg',
    avatar: '/static/avatar/orange.svg',
  },
  pelsor: {
    layout: 'two',
    permissions: ['staff'],
    ink: LIGHT,
    ground: '/static/header/pelsor.svg',
    showsPoints: true,
    changesPicture: true,
    showsVerification: true,
    purse: {
      title: WALLET,
      figures: [
        { type: 'coin', name: '枫枫币' },
        { type: 'coupon', name: '优惠券' },
        { type: 'cash', name: '余额' },
      ],
    },
    earnCoins: '赚枫枫币',
    coinVersion: 3,
  },
  kelwyn: {
    layout: 'one',
    sections: ['banner', 'tools', 'services'],
    permissions: ['reporter', 'inquiryDepartment', 'inquiry', 'opinion'],
    gates: {
      ...REPORTERS,
      msb_user: ['opinion'],
      user_common_tool_gdbl: ['inquiryDepartment'],
      gdbl: ['inquiry'],
    },
    ink: LIGHT,
  },
  galder: {
    layout: 'two',
    sections: ['signIn', 'tools', 'orders', 'services'],
    permissions: ['checkIn'],
    ground: '/static/header/galder.svg',
    showsPoints: true,
  },
  santel: {
    layout: 'two',
    sections: ['orders', 'tools', 'services'],
    hostFont: true,
    ink: LIGHT,
    ground: '/static/header/santel.svg',
  },
  ostrel: {
    layout: 'two',
    ink: LIGHT,
    ground: '/static/header/ostrel.svg',
    showsPoints: true,
    homePage: 'community',
  },
  talvyn: {
    layout: 'two',
    sections: ['signIn', 'orders', 'tradeUnion', 'tools', 'services'],
    permissions: ['staff'],
    identity: 'withLevel',
    ink: LIGHT,
    levelGround: 'rgba(255, 255, 255, 0.3)',
    ground: '/static/header/talvyn.svg',
    avatar: '/static/avatar/red.svg',
    showsPoints: true,
  },
  cobrin: {
    layout: 'two',
    ink: LIGHT,
    ground: '/static/header/cobrin.svg',
    avatar: '/static/avatar/red.svg',
    showsPoints: true,
  },
  dorvel: {
    layout: 'two',
    sections: ['signIn', 'orders', 'tradeUnion', 'tools', 'services'],
    identity: 'withLevel',
    ink: DARK,
    ground: '/static/header/dorvel.svg',
    showsPoints: true,
  },
  umbris: {
    layout: 'two',
    sections: ['signIn', 'wallet', 'orders', 'tools', 'services'],
    ink: LIGHT,
    ground: '/static/header/umbris.svg',
    purse: {
      title: WALLET,
      figures: [
        { type: 'balance', name: '余额' },
        { type: 'coupon', name: '优惠券' },
        { type: 'cash', name: '现金收益' },
      ],
    },
    earnCoins: '赚金币',
    coinVersion: 3,
  },
  ferrin: {
    layout: 'two',
    sections: [
      ...(['collectible', 'signIn', 'orders', 'tools'] as const),
      ...(isHostAfter('2.0.0') ? (['civilization'] as const) : []),
      'services',
    ],
    hostFont: true,
    ink: DARK,
    avatar: '/static/avatar/orange.svg',
    showsPoints: true,
    showsVerification: true,
    homePage: 'account',
    purse: {
      title: WALLET,
      isLight: true,
      figures: [
        { type: 'coupon', name: '卡券' },
        { type: 'coin', name: '金币' },
        { type: 'cash', name: '收益' },
      ],
    },
    earnCoins: '查看详情',
  },
  wexley: {
    layout: 'two',
    ground: '/static/header/wexley.svg',
    homePage: 'community',
  },
  brisco: {
    layout: 'two',
    ink: LIGHT,
    ground: '/static/header/brisco.svg',
    avatar: '/static/avatar/orange.svg',
    homePage: 'community',
  },
}

const settings: ByEdition<Partial<Settings>> = JSON.parse(import.meta.env.VITE_TAB_EDITIONS || '{}')

/** Which edition runs, for what is drawn for one of them alone. */
export const editionName = editionOf()

/** What sets the running edition apart. */
export const edition: Edition = {
  ...others,
  ...editions[editionName!],
  ...settings[editionName!],
}

const DEFAULT_COLOR = '#003CA0'
const rgb = toRgb(themeColorOf() ?? DEFAULT_COLOR).join(', ')

/** Returns the edition's theme colour with an opacity from 0 to 1. */
export const tint = (opacity = 1) => `rgba(${rgb}, ${opacity})`
