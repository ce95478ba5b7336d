import { idOf } from '../../data/common.ts'
import { addresses, addressesOf, keepDefault, type Address } from '../../data/practice/addresses.ts'
import { done, practised, sorry, textsOf } from '../../data/practice/answers.ts'
import { tree } from '../../data/practice/areas.ts'
import { asked, readerOf } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'

/**
 * The platform has two names for three of the fields, and says by text or number what is usual. What an
 * address lacks is null.
 */
function asSent(address: Address, at: number) {
  const { userName, connectNumber, address: detailAddress, isDefault, ...rest } = address
  const sent =
    at % 2
      ? { ...rest, contacts: userName, contactNumber: connectNumber, detailAddress, isDefault }
      : { ...address, isDefault: isDefault ? '1' : '0' }
  return Object.fromEntries(
    Object.entries(sent).map(([name, value]) => [name, value === '' ? null : value]),
  )
}

const FIELDS =
  'userName connectNumber address isDefault regionLevel regionFirst regionFirstCode regionSecond regionSecondCode regionThird regionThirdCode'

/** Keeps an address as its form has it. */
const saving = (names: string, placeFor: (call: Call) => Address | undefined) =>
  practised(`${names} ${FIELDS}`.trim(), (call) => {
    const { regionFirstCode, regionLevel, isDefault, connectNumber } = asked(call)
    if (!readerOf(call)) return new Refusal('请先登录')
    if (!tree.some(({ code }) => code === regionFirstCode)) return new Refusal('地区不存在')
    if (!['1', '2', '3'].includes(String(regionLevel))) return new Refusal('地区级别不正确')
    if (String(connectNumber).length !== 11) return sorry('联系方式不正确')
    const address = placeFor(call)
    if (!address) return new Refusal('地址不存在')
    Object.assign(address, textsOf(call, 'userName', 'connectNumber', 'address'), {
      regionLevel: Number(regionLevel),
      isDefault: isDefault === '1',
    })
    keepDefault(address)
    return { ...done, msg: '保存成功' }
  })

function add(call: Call) {
  const id = idOf(`practice/address/${addresses.length}`)
  const texts = { userName: '', connectNumber: '', address: '' }
  addresses.push({ ...texts, id, userId: readerOf(call), isDefault: false })
  return addresses.at(-1)
}

/** Where people want to be served; everybody knows only their own addresses. */
export default {
  'GET practice/cpcapi/order/queryAddressList': practised('', (call) => ({
    ...done,
    list: addressesOf(readerOf(call)).map(asSent),
  })),
  'GET practice/cpcapi/order/addAddress': saving('', add),
  'GET practice/cpcapi/order/updateAddress': saving('id', (call) =>
    addressesOf(readerOf(call)).find(({ id }) => id === call.query.id),
  ),
} satisfies Family
