/*
 * Builds the bases that groups can visit and the bookings made for them, all in memory and shared
 * by whoever imports the two lists. `createBase` gives a full record, and the named examples lay
 * their own fields over one. Bookings point to the examples by id, so the examples must exist
 * first. `isBookedUp` then counts whatever `bookings` holds at the time of the call.
 */
import { accounts } from '../../../accounts.ts'
import { times } from '../../times.ts'
import { dateInDays, hashId, imageUrl } from '../common.ts'
import { people } from '../people.ts'
import { APPROVED, PENDING, REJECTED } from './activities.ts'
import { createPlace, districtAt } from './areas.ts'

/** HTML with scripts, which pages must not run. */
const INTRODUCTION = `<article><p style="color:red" onclick="alert(1)">&ldquo;一粒米，千滴汗&rdquo;，来这里插一次秧。</p>
<script>document.title = '脚本运行了'</script>
<p><a href="javascript:alert(1)">怎么来</a>，<a href="https://www.velmor.example/practice/guide.html" target="_blank">看看攻略</a></p>
<p><img src="${imageUrl('landscape/terraces', 'base-introduction', 750, 500)}" alt="梯田"></p></article>`

/**
 * The index sets the variants: index 3 gives `enableOrder` 0, and index 4 gives `serviceNum` 0
 * where index 5 gives 35.
 */
function createBase(id: string, index: number) {
  const area = districtAt(index)
  // The id is the seed, so a base keeps its address and name for as long as its id stays the same.
  const { address, regionSecond } = createPlace(area, id)
  const coverImg = imageUrl('landscape/terraces', `base${index}`, 640, 480)
  return {
    id,
    address,
    lesseeId: area.lesseeId,
    name: `${regionSecond}农耕文化馆` as string | undefined,
    baseName: '',
    leader: '廖永福',
    leaderPhone: '0799-6123488',
    department: '农事体验',
    enableOrder: index % 4 === 3 ? 0 : 1,
    serviceNum: index % 5 === 4 ? 0 : 30 + index,
    areaCode: '1,7',
    areaName: '会客厅,停车场',
    openTime: '周二至周日 9:00-17:00',
    coverImg,
    picList: [{ path: coverImg }],
    vrPath: '',
    baseArea: '1200㎡',
    briefIntr: INTRODUCTION,
    rules: '<p>请勿投喂耕牛。</p>',
    shareRuleUrl: '',
  }
}
/**
 * Inferred from `createBase`, where the cast on `name` is what lets `withPlainText` set it to
 * `undefined`.
 */
export type Base = ReturnType<typeof createBase>

/**
 * What an entry leaves out keeps the values of index 0, such as `enableOrder` 1 and `serviceNum`
 * 30.
 */
const EXAMPLES: Record<string, Partial<Base>> = {
  detailed: {
    name: '滨江非遗工坊',
    serviceNum: 50,
    vrPath: 'https://www.velmor.example/practice/tour.html',
    areaCode: '1,2,3,4,5,6,7',
    areaName: '会客厅,卫生间,免费WIFI,乒乓球馆,演播厅,休息室,停车场,母婴室',
    picList: times(5, (index) => ({ path: imageUrl('city/site', `workshop${index}`, 750, 562) })),
  },
  busy: { name: '周末天文台', serviceNum: 20 },
  unlimited: { name: '湿地观鸟步道', serviceNum: 0 },
  closed: { name: '老粮仓记忆馆', enableOrder: 0 },
  withPlainText: {
    name: undefined,
    baseName: '山货集市',
    coverImg: '',
    picList: [],
    rules: '',
    briefIntr: '逢三逢八赶集。\n&ldquo;山里有啥卖啥&rdquo;，价格写在竹牌上。',
    shareRuleUrl: 'https://www.velmor.example/practice/rules.html',
  },
  withoutDetails: {
    name: '待开放的陶艺馆',
    briefIntr: '',
    rules: '',
    leader: '',
    leaderPhone: '',
    areaCode: '',
    areaName: '',
    openTime: '',
    department: '',
    baseArea: '',
  },
}

