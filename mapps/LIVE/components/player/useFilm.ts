import { onMounted, watch, type Ref } from 'vue'
import { usePlayer } from 'kit/player/player'
import { toast } from 'kit/toast'
import { film, isHalted, placeOnAir } from '#components/scenes/scenes'
import { hasJustBegun, renewScenes } from '#components/scenes/useScenes'
import { hear } from '#events'
import { isInWeChat } from '#globalData'
import { liveStore } from '#liveStore'

/** So often what breaks off is asked for again, a second apart. */
const TRIES = 10

/** A player of what the live shows, as far as the producer lets it. */
export function useFilm(video: Readonly<Ref<HTMLMediaElement | null>>) {
  const player = usePlayer(video)
  const { status, isOn } = player
  const isTall = liveStore.liveDetail?.type === 2
  const startsAlone = isTall || !isInWeChat()

  function open() {
    if (!film.value) return player.close()
    const { source, isOnAir = false, isRecorded = false } = film.value
    const startAt = isOnAir && isRecorded ? placeOnAir() : 0
    if (startAt === undefined) {
      liveStore.liveState = 3
      return
    }
    const autoplay = startsAlone && !isHalted.value
    player.open({ source, isLive: !isRecorded, startAt, tries: TRIES, autoplay })
  }

  /** What is on air may have moved meanwhile. */
  const retry = () => (film.value && !film.value.isOnAir ? player.play() : renewScenes())

  /** A film that was on air isn't seen again from its beginning: its live is over. */
  function toggle() {
    if (status.value === 'failed') retry()
    else if (status.value === 'ended' && film.value?.isOnAir) open()
    else player.toggle()
  }

  const source = () => film.value?.source
  const isOnAir = () => film.value?.isOnAir
  onMounted(() => watch([source, isOnAir], open, { immediate: true }))
  hear('connected', () => status.value === 'failed' && retry())
  watch(isHalted, (is) => (is ? player.pause() : player.play()))
  watch(status, (now) => {
    if (now !== 'failed') return
    if (film.value?.isOnAir && hasJustBegun()) renewScenes()
    else toast('播放失败，请稍后重试')
  })

  let isWaiting = false
  if (isTall) {
    hear('voicePlay', ({ play: isVoiceHeard }) => {
      if (isVoiceHeard) {
        isWaiting ||= isOn.value
        player.pause()
      } else if (isWaiting) {
        isWaiting = false
        if (!isHalted.value) player.play()
      }
    })
  }

  return { player: { ...player, toggle }, retry }
}
