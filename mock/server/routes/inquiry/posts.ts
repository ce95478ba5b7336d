import { minutesAgo } from '../../data/common.ts'
import { done, listOf, sorry, splitIds } from '../../data/inquiry/answers.ts'
import { findFiles } from '../../data/inquiry/files.ts'
import {
  APPROVED,
  findPost,
  findTopic,
  PENDING,
  PLATES,
  postsOf,
  seenBy,
  topicsOf,
} from '../../data/inquiry/posts.ts'
import { countPraises, newId, praise } from '../../data/reactions.ts'
import { personal, readerOf, signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'

const missing = new Refusal('帖子不存在')

/** Whoever has the address sees a post; the page says so where it is offline. */
function tell(call: Call) {
  const post = findPost(call.site!, call.form.contentId)
  return post ? { ...done, obj: seenBy(call.site!, readerOf(call))(post) } : sorry('帖子不存在')
}

const NEWEST = '3'
const HOTTEST = '4'

function listPosts(call: Call) {
  const { topicId, type } = call.form
  if (!findTopic(call.site!, topicId)) return new Refusal('话题不存在')
  if (![NEWEST, HOTTEST].includes(String(type))) return new Refusal('排序方式错误')
  const rows = postsOf(call.site!).filter(
    (post) => post.state === APPROVED && post.topicIds.includes(String(topicId)),
  )
  if (type === HOTTEST) rows.sort((a, b) => countPraises(b.id, 3000) - countPraises(a.id, 3000))
  return listOf(rows, call.form, seenBy(call.site!, readerOf(call)))
}

function listTopics({ site, form }: Call) {
  if (!PLATES.includes(String(form.plateCode))) return new Refusal('版块不存在')
  return listOf(
    topicsOf(site!).filter(({ plateCode }) => plateCode === form.plateCode),
    form,
  )
}

function tellTopic({ site, form }: Call) {
  const obj = findTopic(site!, form.topicId)
  return obj ? { ...done, obj } : sorry('话题不存在')
}

const like = (does: boolean) =>
  personal((call) => {
    const post = findPost(call.site!, call.form.contentId)
    if (post?.state !== APPROVED) return missing
    praise(call.site!, readerOf(call), post.id, does)
    return done
  })

const remove = personal((call) => {
  const post = findPost(call.site!, call.form.contentId)
  if (post?.userId !== readerOf(call)) return missing
  postsOf(call.site!).splice(postsOf(call.site!).indexOf(post), 1)
  return done
})

/** A saved post waits for review. */
const save = personal((call) => {
  const { form, site } = call
  const [title, content, plateCode] = [form.title, form.content, form.plateCode].map(String)
  const files = findFiles(splitIds(form.fileIds), 'id')
  const topicIds = splitIds(form.topicIds)
  if (!PLATES.includes(plateCode!)) return new Refusal('版块不存在')
  if (!title!.trim() || title!.length > 50) return sorry('标题不符合要求')
  if (!content!.trim() || content!.length > 1000) return sorry('描述不符合要求')
  if (!files) return sorry('文件不存在')
  if (!topicIds.length || !topicIds.every((id) => findTopic(site!, id))) return sorry('话题不存在')

  const said = { title: title!, content: content!, plateCode: plateCode!, files, topicIds }
  const now = { ...said, address: String(form.address), state: PENDING, reason: '' }
  if (form.id) {
    const post = findPost(site!, form.id)
    if (post?.userId !== readerOf(call)) return missing
    Object.assign(post, now)
    return done
  }
  const all = postsOf(site!)
  all.unshift({
    id: newId(`${site!.siteId}/inquiryPost`),
    userId: readerOf(call),
    createtime: minutesAgo(0),
    isSift: 0,
    isOpenComment: 1,
    ...now,
  })
  return done
})

/** The inquiry's small community. */
export default {
  'POST /bbsapi/api/content/getContentDetail': signedWith('contentId', tell),
  'POST /bbsapi/api/content/saveOrUpdateMyContent': signedWith(
    'plateCode fileIds topicIds title topicName content address',
    save,
  ),
  'POST /bbsapi/api/content/delContent': signedWith('contentId', remove),
  'POST /bbsapi/api/content/addPraise': signedWith('contentId', like(true)),
  'POST /bbsapi/api/content/delPraise': signedWith('contentId', like(false)),
  'POST /bbsapi/api/topic/getTopicList': signedWith('pageNum pageSize plateCode', listTopics),
  'POST /bbsapi/api/topic/getTopicInfo': signedWith('topicId', tellTopic),
  'POST /bbsapi/api/topic/getContentByTopic': signedWith(
    'topicId pageNum pageSize type',
    listPosts,
  ),
} satisfies Family
