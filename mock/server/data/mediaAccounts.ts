import { homeCounty, accounts as phoneAccounts } from '../../accounts.ts'
import type { Edition } from '../../editions.ts'
import { createRandom } from '../random.ts'
import { hashId, minutesAgo, imageUrl } from './common.ts'
import { areas } from './inquiry/vandemir.ts'
import { pickByAccount } from './users.ts'
import { oncePerEdition, oncePerUser } from './oncePerEdition.ts'
import { people } from './people.ts'

/** Groups of accounts. `pid` is the code of the parent group. */
export const accountGroups = [
  { code: 'city', name: '政务号', pid: '' },
  { code: 'life', name: '街坊生活', pid: '' },
  { code: 'village', name: '乡村', pid: '' },
  { code: 'culture', name: '文化校园', pid: '' },
  { code: 'reporter', name: '本报记者', pid: '' },
  { code: 'health', name: '医院', pid: 'city' },
]

/** Value of `mediaType` for the account of a reporter. */
const REPORTER = 6

/**
 * A media account. `scenes` and `subjects` are lists, separated by spaces.
 *
 * - `logo`: what the logo shows, such as `icon/paper`, or `''` if there is none
 * - `scenes`: what the other images show, such as `city/hall city/river`
 * - `subjects`: what the account writes about, such as `政务公开日 春节放假安排`
 */
type AccountRow = [name: string, logo: string, scenes: string, subjects: string]

/** Accounts by the code of their group. */
const ACCOUNTS: Record<string, AccountRow[]> = {
  city: [
    [
      '发布',
      'icon/paper',
      'city/hall city/river',
      '政务公开日 民生实事项目 春节放假安排 重点工程 市民热线',
    ],
    ['交警', 'icon/car', 'city/street', '电动车上牌 校门口临停 错峰出行 潮汐车道 夜间酒驾检查'],
    [
      '水务',
      'icon/drop',
      'landscape/lake city/river',
      '老旧水管改造 停水通知 水价阶梯 防汛值守 直饮水试点',
    ],
    [
      '气象',
      'icon/weather',
      'landscape/forest landscape/sea',
      '寒潮预警 回南天 台风路径 入冬时间 人工增雨',
    ],
    ['图书馆', 'icon/book', 'product/books', '夜间开放 自习座位预约 地方文献 亲子阅读角 通借通还'],
    [
      '公积金',
      'icon/coin',
      'city/site city/hall',
      '租房提取 贷款额度 异地转移 灵活就业缴存 商转公',
    ],
    ['人社', 'icon/people', 'city/hall', '社保卡换新 失业补贴 技能培训 高校毕业生招聘会 退休认证'],
    [
      '城管在线',
      'icon/broom',
      'city/street food/skewers',
      '夜市摊位 垃圾分类 广告牌排查 共享单车停放 口袋公园',
    ],
  ],
  health: [
    ['市立医院', 'icon/cross', 'city/hall', '夜间门诊 流感疫苗 检查结果互认 胸痛中心 无痛胃镜'],
    [
      '中医院',
      'icon/leaf',
      'product/plant food/tea',
      '三伏贴 膏方门诊 针灸夜诊 八段锦公开课 代煎送药',
    ],
    [
      '妇幼保健院',
      'icon/child',
      'product/bear',
      '孕妇学校 儿童视力筛查 产后康复 新生儿一站式办证 生长门诊',
    ],
  ],
  life: [
    [
      '晓雨的厨房',
      'food/rice',
      'food/rice food/greens food/fish',
      '糖醋排骨 酒酿圆子 清蒸鲈鱼 腌笃鲜 葱油拌面',
    ],
    [
      '街坊食记',
      '',
      'food/noodles food/buns food/dumplings',
      '东门豆浆 桥头牛肉面 老城烧饼 巷子里的糖水 夜半馄饨',
    ],
    [
      '花花世界',
      'product/bouquet',
      'product/bouquet product/plant',
      '水仙 年宵花 阳台月季 多肉 干花',
    ],
    [
      '夜行笔记',
      'portrait/woman',
      'city/river food/skewers',
      '末班公交 通宵书店 凌晨菜场 夜班护士 代驾老张',
    ],
    [
      '老街摄影社',
      'city/street',
      'city/street landscape/village',
      '雨天石板路 修表铺 理发店转灯 屋顶鸽群 老照片重拍',
    ],
    [
      '骑行俱乐部',
      'icon/bike',
      'landscape/lake landscape/forest',
      '环湖线 茶山爬坡 夜骑装备 海岛三日骑 通勤折叠车',
    ],
    [
      '菜场观察员',
      'portrait/elder',
      'food/greens food/fruit',
      '冬笋 本地小海鲜 腊肉 头茬韭菜 土鸡蛋',
    ],
  ],
  village: [
    [
      '云上村',
      'landscape/village',
      'landscape/terraces landscape/village',
      '高山莲子 稻花鱼 土蜂蜜 笋干 红薯粉',
    ],
    [
      '茶山一家人',
      'landscape/tea',
      'landscape/tea food/tea',
      '明前茶 老白茶 茶籽油 茉莉花茶 手工茶饼',
    ],
    ['稻田守望', 'landscape/fields', 'landscape/fields', '再生稻 油菜花 富硒米 秸秆 玉米'],
    ['渔村阿强', 'portrait/man', 'landscape/sea food/fish', '海蛎 紫菜 大黄鱼 鱿鱼干 海带'],
    ['果园直播间', 'food/fruit', 'food/fruit', '柚子 杨梅 脐橙 枇杷 百香果'],
  ],
  culture: [
    [
      '博物馆',
      'product/lamp',
      'product/lamp city/hall',
      '青铜灯 宋代瓷枕 古籍修复室 沉船铜钱 民国课本',
    ],
    ['一中校园', 'icon/school', 'product/books', '校园诗社 天文社 女子足球队 食堂新菜单 毕业歌'],
    [
      '少年宫',
      'icon/ball',
      'product/headphones product/bear',
      '合唱团 机器人小组 剪纸班 围棋联赛 木偶剧',
    ],
    [
      '戏迷小站',
      'icon/music',
      'product/lamp landscape/village',
      '老戏台 水袖功 戏服刺绣 票友大会 后台的镜子',
    ],
    [
      '读书会',
      'product/books',
      'product/books food/coffee',
      '乡土小说 地方志 年度书单 诗歌之夜 旧书市集',
    ],
  ],
  reporter: [
    [
      '记者周行',
      'portrait/man',
      'city/street city/metro',
      '老火车站 外卖骑手 停车难 夜班电工 拆迁老街',
    ],
    [
      '记者何苗',
      'portrait/woman',
      'city/hall product/bear',
      '放学后三点半 特教学校 社区食堂 独居老人 乡村教师',
    ],
    [
      '记者方远',
      'portrait/man',
      'landscape/lake landscape/forest',
      '长江禁渔 护林员 湿地候鸟 古树名木 水库移民',
    ],
  ],
}

