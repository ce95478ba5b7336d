import { dayIn, minutesAgo, today } from './common.ts'

/** Kinds of entries, by the points service's numbers. */
export const RECEIVED = 1
const SPENT = 2

export interface Entry {
  createTime: string
  ruleName: string
  integral: number
  pointType: number
}

interface Task {
  name: string
  integral: number
  totalCount: number
  /** Alias of the host app's page where it is done. */
  channel?: string
}

const TASKS: Task[] = [
  { name: '每日签到', integral: 5, totalCount: 1, channel: 'sign' },
  { name: '阅读新闻', integral: 2, totalCount: 10, channel: 'news' },
  { name: '收听广播 10 分钟', integral: 10, totalCount: 3, channel: 'radio' },
  { name: '发表评论', integral: 3, totalCount: 5, channel: 'news' },
  { name: '分享文章给好友', integral: 3, totalCount: 5 },
  { name: '完善个人资料', integral: 20, totalCount: 1, channel: 'profile' },
]

const GIFTS: [name: string, integral: number][] = [
  ['兑换：公交乘车券', 80],
  ['兑换：市博物馆特展门票', 260],
  ['兑换：话费 10 元', 300],
  ['抽奖', 20],
]

const DAY = 24 * 60
/** How far back people's entries go. */
const DAYS = 100

/** A person's history: always the same, and another one for everybody. */
function remember(userId: string): Entry[] {
  let seed = parseInt(userId.slice(0, 6), 16)
  const roll = (sides: number) => (seed = (seed * 48271) % 2147483647) % sides
  return Array.from({ length: DAYS }, (_, day) => {
    // Today's are earned on the way: see `earn`.
    const earned = day && roll(6) ? TASKS.slice(0, 1 + roll(5)) : []
    const entries = earned.flatMap(({ name, integral, totalCount }) =>
      Array.from({ length: 1 + roll(Math.min(totalCount, 4)) }, (_, nth) => ({
        createTime: minutesAgo(day * DAY + nth * 13 + roll(90)),
        ruleName: name,
        integral,
        pointType: RECEIVED,
      })),
    )
    const [ruleName, integral] = GIFTS[roll(GIFTS.length)]!
    const isSpent = day > 0 && day % 9 === 4
    return isSpent
      ? [...entries, { createTime: minutesAgo(day * DAY), ruleName, integral, pointType: SPENT }]
      : entries
  })
    .flat()
    .sort((a, b) => b.createTime.localeCompare(a.createTime))
}

const START = 600
const ledgers = new Map<string, Entry[]>()

/** A person's entries, newest first; nobody has none. */
export function entriesOf(userId: unknown): Entry[] {
  if (typeof userId !== 'string' || !userId) return []
  if (!ledgers.has(userId)) ledgers.set(userId, remember(userId))
  return ledgers.get(userId)!
}

export const balanceOf = (userId: unknown) =>
  entriesOf(userId).reduce(
    (sum, { integral, pointType }) => sum + (pointType === SPENT ? -integral : integral),
    userId ? START : 0,
  )

/** What earns points, and how far somebody has come today. */
export function tasksOf(userId: unknown) {
  const entries = entriesOf(userId).filter(({ createTime }) => createTime.startsWith(today()))
  return TASKS.map((task) => {
    const completedCount = entries.filter(({ ruleName }) => ruleName === task.name).length
    const completed = completedCount * task.integral
    return { ...task, completedCount, ...(completed && { completed }) }
  })
}

/** Somebody did once what a host page asks for. Tells the points it brought. */
export function earn(userId: string, channel: string) {
  const task = tasksOf(userId).find(
    (one) => (one.channel ?? '') === channel && one.completedCount < one.totalCount,
  )
  if (!task) return 0
  const { name: ruleName, integral } = task
  const entry = { createTime: minutesAgo(0), ruleName, integral, pointType: RECEIVED }
  ledgers.set(userId, [entry, ...entriesOf(userId)])
  return integral
}

/** What each of the last days brought, newest first; today stands among them from the start. */
export function daysOf(userId: unknown, count: number) {
  const entries = entriesOf(userId).filter(({ pointType }) => pointType === RECEIVED)
  return Array.from({ length: count }, (_, at) => {
    const createDate = dayIn(-at)
    const integral = entries
      .filter(({ createTime }) => createTime.startsWith(createDate))
      .reduce((sum, entry) => sum + entry.integral, 0)
    return { id: at + 1, createDate: `${createDate} 00:00:00`, integral }
  })
}
