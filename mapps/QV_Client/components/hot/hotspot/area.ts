import { computed, ref } from 'vue'
import { updatePosition as askPhone, position } from 'kit/host/position'
import { toast } from 'kit/ui/toast'

/** The name of the area where the reader is. Only the host knows it, and the reader may refuse. */
export function useArea() {
  /** A late answer is as good as one in time. */
  const area = computed(() => position.value?.area ?? '')
  const isLocating = ref(false)
  const hasFailed = ref(false)

  /** @param tapped the reader asked for it, so that they are told when nothing comes of it */
  async function locate(tapped = false) {
    if (isLocating.value) return
    isLocating.value = true
    await askPhone(tapped)
    isLocating.value = false
    hasFailed.value = !area.value
    if (tapped && hasFailed.value) toast('定位失败')
  }

  return { area, isLocating, hasFailed, locate }
}

export type ReaderArea = ReturnType<typeof useArea>
