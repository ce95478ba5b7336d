import { inOneFile, mapp } from '../../kit/build/preset.ts'

const forms = /\/useSubmission|\/components\/(choice|form|region|upload)\/|\/api\/(love|uploads)/

export default mapp(import.meta.dirname, inOneFile(5, forms))
