import { computed, shallowRef } from 'vue'
import { toast } from '../ui/toast'

/**
 * Error message for an empty field, or a function that validates the field: it returns an error message, or
 * `undefined` if the field is valid.
 */
type Rule = string | (() => string | undefined)

/** Returns the message of the first check that fails. For rules that consist of several checks. */
export const firstError = (...checks: [isInvalid: unknown, message: string][]) =>
  checks.find(([isInvalid]) => isInvalid)?.[1]

/**
 * Validates a form. Fields show no error before they have been validated. From then on, their errors are
 * updated with each change.
 *
 * @param form reactive values of the fields. A text of blanks and an empty array count as empty.
 *
 * @example
 * const form = reactive({ title: '', phone: '' })
 * const { errorMessages, validate } = useValidation(form, {
 *   title: '请输入标题',
 *   phone: () => (form.phone.length === 11 ? undefined : '请输入正确的手机号'),
 * })
 * // <FormRow label="标题" :error-message="errorMessages.title">…</FormRow>
 */
export function useValidation<Field extends string>(
  form: Partial<Record<NoInfer<Field>, unknown>>,
  rules: Record<Field, Rule>,
) {
  const allFields = Object.keys(rules) as Field[]
  /**
   * Fields whose errors are shown. Each validation replaces the set, which updates `errorMessages`, also if a
   * rule depends on something that isn't reactive, such as the current time.
   */
  const validatedFields = shallowRef(new Set<Field>())
  function showErrors(fields: Field[]) {
    validatedFields.value = new Set([...validatedFields.value, ...fields])
  }

  const isEmpty = (field: Field) => {
    const value = form[field]
    if (Array.isArray(value)) return !value.length
    return typeof value === 'string' ? !value.trim() : !value
  }

  function errorOf(field: Field) {
    const rule: Rule = rules[field]
    if (typeof rule === 'function') return rule()
    return isEmpty(field) ? rule : undefined
  }

  const errorMessages = computed(() => {
    const fields = validatedFields.value
    const invalidFields = allFields.filter((field) => fields.has(field) && errorOf(field))
    return Object.fromEntries(invalidFields.map((field) => [field, errorOf(field)!]))
  })

  function validateFields(...fields: Field[]) {
    const requestedFields = fields.length ? fields : allFields
    showErrors(requestedFields)
    return !requestedFields.some(errorOf)
  }

  function validate() {
    const isValid = validateFields()
    if (!isValid) toast(Object.values(errorMessages.value)[0]!)
    return isValid
  }

  function touch(field: Field) {
    // The error message moves the content below the field. If it appeared at once, the tap with which the
    // user leaves the field could miss its target.
    setTimeout(() => showErrors([field]))
  }

  return {
    /** Error messages by field. */
    errorMessages,
    /** Shows the errors of the given fields, by default of all. Returns whether these fields are valid. */
    validateFields,
    /** Shows all errors, and the first one also in a toast. Returns whether the form is valid. */
    validate,
    /** Call it when the user leaves a field, to show the field's error. */
    touch,
    /** Hides all errors, for a form that was cleared. */
    reset() {
      validatedFields.value = new Set()
    },
  }
}
