/** Minutes below which somebody has so many half stars; the row of five is full from the last one on. */
const STEPS = [1, 60, 300, 600, 1200, 2400, 3600, 6000, 9600, 14400]

/** How many of five stars somebody has for the time that they have served. */
export function serviceStars(minutes: unknown) {
  const served = Number(minutes) || 0
  return STEPS.filter((step) => served >= step).length / 2
}
