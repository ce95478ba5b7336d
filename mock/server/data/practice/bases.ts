import { accounts } from '../../../accounts.ts'
import { dayIn, idOf, picture } from '../common.ts'
import { people } from '../people.ts'
import { APPROVED, REJECTED, WAITING } from './activities.ts'
import { areaAt, placeIn } from './areas.ts'

const INTRODUCTION = `<article><p style="color:red" onclick="alert(1)">&ldquo;一粒米，千滴汗&rdquo;，来这里插一次秧。</p>
<script>document.title = '脚本运行了'</script>
<p><a href="javascript:alert(1)">怎么来</a>，<a href="https://www.velmor.example/practice/guide.html" target="_blank">看看攻略</a></p>
<p><img src="${picture('landscape/terraces', 'base-introduction', 750, 500)}" alt="梯田"></p></article>`

/** Places that can be visited. */
const make = (id: string, at: number) => {
  const area = areaAt(at)
  const { address, regionSecond } = placeIn(area, id)
  const coverImg = picture('landscape/terraces', `base${at}`, 640, 480)
  return {
    id,
    address,
    lesseeId: area.lesseeId,
    name: `${regionSecond}农耕文化馆` as string | undefined,
    baseName: '',
    leader: '廖永福',
    leaderPhone: '0799-6123488',
    department: '农事体验',
    enableOrder: at % 4 === 3 ? 0 : 1,
    serviceNum: at % 5 === 4 ? 0 : 30 + at,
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
export type Base = ReturnType<typeof make>

/** Bases of the first district that show something by themselves, by what they are there for. */
const CASES: Record<string, Partial<Base>> = {
  full: {
    name: '滨江非遗工坊',
    serviceNum: 50,
    vrPath: 'https://www.velmor.example/practice/tour.html',
    areaCode: '1,2,3,4,5,6,7',
    areaName: '会客厅,卫生间,免费WIFI,乒乓球馆,演播厅,休息室,停车场,母婴室',
    picList: [0, 1, 2, 3, 4].map((nth) => ({
      path: picture('city/site', `workshop${nth}`, 750, 562),
    })),
  },
  busy: { name: '周末天文台', serviceNum: 20 },
  unlimited: { name: '湿地观鸟步道', serviceNum: 0 },
  closed: { name: '老粮仓记忆馆', enableOrder: 0 },
  plain: {
    name: undefined,
    baseName: '山货集市',
    coverImg: '',
    picList: [],
    rules: '',
    briefIntr: '逢三逢八赶集。\n&ldquo;山里有啥卖啥&rdquo;，价格写在竹牌上。',
    shareRuleUrl: 'https://www.velmor.example/practice/rules.html',
  },
  silent: {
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

export const baseCases = Object.fromEntries(
  Object.entries(CASES).map(([name, about]): [string, Base] => [
    name,
    { ...make(idOf(`practice/base/${name}`), 0), ...about },
  ]),
)

export const bases = [
  ...Object.values(baseCases),
  ...Array.from({ length: 26 }, (_, at) => make(idOf(`practice/base/${at}`), at)),
]

export const findBase = (id: unknown) => bases.find((one) => one.id === id)

/** The day that begins so many days from now, as `2027-01-31`. */

export interface Booking {
  id: string
  baseId: string
  userId: string
  day: string
  state: number
  attendNum: string
  userName: string
  phone: string
  description: string
  auditOpinion: string
  /** From when bookings named some things otherwise. */
  isOld?: boolean
}

/** What each account owner has booked: in how many days, and how that stands. */
const BOOKED: [base: string, days: number, state: number, about?: Partial<Booking>][] = [
  ['full', 3, WAITING],
  ['full', -1, WAITING, { isOld: true, description: '' }],
  ['full', 5, APPROVED, { auditOpinion: '请提前十分钟到门口集合' }],
  ['full', 6, REJECTED, { auditOpinion: '当天设备检修，请改约其他日期' }],
  ['full', 7, APPROVED, { isOld: true }],
  ['unlimited', 4, WAITING, { attendNum: '120' }],
  ...Array.from({ length: 8 }, (_, at): [string, number, number] => {
    return ['busy', -10 - at * 9, at % 3 ? APPROVED : REJECTED]
  }),
]

export const bookings: Booking[] = accounts.flatMap(({ id: userId, name: userName, phone }) =>
  BOOKED.map(([base, days, state, about], at) => ({
    id: idOf(`practice/booking/${userId}/${at}`),
    baseId: baseCases[base]!.id,
    userId,
    day: dayIn(days),
    state,
    attendNum: '12',
    userName,
    phone,
    auditOpinion: '',
    description: '带孩子们来看看，想听一次讲解。',
    ...about,
  })),
)

/** How many groups a base receives on one day. */
const GROUPS = 3

/** Today and tomorrow one base has no room left. */
for (const days of [0, 1]) {
  const groups = people.slice(3, 3 + GROUPS).map(({ id: userId, name: userName }) => ({
    ...bookings[0]!,
    id: idOf(`practice/booking/${userId}/${days}`),
    baseId: baseCases.busy!.id,
    userId,
    userName,
    day: dayIn(days),
    state: APPROVED,
  }))
  bookings.push(...groups)
}

/** Whether a base has no room for another group on a day. */
export const isFull = (baseId: string, day: string) =>
  bookings.filter((one) => one.baseId === baseId && one.day === day && one.state !== REJECTED)
    .length >= GROUPS
