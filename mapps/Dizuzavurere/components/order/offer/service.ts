import { firstError } from 'kit/forms/useValidation'
import type { createService } from '#api/orders'
import { publishersOf, type Publisher } from '#components/publish/publishers'
import type { ChosenRegion } from '#components/region/regions'
import { readTime } from '#times'
import type { Viewer } from '#useViewer'

const GUEST = 6

/** In whose name the viewer may offer services. */
export const providersOf = (viewer: Viewer) =>
  publishersOf(viewer).filter(({ createrType }) => createrType !== GUEST)

/** What people fill in. */
export const emptyService = (contacts = '', contactNumber = '') => ({
  name: '',
  serviceObj: '',
  summary: '',
  contacts,
  contactNumber,
  type: undefined as { code: string; name: string } | undefined,
  /** 1 for one person's work, 2 for a team's. */
  scale: undefined as { code: number; name: string } | undefined,
  region: undefined as ChosenRegion | undefined,
  /** Days, as they are typed. */
  readyTime: '',
  /** Minutes. */
  serviceTime: 0,
  /** To the minute. */
  endTime: '',
})
export type ServiceForm = ReturnType<typeof emptyService>

/** What may be missing or wrong, in the order in which people are told. */
export const rulesOf = (form: ServiceForm, provider: () => Publisher | undefined) => ({
  name: '请输入服务名称',
  type: '请选择服务类型',
  scale: '请选择服务规模',
  serviceObj: '请输入服务对象',
  region: '请选择服务区域范围',
  readyTime: () => firstError([form.readyTime && !Number(form.readyTime), '筹备天数不能为0']),
  serviceTime: '请选择服务时长',
  endTime: () =>
    firstError(
      [!form.endTime, '请选择过期时间'],
      [readTime(form.endTime).getTime() < Date.now(), '服务过期时间不能早于当前时间'],
    ),
  provider: () => firstError([!provider(), '请选择发布主体']),
  contacts: '请输入联系人',
  contactNumber: () => firstError([form.contactNumber.length !== 11, '请输入正确的联系电话']),
  summary: '请对服务进行简单的介绍',
})

/** A form without faults, as the platform takes it. */
export function writeService(
  form: ServiceForm,
  coverImg: string,
  { id: orgId, name: orgName, createrType, managerId, managerName }: Publisher,
): Parameters<typeof createService>[0] {
  const { name, contacts, contactNumber, serviceObj, readyTime, serviceTime, region } = form
  const { text: _text, level: regionLevel, region: levels } = region!
  return {
    name,
    contacts,
    contactNumber,
    serviceObj,
    serviceTime,
    coverImg,
    orgId,
    orgName,
    summary: form.summary.trim(),
    readyTime: readyTime && String(Number(readyTime)),
    serviceType: form.type!.code,
    endTimeStr: `${form.endTime}:00`,
    createrType,
    createrId: managerId,
    creater: managerName,
    areaJson: JSON.stringify([{ regionLevel, ...levels }]),
    serviceScale: form.scale!.code,
  }
}
