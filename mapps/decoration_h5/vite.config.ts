import { byScreens, mapp } from '../../kit/build/preset.ts'

/** Lists and their cards, what stands at the top of a few variants, and what sends a praise. */
const BELOW_OR_RARE =
  /\/(wall|cards|community|news|PagedList|rowWindow|LoadmoreState|TabStrip|TabbedContent|tops|mark|deliver)\b/

export default mapp(import.meta.dirname, byScreens(import.meta.dirname, 4, BELOW_OR_RARE))
