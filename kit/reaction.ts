import { computed, reactive } from 'vue'
import type { ResultPair } from 'kit/http'
import { toast } from 'kit/toast'
import type { Answer } from '#api/answer'
import { useUserStore } from '#stores/user'
import { shortCount } from './texts'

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
  send: (does: boolean) => Promise<ResultPair<Answer>>
}

/** Something that a reader does or takes back with one tap, such as a praise. */
export function useReaction({ name, was, count, send }: Reaction) {
  const store = useUserStore()
  const key = computed(() => `${store.userInfo?.id ?? ''} ${name()}`)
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
    const [answer] = await send(wanted)
    sending.delete(mine)
    if (answer?.status === '200') return
    changed.set(mine, !wanted)
    toast(answer?.msg || '操作失败，请稍后再试')
  }

  return { does, number, toggle }
}
