/*
 * Makes the sample things a live room can offer: activities, coupons, red packets, lotteries,
 * goods and jobs. Most builders take a room and an index; the index picks a row from a fixed
 * table, varies the flags and goes into `newId` together with the room. Activities, coupons and
 * lotteries wrap around their few rows, while goods and jobs yield one record per row. Red packets
 * need no room: they are numbered by a counter that the whole module shares. The builders only
 * return records and leave it to the caller to put them into a room.
 */
import { picture } from '../data/common.ts'
import { times } from '../images/pen.ts'
import {
  HOUR,
  MINUTE,
  newId,
  type Activity,
  type Coupon,
  type Goods,
  type Job,
  type Lottery,
  type Packet,
  type Room,
} from './room.ts'

/**
 * Shared start of the activity and coupon addresses; goods and jobs have addresses of their own.
 */
const PAGES = 'https://activity.velmor.example/live'

/**
 * The position of a row matters, because `activity` picks by index: moving a row changes which
 * activity an index stands for. The third value is the name of a drawing that is handed to
 * `picture`.
 */
const ACTIVITIES: [type: number, name: string, cover: string][] = [
  [1, '最暖返乡瞬间，由你投票选出', 'city/metro'],
  [2, '报名当一天春运志愿者', 'town/clinic'],
  [3, '看直播抽年货礼包', 'product/box'],
  [5, '今年你怎么回家？两分钟小调查', 'product/ticket'],
  [6, '春运安全知识有奖答题', 'product/books'],
]

/**
 * Indexes beyond the table start over, but the id and the picture still get the full index. With
 * five rows, index 7 gives 7 % 5 = 2, the third row with type 3, while `newId` and the picture's
 * name use 7.
 */
export const activity = (room: Room, at: number): Activity => {
  // The index must be a whole number from 0 up. A negative one leaves a negative remainder, finds
  // no row and makes the destructuring throw.
  const [activityType, activityName, cover] = ACTIVITIES[at % ACTIVITIES.length]!
  const id = newId(room, 'activity', at)
  const activityCoverImg = picture(cover, `activity${at}`, 640, 360)
  return {
    id,
    activityType,
    activityName,
    activityCoverImg,
    url: `${PAGES}/activity.html?id=${id}`,
  }
}

/**
 * Counts in spans of 24 hours from the moment of the call, not from midnight. The coupon table
 * calls it while the module loads, so `day(3)` there means three days after loading, however late
 * a coupon is handed out.
 */
const day = (days: number) => Date.now() + days * 24 * HOUR

/** One coupon of each kind. */
const COUPONS: ({ name: string } & Record<string, unknown>)[] = [
  {
    name: '年货节消费券',
    type: 1,
    fullReduction: 100,
    amount: 20,
    goodsOperateType: 1,
    goodsType: 0,
    validityStart: day(0),
    validityEnd: day(15),
  },
  {
    name: '平台通用券',
    type: 2,
    fullReduction: 0,
    amount: 5,
    goodsOperateType: 2,
    goodsType: 0,
    validityDays: 7,
  },
  {
    name: '山里人家店铺券',
    type: 4,
    fullReduction: 59,
    amount: 0,
    couponDiscount: 8.5,
    goodsOperateType: 1,
    goodsType: 2,
    validityDays: 30,
  },
  {
    name: '热汤面兑换券',
    type: 6,
    fullReduction: 0,
    amount: 0,
    couponDiscount: 0,
    goodsOperateType: 1,
    goodsType: 2,
    validityStart: day(0),
    validityEnd: day(3),
  },
]

/**
 * Picks by index in the same wrapping way: with four rows, index 5 gives 5 % 4 = 1, the second
 * coupon. The row is spread into a new object, so changing a coupon's fields later leaves the
 * table as it was.
 */
export const coupon = (room: Room, at: number): Coupon => {
  const id = newId(room, 'coupon', at)
  return { id, ...COUPONS[at % COUPONS.length]!, couponUrl: `${PAGES}/coupon.html?id=${id}` }
}

