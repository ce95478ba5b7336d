/*
 * Takes a stored application through the form and back, and checks which problem is reported first
 * when a single answer is spoilt.
 */
import { expect, test } from 'vitest'
import { useValidation } from 'kit/forms/useValidation'
import { applicationOf, formOf, rulesOf } from './applicationForm'

const said = {
  userName: '王秀兰',
  idCard: '36010319620615123x',
  phone: '13900000000',
  gender: 2,
  birth: '1962-06-15',
  politicalAffiliation: '1',
  topDegree: '2',
  volunteerType: '3',
  skill: '剪纸',
  orgId: 'o1',
  orgName: '北梧区新时代文明实践中心',
  regionFirst: '北梧区',
  regionFirstCode: '1',
}
/**
 * The names are needed beside the codes, because a choice without its name is dropped from the
 * form.
 */
const names = { politics: '群众', degree: '高中', kind: '热心居民' }
/**
 * Gives the first message of a form made from the valid record with some changes, or undefined if
 * it passes.
 */
function firstProblem(change: object) {
  const form = formOf({ ...said, names, ...change })
  const { errorMessages, validate } = useValidation(form, rulesOf(form))
  return validate() ? undefined : Object.values(errorMessages.value)[0]
}

test('what was said before can be sent again as it was', () => {
  const form = formOf({ ...said, names })
  expect(firstProblem({})).toBeUndefined()
  // Matched only in part, as the form adds empty texts for fields that the record lacks.
  expect(applicationOf(form, said.phone)).toMatchObject(said)
})

// The case with a future birth also lacks a skill, which shows that the earlier rule speaks first.
test.each([
  [{ idCard: '36010319620615123' }, '请输入正确身份证号'],
  [{ idCard: '3601031962061512x3' }, '请输入正确身份证号'],
  [{ gender: 0 }, '请选择性别'],
  [{ birth: '2999-01-01', skill: '' }, '请选择正确出生年月'],
  [{ names: { ...names, kind: '' } }, '请选择志愿者类型'],
  [{ regionFirst: '' }, '请选择所在区域'],
  [{ orgName: '' }, '请选择申请机构'],
])('%o: %s', (change, problem) => expect(firstProblem(change)).toBe(problem))
