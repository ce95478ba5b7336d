/*
 * Draws white symbols, pale panels, and logos and covers with text on them, all as SVG. `drawIcon`
 * and `drawPanel` work on a given canvas, take their colours from its `random` and return content
 * that still needs a root element. The other functions return complete documents of a fixed size.
 * Channel logos and licences have no canvas, so they seed a generator with the name and get the
 * same colours for the same name, while the caller chooses the colour of an app logo. Background
 * gradients share the id `ground`, which works as long as each picture is a document of its own.
 */
import { verticalGradient, lighten, svg, type Canvas } from './svg.ts'
import { pickByName, createRandom } from '../random.ts'

/**
 * Two colours for each gradient. The tuple type guarantees the pair, which lets an entry be spread
 * into the colour arguments of `verticalGradient`. Functions here pick from this list with seeded
 * generators, so adding, removing or reordering entries can recolour existing pictures.
 */
const GRADIENTS: [string, string][] = [
  ['#ff9a5a', '#f2663b'],
  ['#5cc8f5', '#2b86e3'],
  ['#5fd6a4', '#1fa37c'],
  ['#ffc94d', '#f39a1f'],
  ['#a58bf5', '#6d57d6'],
  ['#ff8597', '#e5476a'],
  ['#57d3cf', '#1c97a6'],
  ['#8fa2f8', '#4a63d8'],
  ['#a9d35c', '#5f9f34'],
  ['#f79a86', '#d9503f'],
]

