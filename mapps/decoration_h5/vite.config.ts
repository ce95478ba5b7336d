import { splitByScreen, defineMiniAppConfig } from '../../kit/build/preset.ts'

/**
 * Files and folders that stay out of the chunk for which most blocks wait: lists and their cards, which are
 * rarely on the first screen, the headers of a few editions, and the code that saves likes. If you rename one
 * of them, change it here, too.
 */
const LATER_OR_RARE =
  /\/(wall|cards|community|news|PagedList|useVirtualRows|TabStrip|TabbedContent|tops|useOptimisticToggle|deliver)\b/

export default defineMiniAppConfig(
  import.meta.dirname,
  splitByScreen(import.meta.dirname, 4, LATER_OR_RARE),
)
