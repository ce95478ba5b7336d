import { createHash } from 'node:crypto'
import { accounts } from '../../accounts.ts'
import type { Edition } from '../../editions.ts'
import { settings } from '../../settings.ts'
import { hashId, imageUrl } from './common.ts'

/**
 * An item in a section of the personal tab. Its image is `thumb` or, if there is no `thumb`, the icon named
 * `icon`.
 */
interface Item {
  name: string
  alias: string
  icon: string
  linkUrl?: string
  description?: string
  isshow?: number | string
  sort?: number
  thumb?: string
}

const createItem = (
  name: string,
  alias: string,
  icon: string,
  linkUrl = '',
  fields: Partial<Item> = {},
): Item => ({
  name,
  alias,
  icon,
  linkUrl,
  ...fields,
})

/**
 * Returns the link to a page of a mini-app. The host app opens it without a title bar, because the page has its
 * own.
 */
const pageLink = (app: string, route: string) =>
  `MediaConvergenceVelmor-${app}#/${route}${route.includes('?') ? '&' : '?'}hideTopView=1&showstatusbar=0`
const userCenterLink = (route: string) => pageLink('zorUserCenter', `pages/${route}`)
/** Link to the list of towns. That page has no title bar of its own, so the host app shows one. */
const TOWN_LIST_LINK = 'MediaConvergenceVelmor-zorUserCenter#/pages/town/town-list?alias=xiangzhen'

const [lin, chen, wang] = accounts

/** Value of `description` that hides an item from all users except the testers with these phone numbers. */
const FOR_TESTERS = `innerTest-${lin!.phone},${chen!.phone}`
/** Value of `description` that hides an item while an app store reviews the host app. */
const NOT_IN_REVIEW = 'isAppCheckingNotShow'

const HEADER = [
  createItem('收藏', 'user_favourites', 'heart', 'innerModule:45'),
  createItem('历史', 'user_history', 'book', pageLink('QV_Client', 'pages/history-list/index')),
  createItem('评论', 'user_comments', 'chat', 'innerModule:44'),
  createItem('积分', 'user_points', 'coin', 'MediaConvergenceVelmor-GLJF'),
]

const SHOP = 'https://o2o.velmor.example/statics/cloud-application-o2o-user-h5/pages'
const createOrderItem = (name: string, alias: string, icon: string) =>
  createItem(
    name,
    alias,
    icon,
    `${SHOP}/customization/common/home/home?state=${alias}&hideTopView=1`,
  )
const ORDERS = [
  createOrderItem('待付款', 'order_unpaid', 'card'),
  createOrderItem('待收货', 'order_sent', 'parcel'),
  createOrderItem('待评价', 'order_received', 'pen'),
  createOrderItem('退款', 'order_returned', 'coin'),
  createOrderItem('全部订单', 'order_all', 'paper'),
]

/** Tools that only users with a permission see. */
const RESTRICTED_TOOLS = [
  createItem('移动采编', 'ydcb', 'camera', 'innerModule:53'),
  createItem('小助手', 'xzs', 'bell', 'innerModule:54'),
  createItem('考勤打卡', 'daka', 'pin', 'innerModule:57'),
  createItem('协同群组', 'user_group', 'people', 'innerModule:55'),
  createItem('稿件审编', 'user_review', 'paper', 'innerModule:56'),
  createItem('策划报题', 'user_planning', 'work', settings.VITE_PLANNING_PAGE),
]

/** Further tools that only users with a permission see. Only two editions have these tools. */
const REPORTER_TOOLS = [
  createItem('记者直播', 'user_common_tool_zb', 'music', 'innerModule:58'),
  createItem('工单办理', 'user_common_tool_gdbl', 'scales', 'innerModule:59'),
  createItem('工单督办', 'gdbl', 'shield', 'innerModule:60'),
]

const TOOLS = [
  createItem('我的问政', 'user_inquiry', 'chat', pageLink('Inquiry', 'pages/mine/mine')),
  createItem('志愿服务', 'user_volunteer', 'heart', pageLink('Dizuzavurere', '')),
  createItem('街坊社区', 'user_circle', 'people', pageLink('Circle', '')),
  ...RESTRICTED_TOOLS,
  createItem('内测功能', 'user_test', 'bolt', 'innerModule:61', { description: FOR_TESTERS }),
  createItem('幸运抽奖', 'user_lottery', 'gift', 'innerModule:62', { description: NOT_IN_REVIEW }),
]

