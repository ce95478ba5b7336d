import { onMounted, watch } from 'vue'
import type { Player } from 'kit/player/player'
import { toast } from 'kit/toast'
import { hear } from '#events'
import { globalData, LiveEnv } from '#globalData'
import { liveStore } from '#liveStore'
import { film, hasJustBegun, isHalted, placeOnAir, renewScenes } from '#scenes'

/** So often what breaks off is asked for again, a second apart. */
const TRIES = 10

/** Has a player show what the live shows, and no more than the producer lets it. */
export function useFilm(player: Player) {
  const { status, isOn } = player
  const isTall = liveStore.liveDetail?.type === 2
  const startsAlone = isTall || globalData.env !== LiveEnv.WECHAT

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
  const toggle = () => (status.value === 'ended' && film.value?.isOnAir ? open() : player.toggle())

  onMounted(() => watch(() => [film.value?.source, film.value?.isOnAir], open, { immediate: true }))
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

  return { retry, toggle }
}
