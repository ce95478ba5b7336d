import {
  APPROVED,
  ENDED,
  findActivity,
  findEnrolment,
  OFFLINE,
  RUNNING,
} from '../../data/practice/activities.ts'
import { isInArea } from '../../data/practice/areas.ts'
import {
  checkInOrOut,
  checkInRecords,
  findTodaysRecord,
  withActivityFields,
} from '../../data/practice/checkInRecords.ts'
import { canActAs } from '../../data/practice/people.ts'
import {
  handleListWithHasNext,
  requirePracticeFields,
  success,
  withSuccess,
} from '../../data/practice/responses.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'

const METRES_PER_DEGREE = 111_320
/** Distance from an activity, in metres, up to which volunteers can check in and out. */
const MAX_DISTANCE = 500

interface Position {
  latitude: number
  longitude: number
}

/** Returns the distance in metres. The result is accurate enough within a city. */
function getDistance(from: Position, to: Position) {
  const north = to.latitude - from.latitude
  const east = (to.longitude - from.longitude) * Math.cos((from.latitude * Math.PI) / 180)
  return Math.hypot(north, east) * METRES_PER_DEGREE
}

/**
 * Creates an error response with a status code instead of a message. The mini-app has its own texts for these
 * codes.
 */
const failureWithCode = (code: number) => ({ status: String(code), msg: '' })

/** Checks a volunteer in at an activity, or out if they are checked in. The request is the same for both. */
function checkVolunteerInOrOut(request: MockRequest) {
  const { activityId, volunteerId, lat, lon } = request.query
  const activity = findActivity(activityId)
  if (!activity) return new Rejection('活动不存在')
  if (!canActAs(request, volunteerId)) return new Rejection('志愿者与当前用户不符')
  if (!Number(lat) || !Number(lon)) return new Rejection('缺少位置')
  if (activity.state === OFFLINE) return failureWithCode(50013)
  if (findEnrolment(activityId, volunteerId)?.state !== APPROVED) return failureWithCode(50010)
  if (activity.stage === ENDED) return failureWithCode(activity.isRecruit ? 50012 : 50009)
  if (activity.stage !== RUNNING) return failureWithCode(500)
  const distance = getDistance(
    { latitude: Number(activity.latitude), longitude: Number(activity.longitude) },
    { latitude: Number(lat), longitude: Number(lon) },
  )
  if (distance > MAX_DISTANCE) return failureWithCode(50011)
  checkInOrOut(activity.id, String(volunteerId))
  return success
}

/** Returns the title and place of an activity, and today's check-in record of the volunteer if there is one. */
function showTodaysRecord({ query }: MockRequest) {
  const { title, placeName } = findActivity(query.activityId) ?? {}
  const record = findTodaysRecord(query.activityId, query.volunteerId)
  return withSuccess({ title, placeName, ...record })
}

/**
 * Returns the check-in records of a volunteer. If the request contains an `activityId`, returns only those of
 * that activity.
 */
const findCheckInRecords = ({ query }: MockRequest) =>
  checkInRecords.filter(
    ({ activityId, volunteerId }) =>
      volunteerId === query.volunteerId && (!query.activityId || activityId === query.activityId),
  )

/**
 * Lists a volunteer's check-in records from the day `startTime` to the day `endTime`. Either day can be
 * empty.
 */
const listCheckInRecords = handleListWithHasNext('volunteerId startTime endTime', (request) => {
  const { startTime, endTime, lesseeId } = request.query
  return findCheckInRecords(request)
    .filter(({ firstSignTime }) => !startTime || firstSignTime >= String(startTime))
    .filter(({ firstSignTime }) => !endTime || firstSignTime.slice(0, 10) <= String(endTime))
    .filter(({ activityId }) => !lesseeId || isInArea(lesseeId, findActivity(activityId)!.lesseeId))
    .map(withActivityFields)
})

/** Check-ins of volunteers at activities. */
export default {
  'GET practice/cpcapi/activity/queryTodaySign': requirePracticeFields(
    'activityId volunteerId',
    showTodaysRecord,
  ),
  'GET practice/cpcapi/activity/doSign': requirePracticeFields(
    'activityId volunteerId lat lon',
    checkVolunteerInOrOut,
  ),
  'GET practice/cpcapi/activity/querySignByVolunteer': requirePracticeFields(
    'activityId volunteerId',
    (request) => ({ ...success, list: findCheckInRecords(request).map(withActivityFields) }),
  ),
  'GET practice/cpcapi/activity/queryVolunteerSign': listCheckInRecords,
} satisfies Routes
