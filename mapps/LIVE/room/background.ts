import { watch } from 'vue'
import { onMessage } from '#channel/messages'
import { serverTime, setClock } from '#clock'
import { getFileData } from '#http'
import { liveStore } from '#liveStore'
import { repeat } from './repeat'

/** A picture for some hours of every day: of both times only hour and minute count. */
interface LiveBackgroundEntry {
  path: string
  startTime: number
  endTime: number
}

const minutesOf = (date: Date) => date.getHours() * 60 + date.getMinutes()

/** The first picture whose hours it is. None reach across midnight. */
export function pictureAt(time: number, entries: LiveBackgroundEntry[]) {
  const date = new Date(time)
  const now = minutesOf(date) * 60 + date.getSeconds()
  const secondsOf = (moment: number) => minutesOf(new Date(moment)) * 60
  return entries.find(
    ({ startTime, endTime }) => secondsOf(startTime) <= now && now <= secondsOf(endTime),
  )?.path
}

/** Has the room's background follow the time of day where the producer wants it. */
export function useBackground() {
  const { backgroundImg = '', staticData } = liveStore.liveDetail!
  let schedule: LiveBackgroundEntry[] = []
  let question = 0

  const isScheduled = () => liveStore.liveConfigData.backgroundState === 1
  if (!isScheduled()) liveStore.backgroundImage = backgroundImg
  const choose = () => {
    if (!schedule.length) return
    liveStore.backgroundImage = pictureAt(serverTime(), schedule) ?? backgroundImg
  }
  repeat(choose, 60_000)
  setClock().then(choose, () => {})

  async function load(refresh: boolean) {
    const mine = ++question
    const address = staticData.LIVE_BACKGROUND_LIST_DATA
    const entries = await getFileData<LiveBackgroundEntry[]>(address, refresh)
    if (mine !== question) return
    schedule = entries ?? schedule
    liveStore.backgroundImage = backgroundImg
    if (entries) choose()
  }

  watch(
    isScheduled,
    (isOn, wasOn) => {
      if (isOn) return load(wasOn !== undefined)
      question++
      schedule = []
    },
    { immediate: true },
  )
  onMessage('background', () => load(true))
}
