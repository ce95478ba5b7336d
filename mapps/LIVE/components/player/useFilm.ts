import { onMounted, watch, type Ref } from 'vue'
import { usePage } from 'kit/pages'
import { usePlayer } from 'kit/player/player'
import { toast } from 'kit/toast'
import { endAlone } from '#channel/catchUp'
import { film, isAbsent, isHalted, placeOnAir, watched } from '#components/scenes/scenes'
import { hasJustBegun, renewScenes } from '#components/scenes/useScenes'
import { hear } from '#events'
import { isInWeChat } from '#globalData'
import { liveStore } from '#liveStore'

/** So often what breaks off is asked for again, a second apart. */
const TRIES = 10

/** A player of what the live shows, as far as the producer lets it. */
export function useFilm(video: Readonly<Ref<HTMLMediaElement | null>>) {
  const player = usePlayer(video)
  const { status, isOn, elapsed, current } = player
  const { shown } = usePage()
  const isTall = liveStore.liveDetail?.type === 2
  const startsAlone = isTall || !isInWeChat()
  let isVoiceHeard = false
  const mayPlay = () => !isHalted.value && !isVoiceHeard

  /** A recording that is asked for again goes on where it broke off. */
  function placeOf({ source, isOnAir, isRecorded }: NonNullable<typeof film.value>) {
    if (isOnAir) return isRecorded ? placeOnAir() : 0
    return current.value?.source === source ? elapsed.value : 0
  }

  function open() {
    if (!film.value) return player.close()
    const { source, isRecorded = false } = film.value
    const startAt = placeOf(film.value)
    if (startAt === undefined) return void endAlone()
    const autoplay = watched.isWanted && mayPlay()
    player.open({ source, isLive: !isRecorded, startAt, tries: TRIES, autoplay })
  }

  /** What is on air may have moved meanwhile. */
  const tryAgain = () => (film.value && !film.value.isOnAir ? open() : renewScenes())
  function retry() {
    watched.isWanted = true
    tryAgain()
  }

  /** A film that was on air isn't seen again from its beginning: its live is over. */
  function toggle() {
    if (status.value === 'failed') retry()
    else if (status.value === 'ended' && film.value?.isOnAir) open()
    else player.toggle()
  }

  // Each stretch of the live begins by itself where it may. Within one the viewer decides.
  watch(
    () => liveStore.liveState,
    () => watched.reviewId || (watched.isWanted = startsAlone),
    { immediate: true, flush: 'sync' },
  )
  const isStopped = () => status.value === 'ready' || status.value === 'paused'
  watch(status, () => {
    if (isOn.value) watched.isWanted = true
    else if (isStopped() && shown.value && mayPlay()) watched.isWanted = false
  })

  const source = () => film.value?.source
  const isOnAir = () => film.value?.isOnAir
  onMounted(() => watch([source, isOnAir], open, { immediate: true }))
  hear('connected', () => status.value === 'failed' && tryAgain())
  watch(isHalted, (is) => {
    if (is) player.pause()
    else if (status.value === 'failed') tryAgain()
    else if (isStopped()) player.play()
  })

  const tellFailure = () => toast('播放失败，请稍后重试')
  watch(isAbsent, (is) => is && tellFailure())
  watch(status, (now) => {
    if (now !== 'failed' || isHalted.value) return
    if (film.value?.isOnAir && hasJustBegun()) renewScenes()
    else tellFailure()
  })

  hear('voicePlay', ({ play }) => {
    isVoiceHeard = play
    if (play) player.pause()
    else if (watched.isWanted && isStopped() && mayPlay()) player.play()
  })

  return { player: { ...player, toggle }, retry }
}
