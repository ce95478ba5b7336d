/*
 * Checks how a booking's day is read, how its base is pieced together from address and record, and
 * which problem the form rules report.
 */
import { expect, test } from 'vitest'
import { useValidation } from 'kit/forms/useValidation'
import { baseOf, dayOf, dayTextOf, rulesOf } from './booking'

test.each([
  ['2024-05-01T00:00:00', '2024-05-01'],
  ['2024/5/1', '2024-05-01'],
  ['改天', ''],
  [undefined, ''],
])('a booking for %s is on %s', (time, day) => expect(dayTextOf(dayOf(time))).toBe(day))

const said = { baseId: '', name: '', most: 0 }
// An id equal to the record's own, here `r`, is dropped; `b` differs and is kept as the base. What
// the address says wins, so 9 beats 50.
test('what the address leaves out is read from the booking, whose id is no base', () => {
  const booking = { id: 'r', baseName: '花园', serviceNum: 50 }
  expect(baseOf(booking, 'r', said)).toEqual({ baseId: '', name: '花园', most: 50 })
  expect(baseOf({ ...booking, id: 'b' }, 'r', said).baseId).toBe('b')
  expect(baseOf(booking, 'r', { baseId: 'b', name: '园', most: 9 })).toMatchObject({ most: 9 })
})

const form = { day: new Date(), attendNum: '51', userName: '小林', phone: '13800000000' }
// 51 people fail against a limit of 50 but pass with 0, which means that no limit is known.
test.each([
  [{ attendNum: '-1' }, 0, '请输入正确参加人数'],
  [{ attendNum: '许多' }, 0, '请输入正确参加人数'],
  [{ attendNum: '1.5' }, 0, '请输入正确参加人数'],
  [{}, 50, '参加人数超过当前基地最大可预约人数'],
  [{}, 0, undefined],
  [{ phone: '23800000000' }, 0, '请输入正确联系电话'],
])('%j of at most %i: %s', (change, most, problem) => {
  const changed = { ...form, ...change }
  // A `baseId` is set so that the `base` rule stays quiet and only the changed field can fail.
  const rules = rulesOf(changed, { ...said, baseId: 'b', most })
  const { errorMessages, validate } = useValidation(changed, rules)
  expect(validate()).toBe(!problem)
  expect(Object.values(errorMessages.value)[0]).toBe(problem)
})
