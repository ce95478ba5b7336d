import { effectScope, reactive, watch } from 'vue'
import { getStorage, setStorage } from './storage'
import { user } from './user'

interface Words {
  text: string
  /** Whom it answers, where that changes while it is typed. */
  target?: { id: string; userName: string }
}

interface Draft extends Words {
  /** On its way to the server. */
  sending: boolean
}

const drafts = new Map<string, Draft>()

const keyOf = (reader: string) => `drafts_${reader}`
const keptBy = (reader = '') => getStorage<Record<string, Words>>(keyOf(reader)) || {}

/** Keeps it on the phone: pages often stand in windows that people close. */
function keep(place: string, { text, target, sending }: Draft) {
  const reader = user.value.id
  if (!reader) return
  const { [place]: _, ...others } = keptBy(reader)
  const latest = text && !sending ? { [place]: { text, target } } : {}
  const kept = Object.entries({ ...latest, ...others }).slice(0, 20)
  setStorage(keyOf(reader), Object.fromEntries(kept))
}

function begin(place: string) {
  const draft: Draft = reactive({ text: '', ...keptBy(user.value.id)[place], sending: false })
  effectScope(true).run(() => watch(draft, () => keep(place, draft), { flush: 'sync' }))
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
  (reader, before) => {
    const kept = keptBy(reader)
    for (const [place, draft] of drafts) {
      if (!before && draft.text) keep(place, draft)
      else Object.assign(draft, { text: '', target: undefined, ...kept[place] })
    }
  },
  { flush: 'sync' },
)
