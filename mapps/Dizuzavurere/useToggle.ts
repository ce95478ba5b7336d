import { computed, reactive } from 'vue'
import type { ResultPair } from 'kit/http'
import { toast } from 'kit/toast'
import { requireUser, user } from 'kit/user'
import type { Answer } from '#api/answer'

/** What is on its way to the platform, wherever it was tapped. */
const sending = reactive(new Set<string>())

interface Toggle {
  /** What is done to what, as `praise love 17`. */
  name: () => string
  /** Whether the record says that the reader does it: 1 for who does. */
  mark: () => number | undefined
  /** How many do, by the same record. */
  count: () => number | undefined
  send: (does: boolean) => Promise<ResultPair<Answer & { praiseCount?: number }>>
  /** Notes in the record what holds now. */
  note: (mark: 0 | 1, count: number) => void
  /** Says that it worked, if anything is said then. */
  news?: (does: boolean) => string
  /** Says that it didn't, where the platform has no words for it. */
  failure: (does: boolean) => string
}

/** Something that a reader does or takes back with one tap: a praise, or following somebody. */
export function useToggle({ name, mark, count, send, note, news, failure }: Toggle) {
  /** What records say to guests isn't about them. */
  const does = computed(() => !!user.value.id && Number(mark()) === 1)
  const isSent = computed(() => sending.has(name()))

  async function toggle() {
    const mine = name()
    if (sending.has(mine)) return
    // Whether somebody does it is only known once they have logged in.
    if (!user.value.id) return void requireUser()
    const wanted = !does.value
    sending.add(mine)
    const [answer, error] = await send(wanted)
    sending.delete(mine)
    if (error) return toast(error.msg || failure(wanted))
    const counted = Math.max((Number(count()) || 0) + (wanted ? 1 : -1), 0)
    note(wanted ? 1 : 0, Number(answer.praiseCount ?? counted))
    if (news) toast(news(wanted))
  }

  return { does, isSent, toggle }
}
