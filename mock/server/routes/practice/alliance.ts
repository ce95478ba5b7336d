import { idOf, minutesAgo } from '../../data/common.ts'
import { APPROVED, WAITING } from '../../data/practice/activities.ts'
import {
  admitAlly,
  allies,
  comments,
  loves,
  type Love,
  type LoveComment,
  type Member,
} from '../../data/practice/alliance.ts'
import { done, paged, practised, recordOf, sorry, textsOf } from '../../data/practice/answers.ts'
import { isIn, publicPage } from '../../data/practice/areas.ts'
import { praise } from '../../data/practice/contents.ts'
import { isNamed } from '../../data/practice/people.ts'
import { picturesOf } from '../../data/practice/uploads.ts'
import { readerOf } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'

const listed = () => comments.filter(({ state }) => state === APPROVED)

function loveFor(call: Call, { praisers, ...love }: Love) {
  const commentNum = listed().filter(({ loveId }) => loveId === love.id).length
  const isPraise = praisers.has(readerOf(call)) ? 1 : 0
  return { ...love, commentNum, praiseNum: praisers.size, isPraise }
}

/** Those of the first level say how often they are praised in one way, answers in another. */
const commentFor = (call: Call, { praisers, ...comment }: LoveComment) => ({
  ...comment,
  isPraise: praisers.has(readerOf(call)) ? 1 : 0,
  [comment.firstCommentId ? 'praiseNum' : 'praiseCount']: praisers.size,
})

const answersTo = (id: unknown) => listed().filter(({ firstCommentId }) => firstCommentId === id)

const listComments = paged('loveId childSize userId', (call) =>
  listed()
    .filter(({ loveId, firstCommentId }) => loveId === call.query.loveId && !firstCommentId)
    .map((comment) => {
      const answers = answersTo(comment.id).map((answer) => commentFor(call, answer))
      const list = answers.slice(0, Number(call.query.childSize))
      return { ...commentFor(call, comment), childNum: answers.length, list }
    }),
)

/** Praises something, or takes it back; only for contents the platform says how many do so now. */
const praising = (name: 'loveId' | 'commentId', does: boolean) =>
  practised(`loveId ${name} lesseeId userId`, (call) => {
    const all: { id: string; praisers: Set<string> }[] = name === 'loveId' ? loves : comments
    const found = all.find(({ id }) => id === call.form[name])
    if (!found || !readerOf(call)) return new Refusal(found ? '请先登录' : '内容不存在')
    const praiseCount = praise(found, readerOf(call), does)
    return name === 'loveId' ? { ...done, praiseCount } : done
  })

function addComment(call: Call) {
  const { form } = call
  const isAnswer = form.level === '2'
  const love = loves.find(({ id }) => id === form.loveId)
  const first = comments.find(({ id }) => id === form.firstCommentId)
  if (!readerOf(call)) return new Refusal('请先登录')
  if (!love || isAnswer !== !!first || first?.firstCommentId) return new Refusal('评论对象不存在')
  if (isAnswer && !comments.some(({ id }) => id === form.replyId))
    return new Refusal('缺少回复对象')
  comments.unshift({
    ...textsOf(call, 'loveId', 'lesseeId', 'content', 'userName', 'userPortrait'),
    ...textsOf(call, 'firstCommentId', 'replyUserName'),
    id: idOf(`${love.id}/${comments.length}/new`),
    userId: readerOf(call),
    createTime: minutesAgo(0),
    state: WAITING,
    praisers: new Set<string>(),
  })
  return done
}

const memberOf = (call: Call) => allies.find(({ userId }) => userId === readerOf(call))

function add(call: Call) {
  const member = memberOf(call)
  const fileList = picturesOf(call.form.pics)
  if (member?.id !== call.form.memberId) return new Refusal('成员与当前用户不符')
  if (!fileList) return new Refusal('图片不存在')
  if (member?.state !== APPROVED) return sorry('暂无发布权限')
  const { memberName: subjectName } = textsOf(call, 'memberName')
  const id = idOf(`practice/love/${loves.length}/new`)
  loves.unshift({
    ...loves[0]!,
    ...textsOf(call, 'title', 'content', 'contacts', 'contactNumber', 'region', 'address'),
    ...textsOf(call, 'lesseeId', 'memberId'),
    id,
    subjectName,
    memberType: member.type,
    state: WAITING,
    auditOpinion: '',
    createTime: minutesAgo(0),
    url: publicPage('alliance-detail', `id=${id}`),
    fileList,
    praisers: new Set<string>(),
  })
  return { ...done, msg: '发布成功，请等待审核' }
}

