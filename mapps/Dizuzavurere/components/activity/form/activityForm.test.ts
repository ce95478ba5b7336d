/*
 * Follows an activity through the form: `fillForm` reads it, `rulesOf` judges it and
 * `writeActivity` turns it into what is sent. One sample activity and one team as publisher serve
 * the cases, each of which changes only what it is about.
 */
import { expect, test } from 'vitest'
import { useValidation } from 'kit/forms/useValidation'
import { publishersOf } from '#components/publish/publishers'
import { fillForm, rulesOf, writeActivity, type ActivityForm } from './activityForm'

const viewer = { userId: 'u', userName: '林晓雨' }
const org = { id: 'o', userId: 'm', userName: '陈志远', name: '实践中心' }
const [team] = publishersOf({ ...viewer, vtGroup: { id: 't', name: '巾帼' } } as never)

/**
 * The times differ in notation on purpose: `fillForm` brings them all to minutes, so '2027-01-20'
 * becomes '2027-01-20 00:00'.
 */
const activity = {
  id: 'a',
  title: '清洁行动',
  type: 2,
  target: '居民',
  isRecruit: 1,
  recruitNum: 5,
  startTime: '2027-02-01T09:00:00.000',
  endTime: '2027-02-02 18:00:00',
  recruitStartTime: '2027-01-20',
  recruitEndTime: '2027-02-02 18:00:00',
  contacts: '小林',
  contactNumber: '13800000000',
  placeName: '公园',

  regionFirst: '梧城区',
  regionFirstCode: '01',
  regionSecond: '长岭镇',
  regionSecondCode: '02',
}

// Type 0 and a missing type count alike. The manager is the organisation's own user 'm', not the
// viewer 'u'.
test.each([
  [0, 3],
  [undefined, 3],
  ['2', 4],
])('an organisation of type %s publishes as kind %i', (orgType, kind) => {
  const [publisher] = publishersOf({ ...viewer, org: { ...org, orgType } } as never)
  expect(publisher).toMatchObject({ createrType: kind, managerId: 'm', managerName: '陈志远' })
})

// Limits are tried one minute off; the unchanged form shows that recruiting may end exactly with
// the activity. '八' becomes NaN, which also fails the minimum of 1.
test.each<[Partial<ActivityForm>, string | undefined]>([
  [{}, undefined],
  [{ start: '2027-02-03 00:00' }, '活动开始时间不能晚于结束时间'],
  [{ recruitEnd: '2027-02-02 18:01' }, '招募结束时间不能晚于活动结束时间'],
  [{ recruitEnd: '2027-02-01 08:59' }, '招募结束时间不能早于活动开始时间'],
  [{ recruitNum: '0' }, '招募人数不能小于1'],
  [{ recruitNum: '八' }, '招募人数不能小于1'],
  [{ isRecruit: false, recruitEnd: '', recruitNum: '' }, undefined],
])('%j: %s', (change, problem) => {
  const form = { ...fillForm(activity), ...change }
  // The rules read this same `form` object, so both calls must get it.
  const { errorMessages, validate } = useValidation(
    form,
    rulesOf(form, () => team),
  )
  expect(validate()).toBe(!problem)
  // A start after the end also breaks the rule for `recruitEnd`; the message for `end` comes first
  // because its rule does.
  expect(Object.values(errorMessages.value)[0]).toBe(problem)
})

test('an activity is sent as it was read, without what only recruiting needs when it is off', () => {
  const form = fillForm(activity)
  expect(writeActivity(form, 'c.jpg', team!)).toMatchObject({
    startTimeStr: '2027-02-01 09:00:00',
    recruitStartTimeStr: '2027-01-20 00:00:00',
    type: '2',
    regionLevel: '2',
    regionSecondCode: '02',
    createrType: '2',
    recruitNum: 5,
    managerId: 'u',
    orgId: 't',
    orgName: '巾帼',
  })
  const written = writeActivity({ ...form, isRecruit: false }, 'c.jpg', team!)
  expect(written).toMatchObject({ isRecruit: 0 })
  // `isRecruit` doesn't begin with 'recruit', so it may stay.
  expect(Object.keys(written).filter((name) => /^recruit|post/.test(name))).toEqual([])
})
