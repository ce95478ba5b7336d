import { ref } from 'vue'
import { toast } from 'kit/ui/toast'
import { tell } from '#events'
import type { ChatItem } from '#records'

/** The entry whose voice is heard, or on its way. One is heard at a time. */
export const heardVoice = ref('')
let stop = (): unknown => undefined

/** The way in which phones record; browsers can't play it. */
const isAmr = (address: string) => /\.amr(\?|$)/i.test(address)

interface Voice {
  stop: () => void
  /** Settles when it has been heard. */
  ended: Promise<unknown>
}

async function playSound(address: string): Promise<Voice> {
  const sound = new Audio(address)
  const ended = new Promise((done) => {
    sound.onended = sound.onerror = done
  })
  await sound.play()
  return { stop: () => sound.pause(), ended }
}

async function playAmr(address: string): Promise<Voice> {
  const { play } = await import('./amr')
  return play(address)
}

/** Silences the voice that is heard; the picture goes on. */
export function stopVoice() {
  if (!heardVoice.value) return
  stop()
  heardVoice.value = ''
  tell('voicePlay', { play: false })
}

/** Plays the voice of an entry, or stops it when it is heard already. */
export async function toggleVoice({ id, resourceUrl = '' }: ChatItem) {
  const isHeard = heardVoice.value === id
  stopVoice()
  if (isHeard) return
  heardVoice.value = id
  tell('voicePlay', { play: true })

  let isWanted = true
  stop = () => {
    isWanted = false
  }
  const play = isAmr(resourceUrl) ? playAmr : playSound
  const voice = await play(resourceUrl).catch(() => undefined)
  if (!isWanted) return voice?.stop()
  stop = () => {
    isWanted = false
    voice?.stop()
  }
  if (voice) await voice.ended
  else toast('语音播放失败，请稍后重试')
  if (isWanted) stopVoice()
}
