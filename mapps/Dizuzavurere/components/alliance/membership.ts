import type { LoveApplication, LoveMember } from '#api/love'
import { regionOf } from '#components/form/forms'
import type { Viewer } from '#useViewer'

/** Who can join the alliance. */
export const KINDS = { 1: '机构', 2: '个人' } as const

/** The form as it begins: what was said before, else what is known of the reader. */
export const formOf = (member: Partial<LoveMember>, { userName, phone }: Viewer) => ({
  contacts: member.contacts || userName,
  contactNumber: member.contactNumber || phone,
  type: (Number(member.type) === 2 ? 2 : 1) as LoveApplication['type'],
  objName: member.objName ?? '',
  region: regionOf(member),
  address: member.address ?? '',
  introduce: member.introduce ?? '',
})
export type MemberFields = ReturnType<typeof formOf>

/** What keeps it from being sent, in the order of its fields. */
export const checksOf = (form: MemberFields): [isWrong: boolean, problem: string][] => [
  [!form.contacts, '请输入联系人'],
  [!form.contactNumber, '请输入联系方式'],
  [form.contactNumber.length !== 11, '请输入正确的联系方式'],
  [form.type === 1 && !form.objName, '请输入主体名称'],
  [!form.region, '请选择所在区域'],
  [!form.address, '请输入详细地址'],
  [!form.introduce.trim(), '请输入加入爱心联盟的理由'],
]
