// Drawn like the icons of the kit: one path each, 24 x 24.

const cloudOn = (ground: number) =>
  `M7.5 ${ground}h9a4 4 0 0 0 .6-7.95 5.5 5.5 0 0 0-10.6 1.05 3.5 3.5 0 0 0 1 6.9Z`
const cloud = cloudOn(18)
/** Leaves room for what falls. */
const highCloud = cloudOn(15)
/** Lets something look out behind it. */
const smallCloud = 'M6.5 19.5h7.2a3.2 3.2 0 0 0 .5-6.4 4.4 4.4 0 0 0-8.5.9 2.8 2.8 0 0 0 .8 5.5Z'

const sun =
  'M12 8a4 4 0 1 0 0 8 4 4 0 0 0 0-8ZM12 3v2M12 19v2M3 12h2M19 12h2M5.6 5.6 7 7M17 17l1.4 1.4M18.4 5.6 17 7M7 17l-1.4 1.4'
/**
 * The sun's circle stays open where the cloud covers it, since strokes would show through each
 * other.
 */
const sunAndCloud = `${smallCloud}M12.4 9.6a3.5 3.5 0 1 1 4.6 1.6M15.5 2.4V2M21 8h.4M19.4 4.1l.3-.3M11.6 4.1l-.3-.3M19.4 11.9l.3.3`
const moon = 'M19.5 14.2A8 8 0 1 1 9.8 4.5a6.9 6.9 0 0 0 9.7 9.7Z'
const moonAndCloud = `${smallCloud}M17.8 12.4a4.7 4.7 0 0 0 2.8-3.1 3.9 3.9 0 0 1-5.5-5.5 4.7 4.7 0 0 0-3.2 5`
const rain = `${highCloud}M8.5 18l-1 2.5M12.5 18l-1 2.5M16.5 18l-1 2.5`
/**
 * Its codes also fit the pattern for rain, so its row must stand before that one: 302 would
 * otherwise draw rain.
 */
const thunder = `${highCloud}M12.8 17.5l-2 2.3h2.6l-2 2.2`
/**
 * Strokes of .01 show as dots when line ends are round; with flat ends next to nothing would be
 * seen.
 */
const snow = `${highCloud}M8 18.5h.01M12 18.5h.01M16 18.5h.01M10 21.2h.01M14 21.2h.01`
/**
 * The outer two strokes of `rain`, with dots in place of the middle one. Its row must precede that
 * of `snow`, whose pattern takes 404 to 406 too.
 */
const sleet = `${highCloud}M8.5 18l-1 2.5M16.5 18l-1 2.5M12 18.5h.01M11.5 21.2h.01`
/**
 * Drawn for codes from 500 to 599 that neither `dust` nor `haze` has taken, such as 501.
 */
const fog = 'M5 7h10M18.5 7h.5M4 12h3.5M11 12h9M5 17h9M17.5 17h1.5'
const haze =
  'M7 12.5a5 5 0 0 1 10 0M3.5 16h17M6.5 19.5h11M12 3.5V5M5.2 5.7l1.1 1.1M18.8 5.7l-1.1 1.1'
const dust =
  'M3.5 9.5H14a2.5 2.5 0 1 0-2.4-3.2M3.5 13.5h14a2.5 2.5 0 1 1-2.4 3.2M4 17.5h.01M7.5 17.5h.01M11 17.5h.01'
/**
 * An empty glass that `heat` and `cold` share. Each adds its own column from the bulb at 17.5: up
 * to 7.5 for heat, only to 15.5 for cold.
 */
const thermometer = 'M7.5 14V5.5a2 2 0 0 1 4 0V14a4 4 0 1 1-4 0Z'
const heat = `${thermometer}M9.5 7.5v10M17.5 6.5a2 2 0 1 0 0 4 2 2 0 0 0 0-4ZM17.5 3.5v.3M17.5 13.2v.3M21 8.5h.3M20 6l.2-.2M20 11l.2.2`
const cold = `${thermometer}M9.5 15.5v2M17.5 5.5v6M14.9 7l5.2 3M20.1 7l-5.2 3`
const warning = 'M12 4.5 20.5 19h-17ZM12 10v4M12 16.5h.01'
/**
 * A question mark inside the cloud, for codes that no other row fits, such as 999.
 */
const unknown = `${cloud}M10.4 10.4a1.6 1.6 0 1 1 2.4 1.4c-.5.3-.8.6-.8 1.2M12 15.3h.01`

/** What the weather service's codes stand for; the first that fits counts. */
const SYMBOLS: [codes: RegExp, draw: string][] = [
  [/^100$/, sun],
  [/^10[1-3]$/, sunAndCloud],
  [/^1[05]4$/, cloud],
  [/^150$/, moon],
  [/^15[1-3]$/, moonAndCloud],
  [/^30[2-4]$/, thunder],
  [/^3..$/, rain],
  [/^40[4-6]$/, sleet],
  [/^4..$/, snow],
  [/^50[3478]$/, dust],
  [/^5(02|11|12|13)$/, haze],
  [/^5..$/, fog],
  [/^900$/, heat],
  [/^901$/, cold],
  [/^\d{4}$/, warning],
  [/./, unknown],
]

/** The icon for a code; none without a code. */
export const symbolOf = (code = '') => SYMBOLS.find(([codes]) => codes.test(code))?.[1]
