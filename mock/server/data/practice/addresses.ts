import { accounts } from '../../../accounts.ts'
import { idOf } from '../common.ts'
import { areaAt, placeIn } from './areas.ts'

export interface Address {
  id: string
  userId: string
  userName: string
  connectNumber: string
  address: string
  isDefault: boolean
  [region: string]: unknown
}

const [lin, chen] = accounts

/** Where the account owners want to be served; the third one has said nothing yet. */
export const addresses: Address[] = [lin!, lin!, lin!, lin!, chen!].map((owner, at) => {
  const id = idOf(`practice/address/${at}`)
  return {
    ...placeIn(areaAt(at), id),
    id,
    userId: owner.id,
    isDefault: at % 4 === 0,
    userName: at === 2 ? '林妈妈' : owner.name,
    connectNumber: owner.phone,
  }
})

export const addressesOf = (userId: string) => addresses.filter((one) => one.userId === userId)

/** Nobody has two default addresses. */
export function keepDefault({ id, userId, isDefault }: Address) {
  if (!isDefault) return
  for (const address of addressesOf(userId)) address.isDefault = address.id === id
}
