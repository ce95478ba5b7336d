import { ref, type Ref } from 'vue'
import { toast } from 'kit/toast'
import { checkLogin } from '#checkLogin'
import { writeContent } from '#components/chat/input/content'
import { sendComment } from '#components/comments/sendComment'
import type { Reply } from '#events'
import { globalData, LiveEnv } from '#globalData'
import type { ChatItem } from '#records'

/** What a viewer is about to say. It stays until the room has it. */
export function useDraft(cite: Ref<ChatItem | undefined>) {
  const msg = ref('')
  const isSending = ref(false)
  let people: Reply[] = []

  function atUser({ userId = '', userName = '' }: ChatItem) {
    people.push({ replyUserId: userId, replyUserName: userName })
    msg.value += `@${userName} `
  }

  /** Tells whether the room has it. */
  async function say() {
    if (globalData.env === LiveEnv.CLIENT && !(await checkLogin())) return false
    const replyList = people.filter(({ replyUserName }) => msg.value.includes(`@${replyUserName}`))
    const content = writeContent(msg.value, replyList)
    const citeMsgId = cite.value?.msgId ?? ''
    return (await sendComment({ content, citeMsgId, replyList })) === 'accepted'
  }

  async function send() {
    if (isSending.value) return
    if (!msg.value.trim()) return toast('消息不能为空')
    isSending.value = true
    const isSaid = await say().finally(() => (isSending.value = false))
    if (!isSaid) return
    msg.value = ''
    people = []
    cite.value = undefined
  }

  return { msg, isSending, atUser, send }
}
