import type { Edition } from '../../../editions.ts'
import { isFound, minutesAgo } from '../../data/common.ts'
import {
  adviceOf,
  approvedAdvice,
  countAdvice,
  findAdvice,
  toldAdvice,
  type Advice,
} from '../../data/inquiry/advice.ts'
import { done, resultsOf, sorry } from '../../data/inquiry/answers.ts'
import {
  collectsOf,
  findCollect,
  isCollecting,
  OFFLINE,
  type Collect,
} from '../../data/inquiry/collect.ts'
import { countComments } from '../../data/inquiry/comments.ts'
import { entryOf } from '../../data/inquiry/dictionary.ts'
import { cluesOf, experts } from '../../data/inquiry/experts.ts'
import { findPerson } from '../../data/people.ts'
import { countPraises, newId, praisedBy } from '../../data/reactions.ts'
import { personal, readerOf, signedWith } from '../../requestFields.ts'
import { Reply, type Call, type Family } from '../../server.ts'
import { signed } from '../../signature.ts'

/** An advice as a reader sees it. Every tenth one names its author's picture otherwise. */
const seenBy = (site: Edition, reader: string) => (advice: Advice) => {
  const author = findPerson(site, advice.userId)
  const at = adviceOf(site).indexOf(advice)
  return {
    ...toldAdvice(site, advice),
    userNickname: author?.name ?? '热心市民',
    [at % 10 === 3 ? 'headImag' : 'userHeadImg']: author?.portrait ?? '',
    likeQuantity: countPraises(advice.id, 1500),
    isLiked: praisedBy(site, reader).has(advice.id),
    commentTotal: countComments(site, advice.id),
  }
}

/** In lists some records have their id under another name. */
const inList = (site: Edition, reader: string) => (advice: Advice) => {
  const { id, ...record } = seenBy(site, reader)(advice)
  return adviceOf(site).indexOf(advice) % 10 === 7
    ? { ...record, contentId: id }
    : { ...record, id }
}

function list(call: Call) {
  const { keywords, activityId } = call.form
  const rows = approvedAdvice(call.site!)
    .filter((advice) => !activityId || advice.activityId === activityId)
    .filter(({ title, content }) => isFound(title + content, keywords))
  return resultsOf(rows, call.form, inList(call.site!, readerOf(call)))
}

const listOwn = personal((call) => {
  const own = adviceOf(call.site!).filter(({ userId }) => userId === readerOf(call))
  return resultsOf(own, call.form, inList(call.site!, readerOf(call)))
})

function tell(call: Call) {
  const advice = findAdvice(call.site!, call.query.contentId)
  const reader = readerOf(call)
  if (!advice || (advice.reviewStatus !== 1 && advice.userId !== reader)) return sorry('建言不存在')
  const { rejectReason, ...record } = seenBy(call.site!, reader)(advice)
  const [reply] = record.replyList ?? []
  return {
    ...done,
    data: {
      ...record,
      // Only here the text is markup.
      content: record.content.replace(/\n/g, '<br>'),
      events: rejectReason ? [{ describe: rejectReason }] : [],
      ...(reply && { reply: { userNickName: reply.userNickName, createTime: reply.createTime } }),
    },
  }
}

const FORM =
  'title content longitude latitude locationAddress involveFields activityId regionalClassify businessType'

const publish = personal((call) => {
  const { form, site } = call
  const [title, content] = [String(form.title), String(form.content)]
  const collect = findCollect(site!, form.activityId)
  if (!title.trim() || title.length > 25) return sorry('标题不符合要求')
  if (!content.trim() || content.length > 2000) return sorry('内容不符合要求')
  if (!entryOf('involveFields', form.involveFields)) return sorry('领域不存在')
  if (!entryOf('regionalClassify', form.regionalClassify)) return sorry('县市不存在')
  if (!collect || !isCollecting(collect)) return sorry('议题不在征集期内')
  const all = adviceOf(site!)
  all.unshift({
    id: newId(`${site!.siteId}/advice`),
    userId: readerOf(call),
    title,
    content,
    submitTime: minutesAgo(0),
    involveFields: String(form.involveFields),
    regionalClassify: String(form.regionalClassify),
    activityId: collect.id,
    reviewStatus: 0,
    acceptStatus: 0,
    adoptStatus: 0,
    replyStatus: 0,
    rejectReason: '',
  })
  return done
})

