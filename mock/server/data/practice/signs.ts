import { idOf, minutesAgo, today } from '../common.ts'
import { APPROVED, cases, enrolments, findActivity } from './activities.ts'
import { volunteers } from './people.ts'

const DAY = 24 * 60

/** One stay of a volunteer at an activity. */
export interface Sign {
  id: string
  activityId: string
  volunteerId: string
  firstSignTime: string
  lastSignTime?: string
  /** Minutes. */
  serviceTime: number
}

const own = enrolments
  .filter(({ volunteerId, state }) => volunteerId === volunteers[0]!.id && state === APPROVED)
  .map(({ activityId }) => activityId)

/** What the first volunteer did in the last months, the latest first: one page and one more. */
export const signs: Sign[] = Array.from({ length: 31 }, (_, at) => {
  const begin = (at * 9 + 1) * DAY + 300
  const minutes = [125, 60, 59, 180][at % 4]!
  return {
    id: idOf(`practice/sign/${at}`),
    volunteerId: volunteers[0]!.id,
    activityId: at % 6 === 0 ? cases.here!.id : own[at % own.length]!,
    firstSignTime: minutesAgo(begin),
    lastSignTime: minutesAgo(begin - minutes),
    serviceTime: minutes,
  }
})
// An older server wrote this one, and on that day nobody signed out.
signs[1]!.firstSignTime = `${signs[1]!.firstSignTime.replace(' ', 'T')}.000`
Object.assign(signs[2]!, { lastSignTime: undefined, serviceTime: 0 })

export const findToday = (activityId: unknown, volunteerId: unknown) =>
  signs.find(
    (sign) =>
      sign.activityId === activityId &&
      sign.volunteerId === volunteerId &&
      sign.firstSignTime.startsWith(today()),
  )

/** Signs somebody in, or out if they are there. Who comes back is signed in anew. */
export function sign(activityId: string, volunteerId: string) {
  const open = findToday(activityId, volunteerId)
  if (!open || open.lastSignTime) {
    const id = idOf(`practice/sign/${signs.length}`)
    signs.unshift({ id, activityId, volunteerId, firstSignTime: minutesAgo(0), serviceTime: 0 })
    return
  }
  const begun = new Date(open.firstSignTime.replace(' ', 'T')).getTime()
  open.lastSignTime = minutesAgo(0)
  open.serviceTime = Math.ceil((Date.now() - begun) / 60_000) // begun minutes count
  const volunteer = volunteers.find(({ id }) => id === volunteerId)
  if (volunteer) volunteer.serviceDuration += open.serviceTime
}

/** As lists have it, which name the activity. */
export function signFor(one: Sign) {
  const { title, placeName } = findActivity(one.activityId)!
  return { ...one, title, placeName }
}
