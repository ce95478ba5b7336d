import { onUnmounted, ref } from 'vue'
import { onPageShow } from 'kit/pages'
import type { PaperArticle } from '#api/newspaper'
import { qv } from '#host'

/** `broadcastStatus` once the host has stopped reading. */
const STOPPED = 1

/** Has the host read an article aloud. It reads one at a time, and stops when it is asked again. */
export function useReadingAloud() {
  const isReading = ref(false)

  function complete({ broadcastStatus }: { broadcastStatus: number }) {
    isReading.value = Number(broadcastStatus) !== STOPPED
  }
  onPageShow(() => qv.onNewspaperStatusChange({ complete }))
  onUnmounted(() => qv.removeEventListener('onNewspaperStatusChange', complete))

  /** The host may take its time to tell, so the change shows at once. */
  function toggle({ txt, id, title }: PaperArticle) {
    qv.readNewsByVoice({ content: txt, id, title })
    isReading.value = !isReading.value
  }

  return { isReading, toggle }
}
