import { effectScope, reactive, watch } from 'vue'
import { user } from '../user'
import { getStorage, setStorage } from '../utils/storage'

interface Words {
  text: string
  /** Whom it answers, where that changes while it is typed. */
  target?: { id: string; userName: string }
}

interface Draft extends Words {
  /** On its way to the server. */
  sending: boolean
}

interface Kept extends Words {
  place: string
  at: number
}

const drafts = new Map<string, Draft>()

const MONTH = 30 * 24 * 60 * 60_000
const keyOf = (reader = '') => `typed_${reader}`

/** What the phone keeps of a reader, the latest first. Nobody goes on with an old text. */
const keptBy = (reader?: string) =>
  (getStorage<Kept[]>(keyOf(reader)) || []).filter(({ at }) => at > Date.now() - MONTH)

/** Keeps it on the phone: pages often stand in windows that people close. */
function keep(place: string, { text, target, sending }: Draft) {
  const reader = user.value.id
  if (!reader) return
  const latest = text && !sending ? [{ place, text, target, at: Date.now() }] : []
  const others = keptBy(reader).filter((kept) => kept.place !== place)
  setStorage(keyOf(reader), [...latest, ...others].slice(0, 20))
}

let isRestoring = false

function restore(place: string, draft: Draft) {
  const kept = keptBy(user.value.id).find((words) => words.place === place)
  isRestoring = true
  Object.assign(draft, { text: kept?.text ?? '', target: kept?.target })
  isRestoring = false
}

function begin(place: string) {
  const draft: Draft = reactive({ text: '', sending: false })
  restore(place, draft)
  const follow = () => isRestoring || keep(place, draft)
  effectScope(true).run(() => watch(draft, follow, { flush: 'sync' }))
  drafts.set(place, draft)
  return draft
}

/** What its writer began at a place, such as a reply; it outlives the page and the window. */
export function draftOf(...place: (string | undefined)[]): Draft {
  const key = place.join(' ')
  return drafts.get(key) ?? begin(key)
}

/** The next reader on this phone doesn't see what the last one typed; who only now logs in keeps it. */
watch(
  () => user.value.id,
  (_, before) => {
    for (const [place, draft] of drafts) {
      if (!before && draft.text) keep(place, draft)
      else restore(place, draft)
    }
  },
  { flush: 'sync' },
)

/** The same place may stand in another window: what was sent there doesn't wait here to be sent again. */
addEventListener('storage', ({ key }) => {
  if (key !== keyOf(user.value.id)) return
  for (const [place, draft] of drafts) if (!draft.sending) restore(place, draft)
})
