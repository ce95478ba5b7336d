import { getStorage, setStorage } from 'kit/utils/storage'
import type { OrderAddress } from '#api/addresses'
import type { ServiceRegion } from '#api/orders'

const CHOSEN = 'practice_order_selected_address_id'

/** Remembers in all windows which address somebody chose last. */
export const saveSelectedAddressId = (id: string) => setStorage(CHOSEN, id)

const regionTextOf = ({ regionFirst = '', regionSecond = '', regionThird = '' }: ServiceRegion) =>
  [regionFirst, regionSecond, regionThird].map((name) => name.trim()).join('')

export const formatAddressText = (address: OrderAddress) =>
  regionTextOf(address) + address.detailAddress.trim()

const isDefault = (address: OrderAddress) => Number(address.isDefault) === 1

/** The address with that id, else the default one, else the first. */
export const pickOrderAddress = (
  addresses: OrderAddress[] = [],
  id: string = getStorage(CHOSEN),
): OrderAddress | undefined =>
  addresses.find((address) => address.id === id) ?? addresses.find(isDefault) ?? addresses[0]

/** Whether an address lies in a region: its deepest code decides, and one without codes is everywhere. */
function liesIn(address: OrderAddress, region: ServiceRegion) {
  const { regionFirstCode: first, regionSecondCode: second, regionThirdCode: third } = region
  if (third) return third === address.regionThirdCode
  if (second) return second === address.regionSecondCode
  return !first || first === address.regionFirstCode
}

/** Whether a service comes to an address; without regions it comes everywhere. */
export const isAddressInRegions = (address: OrderAddress, regions: ServiceRegion[] = []) =>
  !regions.length || regions.some((region) => liesIn(address, region))

/** The addresses to which a service comes, and the others. */
export function splitAddressesByRegions(addresses: OrderAddress[] = [], regions?: ServiceRegion[]) {
  const isValid = (address: OrderAddress) => isAddressInRegions(address, regions)
  return {
    validList: addresses.filter(isValid),
    invalidList: addresses.filter((address) => !isValid(address)),
  }
}

export const pickAddressInRegions = (
  addresses?: OrderAddress[],
  regions?: ServiceRegion[],
  id?: string,
) => pickOrderAddress(splitAddressesByRegions(addresses, regions).validList, id)

/** The region of somebody's default address, or of their first. */
export function getDefaultAddressRegion(addresses: OrderAddress[] = []) {
  const address = addresses.find(isDefault) ?? addresses[0]
  if (!address) return
  const { regionFirstCode = '', regionSecondCode = '', regionThirdCode = '' } = address
  return {
    areaText: regionTextOf(address),
    regionFirstCode,
    regionSecondCode,
    regionThirdCode,
    regionLevel: Number(address.regionLevel ?? 0),
  }
}
