import { ref } from 'vue'
import { getCookie } from 'kit/cloud/cookies'
import { toPlainText } from 'kit/html/markup'
import { isOutcomeUnknown } from 'kit/http'
import { toastError } from 'kit/http/errorMessages'
import { toast } from 'kit/ui/toast'
import { user } from 'kit/user'
import { sendComment as send, wxSendComment, type NewComment } from '#api/comments'
import { passOn, type LiveMessage } from '#channel/messages'
import { tellRoom } from '#channel/tellRoom'
import type { Reply } from '#events'
import { globalData, isInWeChat } from '#globalData'
import { liveStore } from '#liveStore'
import type { ChatItem } from '#records'
import { track } from '#trackers/track'
import { setWeChatId, viewerId } from '#viewerId'
import { inTurn } from './inTurn'

/** What a viewer says: words, or a picture or voice that lies somewhere already. */
export type Said = { citeMsgId?: string; replyList?: Reply[] } & Partial<
  Pick<
    NewComment,
    | 'content'
    | 'resourceUrl'
    | 'resourceType'
    | 'resourceLength'
    | 'resourceHeight'
    | 'resourceWidth'
  >
>

/** A lost comment may have arrived all the same: only the room's channel could tell. */
export type Outcome = 'accepted' | 'refused' | 'lost'

const PUBLISHED = 2

/** How many comments of the viewer were accepted: who watches it hears of each. */
export const acceptedComments = ref(0)

function write({ citeMsgId = '', replyList = [], ...said }: Said): NewComment {
  const { siteId, liveId } = globalData
  const { id: userId = '', name: username = '', phone = '', avatar: headImg = '' } = user.value
  return {
    siteId,
    liveId,
    userId,
    username,
    phone,
    headImg,
    userType: isInWeChat() ? 2 : 1,
    citeMsgId,
    replyListJson: JSON.stringify(replyList),
    examineType: liveStore.liveConfigData.examineType,
    content: '',
    resourceUrl: '',
    resourceType: 0,
    resourceLength: 0,
    resourceHeight: 0,
    resourceWidth: 0,
    ...said,
  }
}

/** Comments whose answers came: their return says nothing of a later one with the same words. */
const answered = new Set<string>()

/** Whether the room's channel brings back what is being sent. */
function isSame(comment: NewComment, { msgType, operate, data }: LiveMessage) {
  const { userId, msgId, content, resourceUrl } = Object(data) as ChatItem
  return (
    msgType === 'comment' &&
    operate === 0 &&
    !!userId &&
    userId === (comment.userId || viewerId.value) &&
    !answered.has(msgId) &&
    toPlainText(content ?? '') === toPlainText(comment.content) &&
    (resourceUrl ?? '') === comment.resourceUrl
  )
}

/** Shows a viewer's own comment before the room's channel brings it. */
function show(said: ChatItem, comment: NewComment) {
  const { msgId, userId, userName, userHeadImg, createTime } = said
  const { content, resourceType, resourceUrl } = comment
  const { resourceLength, resourceHeight, resourceWidth } = comment
  const data = {
    msgId,
    delFlag: 1,
    type: 1,
    userName,
    userId,
    content,
    userHeadImg,
    createTime,
    examineTime: createTime,
    hasViolation: 0,
    resourceType,
    resourceUrl,
    resourceLength,
    resourceHeight,
    resourceWidth,
    status: PUBLISHED,
    msgState: 1,
  }
  passOn({ msgType: 'comment', operate: 0, data, ts: Date.now() })
}

function accept(said: ChatItem & { examineType?: number }, comment: NewComment) {
  answered.add(said.msgId)
  if (comment.userType === 2 && said.userId) setWeChatId(said.userId)
  if (Number(said.examineType) === PUBLISHED) show(said, comment)
  else toast('评论已提交，审核通过后显示')
}

const ask = (comment: NewComment) =>
  isInWeChat() ? wxSendComment(comment, getCookie('wxToken') ?? '') : send(comment)

const UNSENT = '评论没有发出，请稍后重试'
const UNCERTAIN = '没有收到答复，评论可能没有发出'

async function sendOne(comment: NewComment): Promise<Outcome> {
  const { userId, citeMsgId, content, resourceUrl } = comment
  const [told, error] = await tellRoom({
    name: ['comment', userId, citeMsgId, content, resourceUrl].join(' '),
    send: () => ask(comment),
    isIt: (message) => isSame(comment, message),
  })
  if (error) {
    toastError(error, isOutcomeUnknown(error) ? UNCERTAIN : UNSENT)
    return isOutcomeUnknown(error) ? 'lost' : 'refused'
  }
  if (told.obj) accept(told.obj, comment)
  acceptedComments.value++
  track('commentTrack')
  return 'accepted'
}

const sendInTurn = inTurn(sendOne)

/**
 * Sends a comment by the current user, after those that are still being sent. Shows a toast after an error.
 * Keep the text unless the result is `accepted`.
 */
export const sendComment = (said: Said) => sendInTurn(write(said))
