import { effectScope, reactive, watch } from 'vue'
import { user } from '../user'
import { getStorage, setStorage } from '../utils/storage'

interface DraftContent {
  text: string
  /**
   * The comment that the text replies to. `undefined` if the text isn't a reply, or if the draft's key
   * already contains the id of the comment.
   */
  target?: { id: string; userName: string }
}

interface Draft extends DraftContent {
  /**
   * Whether the text is being sent. Meanwhile the draft isn't in the phone's storage, so that users don't
   * send the text again from another window.
   */
  isSending: boolean
}

/** A draft in the phone's storage. */
interface StoredDraft extends DraftContent {
  /** Key of the draft. */
  place: string
  /** Time of the last change. */
  at: number
}

const drafts = new Map<string, Draft>()

const MONTH = 30 * 24 * 60 * 60_000
const MAX_STORED_DRAFTS = 20
const storageKeyOf = (userId = '') => `typed_${userId}`

/** Returns the user's stored drafts of the last month, newest first. */
const readStoredDrafts = (userId?: string) =>
  (getStorage<StoredDraft[]>(storageKeyOf(userId)) || []).filter(
    ({ at }) => at > Date.now() - MONTH,
  )

/** Stores a draft for the logged-in user, or removes it from the storage if it is empty or being sent. */
function storeDraft(key: string, { text, target, isSending }: Draft) {
  const userId = user.value.id
  if (!userId) return
  const others = readStoredDrafts(userId).filter(({ place }) => place !== key)
  const isStored = text && !isSending
  const newest = isStored ? [{ place: key, text, target, at: Date.now() }] : []
  setStorage(storageKeyOf(userId), [...newest, ...others].slice(0, MAX_STORED_DRAFTS))
}

let isRestoring = false

/** Replaces a draft with the one that is stored for the current user, or empties it. */
function restoreDraft(key: string, draft: Draft) {
  const stored = readStoredDrafts(user.value.id).find(({ place }) => place === key)
  isRestoring = true
  Object.assign(draft, { text: stored?.text ?? '', target: stored?.target })
  isRestoring = false
}

function createDraft(key: string) {
  const draft: Draft = reactive({ text: '', isSending: false })
  restoreDraft(key, draft)
  const storeChange = () => {
    if (!isRestoring) storeDraft(key, draft)
  }
  effectScope(true).run(() => watch(draft, storeChange, { flush: 'sync' }))
  drafts.set(key, draft)
  return draft
}

/**
 * Returns the reactive draft of a text, such as a comment on a post. Drafts of logged-in users are stored for
 * up to a month, because users often close a window before they have sent their text.
 *
 * @param keyParts identify the draft; the same parts return the same object
 *
 * @example
 * const draft = draftOf('comment', postId)
 * // <textarea v-model="draft.text" :readonly="draft.isSending" />
 */
export function draftOf(...keyParts: (string | undefined)[]): Draft {
  const key = keyParts.join(' ')
  return drafts.get(key) ?? createDraft(key)
}

// If a guest logs in, keep the texts that they have written. Otherwise, replace the drafts with those of the
// new user, who must not see the texts of the previous one.
watch(
  () => user.value.id,
  (_, previousId) => {
    for (const [key, draft] of drafts) {
      if (!previousId && draft.text) storeDraft(key, draft)
      else restoreDraft(key, draft)
    }
  },
  { flush: 'sync' },
)

// Runs after another window has changed a stored draft. If the text was sent there, it disappears here, too,
// so that it isn't sent twice.
addEventListener('storage', (event) => {
  if (event.key !== storageKeyOf(user.value.id)) return
  for (const [key, draft] of drafts) {
    if (!draft.isSending) restoreDraft(key, draft)
  }
})
