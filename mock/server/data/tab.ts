/*
 * Builds the personal tab of the app, and its town lists, as an edition publishes them, out of
 * tables that are fixed when the module loads. `sectionOf` looks up a section by its alias, lays
 * the edition's overrides from `OWN` over it and turns its items into records through `toRecord`;
 * `findItem` does so for each section and searches the result. Records are made anew on each call
 * and the tables stay unchanged, so nothing carries over between calls. Permissions and hot words
 * stand apart: the former are the same for every edition, the latter depend on the edition's host.
 */
import { createHash } from 'node:crypto'
import { accounts } from '../../accounts.ts'
import type { Edition } from '../../editions.ts'
import { settings } from '../../settings.ts'
import { idOf, picture } from './common.ts'

/**
 * An entry of a section before its edition is known. `toRecord` takes out `sign`, makes the icon
 * from it, and publishes the other fields over its defaults.
 */
interface Item {
  name: string
  alias: string
  /** Sign on its icon. */
  sign: string
  linkUrl?: string
  description?: string
  /**
   * Absent means 1, which `toRecord` fills in. Both the number 0 and the string `'1'` occur below,
   * so a reader of the records has to cope with either type.
   */
  isshow?: number | string
  /**
   * Published as it is. The lists here keep the order in which they are written, whatever this
   * says.
   */
  sort?: number
  /**
   * Replaces the icon made from `sign`. An empty string replaces it too, which leaves the fifth
   * town without a picture.
   */
  thumb?: string
}

/**
 * `more` is spread last, so it can replace any field set before it, even `sign`.
 */
const item = (name: string, alias: string, sign: string, linkUrl = '', more = {}): Item => ({
  name,
  alias,
  sign,
  linkUrl,
  ...more,
})

/** Address of a mini-app's page that draws its own title bar. */
const page = (app: string, route: string) =>
  `MediaConvergenceVelmor-${app}#/${route}${route.includes('?') ? '&' : '?'}hideTopView=1&showstatusbar=0`
/**
 * `own('about/about-us')` gives
 * `MediaConvergenceVelmor-zorUserCenter#/pages/about/about-us?hideTopView=1&showstatusbar=0`.
 */
const own = (route: string) => page('zorUserCenter', `pages/${route}`)
/** Has no title bar of its own: the phone draws one. */
const TOWN_LIST = 'MediaConvergenceVelmor-zorUserCenter#/pages/town/town-list?alias=xiangzhen'

/**
 * Taken by position, so reordering `accounts` changes who is a tester and who has which
 * permission. The phones are read while the module loads: with fewer than three accounts, the
 * import throws.
 */
const [lin, chen, wang] = accounts

/** What the operators write into the description of an item. */
const FOR_TESTERS = `innerTest-${lin!.phone},${chen!.phone}`
const NOT_IN_REVIEW = 'isAppCheckingNotShow'

const HEADER = [
  item('收藏', 'user_favourites', 'heart', 'innerModule:45'),
  item('历史', 'user_history', 'book', page('QV_Client', 'pages/history-list/index')),
  item('评论', 'user_comments', 'chat', 'innerModule:44'),
  item('积分', 'user_points', 'coin', 'MediaConvergenceVelmor-GLJF'),
]

const SHOP = 'https://o2o.velmor.example/statics/cloud-application-o2o-user-h5/pages'
/**
 * The five entries open the same page and differ only in `state`, which is the alias. Renaming an
 * alias therefore changes its link as well.
 */
const order = (name: string, alias: string, sign: string) =>
  item(name, alias, sign, `${SHOP}/customization/common/home/home?state=${alias}&hideTopView=1`)
const ORDERS = [
  order('待付款', 'order_unpaid', 'card'),
  order('待收货', 'order_sent', 'parcel'),
  order('待评价', 'order_received', 'pen'),
  order('退款', 'order_returned', 'coin'),
  order('全部订单', 'order_all', 'paper'),
]

/** Only some people may see these, each by a lookup of its own. */
const GATED = [
  item('移动采编', 'ydcb', 'camera', 'innerModule:53'),
  item('小助手', 'xzs', 'bell', 'innerModule:54'),
  item('考勤打卡', 'daka', 'pin', 'innerModule:57'),
  item('协同群组', 'user_group', 'people', 'innerModule:55'),
  item('稿件审编', 'user_review', 'paper', 'innerModule:56'),
  item('策划报题', 'user_planning', 'work', settings.VITE_PLANNING_PAGE),
]

/** Likewise, where the tab has its older form. */
const REPORTING = [
  item('记者直播', 'user_common_tool_zb', 'music', 'innerModule:58'),
  item('工单办理', 'user_common_tool_gdbl', 'scales', 'innerModule:59'),
  item('工单督办', 'gdbl', 'shield', 'innerModule:60'),
]

