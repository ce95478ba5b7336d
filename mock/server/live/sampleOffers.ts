/*
 * Builds the offers that a sample room can show beside its video, from things to buy or win to
 * jobs. Fixed tables hold the texts and prices, and the creators turn a row into an object, with
 * an id made from the room, the kind of offer and the index. Activities, coupons and lotteries
 * wrap around their tables, so a high index repeats a row under another id, while products and
 * jobs yield one object per row. Many fields depend on the remainder of the index, which spreads
 * the variants over the list. The counter for red packets is the only state that changes between
 * calls.
 */
import { imageUrl } from '../data/common.ts'
import { times } from '../times.ts'
import {
  createId,
  DAY,
  MINUTE,
  type Activity,
  type Coupon,
  type Job,
  type Lottery,
  type Product,
  type RedPacket,
  type Room,
} from './room.ts'

const ACTIVITY_SITE = 'https://activity.velmor.example/live'

/**
 * The position in this table decides which activity an index gets, so a new row in the middle
 * shifts those after it. The types are not consecutive: 4 is absent.
 */
const ACTIVITIES: [type: number, name: string, cover: string][] = [
  [1, '最暖返乡瞬间，由你投票选出', 'city/metro'],
  [2, '报名当一天春运志愿者', 'town/clinic'],
  [3, '看直播抽年货礼包', 'product/box'],
  [5, '今年你怎么回家？两分钟小调查', 'product/ticket'],
  [6, '春运安全知识有奖答题', 'product/books'],
]

/**
 * An index of 7 takes row 2 (7 % 5), the activity of type 3, but keeps 7 in its id and image seed.
 * The seed leaves out the room, so the same index asks for the same image in every room.
 */
export const createActivity = (room: Room, index: number): Activity => {
  const [activityType, activityName, cover] = ACTIVITIES[index % ACTIVITIES.length]!
  const id = createId(room, 'activity', index)
  const activityCoverImg = imageUrl(cover, `activity${index}`, 640, 360)
  return {
    id,
    activityType,
    activityName,
    activityCoverImg,
    url: `${ACTIVITY_SITE}/activity.html?id=${id}`,
  }
}

/**
 * `COUPONS` calls this while the module loads, so its start and end dates count from then, not
 * from the creation of a coupon or a room.
 */
const daysFromNow = (days: number) => Date.now() + days * DAY

/** One coupon of each type. */
const COUPONS: ({ name: string } & Record<string, unknown>)[] = [
  {
    name: '年货节消费券',
    type: 1,
    fullReduction: 100,
    amount: 20,
    goodsOperateType: 1,
    goodsType: 0,
    validityStart: daysFromNow(0),
    validityEnd: daysFromNow(15),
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
    validityStart: daysFromNow(0),
    validityEnd: daysFromNow(3),
  },
]

/**
 * The spread copies the row, so setting a field of one coupon leaves the table and other coupons
 * alone. A row has either `validityStart` and `validityEnd` or just `validityDays`, so code that
 * reads a coupon must cope with both.
 */
export const createCoupon = (room: Room, index: number): Coupon => {
  const id = createId(room, 'coupon', index)
  return {
    id,
    ...COUPONS[index % COUPONS.length]!,
    couponUrl: `${ACTIVITY_SITE}/coupon.html?id=${id}`,
  }
}

/** Values of `RedPacket.hbStyle`. */
export const RAIN = 1
export const CARD = 2

/**
 * Keeps batch numbers distinct when several red packets are created in the same millisecond.
 */
let redPacketCount = 0

/** Creates a red packet that can be opened after `delay` milliseconds. */
export function createRedPacket(
  hbStyle: 1 | 2,
  delay = 0,
  fields: Partial<RedPacket> = {},
): RedPacket {
  // The clock is read once, so that `batchNo`, `createTime` and `delayedTime` agree. A delay of
  // 5000 sets the flag to 1 and the time to `createTime` + 5000; a delay of 0 leaves both at 0.
  // `fields` is spread last and can replace any of these.
  const createTime = Date.now()
  return {
    batchNo: `HB${createTime}${++redPacketCount}`,
    hbStyle,
    createTime,
    captchaSwitch: 0,
    delayedFlag: delay ? 1 : 0,
    delayedTime: delay ? createTime + delay : 0,
    logoImg: '',
    senderName: '',
    leadingWords: '平安到家，就是最好的年',
    ...fields,
  }
}

