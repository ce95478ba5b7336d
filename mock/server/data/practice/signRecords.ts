import { times } from '../../times.ts'
import { hashId, minutesAgo, today } from '../common.ts'
import { APPROVED, enrolments, exampleActivities, findActivity } from './activities.ts'
import { volunteers } from './people.ts'

/** Duration in minutes. */
const DAY = 24 * 60

/** When a volunteer signed in and out at an activity. */
export interface SignRecord {
  id: string
  activityId: string
  volunteerId: string
  firstSignTime: string
  /** Missing until the volunteer signs out. */
  lastSignTime?: string
  /** Minutes between signing in and signing out. */
  serviceTime: number
}

const joinedActivityIds = enrolments
  .filter(({ volunteerId, state }) => volunteerId === volunteers[0]!.id && state === APPROVED)
  .map(({ activityId }) => activityId)

/** All records, the latest first. At the start, the first volunteer has 31 records, which fill more than a page. */
export const signRecords: SignRecord[] = times(31, (index) => {
  const signInAge = (index * 9 + 1) * DAY + 300
  const serviceTime = [125, 60, 59, 180][index % 4]!
  return {
    id: hashId(`practice/sign/${index}`),
    volunteerId: volunteers[0]!.id,
    activityId:
      index % 6 === 0
        ? exampleActivities.nearby!.id
        : joinedActivityIds[index % joinedActivityIds.length]!,
    firstSignTime: minutesAgo(signInAge),
    lastSignTime: minutesAgo(signInAge - serviceTime),
    serviceTime,
  }
})
// One record has a time in another format, `2027-01-31T08:05:00.000`, which pages must understand, too.
signRecords[1]!.firstSignTime = `${signRecords[1]!.firstSignTime.replace(' ', 'T')}.000`
// In this record, the volunteer forgot to sign out.
Object.assign(signRecords[2]!, { lastSignTime: undefined, serviceTime: 0 })

/** Returns today's latest record of a volunteer at an activity. */
export const findTodaysRecord = (activityId: unknown, volunteerId: unknown) =>
  signRecords.find(
    (record) =>
      record.activityId === activityId &&
      record.volunteerId === volunteerId &&
      record.firstSignTime.startsWith(today()),
  )

/** Signs a volunteer out if they are signed in, otherwise signs them in, even if they left earlier today. */
export function signInOrOut(activityId: string, volunteerId: string) {
  const record = findTodaysRecord(activityId, volunteerId)
  if (!record || record.lastSignTime) {
    const id = hashId(`practice/sign/${signRecords.length}`)
    signRecords.unshift({
      id,
      activityId,
      volunteerId,
      firstSignTime: minutesAgo(0),
      serviceTime: 0,
    })
    return
  }
  const signInTime = Date.parse(record.firstSignTime.replace(' ', 'T'))
  record.lastSignTime = minutesAgo(0)
  record.serviceTime = Math.ceil((Date.now() - signInTime) / 60_000)
  const volunteer = volunteers.find(({ id }) => id === volunteerId)
  if (volunteer) volunteer.serviceDuration += record.serviceTime
}

/** Adds the title and the place of the activity to a record. */
export function withActivityFields(record: SignRecord) {
  const { title, placeName } = findActivity(record.activityId)!
  return { ...record, title, placeName }
}
