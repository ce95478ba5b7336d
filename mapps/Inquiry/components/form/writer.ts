import { ref, watch } from 'vue'
import { user } from 'kit/user'

/**
 * Key for the page on which somebody writes. What they began is nothing to the next account; who only now
 * logs in, or binds a phone, goes on.
 */
export function useWriter() {
  const writer = ref(0)
  watch(
    () => user.value.id,
    (_, before) => before && writer.value++,
  )
  return writer
}
