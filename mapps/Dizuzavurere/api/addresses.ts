/*
 * Reads and writes the reader's addresses for orders. Forms send the platform's names, such as
 * `userName`, while lists pass through `named`, so that readers of `OrderAddress` find `contacts`,
 * `contactNumber` and `detailAddress` filled in.
 */
import type { ApiResponse, ListResponse } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import type { ServiceRegion } from '#api/orders'
import { practiceHttp } from '#http'

/** Where somebody wants to be served. */
export interface OrderAddress extends ServiceRegion {
  id: string
  contacts: string
  contactNumber: string
  detailAddress: string
  isDefault?: boolean | number | string
}

/** The platform has two names for three of the fields. */
interface SentAddress extends Partial<OrderAddress> {
  id: string
  userName?: string
  connectNumber?: string
  address?: string
}

/**
 * `||` also passes over an empty text: `contacts: ''` with `userName: 'A'` gives 'A', and with
 * neither the field is ''. The platform's own names stay on the object through the spread.
 */
const named = (sent: SentAddress): OrderAddress => ({
  ...sent,
  contacts: sent.contacts || sent.userName || '',
  contactNumber: sent.contactNumber || sent.connectNumber || '',
  detailAddress: sent.detailAddress || sent.address || '',
})

/** The reader's addresses. */
export async function queryAddressList(): Promise<ResultPair<ListResponse<OrderAddress>>> {
  const [answer, error] = await practiceHttp.get<ListResponse<SentAddress>>(
    '/cpcapi/order/queryAddressList',
  )
  if (error) return [undefined, error]
  // An answer without a list keeps `list` undefined rather than making it empty.
  return [{ list: answer.list?.map(named) }, undefined]
}

/** An address as its form sends it. */
export interface AddressForm extends ServiceRegion {
  userName: string
  connectNumber: string
  address: string
  isDefault: 0 | 1
}

export const addAddress = (address: AddressForm) =>
  practiceHttp.get<ApiResponse>('/cpcapi/order/addAddress', address)

export const updateAddress = (address: AddressForm & { id: string }) =>
  practiceHttp.get<ApiResponse>('/cpcapi/order/updateAddress', address)
