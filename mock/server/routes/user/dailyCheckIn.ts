/*
 * Offers check-in activities in three ways: as a list for the app in the path, as a signed query
 * for a user's progress, and as an action page that checks users in. The query and the page both
 * take their numbers from `checkInProgressOf`. The query identifies the user by a check-in token,
 * while the page is handed the user's ID.
 */
import { editions } from '../../../editions.ts'
import { createActionPage, type ActionPageState } from '../../actionPage.ts'
import { completeTask } from '../../data/points.ts'
import {
  checkInActivitiesOf,
  makeUpCheckIn,
  checkInProgressOf,
  checkInToday,
} from '../../data/dailyCheckIn.ts'
import { checkInTokens } from '../../data/tokens.ts'
import { userIdOf, requireSignedFields } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'

/** Returns the published list of check-in activities. */
function listActivities({ params }: MockRequest) {
  const edition = editions.find(({ cloudAppId }) => cloudAppId === params.app)
  return edition && checkInActivitiesOf(edition)
}

function getProgress(request: MockRequest) {
  const owner = checkInTokens.findOwner(request.headers.token)
  // The token alone isn't enough: its owner must also match the user and the site that the request
  // names.
  const isOwner =
    owner?.userId === userIdOf(request) && owner.edition.siteId === request.form.siteId
  if (!isOwner) return { status: 406, msg: 'token 已失效' }
  const activity = checkInActivitiesOf(owner.edition).find(({ id }) => id === request.form.id)
  return activity
    ? { status: 200, obj: checkInProgressOf(owner.edition, owner.userId, activity) }
    : { status: 500, msg: '活动不存在' }
}

/** Values of the URL's parameter `type`: check in when the page opens, or list the activities. */
const CHECK_IN = '1'
const LIST = '3'

function runCheckInAction(
  { edition, json }: MockRequest,
  userId: string,
): ActionPageState | Rejection {
  const { cid, activityId, type, repairDate, action } = json
  if (cid !== edition!.cloudAppId) return new Rejection('应用不存在')
  const activities = checkInActivitiesOf(edition!)
  // The list is answered before `activityId` is looked up, so its URL needs no activity.
  if (type === LIST) return { rows: activities.map(({ name, startTime }) => [name, startTime]) }

  const activity = activities.find(({ id }) => id === activityId)
  if (!activity) return new Rejection('活动不存在')
  let message = ''
  // Checks in when the button is pressed, or already on opening if the URL has `type=1`. Such a
  // URL can be opened repeatedly: later visits on the same day only change the message.
  if (action === 'checkIn' || (action === 'open' && type === CHECK_IN)) {
    const isFirstToday = checkInToday(edition!, userId, activity)
    // Tied to the first check-in of the day, so that repeated visits don't complete the task
    // again.
    if (isFirstToday) completeTask(userId, 'sign')
    message = isFirstToday ? '签到成功' : '今天已经签到了'
  } else if (action === 'open' && repairDate) {
    // Reached only if the page didn't check in on opening: with `type=1`, a `repairDate` in the
    // URL is ignored. The date is converted with `Number` before it is passed on.
    const isMadeUp = makeUpCheckIn(edition!, userId, activity, Number(repairDate))
    message = isMadeUp ? '补签成功' : '这一天不能补签'
  }
  // Has to come after the check-in and the make-up, so that the day counts include them and the
  // button disappears once today is done.
  const { currentSign, continuityDays, cumulativeDays } = checkInProgressOf(
    edition!,
    userId,
    activity,
  )
  return {
    message,
    rows: [
      ['连续签到', `${continuityDays} 天`],
      ['累计签到', `${cumulativeDays} 天`],
    ],
    actions: currentSign ? {} : { checkIn: '签到' },
  }
}

/** Activities in which users get rewards for checking in every day. */
export default {
  'GET */sign/activity/:app/publish/index.json': listActivities,
  'POST */signapi/sign/getSimpleInfoById': requireSignedFields('id', getProgress),
  ...createActionPage('/statics/cloud-signIn-h5/index.html', '签到', runCheckInAction),
} satisfies Routes
