import { CANNOT_OPEN } from 'kit/http/errorMessages'
import { showLoading } from 'kit/overlays/loadingOverlay'
import { toast } from 'kit/ui/toast'

/** Milliseconds in which nothing is said: most links open at once. */
const QUIET = 300
/** Milliseconds after which a link counts as one that can't be opened. */
const LIMIT = 8000

/** The tap that counts, until what it asked for is open. */
let newest: { on: string } | undefined
let notice: HTMLElement | undefined
let timer: number | undefined

function begin(on: string) {
  newest = { on }
  clearTimeout(timer)
  timer = window.setTimeout(() => {
    notice ??= showLoading('正在打开...')
  }, QUIET)
  return newest
}

function end(tap: typeof newest, problem = '') {
  if (tap !== newest) return
  newest = undefined
  clearTimeout(timer)
  notice?.remove()
  notice = undefined
  toast(problem)
}

/** Waits for what a tap needs. It goes no further when a newer one has come meanwhile. */
export async function whileNewest<Found>(work: Promise<Found>) {
  const tap = newest
  const found = await work
  if (tap !== newest) throw new Error('Another tap counts now')
  return found
}

/**
 * What opens something for a tap. A newer tap takes the place of one that still waits; the same again
 * changes nothing.
 */
export const byNewestTap =
  <Given extends unknown[]>(open: (...given: Given) => Promise<unknown>) =>
  async (...given: Given) => {
    const on = JSON.stringify(given)
    if (newest?.on === on) return
    const tap = begin(on)
    setTimeout(() => end(tap, CANNOT_OPEN), LIMIT)
    try {
      await open(...given)
      end(tap)
    } catch {
      end(tap, CANNOT_OPEN)
    }
  }