const FORM =
  'contacts contactNumber type introduce userName lesseeId region address regionFirst regionFirstCode userId'

/** What a form says of a member; a person has no name beside their own. */
const written = (call: Call) => ({
  ...textsOf(call, 'contacts', 'contactNumber', 'objName', 'introduce', 'region', 'address'),
  type: Number(call.form.type),
  state: WAITING,
  auditOpinion: '',
})

function apply(call: Call) {
  if (!readerOf(call)) return new Refusal('请先登录')
  if (call.form.type === '1' && !call.form.objName) return new Refusal('缺少主体名称')
  if (memberOf(call)) return sorry('您已提交过申请，请勿重复提交')
  const userId = readerOf(call)
  const member = { ...written(call), id: idOf(`practice/member/${userId}`), userId } as Member
  allies.push(member)
  admitAlly(member)
  return { ...done, msg: '提交成功，请等待审核' }
}

/** Members stay members while they change what they said. */
function modify(call: Call) {
  const member = memberOf(call)
  if (!member || member.id !== call.form.id) return new Refusal('成员与当前用户不符')
  if (member.state === WAITING) return sorry('申请审核中，暂不能修改')
  const { state } = member
  Object.assign(member, written(call), state === APPROVED && { state })
  admitAlly(member)
  return { ...done, msg: '提交成功' }
}

/** The love alliance: what its members offer, and what others say to it. */
export default {
  'GET practice/cpcapi/love/getLoveList': paged('cLesseeId userId', (call) =>
    loves
      .filter(({ state, lesseeId }) => {
        return state === APPROVED && isIn(call.query.cLesseeId, lesseeId)
      })
      .filter(({ title }) => isNamed(title, call.query.keyword))
      .map((love) => loveFor(call, love)),
  ),
  'GET practice/cpcapi/love/getMyLoveList': paged('lesseeId memberId userId', (call) =>
    loves
      .filter(({ memberId }) => memberId === call.query.memberId)
      .map((love) => loveFor(call, love)),
  ),
  'GET practice/cpcapi/love/getLoveInfo': practised('loveId userId', (call) => {
    const love = loves.find(({ id }) => id === call.query.loveId)
    return love ? recordOf(loveFor(call, love)) : done
  }),
  'POST practice/cpcapi/love/addLove': practised(
    'title content contacts contactNumber region address regionFirst regionFirstCode lesseeId memberId memberName userId',
    add,
  ),
  'GET practice/cpcapi/statistics/addVisitCount': practised('id type userId', () => done),

  'GET practice/cpcapi/love/member/getInfo': practised('memberId userId', (call) => {
    const member = memberOf(call)
    return member?.id === call.query.memberId ? recordOf(member!) : new Refusal('成员不存在')
  }),
  'POST practice/cpcapi/love/member/apply': practised(FORM, apply),
  'POST practice/cpcapi/love/member/modify': practised(`id ${FORM}`, modify),

  'POST practice/cpcapi/statistics/love/addPraise': praising('loveId', true),
  'POST practice/cpcapi/statistics/love/delPraise': praising('loveId', false),
  'POST practice/cpcapi/statistics/love/comment/addPraise': praising('commentId', true),
  'POST practice/cpcapi/statistics/love/comment/delPraise': praising('commentId', false),

  'GET practice/cpcapi/love/comment/getCommentList': listComments,
  'GET practice/cpcapi/love/comment/getChildCommentList': paged('commentId userId', (call) =>
    answersTo(call.query.commentId).map((answer) => commentFor(call, answer)),
  ),
  'POST practice/cpcapi/love/comment/addComment': practised(
    'loveId content lesseeId userName level userId',
    addComment,
  ),
} satisfies Family
