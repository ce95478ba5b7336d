import type { PracticeMessage } from '#api/messages'
import { hasPage } from '#components/news/contents'

type Page = [path: string, query?: Record<string, string | number>]

/** What messages of a kind say, and where they lead. */
interface Kind {
  /** What the sender did, said above the title. */
  deed?: string
  /** In place of the message's own title. */
  title?: (sender: string) => string
  /** Stands before the content. */
  label?: string
  /** The title says it all. */
  hidesContent?: boolean
  /** It may be about an article. */
  hasArticle?: boolean
  /** The page of what it is about. */
  page?: (id: string) => Page
  /** A page that is the same for all of them; null where there is nothing more to see. */
  always?: Page | null
}

const reply: Kind = { deed: '回复了你的评论：' }
const activity = (role: string): Kind => ({
  label: '标题：',
  page: (id) => ['/volunteer-activity-detail', { id, [role]: 1 }],
})
const show: Kind = { label: '标题：', page: (id) => ['/show-detail', { id }] }
const order: Kind = { label: '服务名称：', page: (id) => ['/order-service-detail', { id }] }
const wish: Kind = { label: '标题：', page: (id) => ['/wish-detail', { id }] }
const task = (type: number): Kind => ({
  label: '标题：',
  page: (id) => ['/practice-task-detail', { id, type }],
})
const booking: Kind = { label: '预约基地：', always: ['/practice-base-my-history'] }
const alliance: Kind = { label: '标题：' }

/** By the codes of the messages. Others show what they bring along. */
const KINDS: Partial<Record<string, Kind>> = {
  question: {
    title: (sender) => `您收到【${sender}】的一条提问`,
    hidesContent: true,
    hasArticle: true,
  },
  answer: { hidesContent: true, hasArticle: true },
  news: { hasArticle: true },
  comment: { hasArticle: true },
  news_comment_replay: { ...reply, hasArticle: true },
  media_comment_replay: { ...reply, hasArticle: true },
  forum_comment: { deed: '评论了你的帖子：' },
  forum_comment_replay: reply,
  subscribe: { title: (sender) => `【${sender}】关注了你` },
  user_audit_failed: { hidesContent: true },
  media_apply_no: { hidesContent: true },

  active_pass: activity('fromMe'),
  active_no: activity('fromMe'),
  active_recruitment_pass: activity('fromMySignUp'),
  active_recruitment_no: activity('fromMySignUp'),
  show_pass: show,
  show_no: show,

  volunteer_receive_apply: { always: ['/volunteer-check', { mode: 'volunteer' }] },
  volunteer_apply_pass: { always: null },
  volunteer_apply_no: { always: null },

  receive_arrange: order,
  volunteer_org_receive_order: order,
  volunteer_receive_order: order,
  receive_order_pass: order,
  receive_order_no: order,
  finish_order: order,
  to_volunteer_receive_order: order,
  to_org_receive_order: order,

  wish_publish_pass: wish,
  wish_publish_no: wish,
  wish_publish_claim: wish,
  wish_service_feedback: wish,
  wish_service_feedback_pass: wish,
  wish_service_feedback_no: wish,

  commit_practical_task: task(1),
  commit_receive_practical_task: task(2),
  base_booking_pass: booking,
  base_booking_no: booking,
  love_union_pass: alliance,
  love_union_no: alliance,
  love_union_information_pass: alliance,
  love_union_information_no: alliance,
}

const kindOf = ({ msgCode }: PracticeMessage) => KINDS[msgCode] ?? {}

/** What a message says, line by line. Empty lines are left out. */
export function linesOf(message: PracticeMessage) {
  const { deed, title, label = '', hidesContent } = kindOf(message)
  const { sendUserName: sender = '', content } = message
  return {
    deed: deed && sender + deed,
    title: title?.(sender) || message.title || '--',
    content: content && !hidesContent ? label + content : '',
  }
}

/**
 * The page that a message leads to: null when it leads nowhere, nothing when only its own link, if it
 * has one, can tell.
 */
export function pageOf(message: PracticeMessage): Page | null | undefined {
  const { always, page, hasArticle } = kindOf(message)
  if (always !== undefined) return always
  const id = message.contentId || message.bizId
  if (!id) return
  const contentType = Number(message.contentType ?? 0)
  if (!hasArticle) return page?.(id)
  // Questions and comments are also about what is no article.
  if (hasPage(contentType)) return ['/detail', { id, contentType, from: 'msg-list' }]
}
