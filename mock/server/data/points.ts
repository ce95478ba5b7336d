import { dateInDays, minutesAgo, today } from './common.ts'

/** Values of `PointsEntry.pointType`. */
export const EARNED = 1
const SPENT = 2

export interface PointsEntry {
  createTime: string
  ruleName: string
  integral: number
  pointType: number
}

interface Task {
  name: string
  /** Points that a user earns for doing the task once. */
  integral: number
  /** Maximum number of times per day that a user earns points for the task. */
  totalCount: number
  /** Alias of the host app's page on which users do the task. */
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

/** A day in minutes. */
const DAY = 24 * 60

/** Number of days in the points history of a user, including today. */
const HISTORY_DAYS = 100

/** Creates the points history of a user until yesterday. It is always the same for the same user id. */
function createEntries(userId: string): PointsEntry[] {
  let seed = parseInt(userId.slice(0, 6), 16)
  function randomInt(max: number) {
    seed = (seed * 48271) % 2147483647
    return seed % max
  }
  return Array.from({ length: HISTORY_DAYS }, (_, day) => {
    const tasks = day && randomInt(6) ? TASKS.slice(0, 1 + randomInt(5)) : []
    const entries = tasks.flatMap(({ name, integral, totalCount }) =>
      Array.from({ length: 1 + randomInt(Math.min(totalCount, 4)) }, (_, index) => ({
        createTime: minutesAgo(day * DAY + index * 13 + randomInt(90)),
        ruleName: name,
        integral,
        pointType: EARNED,
      })),
    )
    const [ruleName, integral] = GIFTS[randomInt(GIFTS.length)]!
    const hasSpent = day > 0 && day % 9 === 4
    return hasSpent
      ? [...entries, { createTime: minutesAgo(day * DAY), ruleName, integral, pointType: SPENT }]
      : entries
  })
    .flat()
    .sort((a, b) => b.createTime.localeCompare(a.createTime))
}

/** Points that each user had before the first entry of the history. */
const INITIAL_BALANCE = 600

const entriesByUser = new Map<string, PointsEntry[]>()

/** Returns the points history of a user, newest first. Guests have no entries. */
export function pointsEntriesOf(userId: unknown): PointsEntry[] {
  if (typeof userId !== 'string' || !userId) return []
  if (!entriesByUser.has(userId)) entriesByUser.set(userId, createEntries(userId))
  return entriesByUser.get(userId)!
}

export const pointsBalanceOf = (userId: unknown) =>
  pointsEntriesOf(userId).reduce(
    (sum, { integral, pointType }) => sum + (pointType === SPENT ? -integral : integral),
    userId ? INITIAL_BALANCE : 0,
  )

/** Returns all tasks that earn points, with the user's progress of today. */
export function pointsTasksOf(userId: unknown) {
  const entries = pointsEntriesOf(userId).filter(({ createTime }) => createTime.startsWith(today()))
  return TASKS.map((task) => {
    const completedCount = entries.filter(({ ruleName }) => ruleName === task.name).length
    const completed = completedCount * task.integral
    return { ...task, completedCount, ...(completed && { completed }) }
  })
}

/**
 * Records that a user did a task once. Returns the points earned, or 0 if there is no such task or the user
 * can't earn more points with it today.
 *
 * @param channel alias of the host app's page on which the user did the task, or `''`
 */
export function completeTask(userId: string, channel: string) {
  const task = pointsTasksOf(userId).find(
    (candidate) =>
      (candidate.channel ?? '') === channel && candidate.completedCount < candidate.totalCount,
  )
  if (!task) return 0
  const { name: ruleName, integral } = task
  const entry = { createTime: minutesAgo(0), ruleName, integral, pointType: EARNED }
  entriesByUser.set(userId, [entry, ...pointsEntriesOf(userId)])
  return integral
}

/** Returns the points that a user earned on each of the last days, today first. */
export function pointsPerDay(userId: unknown, dayCount: number) {
  const entries = pointsEntriesOf(userId).filter(({ pointType }) => pointType === EARNED)
  return Array.from({ length: dayCount }, (_, index) => {
    const createDate = dateInDays(-index)
    const integral = entries
      .filter(({ createTime }) => createTime.startsWith(createDate))
      .reduce((sum, entry) => sum + entry.integral, 0)
    return { id: index + 1, createDate: `${createDate} 00:00:00`, integral }
  })
}
