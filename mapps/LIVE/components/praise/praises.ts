import { setPraise } from '#api/room'
import { inTurn } from '#components/comments/inTurn'
import { globalData } from '#globalData'
import { liveStore } from '#liveStore'
import { track } from '#trackers/track'

/** Likes that the server hasn't counted yet. */
let pending = 0
let timer: number | undefined

const report = inTurn(async () => {
  const num = pending
  if (!num) return
  const { liveId, siteId } = globalData
  const [answer] = await setPraise({ liveId, siteId, num })
  if (!answer) return // they go with the next ones
  pending -= num
  liveStore.praiseCount = Number(answer.obj) || liveStore.praiseCount
  track('praiseTrack')
})

/** Reports what has been counted so far, without waiting for more. */
export function reportPraises() {
  clearTimeout(timer)
  return report()
}

/** Counts a like. Many taps are reported together, a second after the last one. */
export function praise() {
  pending++
  clearTimeout(timer)
  timer = window.setTimeout(report, 1000)
}

/** Cut after its first decimal. */
const shorten = (count: number) => /^\d+(\.\d)?/.exec(String(count))![0]

/** How many likes, as it fits on the button. */
export function praiseLabel(count: number) {
  if (count >= 10_000) return `${shorten(count / 10_000)}w`
  return count >= 1000 ? `${shorten(count / 1000)}k` : String(count)
}
