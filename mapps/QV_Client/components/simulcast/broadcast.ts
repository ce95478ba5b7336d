import { computed, shallowRef, watch, type Ref } from 'vue'
import { useLoad } from 'kit/loading/useLoad'
import type { Playable } from 'kit/player/usePlayer'
import { getProgramNewsList, type Broadcast, type ProgrammeNews } from '#api/programme'
import { useClock } from './clock'
import { LiveState, liveStateOf } from './liveState'

/** A programme on a day on which it is broadcast. */
export interface DayProgramme extends ProgrammeNews {
  programVodNewsVo: Broadcast
  day: string
}

/** What there is to play, and how it starts. */
interface OnAir extends Pick<Playable, 'autoplay' | 'startAt'> {
  programme: DayProgramme
  isLive: boolean
}

interface BroadcastOptions {
  /** The programme's code. */
  code: string
  /** Empty as long as none is chosen. */
  day: Ref<string>
  /** What a link asks of the first recording. */
  start?: Pick<Playable, 'autoplay' | 'startAt'>
  /** Whether the viewer sees it: a broadcast that begins elsewhere must not be heard. */
  isSeen: () => boolean
}

/** Follows a programme through the chosen day: to its beginning, live, and as a recording. */
export function useBroadcast({ code, day, start, isSeen }: BroadcastOptions) {
  async function ask(): Promise<DayProgramme | null | undefined> {
    const period = day.value
    if (!period) return new Promise(() => {}) // the next question comes with the day
    const [answer] = await getProgramNewsList({ period, code })
    const { programVodNewsVo } = answer ?? {}
    if (programVodNewsVo) return { ...answer!, programVodNewsVo, day: period }
    return answer && null
  }
  const { data: programme, state, refresh, reload } = useLoad(ask)

  const now = useClock()
  const liveState = computed(() => {
    if (programme.value?.day !== day.value) return // another day was chosen meanwhile
    return liveStateOf(programme.value.programVodNewsVo, day.value, now.value)
  })

  const onAir = shallowRef<OnAir>()
  watch(day, (_, before) => {
    onAir.value = undefined
    if (before) start = undefined // it was for the day of the link
    reload()
  })
  watch([programme, liveState], ([programme, state], [former, before]) => {
    if (!programme || state === undefined || state === LiveState.AHEAD) return
    const isLive = state === LiveState.LIVE
    const begins = programme === former && before === LiveState.AHEAD && isLive
    onAir.value = { programme, isLive, autoplay: begins && isSeen(), ...(!begins && start) }
    start = undefined
    if (programme === former && !isLive) refresh() // the recording has no URL before the end of the broadcast
  })

  return { programme, state, load: refresh, now, liveState, onAir }
}
