import { flatRecordOf } from 'kit/api/responses'
import { getVtApplyDetail, type VolunteerApplication } from '#api/volunteers'
import { getDictionaryName } from '#dictionary'

type Told = Partial<VolunteerApplication>

export const SEXES: Record<number, string> = { 1: '男', 2: '女' }

/** Adds the names of what a record has as codes: empty for codes that stand for nothing any more. */
export async function withNames<Record extends Told>(record: Record) {
  const [politics, degree, kind] = await Promise.all([
    getDictionaryName('POLITICS', record.politicalAffiliation),
    getDictionaryName('EDUCATION', record.topDegree),
    getDictionaryName('VOLUNTEER', record.volunteerType),
  ])
  return { ...record, names: { politics, degree, kind } }
}

/** What somebody has said of themselves who wants to be a volunteer, or is one. */
export type Applicant = Told & { names: { politics: string; degree: string; kind: string } }

/** The reader's own application: one that says nothing for who has none, nothing when it can't be had. */
export async function readOwnApplication() {
  const answer = getVtApplyDetail()
  const found = await flatRecordOf(answer)
  const [, failure] = await answer
  return failure && !failure.isPermanent ? undefined : withNames(found ?? {})
}
export type OwnApplication = NonNullable<Awaited<ReturnType<typeof readOwnApplication>>>