/**
 * Together with `CARD`, the two values that `packet` accepts as `hbStyle`.
 */
export const RAIN = 1
export const CARD = 2

/**
 * Counts packets across all rooms and is raised before use, so the first one gets 1. It keeps
 * batch numbers apart when two packets are made in the same millisecond.
 */
let packets = 0

/** A red packet, opened at once or, when `delay` says so, after that many milliseconds. */
export function packet(hbStyle: 1 | 2, delay = 0, given: Partial<Packet> = {}): Packet {
  // Read once so that the batch number, the creation time and the delayed time agree. A delay of
  // 60000 sets the flag to 1 and the delayed time to `createTime + 60000`; a delay of 0 leaves
  // both at 0. Fields in `given` are spread last and win over all of these, without the others
  // being recalculated.
  const createTime = Date.now()
  return {
    batchNo: `HB${createTime}${++packets}`,
    hbStyle,
    createTime,
    captchaSwitch: 0,
    delayedFlag: delay ? 1 : 0,
    delayedTime: delay ? createTime + delay : 0,
    logoImg: '',
    senderName: '',
    leadingWords: '平安到家，就是最好的年',
    ...given,
  }
}

/**
 * Even indexes get the first prize and its comment text, odd ones the second. The end lies
 * `minutes` after the start, but it is only a value in the record: no timer is set here.
 */
export function lottery(room: Room, at: number, minutes = 10): Lottery {
  const [prizeName, content] = [
    ['高山梯田新米 5kg', '祝大家平安到家'],
    ['城市漫步帆布包一只', '我在直播间看家乡'],
  ][at % 2]!
  return {
    activityId: newId(room, 'lottery', at),
    prizeName: prizeName!,
    content: content!,
    winNum: 5,
    status: 1,
    startTime: Date.now(),
    endTime: Date.now() + minutes * MINUTE,
  }
}

/** Delivery: 1 by the shop, by express or to be picked up; 2 a link elsewhere; 3 in the shop. */
const GOODS: [title: string, price: number, before: number, picture: string, delivery: number][] = [
  ['高山梯田大米 5kg 当季新米', 59.9, 79.9, 'product/sack', 1],
  ['农家百花蜂蜜 500g', 68, 88, 'product/jar', 1],
  ['老周早点铺 速冻鲜肉包 20 只', 32.8, 0, 'food/buns', 3],
  [
    '冷榨山茶油 1L 送礼自用两相宜，支持企业定制刻字，年前最后一批现货',
    129,
    168,
    'product/bottle',
    1,
  ],
  ['剪纸生肖灯笼 手工制作', 45, 0, 'product/lamp', 2],
  ['桂花乌龙茶包 20 袋', 35.9, 49.9, 'product/box', 1],
  ['香菇木耳干货礼包', 98, 118, 'product/box', 1],
  ['农家剁椒酱 280g', 14.5, 16.5, 'product/jar', 1],
  ['不锈钢保温杯 500ml', 69, 79, 'product/thermos', 1],
  ['砂糖橘 5 斤装', 29.9, 39.9, 'food/fruit', 1],
  ['手工米糕 12 块', 26, 0, 'food/cake', 3],
  ['纯棉毛巾 家庭装 8 条', 49.9, 59.9, 'product/towels', 1],
  ['云雾绿茶 250g 礼盒装', 158, 188, 'product/tin', 1],
]

/**
 * Each call makes new records, with nothing being explained yet. Index 3 has 3 % 4 = 3, so its
 * room price is 0 and its actual price 129; index 0 has a room price of 59.9 and an actual price
 * of 79.9. Indexes 4 and 9 get the number 0. The two mall fields exist only for delivery kind 1,
 * because spreading `false` adds nothing.
 */
