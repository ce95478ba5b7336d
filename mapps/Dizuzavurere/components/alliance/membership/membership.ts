import { firstError } from 'kit/forms/useValidation'
import type { LoveApplication, LoveMember } from '#api/alliance'
import { phoneFault } from '#components/form/phone'
import { regionOf } from '#components/region/regions'
import type { Reader } from '#reader'

/** Who can join the alliance. */
export const KINDS = [
  { value: 1, name: '机构' },
  { value: 2, name: '个人' },
] as const

/** The form as it begins: what was said before, else what is known of the reader. */
export const formOf = (member: Partial<LoveMember>, { userName, phone }: Reader) => ({
  contacts: member.contacts || userName,
  contactNumber: member.contactNumber || phone,
  type: (Number(member.type) === 2 ? 2 : 1) as LoveApplication['type'],
  objName: member.objName ?? '',
  region: regionOf(member),
  address: member.address ?? '',
  introduce: member.introduce ?? '',
})
type MemberFields = ReturnType<typeof formOf>

/** What keeps it from being sent. */
export const rulesOf = (form: MemberFields) => ({
  contacts: '请输入联系人',
  contactNumber: () => phoneFault(form.contactNumber, '请输入联系方式', '请输入正确的联系方式'),
  objName: () => firstError([form.type === 1 && !form.objName, '请输入主体名称']),
  region: '请选择所在区域',
  address: '请输入详细地址',
  introduce: '请输入加入爱心联盟的理由',
})
