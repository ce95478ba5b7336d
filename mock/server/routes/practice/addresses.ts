import { hashId } from '../../data/common.ts'
import {
  addresses,
  addressesOf,
  clearOtherDefaults,
  type Address,
} from '../../data/practice/addresses.ts'
import { regionTree } from '../../data/practice/areas.ts'
import {
  failure,
  pickTexts,
  requirePracticeFields,
  success,
} from '../../data/practice/responses.ts'
import { fieldsOf, userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'

/**
 * Converts an address to a row of a list. As on the platform, three fields have other names in some rows, and
 * `isDefault` is a boolean in some rows and a string in others. Empty fields become `null`.
 */
function toRow(address: Address, index: number) {
  const { userName, connectNumber, address: detailAddress, isDefault, ...rest } = address
  const row =
    index % 2
      ? { ...rest, contacts: userName, contactNumber: connectNumber, detailAddress, isDefault }
      : { ...address, isDefault: isDefault ? '1' : '0' }
  return Object.fromEntries(
    Object.entries(row).map(([name, value]) => [name, value === '' ? null : value]),
  )
}

const FORM_FIELDS =
  'userName connectNumber address isDefault regionLevel regionFirst regionFirstCode regionSecond regionSecondCode regionThird regionThirdCode'

/**
 * Creates a handler that checks a form with an address and saves the address.
 *
 * @param names names of further required fields, separated by spaces
 * @param getAddress returns the address to change, or `undefined` if it doesn't exist
 */
const saveAddress = (names: string, getAddress: (request: MockRequest) => Address | undefined) =>
  requirePracticeFields(`${names} ${FORM_FIELDS}`.trim(), (request) => {
    const { regionFirstCode, regionLevel, isDefault, connectNumber } = fieldsOf(request)
    if (!userIdOf(request)) return new Rejection('请先登录')
    if (!regionTree.some(({ code }) => code === regionFirstCode)) return new Rejection('地区不存在')
    if (!['1', '2', '3'].includes(String(regionLevel))) return new Rejection('地区级别不正确')
    if (String(connectNumber).length !== 11) return failure('联系方式不正确')
    const address = getAddress(request)
    if (!address) return new Rejection('地址不存在')
    Object.assign(address, pickTexts(request, 'userName', 'connectNumber', 'address'), {
      regionLevel: Number(regionLevel),
      isDefault: isDefault === '1',
    })
    clearOtherDefaults(address)
    return { ...success, msg: '保存成功' }
  })

function addEmptyAddress(request: MockRequest) {
  const address: Address = {
    id: hashId(`practice/address/${addresses.length}`),
    userId: userIdOf(request),
    userName: '',
    connectNumber: '',
    address: '',
    isDefault: false,
  }
  addresses.push(address)
  return address
}

/** Postal addresses to which users order services. */
export default {
  'GET practice/cpcapi/order/queryAddressList': requirePracticeFields('', (request) => ({
    ...success,
    list: addressesOf(userIdOf(request)).map(toRow),
  })),
  'GET practice/cpcapi/order/addAddress': saveAddress('', addEmptyAddress),
  'GET practice/cpcapi/order/updateAddress': saveAddress('id', (request) =>
    addressesOf(userIdOf(request)).find(({ id }) => id === request.query.id),
  ),
} satisfies Routes