/** Path data of the icons, 48 units wide. The second path is drawn half transparent. */
const ICONS: Record<string, [path: string, fadedPath?: string]> = {
  bus: [
    'M11 8h26q5 0 5 5v22h-4v4h-5v-4H15v4h-5v-4H6V13q0 -5 5 -5ZM11 14v10h26V14ZM12.5 28a2.5 2.5 0 1 0 .01 0ZM35.5 28a2.5 2.5 0 1 0 .01 0Z',
  ],
  metro: [
    'M15 6h18q7 0 7 7v16q0 6 -6 6H14q-6 0 -6 -6V13q0 -7 7 -7ZM13 13v9h22v-9ZM15 26a2.5 2.5 0 1 0 .01 0ZM33 26a2.5 2.5 0 1 0 .01 0Z',
    'M14 37h5l-4 6h-5ZM34 37h-5l4 6h5Z',
  ],
  car: [
    'M13 12h22l5 11q3 1 3 5v9h-6v-4H11v4H5v-9q0 -4 3 -5ZM16 16l-3 7h22l-3 -7ZM12 26a2.5 2.5 0 1 0 .01 0ZM36 26a2.5 2.5 0 1 0 .01 0Z',
  ],
  bike: [
    'M13 22a9 9 0 1 0 .01 0ZM13 26a5 5 0 1 1 -.01 0ZM35 22a9 9 0 1 0 .01 0ZM35 26a5 5 0 1 1 -.01 0Z',
    'M12 31L19 16h3l11 -1l4 15l-3 1l-4 -12L22 31l-3 -1L29 18l-8 1L15 32ZM16 11h9v3h-9ZM29 10h7v3h-7Z',
  ],
  plane: [
    'M43 7q-4 -4 -9 1l-7 7L9 10l-4 4l15 8l-8 8l-6 -1l-3 3l8 5l5 8l3 -3l-1 -6l8 -8l8 15l4 -4l-5 -18l7 -7q5 -5 3 -7Z',
  ],
  drop: ['M24 5Q39 23 39 31A15 14 0 0 1 9 31Q9 23 24 5ZM15 31a9 9 0 0 0 9 9v-4a5 5 0 0 1 -5 -5Z'],
  bolt: ['M28 4L10 27h11l-3 17L38 20H26Z'],
  flame: [
    'M25 4Q40 18 38 30Q36 44 24 44T10 30Q10 21 17 15Q18 21 22 22Q27 14 25 4ZM24 27Q17 33 19 37Q20 41 24 41T29 37Q31 33 24 27Z',
  ],
  phone: ['M14 5l7 9l-4 6q3 7 11 11l6 -4l9 7q-2 9 -9 9Q9 40 5 14Q5 7 14 5Z'],
  house: ['M24 6L44 24h-6v17H28V29h-8v12H10V24H4Z'],
  key: ['M31 5a12 12 0 1 1 -7 22L13 38h-5v5H4v-7L19 20A12 12 0 0 1 31 5ZM33 11a4 4 0 1 0 .01 0Z'],
  cross: [
    'M12 6h24q6 0 6 6v24q0 6 -6 6H12q-6 0 -6 -6V12q0 -6 6 -6ZM20 13v7h-7v8h7v7h8v-7h7v-8h-7v-7Z',
  ],
  pill: ['M10 24L24 10a10 10 0 0 1 14 14L31 31L17 17', 'M17 17L31 31L24 38a10 10 0 0 1 -14 -14Z'],
  heart: ['M24 42Q4 28 5 17Q7 7 16 7Q22 7 24 13Q26 7 32 7Q41 7 43 17Q44 28 24 42Z'],
  book: ['M23 12Q15 6 4 8v29q11 -2 19 4Z', 'M25 12Q33 6 44 8v29q-11 -2 -19 4Z'],
  school: ['M24 8L46 18L24 28L2 18Z', 'M11 25v9q13 10 26 0v-9L24 31ZM41 21h3v14h-3Z'],
  pen: ['M34 5l9 9L18 39L6 42L9 30Z', 'M26 38h16v4H22Z'],
  paper: [
    'M11 4h18l9 9v31H11q-2 0 -2 -2V6q0 -2 2 -2ZM16 19v4h16v-4ZM16 27v4h16v-4ZM16 35v4h10v-4Z',
  ],
  card: [
    'M6 9h36q3 0 3 3v24q0 3 -3 3H6q-3 0 -3 -3V12q0 -3 3 -3ZM16 15a5 5 0 1 0 .01 0ZM8 33h16q-1 -7 -8 -7t-8 7ZM28 17v4h12v-4ZM28 25v4h9v-4Z',
  ],
  scales: [
    'M22 6h4v5l14 3l5 13q-7 8 -14 0l5 -11l-10 -2v24h8v4H14v-4h8V14l-10 2l5 11q-7 8 -14 0l5 -13l14 -3Z',
  ],
  shield: ['M24 4L41 10v13Q41 38 24 45Q7 38 7 23V10ZM21 33L35 19l-3 -3L21 27l-6 -6l-3 3Z'],
  coin: [
    'M24 4a20 20 0 1 0 .01 0ZM16 12l5 9h-5v3h6v3h-6v3h6v6h4v-6h6v-3h-6v-3h6v-3h-5l5 -9h-4l-4 8l-4 -8Z',
  ],
  ticket: [
    'M5 11h38v8a5 5 0 0 0 0 10v8H5v-8a5 5 0 0 0 0 -10ZM29 15v4h3v-4ZM29 22v4h3v-4ZM29 29v4h3v-4Z',
  ],
  music: ['M17 9L41 4v29a6.5 6 0 1 1 -4 -5V14L21 17v21a6.5 6 0 1 1 -4 -5Z'],
  camera: [
    'M16 8h16l3 6h7q2 0 2 2v22q0 3 -3 3H7q-3 0 -3 -3V16q0 -2 2 -2h7ZM24 18a9 9 0 1 0 .01 0ZM24 22a5 5 0 1 1 -.01 0Z',
  ],
  leaf: ['M42 6Q44 40 20 38Q14 38 12 34Q16 24 28 18Q13 21 8 36L5 43h4l2 -5Q0 10 42 6Z'],
  flower: [
    'M24 4a8 8 0 0 1 7 12a8 8 0 0 1 4 14a8 8 0 0 1 -11 4a8 8 0 0 1 -11 -4a8 8 0 0 1 4 -14A8 8 0 0 1 24 4ZM24 16a5 5 0 1 0 .01 0Z',
    'M22 35h4v10h-4Z',
  ],
  hills: ['M17 12L36 40H2Z', 'M32 20L46 40H38L28 25ZM35 6a5 5 0 1 0 .01 0Z'],
  cup: [
    'M6 16h30v4h3q6 0 6 6t-6 6h-4q-3 8 -10 8h-8Q6 38 6 26ZM36 24v4h3q2 0 2 -2t-2 -2Z',
    'M13 4h4v8h-4ZM24 4h4v8h-4Z',
  ],
  bowl: ['M4 22h40Q43 35 33 39v3H15v-3Q5 35 4 22Z', 'M14 18Q16 10 24 10T34 18ZM34 4l3 2l-6 12h-4Z'],
  wheat: [
    'M22 44V14q0 -6 2 -10q2 4 2 10v30ZM20 18Q10 17 10 8Q19 9 20 18ZM28 18Q38 17 38 8Q29 9 28 18ZM20 29Q10 28 10 19Q19 20 20 29ZM28 29Q38 28 38 19Q29 20 28 29ZM20 40Q10 39 10 30Q19 31 20 40ZM28 40Q38 39 38 30Q29 31 28 40Z',
  ],
  cart: ['M3 6h7l2 6h33l-5 18H15L8 10H3ZM17 34a4 4 0 1 0 .01 0ZM36 34a4 4 0 1 0 .01 0Z'],
  gift: [
    'M4 14h40v9H4Z',
    'M7 26h15v17H7ZM26 26h15v17H26ZM24 13Q10 14 12 6Q17 2 24 13Q31 2 36 6Q38 14 24 13Z',
  ],
  child: [
    'M24 5a17 17 0 1 0 .01 0ZM17 18a3 3 0 1 0 .01 0ZM31 18a3 3 0 1 0 .01 0ZM15 28q9 11 18 0Z',
  ],
  people: [
    'M17 8a8 8 0 1 0 .01 0ZM2 41q0 -15 15 -15t15 15Z',
    'M33 11a7 7 0 1 0 .01 0ZM35 41q0 -9 -5 -14q16 -3 16 14Z',
  ],
  ball: [
    'M24 4a20 20 0 1 0 .01 0ZM24 15l8 6l-3 9H19l-3 -9ZM22 6v5l-7 5l-5 -3q4 -6 12 -7ZM26 6v5l7 5l5 -3q-4 -6 -12 -7ZM7 24l5 4l2 8q-6 -4 -7 -12ZM41 24l-5 4l-2 8q6 -4 7 -12Z',
  ],
  broom: ['M40 4l4 4L29 23l-4 -4Z', 'M22 17l9 9q1 15 -14 18L4 31Q7 16 22 17Z'],
  parcel: ['M24 4L43 13L24 22L5 13Z', 'M5 17l17 8v19L5 36ZM43 17l-17 8v19l17 -8Z'],
  weather: [
    'M16 42a10 10 0 0 1 -1 -20a12 12 0 0 1 22 3a9 9 0 0 1 -1 17Z',
    'M33 5a9 9 0 0 1 8 15q-4 -8 -15 -8Q28 5 33 5Z',
  ],
  pin: ['M24 4A15 15 0 0 1 39 19Q39 30 24 45Q9 30 9 19A15 15 0 0 1 24 4ZM24 13a6 6 0 1 0 .01 0Z'],
  bell: [
    'M24 4q3 0 3 4q11 3 11 15v9l4 5H6l4 -5v-9Q10 11 21 8q0 -4 3 -4Z',
    'M18 39h12q-1 6 -6 6t-6 -6Z',
  ],
  chat: [
    'M8 7h32q4 0 4 4v20q0 4 -4 4H25L13 44v-9H8q-4 0 -4 -4V11q0 -4 4 -4ZM13 15v4h22v-4ZM13 23v4h14v-4Z',
  ],
  work: [
    'M17 6h14q3 0 3 3v4h8q3 0 3 3v8H3v-8q0 -3 3 -3h8V9q0 -3 3 -3ZM18 10v3h12v-3Z',
    'M3 27h17v4h8v-4h17v11q0 3 -3 3H6q-3 0 -3 -3Z',
  ],
  paw: [
    'M24 22q9 0 13 11q2 9 -6 9q-4 0 -7 -2q-3 2 -7 2q-8 0 -6 -9Q15 22 24 22Z',
    'M9 15a4.5 6 0 1 0 .01 0ZM39 15a4.5 6 0 1 0 .01 0ZM18 5a5 7 0 1 0 .01 0ZM30 5a5 7 0 1 0 .01 0Z',
  ],
}

