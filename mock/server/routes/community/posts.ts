import { minutesAgo } from '../../data/common.ts'
import { findActivity } from '../../data/community/activities.ts'
import { ballots, done, optionsOf, seenBy, sorry, splitIds } from '../../data/community/answers.ts'
import { findCircle } from '../../data/community/circles.ts'
import { filesFrom } from '../../data/community/files.ts'
import {
  APPROVED,
  findPost,
  PENDING,
  postsOf,
  votesFrom,
  type Post,
} from '../../data/community/posts.ts'
import { findTopic } from '../../data/community/topics.ts'
import { countPraises, newId, praise } from '../../data/reactions.ts'
import { asked, personal, readerOf, signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'

const missing = new Refusal('帖子不存在')

function tellPost(call: Call) {
  const post = findPost(call.site!, call.form.contentId)
  if (!post) return missing
  const reader = readerOf(call)
  const isOpen = post.state === APPROVED || post.userId === reader
  return isOpen ? { ...done, obj: seenBy(call.site!, reader)(post) } : sorry('帖子正在审核中')
}

const like = (does: boolean) =>
  personal((call) => {
    const post = findPost(call.site!, call.form.contentId)
    if (!post) return missing
    praise(call.site!, readerOf(call), post.id, does)
    return { ...done, obj: { praiseCount: countPraises(post.id) } }
  })

const vote = personal((call) => {
  const post = findPost(call.site!, call.form.contentId)
  const option = post?.votes.find(({ optionId }) => optionId === call.form.optionId)
  if (!post || !option) return missing
  const reader = readerOf(call)
  const key = `${post.id}/${reader}`
  if (ballots.has(key)) return sorry('您已经投过票了')
  ballots.set(key, option.optionId)
  option.count++
  return { ...done, obj: { optionInfo: optionsOf(post, reader) } }
})

const remove = personal((call) => {
  const post = findPost(call.site!, call.form.contentId)
  if (post?.userId !== readerOf(call)) return missing
  postsOf(call.site!).splice(postsOf(call.site!).indexOf(post), 1)
  return done
})

/** What a post's form says, or what is wrong with it. */
function readForm(call: Call, id: string, before?: Post) {
  const form = asked(call)
  const [title, content] = [String(form.title).trim(), String(form.content).trim()]
  const files = filesFrom(splitIds(form.fileIds))
  const topicIds = splitIds(form.topicList)
  const { plateId, activityId } = form
  if (!title || !content) return '请填写标题和内容'
  if (!files) return '文件不存在'
  if (topicIds.some((topic) => !findTopic(call.site!, topic))) return '话题不存在'
  if (plateId && !findCircle(call.site!, plateId)) return '兴趣圈不存在'
  if (activityId && !findActivity(call.site!, activityId)) return '活动不存在'

  const names = String(form.isVote) === 'true' ? splitIds(form.optionList) : []
  const isSameVote = names.join() === before?.votes.map(({ optionName }) => optionName).join()
  return {
    title,
    content,
    files,
    topicIds,
    plateId: String(plateId ?? ''),
    activityId: String(activityId ?? before?.activityId ?? ''),
    address: String(form.address),
    latitude: form.latitude as number,
    longitude: form.longitude as number,
    voteContent: names.length ? String(form.voteContent) : '',
    votes: isSameVote ? before.votes : votesFrom(id, names),
    isOpenComment: Number(form.isOpenComment) as 0 | 1,
    state: PENDING,
    reason: '',
  }
}

/** A new post waits for review: until then only its author sees it. */
const save = personal((call) => {
  const all = postsOf(call.site!)
  const id = newId(`${call.site!.siteId}/post`)
  const told = readForm(call, id)
  if (typeof told === 'string') return sorry(told)
  const time = minutesAgo(0)
  all.unshift({
    id,
    userId: readerOf(call),
    createtime: time,
    publishTime: time,
    locationId: '',
    merchantUrl: '',
    isFine: false,
    visitCount: 0,
    shareCount: 0,
    ...told,
  })
  return done
})

const change = personal((call) => {
  const post = findPost(call.site!, asked(call).id)
  if (post?.userId !== readerOf(call)) return missing
  const told = readForm(call, post.id, post)
  if (typeof told === 'string') return sorry(told)
  Object.assign(post, told)
  return done
})

/** What a post's author sends; no list of options travels in a form that has none. */
const FORM = [
  'title content fileIds address topicList plateId type isOpenComment',
  'isVote voteContent latitude longitude',
].join(' ')

const countShare = (call: Call) => {
  const post = findPost(call.site!, call.form.id)
  if (!post) return missing
  post.shareCount++
  return done
}

/** Other kinds of content are counted elsewhere. */
const POST = '51'

const countVisit = signedWith('id appId isActive', ({ site, query }) => {
  if (query.isActive === '1') {
    return findActivity(site!, query.id) ? { ...done, status: '200' } : new Refusal('活动不存在')
  }
  const post = findPost(site!, query.id)
  if (!post) return missing
  post.visitCount++
  return { ...done, status: '200' }
})

/** What people do with a post of the community. */
export default {
  'POST /cityapi/home/getContentDetail': signedWith('contentId', tellPost),
  'POST /cityapi/home/addPraise': signedWith('contentId', like(true)),
  'POST /cityapi/home/delPraise': signedWith('contentId', like(false)),
  'POST /cityapi/home/addVote': signedWith('contentId optionId', vote),
  'POST /cityapi/common/addShareCount': signedWith('id', countShare),
  'GET /contentapi/api/content/addReadCountByLog': (call) =>
    call.query.type === POST ? countVisit(call) : undefined,

  'POST /cityapi/home/saveOrdinaryContent': signedWith(FORM, save),
  'POST /cityapi/home/saveOrdinaryContentJSON': signedWith(`${FORM} optionList`, save),
  'POST /cityapi/home/updateOrdinaryContent': signedWith(`id ${FORM}`, change),
  'POST /cityapi/home/updateOrdinaryContentJSON': signedWith(`id ${FORM} optionList`, change),
  'POST /cityapi/personal/deleteContent': signedWith('contentId', remove),
} satisfies Family
