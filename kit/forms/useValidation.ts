import { computed, reactive, ref } from 'vue'
import { toast } from '../ui/toast'

/** What is said at a field that must not stay empty, or what finds the fault in it, if there is any. */
type Rule = string | (() => string | undefined)

/** For such a rule: the problem of the first check that fails. */
export const firstError = (...checks: [isWrong: unknown, problem: string][]) =>
  checks.find(([isWrong]) => isWrong)?.[1]

/** Watches over fields that must not stay empty; blanks alone are no text, and no entries no list. */
export function useValidation<Field extends string>(
  form: Partial<Record<NoInfer<Field>, unknown>>,
  rules: Record<Field, Rule>,
) {
  const all = Object.keys(rules) as Field[]
  /** The fields that say what is wrong with them. */
  const checked = reactive(new Set<string>())
  /** What is right may become wrong with time, of which nobody tells. */
  const checks = ref(0)

  const isEmpty = (field: Field) => {
    const value = form[field]
    if (Array.isArray(value)) return !value.length
    return typeof value === 'string' ? !value.trim() : !value
  }

  function problemOf(field: Field) {
    const rule: Rule = rules[field]
    if (typeof rule === 'function') return rule()
    return isEmpty(field) ? rule : undefined
  }

  const messages = computed(() => {
    void checks.value
    const faulty = all.filter((field) => checked.has(field) && problemOf(field))
    return Object.fromEntries(faulty.map((field) => [field, problemOf(field)!]))
  })

  /** Whether these fields are right, by default all of them; those that aren't say so. */
  function validateFields(...fields: Field[]) {
    const asked = fields.length ? fields : all
    asked.forEach((field) => checked.add(field))
    checks.value++
    return !asked.some(problemOf)
  }

  /** The same for all of them, and tells the first that isn't right in a toast, too. */
  function validate() {
    const isRight = validateFields()
    if (!isRight) toast(Object.values(messages.value)[0]!)
    return isRight
  }

  /**
   * Somebody has left a field. What it says moves all that stands below, so it waits until the tap
   * that left it has arrived.
   */
  function touch(field: Field) {
    setTimeout(() => checked.add(field))
  }

  /** Begins anew: nothing is wrong until somebody has been there. */
  const reset = () => checked.clear()

  return { messages, validateFields, validate, touch, reset }
}
