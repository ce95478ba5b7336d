import { accounts } from '../../../accounts.ts'
import { hashId } from '../common.ts'
import { createPlace, districtAt } from './areas.ts'

/** An address to which a user orders services. */
export interface Address {
  id: string
  userId: string
  userName: string
  connectNumber: string
  address: string
  isDefault: boolean
  [regionField: string]: unknown
}

const [lin, chen] = accounts

/** All addresses. The third account has none at the start. */
export const addresses: Address[] = [lin!, lin!, lin!, lin!, chen!].map((owner, index) => {
  const id = hashId(`practice/address/${index}`)
  return {
    ...createPlace(districtAt(index), id),
    id,
    userId: owner.id,
    isDefault: index % 4 === 0,
    userName: index === 2 ? '林妈妈' : owner.name,
    connectNumber: owner.phone,
  }
})

export const addressesOf = (userId: string) =>
  addresses.filter((address) => address.userId === userId)

/** If an address is marked as the default, removes that mark from all other addresses of the user. */
export function clearOtherDefaults({ id, userId, isDefault }: Address) {
  if (!isDefault) return
  for (const address of addressesOf(userId)) address.isDefault = address.id === id
}
