/*
 * Answers three kinds of sign-in requests: the published list of activities, a query for one
 * user's progress, and a page on which people sign in or make up a missed day. Activities and
 * progress come from `data/signing.ts`, so the page and the query report the same records. Each
 * finds its activity by id among those of one site, and only the page changes anything. A first
 * sign-in of the day also earns points, through `earn`.
 */
import { editions } from '../../../editions.ts'
import { counter, type Counter } from '../../counterPage.ts'
import { earn } from '../../data/points.ts'
import { activitiesOf, makeUp, progressOf, signToday } from '../../data/signing.ts'
import { signTokens } from '../../data/tokens.ts'
import { readerOf, signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'

/** A bare list, without an envelope. */
function publish({ params }: Call) {
  const site = editions.find(({ cloudAppId }) => cloudAppId === params.app)
  return site && activitiesOf(site)
}

/**
 * The token decides whose progress is read: its owner must match both the reader and the site id
 * in the form, or the status is 406. The activity is then sought on the owner's site, and an
 * unknown id gives status 500.
 */
function tellProgress(call: Call) {
  const owner = signTokens.ownerOf(call.headers.token)
  const isTheirs = owner?.userId === readerOf(call) && owner.site.siteId === call.form.siteId
  if (!isTheirs) return { status: 406, msg: 'token 已失效' }
  const activity = activitiesOf(owner.site).find(({ id }) => id === call.form.id)
  return activity
    ? { status: 200, obj: progressOf(owner.site, owner.userId, activity) }
    : { status: 500, msg: '活动不存在' }
}

/** What the address asks the page to do at once. */
const SIGN = '1'
const LIST = '3'

function showSigning({ site, json }: Call, userId: string): Counter | Refusal {
  const { cid, activityId, type, repairDate, action } = json
  if (cid !== site!.cloudAppId) return new Refusal('应用不存在')
  const activities = activitiesOf(site!)
  if (type === LIST) return { rows: activities.map(({ name, startTime }) => [name, startTime]) }

  const activity = activities.find(({ id }) => id === activityId)
  if (!activity) return new Refusal('活动不存在')
  let said = ''
  if (action === 'sign' || (action === 'open' && type === SIGN)) {
    // Points depend on this result, so a second sign-in on the same day changes only the message.
    const isNew = signToday(site!, userId, activity)
    if (isNew) earn(userId, 'sign')
    said = isNew ? '签到成功' : '今天已经签到了'
  } else if (action === 'open' && repairDate) {
    const isDone = makeUp(site!, userId, activity, Number(repairDate))
    said = isDone ? '补签成功' : '这一天不能补签'
  }
  // Read after the changes above, so that the counts include them and the button disappears once
  // today is signed.
  const { currentSign, continuityDays, cumulativeDays } = progressOf(site!, userId, activity)
  return {
    said,
    rows: [
      ['连续签到', `${continuityDays} 天`],
      ['累计签到', `${cumulativeDays} 天`],
    ],
    actions: currentSign ? {} : { sign: '签到' },
  }
}

/** Where people sign in daily. */
export default {
  'GET */sign/activity/:app/publish/index.json': publish,
  'POST */signapi/sign/getSimpleInfoById': signedWith('id', tellProgress),
  ...counter('/statics/cloud-signIn-h5/index.html', '签到', showSigning),
} satisfies Family
