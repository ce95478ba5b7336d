/** For how many entries a place is kept: as many as are wanted, within reason. */
export const skeletonLength = (wanted?: number, most = 4) =>
  Math.min(Math.max(Math.round(wanted ?? 3) || 3, 1), most)