/** Bases in the first district, one for each situation that tests need. */
export const exampleBases = Object.fromEntries(
  Object.entries(EXAMPLES).map(([name, fields]): [string, Base] => [
    name,
    { ...createBase(hashId(`practice/base/${name}`), 0), ...fields },
  ]),
)

/** Places that groups can visit. */
export const bases = [
  ...Object.values(exampleBases),
  ...times(26, (index) => createBase(hashId(`practice/base/${index}`), index)),
]

export const findBase = (id: unknown) => bases.find((base) => base.id === id)

export interface Booking {
  id: string
  baseId: string
  userId: string
  /** Date in the format `2027-01-31`. */
  day: string
  /**
   * `PENDING`, `APPROVED` or `REJECTED`. All but the last take up a place on their day.
   */
  state: number
  /**
   * A number as text. It has no part in `isBookedUp`: a group of 120 takes one place, just like a
   * group of 12.
   */
  attendNum: string
  userName: string
  phone: string
  description: string
  auditOpinion: string
  /**
   * Whether the booking was made before the platform renamed some fields. In lists, old bookings have the old
   * field names.
   */
  isOld?: boolean
}

/**
 * Bookings that each user in `accounts` has at the start. `days` is the number of days from today to the
 * visit.
 */
const BOOKINGS: [baseName: string, days: number, state: number, fields?: Partial<Booking>][] = [
  ['detailed', 3, PENDING],
  ['detailed', -1, PENDING, { isOld: true, description: '' }],
  ['detailed', 5, APPROVED, { auditOpinion: '请提前十分钟到门口集合' }],
  ['detailed', 6, REJECTED, { auditOpinion: '当天设备检修，请改约其他日期' }],
  ['detailed', 7, APPROVED, { isOld: true }],
  ['unlimited', 4, PENDING, { attendNum: '120' }],
  ...times(8, (index): [string, number, number] => {
    // Index 0 is 10 days ago and rejected, index 1 is 19 days ago and approved, index 7 is 73 days
    // ago.
    return ['busy', -10 - index * 9, index % 3 ? APPROVED : REJECTED]
  }),
]

/**
 * `fields` is spread last so that it can replace the defaults. The id comes from the position in
 * `BOOKINGS`, so a row inserted there changes the ids of those after it.
 */
export const bookings: Booking[] = accounts.flatMap(({ id: userId, name: userName, phone }) =>
  BOOKINGS.map(([baseName, days, state, fields], index) => ({
    id: hashId(`practice/booking/${userId}/${index}`),
    baseId: exampleBases[baseName]!.id,
    userId,
    day: dateInDays(days),
    state,
    attendNum: '12',
    userName,
    phone,
    auditOpinion: '',
    description: '带孩子们来看看，想听一次讲解。',
    ...fields,
  })),
)

/**
 * Also the number of groups created below, so `busy` stays full if this changes, provided `people`
 * is long enough.
 */
const MAX_GROUPS_PER_DAY = 3

// The base `busy` is booked up today and tomorrow.
for (const days of [0, 1]) {
  // The first booking lends its phone, group size and description, so `bookings` must already be
  // filled here.
  const groupBookings = people.slice(3, 3 + MAX_GROUPS_PER_DAY).map(({ id, name }) => ({
    ...bookings[0]!,
    id: hashId(`practice/booking/${id}/${days}`),
    baseId: exampleBases.busy!.id,
    userId: id,
    userName: name,
    day: dateInDays(days),
    state: APPROVED,
  }))
  bookings.push(...groupBookings)
}

/**
 * Pending bookings count too: two approved and one pending fill a day, but if one of them is
 * rejected, a place is free again. Days are compared as text, so `day` must have the format of
 * `Booking.day`.
 */
export const isBookedUp = (baseId: string, day: string) =>
  bookings.filter(
    (booking) => booking.baseId === baseId && booking.day === day && booking.state !== REJECTED,
  ).length >= MAX_GROUPS_PER_DAY
