import { computed, reactive } from 'vue'

/** Watches over fields that must not stay empty; blanks alone are no text, and no entries no list. */
export function useRequired<Field extends string>(
  form: Record<Field, unknown>,
  /** What is said at each of them. */
  texts: Record<Field, string>,
) {
  const fields = Object.keys(texts) as Field[]
  /** The fields that say when they are empty. */
  const checked = reactive(new Set<string>())

  const isEmpty = (field: Field) => {
    const value = form[field]
    if (Array.isArray(value)) return !value.length
    return typeof value === 'string' ? !value.trim() : !value
  }

  const messages = computed(() => {
    const missing = fields.filter((field) => checked.has(field) && isEmpty(field))
    return Object.fromEntries(missing.map((field) => [field, texts[field]]))
  })

  /** Whether all of them are filled in; those that aren't say so. */
  function check() {
    fields.forEach((field) => checked.add(field))
    return !fields.some(isEmpty)
  }

  /**
   * Somebody has left a field. What it says moves all that stands below, so it waits until the tap
   * that left it has arrived.
   */
  const visit = (field: Field) => void setTimeout(() => checked.add(field))

  return { messages, check, visit }
}