const SERVICES = [
  createItem('完善信息', 'user_profile', 'pen', userCenterLink('profile/user-profile')),
  createItem('更换头像', 'user_avatar', 'child', userCenterLink('avatar/avatar-edit')),
  createItem('兴趣选择', 'user_interests', 'flower', userCenterLink('about/interest-selection')),
  createItem('乡镇频道', 'user_towns', 'hills', TOWN_LIST_LINK),
  createItem('每日要闻', 'user_news', 'paper', userCenterLink('about/news-list')),
  createItem('隐私管理', 'user_privacy', 'shield', userCenterLink('privacy/privacy-setting')),
  createItem('关于我们', 'user_about', 'house', userCenterLink('about/about-us')),
  createItem('充值优惠', 'user_charge', 'coin', 'innerModule:63', { description: NOT_IN_REVIEW }),
]

const createPracticeItem = (name: string, alias: string, fields: Partial<Item> = {}) =>
  createItem(name, alias, 'heart', pageLink('Dizuzavurere', ''), fields)

/**
 * Items that open the practice platform. Users see only the items for their roles on the platform. `sort` is
 * the position of an item.
 */
const PRACTICE = [
  createPracticeItem('心愿详情', 'wish_info', { sort: 1 }),
  createPracticeItem('成为志愿者', 'wish_apply', { sort: 1, icon: 'people' }),
  createPracticeItem('我的活动', 'wish_activity', { sort: 3, icon: 'flower' }),
  createPracticeItem('活动招募', 'activity_recruit', { sort: 2, icon: 'bell' }),
  createPracticeItem('活动风采', 'activity_show', { sort: 5, icon: 'camera' }),
  createPracticeItem('我的队伍', 'wish_team', { sort: 4, icon: 'people' }),
  createPracticeItem('机构志愿者', 'wisher', { sort: 6, icon: 'house' }),
  createPracticeItem('接单派单', 'order_or_dispatch', { sort: 7, icon: 'parcel' }),
  createPracticeItem('发布订单', 'push_order', { sort: 8, icon: 'pen' }),
  createPracticeItem('派发订单', 'dispatch_order', { sort: 9, icon: 'plane' }),
  createPracticeItem('点单', 'order', { isshow: '1', icon: 'cart' }),
  createPracticeItem('评单', 'commentary_order', { sort: 11, icon: 'chat' }),
  createPracticeItem('实践任务', 'practical_task', { sort: 12, icon: 'paper' }),
  createPracticeItem('活动签到', 'sign', { sort: 13, icon: 'pin' }),
  createPracticeItem('已下线', 'wish_closed', { isshow: 0 }),
  createPracticeItem('没有别名', '  ', {}),
]

const createBanner = (name: string, alias: string, subject: string): Item => ({
  ...createItem(name, alias, 'gift', 'innerModule:64'),
  thumb: imageUrl(subject, alias, 330, 160),
})

const UNION = [
  createBanner('职工书屋', 'union_books', 'city/hall'),
  createBanner('困难帮扶', 'union_help', 'landscape/village'),
]

const TOWNS = '青石镇 柳溪镇 白沙镇 云门镇 沙河镇 桃源镇 石桥镇'.split(' ').map((name, index) => ({
  ...createItem(name, `xiangzhen${index + 1}`, 'hills'),
  thumb: index === 4 ? '' : imageUrl('landscape/village', `town${index}`, 702, 240),
}))

interface Section {
  name: string
  list?: Item[]
  isshow?: number
  thumb?: string
  linkUrl?: string
}

/** Sections of the personal tab, by alias. */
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
    thumb: imageUrl('landscape/terraces', 'collectible', 702, 180),
  },
  msb_user: {
    name: '民声办',
    linkUrl: 'innerModule:66',
    thumb: imageUrl('city/hall', 'voices', 702, 180),
  },
  xiangzhen: { name: '乡镇', list: TOWNS },
  xiangzhen_few: { name: '街道', list: TOWNS.slice(0, 5) },
  xiangzhen_none: { name: '社区', list: [] },
}