/** Creates a lottery in which viewers take part by posting a comment. */
export function createLottery(room: Room, index: number, minutes = 10): Lottery {
  const [prizeName, content] = [
    ['高山梯田新米 5kg', '祝大家平安到家'],
    ['城市漫步帆布包一只', '我在直播间看家乡'],
  ][index % 2]!
  return {
    activityId: createId(room, 'lottery', index),
    prizeName: prizeName!,
    content: content!,
    winNum: 5,
    status: 1,
    startTime: Date.now(),
    endTime: Date.now() + minutes * MINUTE,
  }
}

/** `goodsType`: 1 sent by the shop or picked up there, 2 sold on another website, 3 sold in the shop. */
const PRODUCTS: [
  title: string,
  price: number,
  originPrice: number,
  cover: string,
  goodsType: number,
][] = [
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
 * Every fourth product has no live price: index 3 gets `livePrice` 0 and `actualPrice` 129, its
 * table price, whereas index 0 gets 59.9 and 79.9. `number` is 0 at indexes 4 and 9. For a
 * `goodsType` other than 1, the spread of `false` adds nothing, so the two mall fields are missing
 * rather than 0.
 */
export const createProducts = (room: Room): Product[] =>
  PRODUCTS.map(([title, price, originPrice, cover, goodsType], index) => ({
    id: createId(room, 'goods', index),
    title,
    goodsType,
    originPrice,
    explaining: 0,
    mainPic: imageUrl(cover, `goods${index}`, 400, 400),
    number: index % 5 === 4 ? 0 : index + 1,
    sort: index,
    ...(goodsType === 1 && { mallExpress: 1, mallPickUp: index % 2 }),
    // Some products have no special price for the live stream.
    livePrice: index % 4 === 3 ? 0 : price,
    actualPrice: index % 4 === 3 ? price : originPrice,
    link: `https://o2o.velmor.example/goods.html?id=${createId(room, 'goods', index)}`,
  }))

/**
 * `pay` is in yuan: per day if it is under 1000, otherwise per month. A `maximum` of 0 means that the pay has
 * no upper limit. Without `pay`, it is negotiable.
 */
const JOBS: [
  postName: string,
  groupName: string,
  businessName: string,
  pay?: [minimum: number, maximum: number],
][] = [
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
 * The remainders by 2, 3 and 4 overlap, so that the jobs differ in their combinations of flags;
 * `recommend` and `isWanted` are never both 1. Only the row with 180 to 260 is under 1000 and
 * becomes part-time with `salaryType` 2. The last row has no pay: it gets `isSalaryFace` 1 and
 * wages of 0, and counts as full-time.
 */
export const createJobs = (room: Room): Job[] =>
  JOBS.map(([postName, groupName, businessName, pay], index) => ({
    id: createId(room, 'job', index),
    postSort: index + 1,
    postName,
    explaining: 0,
    relPostName: index % 3 ? '' : `${postName}（急招 ${index + 2} 人）`,
    recommend: index % 3 === 1 ? 1 : 0,
    isWanted: index % 3 === 0 ? 1 : 0,
    workingYearsRequire: index % 2,
    minWorkingYears: index % 4 === 1 ? 1 : 0,
    maxWorkingYears: 3,
    employmentForm: pay && pay[0] < 1000 ? '兼职' : '全职',
    educationRequire: index % 3 === 2 ? 0 : 1,
    minEducation: (index % 4) + 3,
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
    logo: index % 3 === 2 ? '' : imageUrl('icon/house', `business${index}`, 120, 120),
    companyName: businessName,
    businessName,
    groupName,
    famousBusiness: index % 4 === 0 ? 1 : 0,
    platformCertificationStatus: index % 2,
    keyword: `${postName}${businessName}`,
    url: `https://job.velmor.example/post.html?id=${createId(room, 'job', index)}`,
  }))

export const createActivities = (room: Room, count: number) =>
  times(count, (index) => createActivity(room, index))
/**
 * The count decides which types appear: 2 gives types 1 and 2, and 4 gives one of each. A higher
 * count starts again at the first row.
 */
export const createCoupons = (room: Room, count: number) =>
  times(count, (index) => createCoupon(room, index))
