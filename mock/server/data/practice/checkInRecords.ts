import { times } from '../../times.ts'
import { hashId, minutesAgo, today } from '../common.ts'
import { APPROVED, enrolments, exampleActivities, findActivity } from './activities.ts'
import { volunteers } from './people.ts'

/** A day in minutes. */
const DAY = 24 * 60

/** A volunteer's visit to an activity, from check-in to check-out. */
export interface CheckInRecord {
  id: string
  activityId: string
  volunteerId: string
  firstSignTime: string
  /** Missing until the volunteer checks out. */
  lastSignTime?: string
  /** Minutes between check-in and check-out. */
  serviceTime: number
}

const joinedActivityIds = enrolments
  .filter(({ volunteerId, state }) => volunteerId === volunteers[0]!.id && state === APPROVED)
  .map(({ activityId }) => activityId)

/**
 * All records, latest first. At the start, there are 31 records of the first volunteer, which don't fit on one
 * page.
 */
export const checkInRecords: CheckInRecord[] = times(31, (index) => {
  const checkInAge = (index * 9 + 1) * DAY + 300
  const serviceTime = [125, 60, 59, 180][index % 4]!
  return {
    id: hashId(`practice/sign/${index}`),
    volunteerId: volunteers[0]!.id,
    activityId:
      index % 6 === 0
        ? exampleActivities.nearby!.id
        : joinedActivityIds[index % joinedActivityIds.length]!,
    firstSignTime: minutesAgo(checkInAge),
    lastSignTime: minutesAgo(checkInAge - serviceTime),
    serviceTime,
  }
})
// This record has a time in another format, `2027-01-31T08:05:00.000`. Pages must understand both formats.
checkInRecords[1]!.firstSignTime = `${checkInRecords[1]!.firstSignTime.replace(' ', 'T')}.000`
// In this record, the volunteer forgot to check out.
Object.assign(checkInRecords[2]!, { lastSignTime: undefined, serviceTime: 0 })

/** Returns a volunteer's latest check-in at an activity today, or `undefined` if there is none. */
export const findTodaysRecord = (activityId: unknown, volunteerId: unknown) =>
  checkInRecords.find(
    (record) =>
      record.activityId === activityId &&
      record.volunteerId === volunteerId &&
      record.firstSignTime.startsWith(today()),
  )

/**
 * Checks a volunteer out of an activity if they are there, and otherwise checks them in. Volunteers can check
 * in several times a day.
 */
export function checkInOrOut(activityId: string, volunteerId: string) {
  const record = findTodaysRecord(activityId, volunteerId)
  if (!record || record.lastSignTime) {
    const id = hashId(`practice/sign/${checkInRecords.length}`)
    checkInRecords.unshift({
      id,
      activityId,
      volunteerId,
      firstSignTime: minutesAgo(0),
      serviceTime: 0,
    })
    return
  }
  const checkInTime = Date.parse(record.firstSignTime.replace(' ', 'T'))
  record.lastSignTime = minutesAgo(0)
  record.serviceTime = Math.ceil((Date.now() - checkInTime) / 60_000)
  const volunteer = volunteers.find(({ id }) => id === volunteerId)
  if (volunteer) volunteer.serviceDuration += record.serviceTime
}

/** Adds the title and the place of the activity to a record. */
export function withActivityFields(record: CheckInRecord) {
  const { title, placeName } = findActivity(record.activityId)!
  return { ...record, title, placeName }
}
