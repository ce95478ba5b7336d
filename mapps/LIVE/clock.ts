import { once } from 'kit/once'
import { getServerTime } from '#api/room'

/** Milliseconds by which the phone's clock is slow. */
let delay = 0

/** The server's time. A phone's own clock may be wrong by hours. */
export const serverTime = () => Date.now() + delay

/** Sets the clock. Until then, and where the server doesn't tell, it's the phone's. */
export const setClock = once(async () => {
  const [answer, error] = await getServerTime()
  const time = Number(answer?.obj)
  if (!time) throw error ?? new Error('No time')
  delay = time - Date.now()
  return delay
})
