import { computed, ref, watch, type Ref } from 'vue'
import { reader } from '#reader'

interface Options {
  /** Whether it is sent, and nothing can be lost any more. */
  isSent: Ref<boolean>
  /** What people add beside the fields, such as pictures. */
  more?: () => unknown
  /** The field in which the reader's phone stands from the start. */
  phone?: Ref<string>
  /** Whether no other number may stand there. */
  isOwnPhone?: boolean
}

/**
 * Tells whether a form holds something that leaving it would lose. Whoever binds a phone while they write
 * finds its number filled in, unless they have typed another.
 */
export function useWritten(
  form: object,
  { isSent, more = () => 0, phone, isOwnPhone = false }: Options,
) {
  const read = () => JSON.stringify([form, more()])
  const atFirst = ref(read())
  const isTouched = computed(() => read() !== atFirst.value)

  function fillIn(bound: string, before: string) {
    if (!phone || !bound) return
    if (phone.value && phone.value !== before && !isOwnPhone) return
    const wasTouched = isTouched.value
    phone.value = bound
    if (!wasTouched) atFirst.value = read()
  }
  watch(() => reader.value.phone, fillIn)

  return computed(() => isTouched.value && !isSent.value)
}
