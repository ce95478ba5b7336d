import { flatRecordOf } from 'kit/api/responses'
import { getVtApplyDetail, type VolunteerApplication } from '#api/volunteers'
import { REJECTED } from '#components/review/reviews'
import { getDictionaryName } from '#dictionary'

/** Personal data of a volunteer, or of a user who applies to become one. */
export type Applicant = Partial<VolunteerApplication>

export const SEXES: Record<number, string> = { 1: '男', 2: '女' }

/**
 * Returns the names of the options that an application contains as codes; '' for codes that no longer exist.
 * `undefined` if the dictionary failed to load.
 */
async function findOptionNames(application: Applicant) {
  const [politics, degree, kind] = await Promise.all([
    getDictionaryName('POLITICS', application.politicalAffiliation),
    getDictionaryName('EDUCATION', application.topDegree),
    getDictionaryName('VOLUNTEER', application.volunteerType),
  ])
  if (politics === undefined || degree === undefined || kind === undefined) return
  return { politics, degree, kind }
}

const NO_NAMES = { politics: '', degree: '', kind: '' }

/**
 * Loads the user's own application. One without fields means that they have never applied. `undefined` if it
 * failed to load.
 */
export async function readOwnApplication() {
  const request = getVtApplyDetail()
  const application = (await flatRecordOf(request)) ?? {}
  const [, error] = await request
  if (error && !error.isPermanent) return
  // Only a rejected application can be changed. Without the names, users would have to select the options again.
  const isEditable = Number(application.auditStatus) === REJECTED
  const names = isEditable ? await findOptionNames(application) : NO_NAMES
  return names && { ...application, names }
}
export type OwnApplication = NonNullable<Awaited<ReturnType<typeof readOwnApplication>>>
