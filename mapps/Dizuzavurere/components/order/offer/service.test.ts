/*
 * Checks who may offer a service, which fault of a form is told first, and what is sent for a
 * valid one. The tests share one viewer and one complete form; each validation case changes that
 * form only where it needs a fault.
 */
import { expect, test } from 'vitest'
import { useValidation } from 'kit/forms/useValidation'
import type { Viewer } from '#useViewer'
import { emptyService, providersOf, rulesOf, writeService, type ServiceForm } from './service'

/**
 * The organisation has the same id as the team below, so only the code and createrType can tell
 * them apart.
 */
const org = { id: 'same', userId: 'm', userName: '陈志远', name: '实践中心', lesseeId: 'l' }
const viewer = { userId: 'u', userName: '林晓雨', vtGroup: { id: 'same', name: '巾帼' } }
const providers = (orgType: unknown) =>
  providersOf({ ...viewer, org: { ...org, orgType } } as unknown as Viewer)

const region = {
  code: '02',
  text: '梧城区长岭镇',
  level: 2,
  region: {
    regionFirst: '梧城区',
    regionFirstCode: '01',
    regionSecond: '长岭镇',
    regionSecondCode: '02',
    regionThird: '',
    regionThirdCode: '',
  },
}
/**
 * This form must pass every rule, hence the expiry far in the future and the phone number of
 * exactly 11 characters.
 */
const form: ServiceForm = {
  ...emptyService('小林', '13800000000'),
  name: '修灯',
  serviceObj: '老人',
  summary: ' 上门 ',
  endTime: '2130-01-05 08:03',
  type: { code: '3', name: '维修' },
  scale: { code: 2, name: '团队' },
  region,
  serviceTime: 12059,
}

test('an organisation and a team with the same id are told apart; guests may offer nothing', () => {
  expect(providers(0)).toMatchObject([
    { code: 'organisation', createrType: 3, managerId: 'm' },
    { code: 'team', createrType: 2, managerId: 'u' },
  ])
  expect(providers('4').map(({ code }) => code)).toEqual(['team'])
})

// '00' is text but counts as zero days, so it is refused, while an empty field passes. In the last
// case both summary and number are wrong, and the number is told because its rule stands first.
test.each<[Partial<ServiceForm>, string | undefined]>([
  [{}, undefined],
  [{ readyTime: '00' }, '筹备天数不能为0'],
  [{ endTime: '2027-01-01 00:00' }, '服务过期时间不能早于当前时间'],
  [{ contactNumber: '1380000000' }, '请输入正确的联系电话'],
  [{ summary: ' ', contactNumber: '' }, '请输入正确的联系电话'],
])('%j: %s', (change, problem) => {
  const changed = { ...form, ...change }
  const { errorMessages, validate } = useValidation(
    changed,
    rulesOf(changed, () => providers(1)[0]),
  )
  expect(validate()).toBe(!problem)
  expect(Object.values(errorMessages.value)[0]).toBe(problem)
})

test('a service is sent with its one region and the time to the second', () => {
  const written = writeService(form, 'c.jpg', providers(1)[0]!)
  // An empty readyTime stays empty instead of turning into '0'.
  expect(written).toMatchObject({
    readyTime: '',
    summary: '上门',
    endTimeStr: '2130-01-05 08:03:00',
    serviceScale: 2,
    createrId: 'm',
    creater: '陈志远',
    orgId: 'same',
  })
  // The level moves in beside the region's names and codes, and the display text is left out.
  expect(JSON.parse(written.areaJson)).toEqual([{ regionLevel: 2, ...region.region }])
})
