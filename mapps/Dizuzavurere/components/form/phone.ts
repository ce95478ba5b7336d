import { firstError } from 'kit/forms/useValidation'

/** Of a field for the number at which somebody can be called, in the words of its form. */
export const phoneFault = (phone: string, missing: string, wrong: string) =>
  firstError([!phone, missing], [phone.length !== 11, wrong])
