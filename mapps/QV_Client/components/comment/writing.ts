import { reactive } from 'vue'

interface Draft {
  text: string
  /** On its way to the server. */
  sending: boolean
}

const drafts = new Map<string, Draft>()

/** What was begun on a content or as a reply; it outlives the page that it was typed on. */
export function draftOf(contentId: string, replyId = ''): Draft {
  const key = `${contentId} ${replyId}`
  if (!drafts.has(key)) drafts.set(key, reactive({ text: '', sending: false }))
  return drafts.get(key)!
}

const posted = reactive(new Map<string, number>())

/** How many comments on a content were published from here since the app started. */
export const postedOn = (contentId: string) => posted.get(contentId) ?? 0

export const countPosted = (contentId: string) => posted.set(contentId, postedOn(contentId) + 1)
