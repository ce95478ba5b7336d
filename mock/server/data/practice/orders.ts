import { accounts } from '../../../accounts.ts'
import { idOf, minutesAgo, picture } from '../common.ts'
import { APPROVED } from './activities.ts'
import { volunteers, type Volunteer } from './people.ts'
import { EXPIRED, homeOf, OFFLINE, services, type Service } from './services.ts'

/** How far an order has come; it expires as offers do. */
export const ORDERED = 1
export const DISPATCHED = 2
export const ACCEPTED = 3
export const FINISHED = 4

/** How far a volunteer is with it. */
export const ASKED = 1
export const COMING = 2
export const DONE = 3

interface Assignment {
  distributeVolunteerId: string
  distributeVolunteerName: string
  state: number
  acceptTime: string
  finishTime: string
}

export interface Order {
  id: string
  service: Service
  /** Who ordered. */
  userId: string
  status: number
  bookUserName: string
  bookUserPhone: string
  address: string
  remarks: string
  createtime: string
  distributeTime: string
  score: number
  reason: string
  assignments: Assignment[]
  appraisal?: object
}

export const assignmentOf = (
  { id, userName }: Volunteer,
  state = ASKED,
  since = 0,
): Assignment => ({
  distributeVolunteerId: id,
  distributeVolunteerName: userName,
  state,
  acceptTime: state >= COMING ? minutesAgo(since + 30) : '',
  finishTime: state === DONE ? minutesAgo(since + 10) : '',
})

const appraisalOf = (seed: string) => ({
  score: 90,
  skillScore: 5,
  attitudeScore: 5,
  achievementScore: 4,
  securityScore: 4,
  serviceComment: '准时到达，做事细致，老人很满意。',
  suggestions: '下次请自带鞋套。',
  files: [1, 2].map((nth) => ({
    filePath: picture('city/street', `appraisal${seed}-${nth}`, 480, 480),
  })),
})

/** What the first two accounts dispatch, by turns. */
const dispatched = accounts.slice(0, 2).map(({ id }) =>
  services.filter(({ managerId, state }) => {
    return managerId === id && [APPROVED, OFFLINE, EXPIRED].includes(state)
  }),
)

/** Orders of all account owners in all states; the first volunteer was sent for each. */
export const orders: Order[] = Array.from({ length: 60 }, (_, at) => {
  const { id: userId, name: bookUserName, phone: bookUserPhone } = accounts[at % 3]!
  const offers = dispatched[at % 2]!
  const service = offers[Math.floor(at / 2) % offers.length]!
  const where = homeOf(services.indexOf(service))
  const status = (at % 5) + 1
  const since = at * 500
  const isSent = status === EXPIRED ? at % 2 === 1 : status !== ORDERED
  const state = status === EXPIRED ? ASKED : status - 1
  // The second volunteer hasn't answered where the first has just begun.
  const second = assignmentOf(volunteers[4]!, state === COMING ? ASKED : state, since)
  const assignments = [assignmentOf(volunteers[0]!, state, since), ...(at % 7 ? [] : [second])]
  return {
    id: idOf(`practice/order/${at}`),
    service,
    userId,
    status,
    bookUserName,
    bookUserPhone,
    address: where.regionFirst + where.regionSecond + where.regionThird + where.address,
    remarks: at % 4 === 3 ? '' : '家里有老人，请下午三点以后来。',
    createtime: minutesAgo(since + 60),
    distributeTime: isSent ? minutesAgo(since + 45) : '',
    score: status === FINISHED && at % 2 ? 5 : 0,
    reason: status === EXPIRED && !isSent ? '附近暂无志愿者' : '',
    assignments: isSent ? assignments : [],
    ...(at % 20 === 3 && { appraisal: appraisalOf(`${at}`) }),
  }
})

export const findOrder = (id: unknown) => orders.find((one) => one.id === id)

export const assignmentIn = ({ assignments }: Order, volunteerId: unknown) =>
  assignments.find((one) => one.distributeVolunteerId === volunteerId)

/** The orders for which a volunteer was sent. */
export const ordersFor = (volunteerId: unknown) =>
  orders.filter((order) => assignmentIn(order, volunteerId))
