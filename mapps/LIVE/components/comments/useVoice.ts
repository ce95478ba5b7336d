import { onScopeDispose, ref } from 'vue'
import { onAppHide } from 'kit/pages'
import { toast } from 'kit/ui/toast'
import { stopVoice } from '#components/chat/entry/voices'
import { tell } from '#events'
import { recorder } from './recorder'
import { sendFile } from './sendFile'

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
  /** From before the phone listens until it has handed over what it heard. */
  const isBusy = ref(false)
  /** The finger is where lifting it gives the recording up. */
  const isAway = ref(false)
  let isHeld = false
  let startY = 0
  let startRecordTime = 0
  let timer: number | undefined

  /** Nothing else is heard meanwhile. */
  function setBusy(is: boolean) {
    isBusy.value = is
    tell('voicePlay', { play: is })
  }

  function press(y: number) {
    if (isBusy.value) return
    clearTimeout(timer)
    isHeld = true
    isAway.value = false
    startY = y
    timer = window.setTimeout(start, HOLD)
  }

  async function start() {
    stopVoice()
    setBusy(true)
    const hasBegun = await recorder.start(() => isRecording.value && finish())
    if (!hasBegun) return setBusy(false)
    isRecording.value = true
    if (!isHeld) return cancel() // nobody knows any more that the phone listens
    startRecordTime = secondNow()
    timer = window.setTimeout(() => isAway.value || finish(), LIMIT * 1000)
  }

  function move(y: number) {
    isAway.value = isRecording.value && startY - y > AWAY
  }

  function end() {
    clearTimeout(timer)
    isHeld = false
    isAway.value = false
    if (!isRecording.value) return false
    isRecording.value = false
    return true
  }

  function cancel() {
    if (!end()) return
    recorder.cancel()
    setBusy(false)
  }

  async function finish() {
    if (isAway.value || !isRecording.value) return cancel()
    const resourceLength = Math.min(secondNow() - startRecordTime, LIMIT)
    if (resourceLength < 1) {
      cancel()
      return toast('说话时间太短')
    }
    end()
    const upload = await recorder.stop().catch(() => undefined)
    setBusy(false)
    if (!upload) return toast('没有录到声音，请重试')
    onSent()
    void sendFile({ name: '语音', upload, details: { resourceType: 2, resourceLength } })
  }

  onAppHide(cancel)
  onScopeDispose(cancel)
  return { isRecording, isBusy, isAway, press, move, letGo: finish, cancel }
}
