import { flatRecordOf } from 'kit/api/responses'
import {
  queryOrderDetail,
  queryServiceDetail,
  type OrderAppraisal,
  type OrderAssignment,
  type OrderBook,
  type OrderService,
} from '#api/orders'
import { EXPIRED } from '#components/order/orders'
import { askIdentity } from '#identity'
import type { OrderScene } from '#modes'

/** A service, and what came of it where it was ordered. */
export interface Ordered {
  service: OrderService
  order?: OrderBook
  appraisal?: OrderAppraisal
  /** The volunteers who were sent. */
  assignments: OrderAssignment[]
}

const WAITING = 1
const DONE = 4

async function readReply(scene: OrderScene, id: string) {
  if (scene === 'service' || scene === 'my-service') return flatRecordOf(queryServiceDetail(id))
  if (scene !== 'receive') return flatRecordOf(queryOrderDetail({ id }))
  const identity = await askIdentity()
  return identity && flatRecordOf(queryOrderDetail({ id, volunteerId: identity.vt?.id }))
}

/** What somebody finds who comes from there: null when there is no such thing, nothing when it fails. */
export async function readOrdered(
  scene: OrderScene,
  id: string,
): Promise<Ordered | null | undefined> {
  const reply = await readReply(scene, id)
  if (!reply) return reply
  const { data, serviceDetail, orderDetail: order, summaryDetail: appraisal, saList } = reply
  const service = data ?? serviceDetail
  return service?.id ? { service, order, appraisal, assignments: saList ?? [] } : null
}

/** How a volunteer stands to an order. Only where a single one was sent can nobody else be meant. */
export function assignmentOf({ assignments }: Ordered, volunteerId: string) {
  const isMeant = ({ distributeVolunteerId: id }: OrderAssignment) => id === volunteerId
  return assignments.find(isMeant) ?? (assignments.length === 1 ? assignments[0] : undefined)
}

export const statusOf = ({ order }: Ordered) => Number(order?.status ?? 0)

export const isExpired = (found: Ordered) =>
  Number(found.service.state) === EXPIRED || statusOf(found) === EXPIRED

export type OrderAction = 'order' | 'dispatch' | 'accept' | 'finish' | 'score' | 'appraise'

const ACTIONS: Record<OrderScene, (found: Ordered, volunteerId: string) => OrderAction | false> = {
  service: (found) => !found.order && !isExpired(found) && 'order',
  'my-service': () => false,
  dispatch: (found) => statusOf(found) === WAITING && 'dispatch',
  receive(found, volunteerId) {
    const state = Number(assignmentOf(found, volunteerId)?.state)
    if (state === 1) return statusOf(found) !== EXPIRED && 'accept'
    return state === 2 && 'finish'
  },
  'my-order': (found) => statusOf(found) === DONE && !(Number(found.order?.score) > 0) && 'score',
  appraise: (found) => !found.appraisal && statusOf(found) >= DONE && 'appraise',
}

/** The one thing that somebody can do about it who comes from there. */
export const actionOf = (scene: OrderScene, found: Ordered, volunteerId: string) =>
  ACTIONS[scene](found, volunteerId)
