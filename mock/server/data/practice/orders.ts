import { accounts } from '../../../accounts.ts'
import { times } from '../../times.ts'
import { hashId, imageUrl, minutesAgo } from '../common.ts'
import { APPROVED } from './activities.ts'
import { volunteers, type Volunteer } from './people.ts'
import { EXPIRED, OFFLINE, providerPlaceAt, services, type Service } from './services.ts'

/** Values of `Order.status`. An order can also be `EXPIRED`, like a service. */
export const ORDERED = 1
export const DISPATCHED = 2
export const ACCEPTED = 3
export const FINISHED = 4

/** Values of `Assignment.state`. */
export const ASSIGNMENT_PENDING = 1
export const ASSIGNMENT_ACCEPTED = 2
export const ASSIGNMENT_DONE = 3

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
  /** Id of the user who ordered the service. */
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

/**
 * Creates the assignment of an order to a volunteer.
 *
 * @param age moves `acceptTime` and `finishTime` into the past by this number of minutes
 */
export const createAssignment = (
  { id, userName }: Volunteer,
  state = ASSIGNMENT_PENDING,
  age = 0,
): Assignment => ({
  distributeVolunteerId: id,
  distributeVolunteerName: userName,
  state,
  acceptTime: state >= ASSIGNMENT_ACCEPTED ? minutesAgo(age + 30) : '',
  finishTime: state === ASSIGNMENT_DONE ? minutesAgo(age + 10) : '',
})

const createAppraisal = (seed: string) => ({
  score: 90,
  skillScore: 5,
  attitudeScore: 5,
  achievementScore: 4,
  securityScore: 4,
  serviceComment: '准时到达，做事细致，老人很满意。',
  suggestions: '下次请自带鞋套。',
  files: [1, 2].map((imageNumber) => ({
    filePath: imageUrl('city/street', `appraisal${seed}-${imageNumber}`, 480, 480),
  })),
})

/**
 * The services that the first user in `accounts` manages, and those that the second user manages. Services that
 * were never approved are left out, because nobody can have ordered them.
 */
const servicesByManager = accounts
  .slice(0, 2)
  .map(({ id }) =>
    services.filter(
      ({ managerId, state }) => managerId === id && [APPROVED, OFFLINE, EXPIRED].includes(state),
    ),
  )

/**
 * All orders, in all statuses. Dispatched orders are assigned to the first volunteer, and some of them also
 * to a second volunteer.
 */
export const orders: Order[] = times(60, (index) => {
  const account = accounts[index % 3]!
  const managedServices = servicesByManager[index % 2]!
  const service = managedServices[Math.floor(index / 2) % managedServices.length]!
  const place = providerPlaceAt(services.indexOf(service))
  const status = (index % 5) + 1
  const age = index * 500
  const isDispatched = status === EXPIRED ? index % 2 === 1 : status !== ORDERED
  const state = status === EXPIRED ? ASSIGNMENT_PENDING : status - 1
  const assignments = [createAssignment(volunteers[0]!, state, age)]
  if (index % 7 === 0) {
    // If the first volunteer has accepted the order, the second volunteer hasn't accepted it yet.
    const secondState = state === ASSIGNMENT_ACCEPTED ? ASSIGNMENT_PENDING : state
    assignments.push(createAssignment(volunteers[4]!, secondState, age))
  }
  return {
    id: hashId(`practice/order/${index}`),
    service,
    userId: account.id,
    status,
    bookUserName: account.name,
    bookUserPhone: account.phone,
    address: place.regionFirst + place.regionSecond + place.regionThird + place.address,
    remarks: index % 4 === 3 ? '' : '家里有老人，请下午三点以后来。',
    createtime: minutesAgo(age + 60),
    distributeTime: isDispatched ? minutesAgo(age + 45) : '',
    score: status === FINISHED && index % 2 ? 5 : 0,
    reason: status === EXPIRED && !isDispatched ? '附近暂无志愿者' : '',
    assignments: isDispatched ? assignments : [],
    ...(index % 20 === 3 && { appraisal: createAppraisal(`${index}`) }),
  }
})

export const findOrder = (id: unknown) => orders.find((order) => order.id === id)

export const findAssignment = ({ assignments }: Order, volunteerId: unknown) =>
  assignments.find(({ distributeVolunteerId }) => distributeVolunteerId === volunteerId)

export const ordersAssignedTo = (volunteerId: unknown) =>
  orders.filter((order) => findAssignment(order, volunteerId))
