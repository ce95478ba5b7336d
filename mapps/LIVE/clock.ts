import { watch } from 'vue'
import { isAppVisible } from 'kit/pages'
import { getServerTime } from '#api/room'
import { hear } from '#events'

/** Milliseconds by which the phone's clock is slow. */
let delay = 0

/** The server's time. A phone's own clock may be wrong by hours. */
export const serverTime = () => Date.now() + delay

async function askTime() {
  const [answer, error] = await getServerTime()
  const time = Number(answer?.obj)
  if (!time) throw error ?? new Error('No time')
  delay = time - Date.now()
  return delay
}

let latest: Promise<number> | undefined

/**
 * Sets the clock. Until then, and where the server doesn't tell, it's the phone's. Callers share only
 * a question that is still open: people correct their phone's clock.
 */
export function setClock() {
  latest ??= askTime().finally(() => {
    latest = undefined
  })
  return latest
}

function setAgain(isDue: boolean) {
  if (isDue) {
    setClock().catch(() => {})
  }
}
watch(isAppVisible, setAgain)
hear('connected', ({ isAgain }) => setAgain(isAgain))
