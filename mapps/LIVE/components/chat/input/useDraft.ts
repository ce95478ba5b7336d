import { toRefs, watch, type Ref } from 'vue'
import { draftOf } from 'kit/forms/drafts'
import { toast } from 'kit/ui/toast'
import { user } from 'kit/user'
import { checkLogin } from '#checkLogin'
import { sendComment } from '#components/comments/sendComment'
import type { Reply } from '#events'
import { globalData, isInApp } from '#globalData'
import type { ChatItem } from '#records'
import { writeContent } from './content'

/** What a viewer is about to say. It stays until the room has it, even if they leave meanwhile. */
export function useDraft(cite: Ref<ChatItem | undefined>) {
  const { text: msg, isSending } = toRefs(draftOf('live', globalData.liveId))
  let people: Reply[] = []

  function atUser({ userId = '', userName = '' }: ChatItem) {
    people = [...people, { replyUserId: userId, replyUserName: userName }]
    msg.value += `@${userName} `
  }

  /** Says what is there now. Whom and what the viewer chooses meanwhile stays for the next comment. */
  async function say() {
    const [text, named, cited] = [msg.value, people, cite.value]
    if (isInApp() && !(await checkLogin())) return
    const replyList = named.filter(({ replyUserName }) => text.includes(`@${replyUserName}`))
    const content = writeContent(text, replyList)
    const outcome = await sendComment({ content, citeMsgId: cited?.msgId ?? '', replyList })
    if (outcome !== 'accepted') return
    msg.value = msg.value.replace(text, '')
    people = people.filter((person) => !named.includes(person))
    if (cite.value === cited) cite.value = undefined
  }

  async function send() {
    if (isSending.value) return
    if (!msg.value.trim()) return toast('消息不能为空')
    isSending.value = true
    await say().finally(() => {
      isSending.value = false
    })
  }

  /** Nobody finds what another account was about to say. Who logs in to send it keeps it. */
  watch(
    () => user.value.id,
    (_, before) => {
      if (!before) return
      people = []
      cite.value = undefined
    },
  )

  return { msg, isSending, atUser, send }
}
