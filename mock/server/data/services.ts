import { hashId, minutesAgo, imageUrl } from './common.ts'

/** Online services of the city, with the name of their icon. */
const SERVICES: [title: string, icon?: string][] = [
  ['公交实时查询', 'bus'],
  ['公交卡挂失补办', 'card'],
  ['定制公交预约', 'bus'],
  ['地铁线路图', 'metro'],
  ['汽车客运购票', 'ticket'],
  ['停车缴费', 'car'],
  ['交通违法处理', 'car'],
  ['公共自行车', 'bike'],
  ['机场快线时刻', 'plane'],
  ['水费缴纳', 'drop'],
  ['电费缴纳', 'bolt'],
  ['燃气缴费与安检预约', 'flame'],
  ['话费充值', 'phone'],
  ['公积金查询', 'house'],
  ['社保参保证明', 'shield'],
  ['医保电子凭证', 'card'],
  ['预约挂号', 'cross'],
  ['疫苗接种预约', 'pill'],
  ['家庭医生签约', 'heart'],
  ['无偿献血预约', 'drop'],
  ['24 小时药店地图', 'pill'],
  ['图书馆座位预约', 'book'],
  ['书香阅读 · 电子书免费看'],
  ['中小学入学报名', 'school'],
  ['中考成绩查询', 'paper'],
  ['身份证办理进度', 'card'],
  ['居住证申领', 'card'],
  ['出入境证件预约', 'plane'],
  ['婚姻登记预约', 'heart'],
  ['不动产登记查询', 'house'],
  ['公租房申请', 'key'],
  ['法律援助', 'scales'],
  ['个体工商户年报', 'paper'],
  ['发票查验', 'coin'],
  ['就业招聘', 'work'],
  ['创业担保贷款', 'coin'],
  ['志愿服务报名', 'people'],
  ['长者食堂助餐', 'bowl'],
  ['老年大学选课', 'pen'],
  ['家政服务预约', 'broom'],
  ['废旧家电上门回收', 'parcel'],
  ['快递查询', 'parcel'],
  ['天气预报', 'weather'],
  ['空气质量实时发布', 'leaf'],
  ['景区门票预约', 'hills'],
  ['茶山游览与采茶体验', 'cup'],
  ['名茶溯源查询', 'leaf'],
  ['赏花地图', 'flower'],
  ['花卉市场今日行情', 'flower'],
  ['文化馆公益课', 'music'],
  ['体育场馆预订', 'ball'],
  ['今日米价与粮油行情', 'wheat'],
  ['菜市场价格公示', 'cart'],
  ['消费券领取', 'gift'],
  ['养犬登记', 'paw'],
  ['婴幼儿托育机构查询', 'child'],
  ['公共厕所导航', 'pin'],
  ['应急避难场所', 'bell'],
  ['市长信箱', 'chat'],
  ['城市管理随手拍（占道、破损、噪声等问题一键上报并跟踪处理进度）', 'camera'],
]

/** Types of services: a web page or a mini program. */
const WEB_PAGE = 1
const MINI_PROGRAM = 4

export const services = SERVICES.map(([title, icon], index) => ({
  id: hashId(title),
  title,
  ...(icon && { icon: imageUrl(`icon/${icon}`, index, 120, 120) }),
  type: MINI_PROGRAM,
  miniAppId: `mini${1001 + index}`,
}))

/** Groups of services. A service belongs to a group if its title matches the group's pattern. */
const GROUPS: [name: string, titlePattern: RegExp][] = [
  ['出行', /公交|地铁|客运|停车|交通|自行车|机场/],
  ['缴费', /缴|充值|公积金|发票/],
  ['健康', /挂号|疫苗|医|献血|药/],
  ['办事', /证|登记|公租房|法律|年报|社保/],
  ['教育与文化', /图书|书香|入学|成绩|大学|文化馆|体育/],
  ['生活', /天气|景区|菜|快递|家政|消费券|花|上门/],
]

/** Groups of services. Most services open a mini program, and some open a web page. */
export const serviceGroups = GROUPS.map(([groupname, titlePattern], groupIndex) => ({
  id: hashId(`group/${groupname}`),
  groupname,
  serviceList: services
    .filter(({ title }) => titlePattern.test(title))
    .map(({ title, icon, ...service }, index) => ({
      ...service,
      servicename: title,
      icon: icon ?? imageUrl('icon/any', service.miniAppId, 120, 120),
      ...((index + groupIndex) % 5 === 4 && {
        type: WEB_PAGE,
        url: `https://www.velmor.example/services/${service.id}.html`,
      }),
    })),
}))

/** Groups of services, all of which open a mini program. The `icon` of a group is a background image. */
export const miniProgramGroups = GROUPS.map(([name, titlePattern], index) => ({
  id: hashId(`programs/${name}`),
  name,
  icon: imageUrl('panel/group', index, 690, 300),
  serviceList: services
    .filter(({ title }) => titlePattern.test(title))
    .map(({ title, icon, ...service }) => ({
      ...service,
      name: title,
      icon: icon ?? imageUrl('icon/any', service.miniAppId, 120, 120),
      path: 'pages/index/index',
      needLogin: /查询|地图|时刻/.test(title) ? 0 : 1,
    })),
}))

/** Services that editors recommend. */
const RECOMMENDED_SERVICES: [icon: string, title: string, summary?: string][] = [
  ['bus', '公交实时查询', '车到哪儿了，一看便知'],
  ['cross', '预约挂号', '全市 36 家医院在线取号'],
  ['drop', '水电燃气缴费', '三项一次缴清'],
  ['book', '图书馆座位预约'],
  ['hills', '景区门票预约', '本地居民每周二免费'],
  ['shield', '社保参保证明', '三秒下载，单位可验真'],
  ['broom', '家政服务预约', '持证上门，先服务后付款'],
  ['gift', '消费券领取', '每周五上新'],
]

/**
 * The recommended services, published like the contents of a channel. The service without a summary has its
 * title in `name` and its image in `icon`.
 */
export const recommendedServices = RECOMMENDED_SERVICES.map(([icon, title, summary], index) => {
  const id = hashId(`recommended/${title}`)
  const iconUrl = imageUrl(`icon/${icon}`, index, 120, 120)
  const time = minutesAgo(24 * 60 * (index + 1))
  return {
    id,
    contentId: id,
    contentType: 1,
    isTop: 0,
    data: {
      id,
      contentType: 1,
      mListpattern: 4,
      publishTime: time,
      createtime: time,
      ...(summary
        ? { title, shorttitle: summary, mCoverImg_s: iconUrl }
        : { title: '', name: title, icon: iconUrl }),
    },
  }
})
