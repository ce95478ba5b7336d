import { ref, watch } from 'vue'
import { updatePosition, position } from 'kit/host/position'

/**
 * For a list of what is around the phone. It begins again when the phone says late where it is: until
 * then nobody waits for it.
 */
export function useNearby(begin: () => unknown) {
  /** Whether the list had to do without a place. */
  const isLost = ref(false)
  watch(position, () => isLost.value && begin())

  /** @param anew the reader has just asked for it, so that the phone gets another chance */
  async function findPlace(anew?: boolean) {
    isLost.value = false
    const place = await updatePosition(anew)
    isLost.value = !place
    return place
  }
  return { isLost, findPlace }
}
