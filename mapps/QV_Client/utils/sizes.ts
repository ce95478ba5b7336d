import { rpxToPx } from 'kit/units'

/** A length as whole responsive pixels, for what takes its sizes in them. */
export const pxToRpx = (pixels: number) => (pixels > 0 ? Math.round(pixels / rpxToPx(1)) : 0)
