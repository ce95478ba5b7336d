import { inOneFile, mapp } from '../../kit/build/preset.ts'

/** Lists in two columns, what stands at the top of a few variants, and what sends a praise. */
const BELOW_OR_RARE =
  /\/(wall|tops|community|news)\/|\/(PagedList|TabStrip|TabbedContent|mark|deliver)\b/

export default mapp(import.meta.dirname, inOneFile(4, BELOW_OR_RARE))
