import type { NewsRecord } from '#api/news'
import { isUpright } from '#content'

/** Heights in a column that is 144 wide, where both are whole numbers. */
const UPRIGHT = (144 / 9) * 16
const WIDE = (144 / 16) * 9

/** By what the layouts tell. */
export const heightOf = ({ data }: NewsRecord) => (isUpright(data) ? UPRIGHT : WIDE)
