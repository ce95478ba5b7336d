/*
 * Records when volunteers arrive at and leave an activity, and reports their stays. `doSign` goes
 * through a chain of checks and calls `sign` only after the last one, so a refused request leaves
 * the records unchanged. The other handlers only read: `showToday` looks up one day, and the lists
 * filter the shared `signs` and convert each entry with `signFor`.
 */
import {
  APPROVED,
  findActivity,
  findEnrolment,
  OFFLINE,
  OVER,
  RUNNING,
} from '../../data/practice/activities.ts'
import { done, pagedBriefly, practised, recordOf } from '../../data/practice/answers.ts'
import { isIn } from '../../data/practice/areas.ts'
import { speaksFor } from '../../data/practice/people.ts'
import { findToday, sign, signFor, signs } from '../../data/practice/signs.ts'
import { Refusal, type Call, type Family } from '../../server.ts'

const METRES_A_DEGREE = 111_320
/** How far from the place of an activity people may sign. */
const RANGE = 500

/**
 * Both values are in degrees; `metresBetween` converts to radians where it needs them.
 */
interface Position {
  latitude: number
  longitude: number
}

/**
 * Treats the ground as flat, which is accurate enough for short distances. Degrees of longitude
 * shrink towards the poles, hence the cosine. At latitude 30, a difference of 0.003 north and
 * 0.004 east gives hypot(0.003, 0.00346) × 111320, about 510 metres, which is just out of `RANGE`.
 */
function metresBetween(one: Position, other: Position) {
  const north = one.latitude - other.latitude
  const east = (one.longitude - other.longitude) * Math.cos((one.latitude * Math.PI) / 180)
  return Math.hypot(north, east) * METRES_A_DEGREE
}

const no = (status: number, msg = '') => ({ status: String(status), msg })

/** Signs a volunteer in or out, whichever is next: the platform decides that, not the page. */
function doSign(call: Call) {
  const { activityId, volunteerId, lat, lon } = call.query
  const activity = findActivity(activityId)
  if (!activity) return new Refusal('活动不存在')
  if (!speaksFor(call, volunteerId)) return new Refusal('志愿者与当前用户不符')
  // Missing, non-numeric and zero coordinates all count as no position.
  if (!Number(lat) || !Number(lon)) return new Refusal('缺少位置')
  // The first check that fails decides the status, so the order matters: someone without an
  // approved enrolment gets 50010 even if the activity is over.
  if (activity.state === OFFLINE) return no(50013)
  if (findEnrolment(activityId, volunteerId)?.state !== APPROVED) return no(50010)
  if (activity.stage === OVER) return no(activity.isRecruit ? 50012 : 50009)
  if (activity.stage !== RUNNING) return no(500)
  const place = { latitude: Number(activity.latitude), longitude: Number(activity.longitude) }
  const distance = metresBetween(place, { latitude: Number(lat), longitude: Number(lon) })
  if (distance > RANGE) return no(50011)
  sign(activity.id, String(volunteerId))
  return done
}

/** Today's stay, or just where it would be. */
function showToday({ query }: Call) {
  // For an unknown activity, both fields are undefined instead of causing an error.
  const { title, placeName } = findActivity(query.activityId) ?? {}
  return recordOf({ title, placeName, ...findToday(query.activityId, query.volunteerId) })
}

/**
 * Without an `activityId`, the filter keeps the volunteer's signs for all activities.
 */
const isOf = ({ query }: Call) => {
  return ({ activityId, volunteerId }: (typeof signs)[number]) =>
    volunteerId === query.volunteerId && (!query.activityId || activityId === query.activityId)
}

/** Those of some days, both included; without days all. */
const listSigns = pagedBriefly('volunteerId startTime endTime', (call) => {
  // Times are compared as text. The end is compared with only the first ten characters of the sign
  // time, the day, because the full text would sort after a bare date and drop the last day.
  const { startTime, endTime, lesseeId } = call.query
  return signs
    .filter(isOf(call))
    .filter(({ firstSignTime }) => !startTime || firstSignTime >= String(startTime))
    .filter(({ firstSignTime }) => !endTime || firstSignTime.slice(0, 10) <= String(endTime))
    .filter(({ activityId }) => !lesseeId || isIn(lesseeId, findActivity(activityId)!.lesseeId))
    .map(signFor)
})

/** Who comes to an activity of the civilisation practice, and how long they stay. */
export default {
  'GET practice/cpcapi/activity/queryTodaySign': practised('activityId volunteerId', showToday),
  'GET practice/cpcapi/activity/doSign': practised('activityId volunteerId lat lon', doSign),
  'GET practice/cpcapi/activity/querySignByVolunteer': practised(
    'activityId volunteerId',
    (call) => ({ ...done, list: signs.filter(isOf(call)).map(signFor) }),
  ),
  'GET practice/cpcapi/activity/queryVolunteerSign': listSigns,
} satisfies Family
