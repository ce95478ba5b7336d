import { reactive, watch } from 'vue'
import { user } from './user'

interface Draft {
  text: string
  /** On its way to the server. */
  sending: boolean
  /** Whom it answers, where that changes while it is typed. */
  target?: { id: string; userName: string }
}

const drafts = new Map<string, Draft>()

/** What was begun at a place, such as a reply; it outlives the page that it was typed on. */
export function draftOf(...place: (string | undefined)[]): Draft {
  const key = place.join(' ')
  if (!drafts.has(key)) drafts.set(key, reactive({ text: '', sending: false }))
  return drafts.get(key)!
}

/** The next reader on this phone doesn't see what the last one typed; who only now logs in keeps it. */
watch(
  () => user.value.id,
  (_, before) => {
    if (!before) return
    for (const draft of drafts.values()) Object.assign(draft, { text: '', target: undefined })
  },
)
