import { onMounted, ref, watch, type Ref } from 'vue'
import { usePage } from 'kit/pages'
import { usePlayer } from 'kit/player/usePlayer'
import { toast } from 'kit/ui/toast'
import { endAlone } from '#channel/catchUp'
import { stopVoice } from '#components/chat/entry/voices'
import { watched } from '#components/scenes/scenes'
import { film, isAbsent, isHalted, placeOnAir, type Film } from '#components/scenes/seen'
import { hasJustBegun, renewScenes } from '#components/scenes/useScenes'
import { hear } from '#events'
import { isInWeChat } from '#globalData'
import { liveStore } from '#liveStore'
import { isOtherVideoWatched } from './otherVideos'

/** So often what breaks off is asked for again, a second apart. */
const TRIES = 10

/** A player of what the live shows, as far as the producer lets it. */
export function useFilm(video: Readonly<Ref<HTMLMediaElement | null>>) {
  const player = usePlayer(video)
  const { status, canPause, currentTime, currentMedia } = player
  const isStopped = () => status.value === 'ready' || status.value === 'paused'

  const isVoiceHeard = ref(false)
  hear('voicePlay', ({ play }) => {
    isVoiceHeard.value = play
  })
  /** It waits, whatever the viewer wants. */
  const mustWait = () => isHalted.value || isVoiceHeard.value || isOtherVideoWatched.value

  // Each stretch of the live begins by itself where it may. Within one the viewer decides.
  const startsAlone = liveStore.liveDetail?.type === 2 || !isInWeChat()
  watch(
    () => liveStore.liveState,
    () => watched.reviewId || (watched.isWanted = startsAlone),
    { immediate: true, flush: 'sync' },
  )
  const { isVisible } = usePage()
  watch(status, () => {
    if (canPause.value) watched.isWanted = true
    else if (isStopped() && isVisible.value && !mustWait()) watched.isWanted = false
  })

  /** A recording that is asked for again goes on where it broke off. */
  function placeOf({ source, isOnAir, isRecorded }: Film) {
    if (isOnAir) return isRecorded ? placeOnAir() : 0
    return currentMedia.value?.source === source ? currentTime.value : 0
  }

  function open() {
    if (!film.value) return player.close()
    const { source, isRecorded = false } = film.value
    const startAt = placeOf(film.value)
    if (startAt === undefined) {
      endAlone()
      return
    }
    const autoplay = watched.isWanted && !mustWait()
    player.open({ source, isLive: !isRecorded, startAt, maxRetries: TRIES, autoplay })
  }
  const source = () => film.value?.source
  const isOnAir = () => film.value?.isOnAir
  onMounted(() => watch([source, isOnAir], open, { immediate: true }))

  /** What is on air may have moved meanwhile. */
  const tryAgain = () => (film.value && !film.value.isOnAir ? open() : renewScenes())
  function retry() {
    watched.isWanted = true
    tryAgain()
  }
  hear('connected', () => status.value === 'failed' && tryAgain())

  // When the producer resumes the live stream, it plays for everybody. After a voice comment or another video,
  // it only continues if it was playing before.
  watch([isHalted, isVoiceHeard, isOtherVideoWatched], (_now, [wasHalted]) => {
    if (mustWait()) player.pause()
    else if (status.value === 'failed') tryAgain()
    else if (isStopped() && (wasHalted || watched.isWanted)) player.play()
  })

  const tellFailure = () => toast('播放失败，请稍后重试')
  watch(isAbsent, (is) => is && tellFailure())
  watch(status, (now) => {
    if (now !== 'failed' || isHalted.value) return
    if (film.value?.isOnAir && hasJustBegun()) renewScenes()
    else tellFailure()
  })

  /** A film that was on air isn't seen again from its beginning: its live is over. */
  function toggle() {
    stopVoice() // otherwise both would be heard
    if (status.value === 'failed') retry()
    else if (status.value === 'ended' && film.value?.isOnAir) open()
    else player.toggle()
  }

  return { player: { ...player, toggle }, retry }
}
