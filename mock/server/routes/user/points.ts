import { paginate } from '../../data/common.ts'
import { pickByAccount } from '../../data/users.ts'
import {
  pointsBalanceOf,
  pointsPerDay,
  completeTask,
  pointsEntriesOf,
  pointsTasksOf,
} from '../../data/points.ts'
import { Rejection, RawResponse, type MockRequest, type Routes } from '../../server.ts'
import { requireSignature } from '../../signature.ts'

const RULES = `一、怎样获得积分
每天完成任务即可获得积分，各项任务每天有次数上限，次日零点重新计算。

二、怎样使用积分
积分可在积分商城兑换礼品，或参加抽奖。兑换后积分不退回。

三、积分的有效期
当年获得的积分，次年 12 月 31 日前有效，到期自动清零。

四、其他
以不正当手段获得的积分，平台有权收回。本规则自发布之日起施行，如有调整，以客户端公告为准。`

const DATE_TIME = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/

/** Lists earned or spent points from `beginTime` up to, not including, `endTime`. */
function listEntries({ query }: MockRequest) {
  const { userId, beginTime, endTime, pointType } = query as Record<string, string>
  if (!DATE_TIME.test(beginTime!) || !DATE_TIME.test(endTime!)) return new Rejection('时间格式错误')
  const entries = pointsEntriesOf(userId).filter(
    (entry) =>
      String(entry.pointType) === pointType &&
      entry.createTime >= beginTime! &&
      entry.createTime < endTime!,
  )
  const { pages, ...page } = paginate(entries, query)
  return { status: '200', ...page, pages, navigateLastPage: pages }
}

const getBalance = requireSignature(({ query, form }) => {
  const userId = String(form.userId ?? query.userId ?? '')
  const grade = pickByAccount(userId, [3, 0, 1])
  return { status: '200', userId, availableIntegral: pointsBalanceOf(userId), grade }
})

const INVITATION_PAGE = `<!doctype html>
<html lang="zh-CN">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>邀请好友</title>
  <style>
    body { margin: 0; padding: 64px 24px; font: 15px/1.6 sans-serif; text-align: center }
    b { display: block; margin: 16px; font-size: 32px; letter-spacing: 4px }
  </style>
  <h1>邀请好友，一起领积分</h1>
  <p>你的邀请码</p>
  <b>LG2027</b>
</html>
`

/**
 * Points that users earn and spend in the app. Mini-apps need no login token for these requests, only a
 * signature.
 */
export default {
  'GET /integralapi/api/integral/user/query': getBalance,
  'POST /integralapi/api/integral/user/query': getBalance,
  'GET /integralapi/api/integral/user/completionProgress': requireSignature(({ query }) => ({
    status: '200',
    list: pointsTasksOf(query.userId),
  })),
  'GET /integralapi/api/integral/rule/display': requireSignature(() => ({
    status: '200',
    ruleDescribe: RULES,
  })),
  // In this response, unlike the others, the status is a number.
  'GET /integralapi/api/integral/day/count': requireSignature(({ query }) => ({
    status: 200,
    list: pointsPerDay(query.userId, 15),
  })),
  'GET /integralapi/api/integral/log/day': requireSignature(listEntries),

  /** Called by the host app when a user has completed a task on one of its pages. */
  'POST /integralapi/report': ({ json: { userId, channel } }) => ({
    integral: userId ? completeTask(String(userId), String(channel)) : 0,
  }),
  'GET www/h5/InvitePage/index.html': () => new RawResponse(INVITATION_PAGE, 'text/html'),
} satisfies Routes
