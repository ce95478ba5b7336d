import { onScopeDispose } from 'vue'

const PAUSE = 3000
const TRIES = 6

/**
 * Takes in what is missed but waited for by nobody. A network may fail for moments, and a room lasts
 * for hours: what can't be had now is asked for again, ever more rarely.
 */
export function takeIn<Data>(ask: () => Promise<Data | undefined>, take: (data: Data) => void) {
  let isOver = false
  let timer: number | undefined
  onScopeDispose(() => {
    isOver = true
    clearTimeout(timer)
  })

  async function attempt(number: number) {
    const data = await ask().catch(() => undefined)
    if (isOver) return
    if (data !== undefined) take(data)
    else if (number < TRIES) timer = window.setTimeout(attempt, PAUSE * 2 ** number, number + 1)
  }
  attempt(0)
}
