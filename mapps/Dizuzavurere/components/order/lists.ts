import type { PageQuery } from 'kit/api/responses'
import {
  queryDistribute,
  queryMyAppraise,
  queryMyOrder,
  queryMyService,
  queryToBeReceived,
} from '#api/orders'
import { own } from '#identity'
import type { OwnScene } from './scenes'

/** 1 are orders to take, 2 those that one was sent. */
export type ReceiveType = 1 | 2

/** What a list of the reader's own is asked for with; nothing for who has none. */
export function ownQuery(scene: OwnScene, type: ReceiveType = 1) {
  const { managerId, volunteerId, groupId, isParty } = own.value
  if (scene === 'receive' && !volunteerId) return null
  return { scene, type, managerId, volunteerId, groupId, isParty }
}
type Asked = NonNullable<ReturnType<typeof ownQuery>>

/** A page of such a list. */
export function askOwn({
  scene,
  type,
  managerId,
  volunteerId,
  groupId,
  ...party
}: Asked & PageQuery) {
  if (scene === 'my-service') {
    return queryMyService({ ...party, managerId, ...(groupId && { volunteerId: groupId }) })
  }
  if (scene === 'dispatch') return queryDistribute({ ...party, managerId })
  if (scene === 'receive') return queryToBeReceived({ ...party, volunteerId, type })
  return scene === 'appraise' ? queryMyAppraise({ ...party, managerId }) : queryMyOrder(party)
}
