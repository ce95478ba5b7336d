import { computed, reactive } from 'vue'
import { shortCount } from './format'
import { toast } from './toast'
import { user } from './user'

/** What readers changed while the app runs: records that were loaded before don't know of it. */
const changed = reactive(new Map<string, boolean>())
const sending = new Set<string>()

interface Reaction {
  /** What is done to what, as `praise 17`: the same everywhere. */
  name: () => string
  /** Whether the record says that the reader did it. */
  was: () => boolean
  /** How many readers did it, by the same record. */
  count?: () => number | undefined
  /** Tells whether the server did it, and if not, in its own words why. */
  send: (does: boolean) => Promise<{ done: boolean; msg?: string }>
}

/** Something that a reader does or takes back with one tap, such as a praise. */
export function useReaction({ name, was, count, send }: Reaction) {
  const key = computed(() => `${user.value.id ?? ''} ${name()}`)
  const does = computed(() => changed.get(key.value) ?? was())
  const number = computed(() =>
    shortCount((Number(count?.()) || 0) + Number(does.value) - Number(was())),
  )

  /** Shows at once; what the server refuses is undone. */
  async function toggle() {
    const mine = key.value
    if (sending.has(mine)) return
    sending.add(mine)
    const wanted = !does.value
    changed.set(mine, wanted)
    const { done, msg } = await send(wanted)
    sending.delete(mine)
    if (done) return
    changed.set(mine, !wanted)
    toast(msg || '操作失败，请稍后再试')
  }

  return { does, number, toggle }
}
