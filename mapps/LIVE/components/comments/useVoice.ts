import { onScopeDispose, ref } from 'vue'
import { onAppHide } from 'kit/pages'
import { toast } from 'kit/toast'
import { recorder } from '#components/comments/recorder'
import { sendFile } from '#components/comments/sendFile'
import { tell } from '#events'

/** Milliseconds after which a touch is no tap any more. */
const HOLD = 350
/** Seconds that a voice may last. */
const LIMIT = 60
/** Pixels by which a finger moves up to give a recording up. */
const AWAY = 50

const secondNow = () => Math.floor(Date.now() / 1000)

/** Records as long as a finger holds a button, and sends it. */
export function useVoice({ onSent }: { onSent: () => void }) {
  const isRecording = ref(false)
  /** The finger is where lifting it gives the recording up. */
  const isAway = ref(false)
  let isHeld = false
  let isStarting = false
  let startY = 0
  let startRecordTime = 0
  let timer: number | undefined

  function press(y: number) {
    isHeld = true
    isAway.value = false
    startY = y
    timer = window.setTimeout(start, HOLD)
  }

  async function start() {
    if (isStarting) return
    isStarting = true
    const hasBegun = await recorder.start(() => isRecording.value && finish())
    isStarting = false
    if (!hasBegun) return
    if (!isHeld) return recorder.cancel() // nobody knows any more that the phone listens
    isRecording.value = true
    startRecordTime = secondNow()
    tell('voicePlay', { play: true })
    timer = window.setTimeout(() => isAway.value || finish(), LIMIT * 1000)
  }

  const move = (y: number) => (isAway.value = isRecording.value && startY - y > AWAY)

  function end() {
    clearTimeout(timer)
    isHeld = false
    isAway.value = false
    if (!isRecording.value) return false
    isRecording.value = false
    tell('voicePlay', { play: false })
    return true
  }

  function cancel() {
    if (end()) recorder.cancel()
  }

  async function finish() {
    const resourceLength = Math.min(secondNow() - startRecordTime, LIMIT)
    if (isAway.value) return cancel()
    if (!end()) return
    if (resourceLength < 1) {
      recorder.cancel()
      return toast('说话时间太短')
    }
    const upload = await recorder.stop().catch(() => undefined)
    if (!upload) return toast('没有录到声音，请重试')
    onSent()
    void sendFile({ name: '语音', upload, details: { resourceType: 2, resourceLength } })
  }

  onAppHide(cancel)
  onScopeDispose(cancel)
  return { isRecording, isAway, press, move, letGo: finish, cancel }
}
