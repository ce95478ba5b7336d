import { pageOf } from '../../data/common.ts'
import { beginningOf } from '../../data/members.ts'
import { balanceOf, daysOf, earn, entriesOf, tasksOf } from '../../data/points.ts'
import { Refusal, Reply, type Call, type Family } from '../../server.ts'
import { signed } from '../../signature.ts'

const RULES = `一、怎样获得积分
每天完成任务即可获得积分，各项任务每天有次数上限，次日零点重新计算。

二、怎样使用积分
积分可在积分商城兑换礼品，或参加抽奖。兑换后积分不退回。

三、积分的有效期
当年获得的积分，次年 12 月 31 日前有效，到期自动清零。

四、其他
以不正当手段获得的积分，平台有权收回。本规则自发布之日起施行，如有调整，以客户端公告为准。`

const TIME = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/

/** The entries of a kind from `beginTime` until just before `endTime`. */
function listEntries({ query }: Call) {
  const { userId, beginTime, endTime, pointType } = query as Record<string, string>
  if (!TIME.test(beginTime!) || !TIME.test(endTime!)) return new Refusal('时间格式错误')
  const rows = entriesOf(userId).filter(
    (entry) =>
      String(entry.pointType) === pointType &&
      entry.createTime >= beginTime! &&
      entry.createTime < endTime!,
  )
  const { pages, ...page } = pageOf(rows, query)
  return { status: '200', ...page, pages, navigateLastPage: pages }
}

const tellBalance = signed(({ query, form }) => {
  const userId = String(form.userId ?? query.userId ?? '')
  const grade = beginningOf(userId, [3, 0, 1])
  return { status: '200', userId, availableIntegral: balanceOf(userId), grade }
})

const INVITATION = `<!doctype html>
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

/** What people earn and spend in the app. Who asks is known by the signed `userId` alone. */
export default {
  'GET /integralapi/api/integral/user/query': tellBalance,
  'POST /integralapi/api/integral/user/query': tellBalance,
  'GET /integralapi/api/integral/user/completionProgress': signed(({ query }) => ({
    status: '200',
    list: tasksOf(query.userId),
  })),
  'GET /integralapi/api/integral/rule/display': signed(() => ({
    status: '200',
    ruleDescribe: RULES,
  })),
  // This one call tells its status as a number.
  'GET /integralapi/api/integral/day/count': signed(({ query }) => ({
    status: 200,
    list: daysOf(query.userId, 15),
  })),
  'GET /integralapi/api/integral/log/day': signed(listEntries),

  /** The host app reports by itself what people do on its pages. */
  'POST /integralapi/report': ({ json: { userId, channel } }) => ({
    integral: userId ? earn(String(userId), String(channel)) : 0,
  }),
  'GET www/h5/InvitePage/index.html': () => new Reply(INVITATION, 'text/html'),
} satisfies Family