export const goodsOf = (room: Room): Goods[] =>
  GOODS.map(([title, price, originPrice, cover, goodsType], at) => ({
    id: newId(room, 'goods', at),
    title,
    goodsType,
    originPrice,
    explaining: 0,
    mainPic: picture(cover, `goods${at}`, 400, 400),
    number: at % 5 === 4 ? 0 : at + 1,
    sort: at,
    ...(goodsType === 1 && { mallExpress: 1, mallPickUp: at % 2 }),
    // Some have no price of their own in the room.
    livePrice: at % 4 === 3 ? 0 : price,
    actualPrice: at % 4 === 3 ? price : originPrice,
    link: `https://o2o.velmor.example/goods.html?id=${newId(room, 'goods', at)}`,
  }))

/** Pay is in yuan; without a lower bound it is to be agreed on. */
const JOBS: [post: string, group: string, business: string, pay?: [number, number]][] = [
  ['新媒体编辑', '传媒文化', '县融媒体中心', [4500, 7000]],
  ['客服专员', '商贸服务', '云上优选电商有限公司', [4000, 6000]],
  ['茶叶加工学徒', '农业生产', '云雾山茶业', [3500, 0]],
  ['数控机床操作工', '生产制造', '江南精密机械厂', [6000, 9000]],
  ['养老护理员', '医疗健康', '康乐养老服务中心', [4200, 5800]],
  ['幼儿园教师', '教育培训', '城东实验幼儿园', [3800, 5500]],
  ['周末兼职导游', '商贸服务', '山水间旅行社', [180, 260]],
  ['厂长助理', '生产制造', '江南精密机械厂'],
]

/**
 * Most flags follow from the row's position, so inserting a row shifts them for those after it. A
 * lower bound under 1000 marks part-time work: index 6 with 180 gets `salaryType` 2. Index 7 has
 * no pay at all, which gives `isSalaryFace` 1, wages of 0 and full-time work.
 */
export const jobsOf = (room: Room): Job[] =>
  JOBS.map(([postName, groupName, businessName, pay], at) => ({
    id: newId(room, 'job', at),
    postSort: at + 1,
    postName,
    explaining: 0,
    relPostName: at % 3 ? '' : `${postName}（急招 ${at + 2} 人）`,
    recommend: at % 3 === 1 ? 1 : 0,
    isWanted: at % 3 === 0 ? 1 : 0,
    workingYearsRequire: at % 2,
    minWorkingYears: at % 4 === 1 ? 1 : 0,
    maxWorkingYears: 3,
    employmentForm: pay && pay[0] < 1000 ? '兼职' : '全职',

    educationRequire: at % 3 === 2 ? 0 : 1,
    minEducation: (at % 4) + 3,
    industryInfo: groupName,
    salaryType: pay && pay[0] < 1000 ? 2 : 1,
    isSalaryFace: pay ? 0 : 1,
    minimumWage: pay?.[0] ?? 0,
    maximumWage: pay?.[1] ?? 0,
    postProfile:
      '1. 完成岗位日常工作；\n2. 服从排班，遵守安全规定；\n3. 缴纳五险，包午餐，节假日按规定休息。',
    contacts: '王经理',
    contactNumber: '13800010003',
    workingAddressDetail: '滨江路 88 号产业园 3 栋',
    logo: at % 3 === 2 ? '' : picture('icon/house', `business${at}`, 120, 120),
    companyName: businessName,
    businessName,
    groupName,
    famousBusiness: at % 4 === 0 ? 1 : 0,
    platformCertificationStatus: at % 2,
    keyword: `${postName}${businessName}`,
    url: `https://job.velmor.example/post.html?id=${newId(room, 'job', at)}`,
  }))

/**
 * `count` may exceed the five rows, since `activity` wraps its index.
 */
export const activitiesOf = (room: Room, count: number) => times(count, (at) => activity(room, at))
export const couponsOf = (room: Room, count: number) => times(count, (at) => coupon(room, at))
