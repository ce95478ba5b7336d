import { computed, reactive, shallowReactive, watch } from 'vue'
import { deliver } from './deliver'
import { NOT_DONE } from './failures'
import type { ResultPair } from './http'
import { toast } from './toast'
import { requireUser, user } from './user'

export interface Mark<Told> {
  /** What is done to what, as `praise post 17`: all that show the same agree. */
  name: () => string
  /** Whether the record says that the reader does it. */
  isOn: () => boolean
  /** How many do, by the same record. */
  count?: () => number | string | undefined
  /** Does it, or takes it back. */
  send: (does: boolean) => Promise<ResultPair<Told>>
  /**
   * Asks the server whether the reader does it: after a login, and when an answer was lost. Gives nothing
   * when that can't be had.
   */
  look?: () => Promise<boolean | undefined>
  /**
   * Takes in what holds now, with the count as it should be, and what the server told, unless its answer
   * was lost. Without it that is remembered here, for records that many pages load anew.
   */
  note?: (does: boolean, count: number, told?: Told) => unknown
  /** Asked before it is taken back. */
  question?: string
  /** Says that it worked, if anything is said then. */
  news?: (does: boolean) => string
  /** Says that it didn't, where the server has no words for it. */
  failure?: (does: boolean) => string
  /** The gate before it; without it, people log in first. */
  enter?: () => Promise<unknown>
}

/** What readers wanted last, until records say the same. */
const wishes = reactive(new Map<string, boolean>())
const sending = reactive(new Set<string>())
/** What came last of each, with what the server told. */
const outcomes = shallowReactive(new Map<string, { told?: unknown }>())

/** Milliseconds in which a second tap belongs to the first: many tap everything twice. */
const DOUBLE_TAP = 300
let lastTap = { name: '', time: -Infinity }

function isSecondOfTwo(name: string) {
  const { name: before, time } = lastTap
  lastTap = { name, time: performance.now() }
  return name === before && lastTap.time - time < DOUBLE_TAP
}

/** First screens don't need the code for dialogs. */
async function isSure(question: string) {
  const dialogs = await import('./confirm').catch(() => void toast(NOT_DONE))
  return dialogs?.confirm(question)
}

/**
 * Something that a reader does with one tap and takes back with another, such as a praise. It does what the
 * button said, also for who had to log in first. It shows at once; what the server refuses is undone.
 */
export function useMark<Told>(mark: Mark<Told>) {
  const { name, isOn, look, note, question, enter = requireUser } = mark
  const key = computed(() => `${user.value.id ?? ''} ${name()}`)
  const does = computed(() => wishes.get(key.value) ?? isOn())
  const busy = computed(() => sending.has(key.value))
  const recorded = () => Number(mark.count?.()) || 0
  const number = computed(() => Math.max(recorded() + Number(does.value) - Number(isOn()), 0))

  /** What there is to note. */
  let news: [does: boolean, count: number, told?: Told] | undefined
  function learn(outcome = outcomes.get(key.value)) {
    const isNew = outcome && does.value !== isOn()
    news = isNew ? [does.value, number.value, outcome.told as Told] : undefined
  }
  function takeIn() {
    const due = news
    news = undefined
    if (due) note?.(...due)
  }
  // All that show it take it in: lists load their records anew for who has just logged in. They count
  // before the first of them notes it, which may change what the others' records say.
  watch(() => outcomes.get(key.value), learn, { flush: 'sync' })
  watch(busy, (is) => is || takeIn(), { flush: 'sync' })

  /** What a guest was shown knows of nothing that they had done before. Tells whether they do it. */
  async function recall() {
    const held = await look?.()
    if (held === undefined || held === isOn()) return does.value
    if (note) note(held, recorded())
    else wishes.set(key.value, held)
    return held
  }

  /**
   * Does it, or takes it back. Many services have one call for both, so it isn't sent again before it is
   * known what came of the last time.
   */
  async function attempt(mine: string, wanted: boolean): Promise<ResultPair<Told | undefined>> {
    let told: Told | undefined
    const [, error] = (await deliver<Told>(`${mine} ${wanted}`, {
      async send() {
        const result = await mark.send(wanted)
        told = result[0]
        return result
      },
      isTaken:
        look &&
        (async () => {
          const held = await look()
          return held === undefined ? undefined : held === wanted
        }),
    }))!
    return error ? [undefined, error] : [told, undefined]
  }

  /** Sends the latest wish until the server agrees with it; gives why it doesn't. */
  async function bring(mine: string) {
    let held = !wishes.get(mine)
    let told: Told | undefined
    let problem: string | undefined
    sending.add(mine)
    while (problem === undefined && wishes.get(mine) !== held) {
      const wanted = !held
      const [answer, error] = await attempt(mine, wanted)
      if (error) problem = error.msg || mark.failure?.(wanted) || NOT_DONE
      else [told, held] = [answer, wanted]
    }
    wishes.set(mine, held)
    outcomes.set(mine, { told })
    if (mine === key.value) learn() // also where it isn't shown any more
    sending.delete(mine)
    takeIn()
    return problem
  }

  async function toggle() {
    const wanted = !does.value
    if (isSecondOfTwo(key.value)) return
    const wasGuest = !user.value.id
    if (!(await enter())) return
    const held = wasGuest && user.value.id ? await recall() : does.value
    if (held === wanted) return
    if (!wanted && question && !(await isSure(question))) return

    const mine = key.value
    wishes.set(mine, wanted)
    if (sending.has(mine)) return // whoever sends sees the new wish
    const problem = await bring(mine)
    if (mine !== key.value) return // somebody else reads, or about something else
    const came = does.value // this card's record may tell nothing more: lists load theirs anew
    if (note) wishes.delete(mine)
    if (problem) toast(problem)
    else if (mark.news) toast(mark.news(came))
  }

  return {
    /** Whether the reader does it, as they last wanted. */
    does,
    /** Whether that is on its way to the server. */
    busy,
    /** How many do. */
    number,
    toggle,
  }
}