/**
 * Codes of the groups for public institutions. The names of their accounts begin with the edition's `region`.
 */
const PUBLIC_GROUPS = ['city', 'health']

/** Codes of the groups whose accounts don't belong to a user. */
const GROUPS_WITHOUT_OWNERS = ['health']

/**
 * Organisations to which accounts belong, by the code of the account's group. `mediaAccountsOf` adds the
 * edition's `region`. Accounts of all other groups belong to the media centre.
 */
const ORGANISATIONS: Record<string, string> = {
  city: '政务新媒体',
  health: '卫健',
  village: '乡村振兴',
  culture: '文旅',
}

const counties = areas.childs.map(({ name }) => name)

const accountRows = Object.entries(ACCOUNTS).flatMap(([groupCode, accounts]) =>
  accounts.map((row) => [groupCode, ...row] as const),
)

export const CONTENTS_PER_ACCOUNT = 26

const SLOGANS = [
  '说身边的事，讲大家的话。',
  '每周二、五更新，欢迎投稿。',
  '走街串巷，记录这座小城的一天又一天。',
  '有事请留言，工作日当天回复。',
]

/** Returns the media accounts of an edition, in the order of their groups. */
export const mediaAccountsOf = oncePerEdition(({ region, name: centreName }) =>
  accountRows.map(([groupCode, baseName, logo, scenes], index) => {
    const isPublic = PUBLIC_GROUPS.includes(groupCode)
    const isReporter = groupCode === 'reporter'
    const name = isPublic ? region + baseName : baseName
    const id = hashId(name)
    const random = createRandom(id)
    const owner = phoneAccounts.find(({ mediaId }) => mediaId === id)
    const ownerId = owner?.id ?? people[(index % 20) + 3]!.id
    const randomCount = (max: number) => Math.floor(random.between(0.2, 1) ** 4 * max)
    return {
      id,
      name,
      groupCode,
      orgName: groupCode in ORGANISATIONS ? region + ORGANISATIONS[groupCode]! : centreName,
      county: groupCode === 'village' ? homeCounty : counties[index % counties.length]!,
      userId: GROUPS_WITHOUT_OWNERS.includes(groupCode) ? '' : ownerId,
      logo: logo && imageUrl(logo, `media${index}`, 200, 200),
      backgroundPic: index % 3 ? imageUrl(scenes.split(' ')[0]!, `media${index}`, 750, 420) : '',
      isVipAuthentication: isPublic || random.chance(0.3) ? 1 : 0,
      rank: index % 5 === 1 ? `周榜第${index + 1}名` : '',
      subscribeCount: randomCount(90_000),
      visitCount: randomCount(9_000_000),
      contentCount: CONTENTS_PER_ACCOUNT,
      personnalSign: random.chance(0.15) ? '' : random.pick(SLOGANS),
      description:
        index % 6 === 4
          ? ''
          : `<p>${name}，${random.pick(SLOGANS)}</p><p>投稿与合作请联系<strong>${centreName}</strong>。</p>`,
      mediaType: isReporter ? REPORTER : 1,
      rbacUserId: isReporter ? hashId(`editor/${name}`) : '',
      createtime: minutesAgo((index + 40) * 3 * 24 * 60),
    }
  }),
)
export type MediaAccount = ReturnType<typeof mediaAccountsOf>[number]

/**
 * Subjects of the images (`scenes`) and of the texts (`subjects`) of each account, in the order of
 * `mediaAccountsOf`.
 */
export const accountSubjects = accountRows.map(([, , , scenes, subjects]) => ({
  scenes: scenes.split(' '),
  subjects: subjects.split(' '),
}))

/** Returns the accounts that are recommended to all users. */
export const recommendedAccounts = (edition: Edition) =>
  mediaAccountsOf(edition).filter((_, index) => index % 3 === 0)

/** Returns the ids of the accounts that a user follows. */
export const followedAccountIds = oncePerUser((edition, userId) => {
  const count = pickByAccount(userId, [3, 23, 0])
  const recommended = recommendedAccounts(edition)
  const others = mediaAccountsOf(edition).filter((account) => !recommended.includes(account))
  const followed = [...recommended.slice(2), ...others.reverse()].slice(0, count)
  return new Set(followed.map(({ id }) => id))
})