/**
 * Two editions take `TOOLS.slice(0, 3)`, which are the items before `GATED`. A new item in front
 * of them would push the third one out of those editions.
 */
const TOOLS = [
  item('我的问政', 'user_inquiry', 'chat', page('Inquiry', 'pages/mine/mine')),
  item('志愿服务', 'user_volunteer', 'heart', page('Dizuzavurere', '')),
  item('街坊社区', 'user_circle', 'people', page('Circle', '')),
  ...GATED,
  item('内测功能', 'user_test', 'bolt', 'innerModule:61', { description: FOR_TESTERS }),
  item('幸运抽奖', 'user_lottery', 'gift', 'innerModule:62', { description: NOT_IN_REVIEW }),
]

const SERVICES = [
  item('完善信息', 'user_profile', 'pen', own('profile/user-profile')),
  item('更换头像', 'user_avatar', 'child', own('avatar/avatar-edit')),
  item('兴趣选择', 'user_interests', 'flower', own('about/interest-selection')),
  item('乡镇频道', 'user_towns', 'hills', TOWN_LIST),
  item('每日要闻', 'user_news', 'paper', own('about/news-list')),
  item('隐私管理', 'user_privacy', 'shield', own('privacy/privacy-setting')),
  item('关于我们', 'user_about', 'house', own('about/about-us')),
  item('充值优惠', 'user_charge', 'coin', 'innerModule:63', { description: NOT_IN_REVIEW }),
]

/**
 * The heart is just a default: `wish_info` keeps it, while `wish_apply` gets `people`, because
 * `item` spreads `more` last.
 */
const thing = (name: string, alias: string, more = {}) =>
  item(name, alias, 'heart', page('Dizuzavurere', ''), more)

/** Who may see them depends on what somebody is for the practice. They aren't in order. */
const PRACTICE = [
  thing('心愿详情', 'wish_info', { sort: 1 }),
  thing('成为志愿者', 'wish_apply', { sort: 1, sign: 'people' }),
  thing('我的活动', 'wish_activity', { sort: 3, sign: 'flower' }),
  thing('活动招募', 'activity_recruit', { sort: 2, sign: 'bell' }),
  thing('活动风采', 'activity_show', { sort: 5, sign: 'camera' }),
  thing('我的队伍', 'wish_team', { sort: 4, sign: 'people' }),
  thing('机构志愿者', 'wisher', { sort: 6, sign: 'house' }),
  thing('接单派单', 'order_or_dispatch', { sort: 7, sign: 'parcel' }),
  thing('发布订单', 'push_order', { sort: 8, sign: 'pen' }),
  thing('派发订单', 'dispatch_order', { sort: 9, sign: 'plane' }),
  thing('点单', 'order', { isshow: '1', sign: 'cart' }),
  thing('评单', 'commentary_order', { sort: 11, sign: 'chat' }),
  thing('实践任务', 'practical_task', { sort: 12, sign: 'paper' }),
  thing('活动签到', 'sign', { sort: 13, sign: 'pin' }),
  thing('已下线', 'wish_closed', { isshow: 0 }),
  thing('没有别名', '  ', {}),
]

const wide = (name: string, alias: string, scene: string): Item => ({
  ...item(name, alias, 'gift', 'innerModule:64'),
  thumb: picture(scene, alias, 330, 160),
})

const UNION = [
  wide('职工书屋', 'union_books', 'city/hall'),
  wide('困难帮扶', 'union_help', 'landscape/village'),
]

/**
 * Aliases count from 1 but pictures from 0: the first town is `xiangzhen1` with the picture name
 * `town0`, and the one without a picture is `xiangzhen5`.
 */
const TOWNS = '青石镇 柳溪镇 白沙镇 云门镇 沙河镇 桃源镇 石桥镇'.split(' ').map((name, at) => ({
  ...item(name, `xiangzhen${at + 1}`, 'hills'),
  thumb: at === 4 ? '' : picture('landscape/village', `town${at}`, 702, 240), // one has no picture
}))

/**
 * A section either holds a `list` or is a single banner with `thumb` and `linkUrl`. Without a
 * `list`, the published section lacks that key altogether.
 */
interface Section {
  name: string
  list?: Item[]
  isshow?: number
  thumb?: string
  linkUrl?: string
}

const SECTIONS: Record<string, Section> = {
  user_header_content: { name: '快捷入口', list: HEADER },
  user_order: { name: '我的订单', list: ORDERS },
  user_common_tool: { name: '常用工具', list: TOOLS },
  user_more_service: { name: '更多服务', list: SERVICES },
  user_trade_union: { name: '工会服务', list: UNION },
  user_wenmingshijian: { name: '文明实践', list: PRACTICE },
  user_collectible_card: {
    name: '数字藏品',
    linkUrl: 'innerModule:65',
    thumb: picture('landscape/terraces', 'collectible', 702, 180),
  },
  msb_user: {
    name: '民声办',
    linkUrl: 'innerModule:66',
    thumb: picture('city/hall', 'voices', 702, 180),
  },
  xiangzhen: { name: '乡镇', list: TOWNS },
  xiangzhen_few: { name: '街道', list: TOWNS.slice(0, 5) },
  xiangzhen_none: { name: '社区', list: [] },
}

