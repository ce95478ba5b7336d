import { findRow } from 'kit/api/findRow'
import { keepErrorListener } from 'kit/http'
import { user } from 'kit/user'
import type { OrderRecord } from '#api/orders'
import { askOwn, ownQuery } from '#components/order/lists'
import type { OwnScene } from '#components/order/scenes'
import { takeOver } from '#handover'
import { askIdentity, own, tryIdentity } from '#identity'
import type { OrderScene } from '#modes'
import { reader } from '#reader'
import { readOrdered, type Ordered } from './ordered'

/**
 * Whether an order's own record names the reader: they ordered it, or were sent for it. It names no
 * organisation by an id.
 */
function isNamedIn(
  { order, assignments }: Ordered,
  { phone, volunteerId }: { phone: string; volunteerId: string },
) {
  const isSent = assignments.some(({ distributeVolunteerId: id }) => id === volunteerId)
  return (!!phone && order?.bookUserPhone === phone) || (!!volunteerId && isSent)
}

type Place = [id: string, list: ReturnType<typeof ownQuery>]

/** What of an order is looked for in which of the reader's own lists. */
function placesOf(scene: OwnScene, id: string, { service }: Ordered): Place[] {
  if (scene === 'my-order') return [[id, ownQuery(scene)]]
  if (scene === 'receive') {
    return [
      [id, ownQuery(scene, 1)],
      [id, ownQuery(scene, 2)],
    ]
  }
  // An order that was dispatched may have left its list. The service stays in that of who offers it.
  return [
    [id, ownQuery(scene)],
    [service.id, ownQuery('my-service')],
  ]
}

/** Whether the order's record names the logged-in user. */
const isNamed = (found: Ordered) => isNamedIn(found, { ...reader.value, ...own.value })

/**
 * Whether the user's own lists contain the order, or its record names the volunteer that the user turns out to be.
 * `undefined` if that can't be found out.
 */
async function isListed(scene: OwnScene, id: string, found: Ordered) {
  const goOn = keepErrorListener()
  const identity = await (scene === 'my-order' ? tryIdentity() : askIdentity()) // anybody may order
  if (!identity) return
  if (isNamed(found)) return true
  for (const [wanted, list] of placesOf(scene, id, found)) {
    const isIt = (row: OrderRecord) => row.id === wanted
    const row = list && (await goOn(() => findRow(askOwn, list, isIt)))
    if (row !== null) return row && true
  }
  return false
}

/** By reader and order. An order leaves some lists with what they do about it here. */
const allowed = new Set<string>()

/**
 * As `readOrdered`, for a page that anybody can open by its address: an order tells where somebody lives,
 * so it is there for those alone who have to do with it.
 */
export async function readAllowed(scene: OrderScene, id: string) {
  if (scene === 'service' || scene === 'my-service') return readOrdered(scene, id)
  const { id: readerId } = user.value
  if (!readerId) return null
  const name = `${readerId} ${id}`
  if (takeOver(`order ${id}`)) allowed.add(name)
  const goOn = keepErrorListener()
  const found = await readOrdered(scene, id)
  if (!found || allowed.has(name)) return found
  const is = isNamed(found) || (await goOn(() => isListed(scene, id, found)))
  if (readerId !== user.value.id) return
  if (is) allowed.add(name)
  return is ? found : is === false ? null : undefined
}
