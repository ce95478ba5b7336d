import { findRow } from 'kit/findRow'
import { keepHearing } from 'kit/http'
import { user } from 'kit/user'
import { askOwn, ownQuery, type ReceiveType } from '#components/order/lists'
import type { OwnScene } from '#components/order/scenes'
import { askIdentity, own } from '#identity'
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
  const isSent = assignments.some(({ distributeVolunteerId: id }) => String(id) === volunteerId)
  return (!!phone && order?.bookUserPhone === phone) || (!!volunteerId && isSent)
}

const RECEIVED: ReceiveType[] = [1, 2]

/** Whether the server has an order in the reader's own lists; nothing when that can't be had. */
async function isListed(scene: OwnScene, id: string) {
  const goOn = keepHearing()
  if (!(await askIdentity())) return
  for (const type of scene === 'receive' ? RECEIVED : [undefined]) {
    const query = ownQuery(scene, type)
    const row = query && (await goOn(() => findRow(askOwn, query, (one) => String(one.id) === id)))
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
  const goOn = keepHearing()
  const found = await readOrdered(scene, id)
  if (!found || allowed.has(name)) return found
  const is =
    isNamedIn(found, { ...reader.value, ...own.value }) || (await goOn(() => isListed(scene, id)))
  if (readerId !== user.value.id) return
  if (is) allowed.add(name)
  return is ? found : is === false ? null : undefined
}