/** Draws the icon of a service: a white symbol on a coloured square. */
export function drawIcon({ w, h, random }: Canvas, subject: string) {
  // Icons such as `bolt` have a single path. The default keeps `fadedPath` a string, so that the
  // word "undefined" doesn't end up in the path data. The symbol is chosen before the gradient,
  // and both use the same `random`.
  const [path, fadedPath = ''] = pickByName(random, ICONS, subject)
  // The symbol takes 0.64 of the width with 0.18 on either side. With a width of 300 it moves by
  // 54 and is scaled by 192 / 48 = 4. The scale depends on the width alone, so it is centred
  // vertically only on a square canvas. `evenodd` turns inner outlines, such as the windows of the
  // bus, into holes. The arcs in the path data that end .01 beside their start are nearly full
  // circles, since an arc with equal ends isn't drawn at all.
  return svg`
    <defs>
      ${verticalGradient('ground', ...random.pick(GRADIENTS))}
    </defs>
    <rect width="${w}" height="${h}" rx="${w * 0.24}" fill="url(#ground)"/>
    <path d="M0 0H${w}V${h * 0.42}Q${w * 0.45} ${h * 0.62} 0 ${h * 0.5}Z" fill="#fff" opacity=".1"/>
    <g transform="translate(${w * 0.18} ${h * 0.18}) scale(${(w * 0.64) / 48})" fill="#fff" fill-rule="evenodd">
      <path d="${path}"/>
      <path d="${fadedPath}" opacity=".62"/>
    </g>
  `
}