/** A topic with how much came of it. */
const counted = (site: Edition) => (collect: Collect) => {
  const own = approvedAdvice(site).filter(({ activityId }) => activityId === collect.id)
  const userQty = new Set(own.map(({ userId }) => userId)).size
  return { ...collect, contentQty: own.length, userQty }
}

const HOTTEST = 2

function listCollects({ site, json }: Call) {
  const { location = '', keywords, queryType } = json
  const rows = collectsOf(site!)
    .filter((collect) => collect.status !== OFFLINE && isFound(collect.topic, keywords))
    .filter((collect) => !location || collect.location === location)
    .map(counted(site!))
  if (Number(queryType) === HOTTEST) rows.sort((a, b) => b.contentQty - a.contentQty)
  else rows.sort((a, b) => (a.startTime < b.startTime ? 1 : -1))
  return resultsOf(rows, json)
}

function tellCollect({ site, json }: Call) {
  const collect = findCollect(site!, json.id)
  return collect ? { ...done, data: counted(site!)(collect) } : sorry('议题不存在')
}

function listExperts({ json }: Call) {
  const rows = experts
    .filter(({ status }) => !json.status || status === json.status)
    .filter(({ teamType }) => !json.teamType || teamType === Number(json.teamType))
    .filter(({ userName, career }) => isFound(userName + career, json.keyword))
  return resultsOf(rows, json)
}

const PAGE = 'pageNum pageSize'

/** A neighbour's page, of which only this much is played: it names the expert. */
const EXPERT_PAGE = `<!doctype html>
<html lang="zh-CN">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>观察团</title>
  <body style="margin: 16px; font: 15px/1.6 sans-serif">
    <h1 style="font-size: 18px">我的咨询</h1>
    <p>这里是观察团的页面。</p>
    <script>
      const names = ${JSON.stringify(Object.fromEntries(experts.map(({ id, userName }) => [id, userName])))}
      const [, id] = /[?&]id=([^&]*)/.exec(location.hash) || []
      if (names[id]) document.querySelector('h1').textContent = names[id]
    </script>
  </body>
</html>
`

/** What citizens advise, the topics under which that is gathered, and the think tank. */
export default {
  'POST /voxapi/custom/getContentList': signedWith(`${PAGE} businessType`, list),
  'POST /voxapi/content/getMyContent': signedWith(`${PAGE} businessType`, listOwn),
  'GET /voxapi/content/questionDetails': signedWith('contentId', tell),
  'POST /voxapi/content/contentPost': signedWith(FORM, publish),
  'POST /voxapi/custom/statByField': signed(({ site }) => ({
    ...done,
    data: countAdvice(site!, 'involveFields'),
  })),
  'POST /voxapi/custom/statByAccepter': signed(({ site }) => ({
    ...done,
    data: countAdvice(site!, 'regionalClassify'),
  })),

  'POST /voxapi/custom/getActivityHotList': signedWith(`${PAGE} queryType scopeType`, listCollects),
  'POST /voxapi/custom/getActivityDetail': signedWith('id', tellCollect),

  'POST /voxapi/api/obsServerTeam/list': signedWith(PAGE, listExperts),
  'POST /voxapi/api/obsServerTeam/getClueList': signed(
    personal((call) => ({ ...done, data: cluesOf(readerOf(call)) })),
  ),
  'GET /h5/smgct/index.html': () => new Reply(EXPERT_PAGE, 'text/html'),
} satisfies Family
