/*
 * Converts an application between the record that the platform keeps and the form that a user
 * edits. `formOf` turns codes into choices with names, `rulesOf` checks them, and `applicationOf`
 * turns them back into codes, which needs a form that has passed those rules.
 */
import { firstError } from 'kit/forms/useValidation'
import { formatTime } from 'kit/utils/format'
import type { DictionaryEntry } from '#api/areas'
import type { VolunteerApplication } from '#api/volunteers'
import { regionOf } from '#components/region/regions'
import { SEXES, type OwnApplication } from './applicants'

/**
 * Checks the shape only: 17 digits, then a digit or X in either case.
 */
const ID_CARD = /^\d{17}[\dXx]$/

/** What has no name has to be chosen again. */
const chosen = (code?: string | number, name?: string): DictionaryEntry | undefined =>
  code && name ? { code, name } : undefined

/** The form as it begins: with what was said before. */
export function formOf(said: OwnApplication) {
  // A gender of 0 has no entry in `SEXES`, so the sex has to be chosen.
  const { userName = '', idCard = '', birth = '', skill = '', gender = 0, names } = said
  const { department = '', address = '', briefIntr = '' } = said
  return {
    userName,
    idCard,
    birth,
    skill,
    department,
    address,
    briefIntr,
    sex: chosen(gender, SEXES[gender]),
    politics: chosen(said.politicalAffiliation, names.politics),
    degree: chosen(said.topDegree, names.degree),
    kind: chosen(said.volunteerType, names.kind),
    region: regionOf(said),
    organisation: chosen(said.orgId, said.orgName),
  }
}
type Form = ReturnType<typeof formOf>

/**
 * The functions read the form when they are called, so they see later changes.
 */
export const rulesOf = (form: Form) => ({
  userName: '请输入真实姓名',
  idCard: () =>
    firstError(
      [!form.idCard, '请输入身份证号'],
      [!ID_CARD.test(form.idCard), '请输入正确身份证号'],
    ),
  sex: '请选择性别',
  politics: '请选择政治面貌',
  // Dates as YYYY-MM-DD sort as text in order of time: "2999-01-01" is refused, today passes.
  birth: () =>
    firstError(
      [!form.birth, '请选择出生年月'],
      [form.birth > formatTime(new Date(), 'YYYY-MM-DD'), '请选择正确出生年月'],
    ),
  degree: '请选择最高学历',
  kind: '请选择志愿者类型',
  skill: '请填写个人特长',
  region: '请选择所在区域',
  organisation: '请选择申请机构',
})

/** What a form says that has passed the checks. */
export function applicationOf(form: Form, phone: string): VolunteerApplication {
  // The choices are taken out so that only plain texts are spread into the record. The assertions
  // below rely on the rules having required each choice.
  const { sex, politics, degree, kind, region, organisation, ...texts } = form
  return {
    ...texts,
    ...region!.region,
    phone,
    gender: Number(sex!.code),
    politicalAffiliation: String(politics!.code),
    topDegree: String(degree!.code),
    volunteerType: String(kind!.code),
    orgId: String(organisation!.code),
    orgName: organisation!.name,
  }
}
