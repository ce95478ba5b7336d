import { inOneFile, mapp } from '../../kit/build/preset.ts'

/** Lists in two columns and what stands at the top of a few editions. */
const BELOW_OR_RARE =
  /\/(wall|tops|community|news)\/|\/(PagedList|TabStrip|TabbedContent|TransparentNavbar)/

export default mapp(import.meta.dirname, inOneFile(4, BELOW_OR_RARE))