/** Changes to `SECTIONS` in some editions, by the edition's subdomain and the section's alias. */
const EDITION_SECTIONS: Record<string, Record<string, Partial<Section>>> = {
  torvan: { user_common_tool: { list: [...TOOLS.slice(0, 3), REPORTER_TOOLS[0]!] } },
  kelwyn: { user_common_tool: { list: [...TOOLS, ...REPORTER_TOOLS] } },
  harvek: { user_common_tool: { list: TOOLS.slice(0, 3) } },
  wexley: { user_header_content: { isshow: 0 }, user_order: { isshow: 0 } },
  brisco: { user_order: { list: undefined }, user_common_tool: { list: RESTRICTED_TOOLS } },
  dorvel: { user_trade_union: { list: UNION.slice(0, 1) } },
}

const toRecord = (edition: Edition, { icon, ...item }: Item) => ({
  id: hashId(`${edition.siteId}/${item.name}`),
  siteId: edition.siteId,
  isshow: 1,
  description: '',
  thumb: imageUrl(`icon/${icon}`, hashId(item.name).slice(0, 4), 96, 96),
  ...item,
})

/** Returns the published record of a section, or `undefined` if there is no such section. */
export function findSection(edition: Edition, alias: string) {
  if (!Object.hasOwn(SECTIONS, alias)) return
  const { list, ...section } = {
    ...SECTIONS[alias]!,
    ...EDITION_SECTIONS[edition.subdomain]?.[alias],
  }
  return {
    id: hashId(`${edition.siteId}/${alias}`),
    alias,
    siteId: edition.siteId,
    status: 1, // of the section: published files have no status of the response
    isshow: 1,
    description: '',
    linkUrl: '',
    thumb: '',
    ...section,
    ...(list && { list: list.map((item) => toRecord(edition, item)) }),
  }
}

/** Returns the section or item with this alias, or `undefined` if there is none. */
export function findTabEntry(edition: Edition, alias: string) {
  const sections = Object.keys(SECTIONS).map((name) => findSection(edition, name)!)
  const items = sections.flatMap(({ list = [] }) => list)
  return [...sections, ...items].find((entry) => entry.alias === alias)
}

const digestOf = (phone: string) => createHash('md5').update(phone).digest('hex')
const digests = [lin!, wang!].map(({ phone }) => digestOf(phone))
const recordByDigest = (value: string) =>
  Object.fromEntries(digests.map((digest) => [digest, value]))

/**
 * Published files that list users with permissions, by path. The files identify users by their phone number,
 * or by its MD5 digest.
 */
export const permissionFiles: Record<string, unknown> = {
  '/vndrBrain/pcc/phone/userPhone.json': { phoneList: [lin!.phone, wang!.phone] },
  '/json/rbacuser/user.json': { [lin!.phone]: '编辑', [chen!.phone]: ' ', [wang!.phone]: null },
  '/json/rbacuser/phone.json': digests,
  '/json/data/operation/permission2.json': { phones: digests, pushCardSwitch: 1 },
  '/json/reporter/unique/reporter.json': recordByDigest('reporter'),
  '/json/inquiry/inquiry/department_user_mapping.json': recordByDigest('department'),
  '/json/rbacuser/inquiry_permission_user.json': { [digests[0]!]: 1 },
  '/json/rbacuser/public_opinion_permission_user.json': { [digests[0]!]: 1 },
  '/json/inquiry/public_opinion/department_user_mapping.json': { [digests[1]!]: 1 },
}

const HOT_WORDS =
  '乡村振兴 非遗 溯超联赛 科技 高铁 民生 咖啡 短剧 读书 国际 一个特别长的热词名称 天气 社保 春运 樱花'

/** Numbers of hot words in the editions that don't have all of `HOT_WORDS`, by subdomain. */
const HOT_WORD_COUNTS: Record<string, number> = { harvek: 3, merrow: 0 }

/** Returns the popular search terms of an edition. */
export const hotWordsOf = ({ subdomain }: Edition) =>
  HOT_WORDS.split(' ')
    .slice(0, HOT_WORD_COUNTS[subdomain])
    .map((name) => ({ name }))
