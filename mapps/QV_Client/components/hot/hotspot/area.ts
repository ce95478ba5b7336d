import { onScopeDispose, ref } from 'vue'
import { toast } from 'kit/toast'
import { qv } from '#host'

const TRIES = 3
/** Milliseconds after which a question counts as lost. */
const PATIENCE = 2000

/** The name of the area where the reader is. Only the host knows it, and the reader may refuse. */
export function useArea() {
  const area = ref('')
  const isLocating = ref(false)
  const hasFailed = ref(false)
  let timer: number | undefined
  onScopeDispose(() => clearTimeout(timer))

  function attempt(number = 1) {
    if (number > TRIES) {
      isLocating.value = false
      hasFailed.value = true
      return toast('定位失败')
    }
    timer = window.setTimeout(attempt, PATIENCE, number + 1)
    qv.getLocation({ success: arrive })
  }

  /** A late answer is as good as one in time. */
  function arrive(answer?: { area?: string }) {
    clearTimeout(timer)
    isLocating.value = false
    area.value = answer?.area ?? ''
  }

  function locate() {
    if (isLocating.value) return
    isLocating.value = true
    attempt()
  }

  return { area, isLocating, hasFailed, locate }
}

export type ReaderArea = ReturnType<typeof useArea>