/** Where an edition differs, by its host. */
const OWN: Record<string, Record<string, Partial<Section>>> = {
  torvan: { user_common_tool: { list: [...TOOLS.slice(0, 3), REPORTING[0]!] } },
  kelwyn: { user_common_tool: { list: [...TOOLS, ...REPORTING] } },
  harvek: { user_common_tool: { list: TOOLS.slice(0, 3) } },
  wexley: { user_header_content: { isshow: 0 }, user_order: { isshow: 0 } },
  brisco: { user_order: { list: undefined }, user_common_tool: { list: GATED } },
  dorvel: { user_trade_union: { list: UNION.slice(0, 1) } },
}

const toRecord = (site: Edition, { sign, ...given }: Item) => ({
  id: idOf(`${site.siteId}/${given.name}`),
  siteId: site.siteId,
  isshow: 1,
  description: '',
  thumb: picture(`icon/${sign}`, idOf(given.name).slice(0, 4), 96, 96),
  ...given,
})

/** A section of the personal tab, or a list of towns, as it is published. */
export function sectionOf(site: Edition, alias: string) {
  // A plain lookup would also find inherited names such as `toString`; `Object.hasOwn` makes them
  // yield undefined like any unknown alias.
  if (!Object.hasOwn(SECTIONS, alias)) return
  // The merge is shallow, so an override's `list` replaces the whole list. Spreading also copies
  // keys whose value is undefined, which is how `brisco` loses the list of `user_order`.
  const { list, ...section } = { ...SECTIONS[alias]!, ...OWN[site.host]?.[alias] }
  // Defaults come before `...section`, so `isshow: 0` from `wexley` wins over 1. The empty list of
  // `xiangzhen_none` is truthy and is published as `[]`.
  return {
    id: idOf(`${site.siteId}/${alias}`),
    alias,
    siteId: site.siteId,
    isshow: 1,
    description: '',
    linkUrl: '',
    thumb: '',
    ...section,
    ...(list && { list: list.map((one) => toRecord(site, one)) }),
  }
}

/** Every item and section by its alias, for the host app that opens it. */
export function findItem(site: Edition, alias: string) {
  const found = Object.keys(SECTIONS).map((name) => sectionOf(site, name)!)
  // Sections come first and would win over an item with the same alias. Hidden items such as
  // `wish_closed` are found too, but not those an override drops: `daka` gives undefined for
  // `harvek`. Towns that stand in two lists are found in `xiangzhen`.
  return [...found, ...found.flatMap(({ list = [] }) => list)].find((one) => one.alias === alias)
}

const digestOf = (phone: string) => createHash('md5').update(phone).digest('hex')
/**
 * Index 1 belongs to the third account, not the second, which has no digest here.
 */
const digests = [lin!, wang!].map(({ phone }) => digestOf(phone))
const byDigest = (value: string) => Object.fromEntries(digests.map((one) => [one, value]))

/** Who may do what, by the file's path: most name people by digests of their phones, two by the phones. */
export const permissions: Record<string, unknown> = {
  '/vndrBrain/pcc/phone/userPhone.json': { phoneList: [lin!.phone, wang!.phone] },
  '/json/rbacuser/user.json': { [lin!.phone]: '编辑', [chen!.phone]: ' ', [wang!.phone]: null },
  '/json/rbacuser/phone.json': digests,
  '/json/data/operation/permission2.json': { phones: digests, pushCardSwitch: 1 },
  '/json/reporter/unique/reporter.json': byDigest('reporter'),
  '/json/inquiry/inquiry/department_user_mapping.json': byDigest('department'),
  '/json/rbacuser/inquiry_permission_user.json': { [digests[0]!]: 1 },
  '/json/rbacuser/public_opinion_permission_user.json': { [digests[0]!]: 1 },
  '/json/inquiry/public_opinion/department_user_mapping.json': { [digests[1]!]: 1 },
}

const WORDS =
  '乡村振兴 非遗 溯超联赛 科技 高铁 民生 咖啡 短剧 读书 国际 一个特别长的热词名称 天气 社保 春运 樱花'

/** How many words are hot; some editions have few or none. */
const HOT: Record<string, number> = { harvek: 3, merrow: 0 }

/**
 * A host missing from `HOT` gives `slice(0, undefined)`, which keeps all words; `harvek` gets the
 * first three and `merrow` an empty array.
 */
export const hotWordsOf = ({ host }: Edition) =>
  WORDS.split(' ')
    .slice(0, HOT[host])
    .map((name) => ({ name }))