/** Draws a pale background with arcs in a corner. */
export function drawPanel({ w, h, random }: Canvas) {
  // Uses the first colour of the pair only, lightened for the background and at full strength for
  // the arcs, so that both have the same hue.
  const [color] = random.pick(GRADIENTS)
  // The circles are centred on the upper right corner, so just a quarter of each is inside the
  // picture. Their sizes follow the height: at 300 the radii are 66, 120 and 174 with a stroke of
  // 18, which leaves gaps of 36. A wider panel keeps the same arcs and gains empty space on the
  // left.
  return svg`
    <defs>
      ${verticalGradient('ground', lighten(color, 0.8), '#ffffff')}
    </defs>
    <rect width="${w}" height="${h}" fill="url(#ground)"/>
    <g fill="none" stroke="${color}" stroke-width="${h * 0.06}" opacity=".1">
      <circle cx="${w}" cy="0" r="${h * 0.22}"/>
      <circle cx="${w}" cy="0" r="${h * 0.4}"/>
      <circle cx="${w}" cy="0" r="${h * 0.58}"/>
    </g>
  `
}

/** Draws the logo of an app with the first character of its name. */
export const drawAppLogo = (name: string, color: string) => svg`
  <svg xmlns="http://www.w3.org/2000/svg" width="200" height="200" fill="#fff">
    <rect width="200" height="200" rx="46" fill="${color}"/>
    <path d="M0 132Q60 96 110 130T200 112V154q0 46 -46 46H46Q0 200 0 154Z" opacity=".18"/>
    <text x="100" y="138" font-family="sans-serif" font-size="108" font-weight="700" text-anchor="middle">${name[0]!}</text>
  </svg>
`

/** Draws the logo of a radio or television channel with its code and name. */
export function drawChannelLogo(name: string, code: string) {
  // The name is the seed and the code has no influence, so a channel keeps its colours when its
  // code changes. The prefix separates these seeds from those of `drawLicence`, and changing it
  // would recolour the logos.
  const gradientColors = createRandom(`station/${name}`).pick(GRADIENTS)
  // The drawing has 200 units shown at 400 pixels, so a font size of 22 appears as 44 pixels. The
  // circles are centred on the lower edge, which leaves their upper halves like waves from a
  // transmitter. Codes of up to two characters are set at 72 and longer ones at 46: `AB` is large,
  // `ABC` small. Text in SVG doesn't wrap, so a long name runs past both sides evenly.
  return svg`
    <svg xmlns="http://www.w3.org/2000/svg" width="400" height="400" viewBox="0 0 200 200" fill="#fff">
      <defs>
        ${verticalGradient('ground', ...gradientColors)}
      </defs>
      <rect width="200" height="200" fill="url(#ground)"/>
      <g fill="none" stroke="#fff" stroke-width="7" opacity=".2">
        <circle cx="100" cy="200" r="42"/>
        <circle cx="100" cy="200" r="76"/>
        <circle cx="100" cy="200" r="110"/>
        <circle cx="100" cy="200" r="144"/>
      </g>
      <g font-family="sans-serif" text-anchor="middle">
        <text x="100" y="112" font-size="${code.length > 2 ? 46 : 72}" font-weight="700">${code}</text>
        <text x="100" y="148" font-size="22" opacity=".9">${name}</text>
      </g>
    </svg>
  `
}

/** Draws the cover image of an electronic licence. */
export function drawLicence(name: string) {
  // As in `drawChannelLogo`, the colours depend on the name alone, so a licence looks the same
  // each time it is drawn.
  const gradientColors = createRandom(`licence/${name}`).pick(GRADIENTS)
  // One unit is one pixel here. Text takes its white fill from the root, while the badge group
  // switches the fill off to show outlines only. The tick runs from (206, 122) through (218, 134)
  // to (240, 110), inside the circle. The name starts at x = 26 and doesn't wrap: at size 34,
  // seven Chinese characters end near 264, and an eighth would pass the edge at 280.
  return svg`
    <svg xmlns="http://www.w3.org/2000/svg" width="280" height="176" viewBox="0 0 280 176" fill="#fff">
      <defs>
        ${verticalGradient('ground', ...gradientColors)}
      </defs>
      <rect width="280" height="176" fill="url(#ground)"/>
      <g fill="none" stroke="#fff" stroke-width="6" opacity=".25">
        <circle cx="222" cy="122" r="34"/>
        <path d="m206 122 12 12 22 -24"/>
      </g>
      <text x="26" y="62" font-family="sans-serif" font-size="34" font-weight="700">${name}</text>
      <text x="26" y="96" font-family="sans-serif" font-size="19" opacity=".85">电子证照</text>
    </svg>
  `
}
