import { rpxToPx } from 'kit/utils/units'

/** Measured on so many responsive pixels, because a single one is rounded to a whole pixel. */
const LONG = 7500

/** A length as whole responsive pixels, for what takes its sizes in them. */
export const pxToRpx = (pixels: number) =>
  pixels > 0 ? Math.round((pixels * LONG) / rpxToPx(LONG)) : 0
