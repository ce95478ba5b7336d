import { computed, reactive } from 'vue'
import { NOT_DONE } from './failures'
import { isLost, type ResultPair } from './http'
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

  /** What a guest was shown knows of nothing that they had done before. */
  async function recall() {
    const held = await look?.()
    if (held === undefined || held === isOn()) return
    if (note) note(held, recorded())
    else wishes.set(key.value, held)
  }

  /** Sends the latest wish until the server agrees with it; gives what it told, or why it doesn't. */
  async function bring(mine: string) {
    let held = !wishes.get(mine)
    let told: Told | undefined
    let problem: string | undefined
    sending.add(mine)
    while (problem === undefined && wishes.get(mine) !== held) {
      const wanted = !held
      const [answer, error] = await mark.send(wanted)
      const isDone = !error || (isLost(error) && (await look?.()) === wanted)
      if (isDone) [told, held] = [answer, wanted]
      else problem = error.msg || mark.failure?.(wanted) || NOT_DONE
    }
    sending.delete(mine)
    wishes.set(mine, held)
    return { told, problem }
  }

  async function toggle() {
    const wanted = !does.value
    if (isSecondOfTwo(name())) return
    const wasGuest = !user.value.id
    if (!(await enter())) return
    if (wasGuest && user.value.id) await recall()
    if (does.value === wanted) return
    if (!wanted && question && !(await isSure(question))) return

    const mine = key.value
    wishes.set(mine, wanted)
    if (sending.has(mine)) return // whoever sends sees the new wish
    const { told, problem } = await bring(mine)
    if (mine !== key.value) return // somebody else reads, or about something else
    if (note) {
      if (does.value !== isOn()) note(does.value, number.value, told)
      wishes.delete(mine)
    }
    if (problem) toast(problem)
    else if (mark.news) toast(mark.news(does.value))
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
