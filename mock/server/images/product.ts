/*
 * Builds the SVG markup of a single product standing on a floor in front of a coloured wall.
 * `drawProduct` picks a colour row, derives a dark and a pale shade from the body colour, and
 * hands the four colours to a function from `PRODUCTS`. Those functions know nothing of the canvas
 * size: they draw around x = 0 and upwards from y = 0, and `drawProduct` moves the result to the
 * floor. Small helpers add the overlays and the twig that several products share.
 */
import { darken, verticalGradient, lighten, mixColors, svg, type Canvas } from './svg.ts'
import { pickByName } from '../random.ts'
import { times } from '../times.ts'

/** Matching colours of the wall and of the product: its body and its accent. */
const COLORS = [
  ['#fbe3d3', '#d9604a', '#fff4e6'],
  ['#d7ebe4', '#2f8a74', '#fdf6e3'],
  ['#dce8f5', '#3c6fa8', '#fff8ec'],
  ['#fbeec4', '#e39a2d', '#fffaf0'],
  ['#e6e0f2', '#7861a5', '#fdf3e1'],
  ['#f9dbe0', '#cf5673', '#fff6f0'],
  ['#e2e9cf', '#6b8f3c', '#fffbe9'],
  ['#e3e5ea', '#3d475f', '#f3c04e'],
] as const

/**
 * The colours a product may use. Two come straight from a row of `COLORS` and two are computed, so
 * a new row needs no extra shades.
 */
interface ProductColors {
  body: string
  accent: string
  /**
   * The body colour moved 32% towards `#141a3c`, so `#d9604a` becomes `#9a4a46`.
   */
  dark: string
  /**
   * The body colour moved 62% towards white, so `#d9604a` becomes `#f1c3ba`.
   */
  pale: string
}

/**
 * A translucent white overlay, which brightens whatever colour lies beneath. It must come after
 * the shape it lights.
 */
const drawHighlight = (d: string) => svg`<path d="${d}" fill="#fff" opacity=".22"/>`
/**
 * The dark counterpart of `drawHighlight`. The path should stay within the outline of the product,
 * or the shade spills onto the wall.
 */
const drawShadow = (d: string) => svg`<path d="${d}" fill="#141a3c" opacity=".13"/>`
/**
 * The twig is drawn about 24 units wide around its own origin and then scaled by `size / 20`.
 * Since `svg` rounds to one decimal, even sizes scale exactly (26 gives 1.3), while 25 gives 1.25
 * and ends up as 1.3 too.
 */
const drawTwig = (x: number, y: number, size: number, color: string) =>
  svg`
    <g transform="translate(${x} ${y}) scale(${size / 20})" fill="${color}">
      <path d="M0 10Q-1 -4 0 -12Q1 -4 0 10Z"/>
      <path d="M0 2Q-12 1 -12 -9Q-1 -8 0 2ZM0 2Q12 1 12 -9Q1 -8 0 2ZM0 10Q-10 11 -12 2Q-1 2 0 10ZM0 10Q10 11 12 2Q1 2 0 10Z"/>
    </g>
  `

/**
 * Returns a fragment in local coordinates. The canvas is passed for its random numbers, which the
 * bouquet and the plant use; the other products depend on their colours alone.
 */
type DrawProduct = (colors: ProductColors, canvas: Canvas) => string

/** Functions that draw products. They stand on y = 0 and are about 150 units high. */
const PRODUCTS: Record<string, DrawProduct> = {
  // The twig takes the body colour because it lies on the accent-coloured label and has to stand
  // out from it.
  tin: ({ body, accent, dark }) =>
    svg`
      <rect x="-44" y="-120" width="88" height="120" rx="8" fill="${body}"/>
      <rect x="-47" y="-146" width="94" height="32" rx="8" fill="${dark}"/>
      <rect x="-44" y="-88" width="88" height="58" fill="${accent}"/>
      ${drawTwig(0, -56, 30, body)}
      ${drawShadow('M20 -114h24v106q0 8 -8 8h-16Z')}
      ${drawHighlight('M-36 -140h9v134h-9Z')}
    `,
  // The vertical ribbon comes after the lid, so it runs unbroken over both lid and box, and the
  // bow then hides its upper end.
  box: ({ body, accent, dark, pale }) =>
    svg`
      <path d="M-78 0v-92h156v92Z" fill="${body}"/>
      <path d="M-84 -92v-26h168v26Z" fill="${dark}"/>
      <path d="M-11 0v-118h22v118Z" fill="${accent}"/>
      <path d="M0 -118Q-46 -160 -46 -128Q-40 -112 0 -118Q46 -160 46 -128Q40 -112 0 -118Z" fill="${accent}"/>
      <path d="M0 -118Q-30 -138 -34 -126T0 -118Q30 -138 34 -126T0 -118Z" fill="${pale}"/>
      ${drawShadow('M-78 -92h156v7h-156ZM46 -85h32v85h-32Z')}
    `,
  // The cap spans y = -164 to -140 and the neck starts at -150, so the 10 units of overlap hide
  // the joint.
  bottle: ({ body, accent, dark }) =>
    svg`
      <path d="M-14 -150h28v34q0 12 12 22t12 26v58q0 10 -10 10h-56q-10 0 -10 -10v-58q0 -16 12 -26t12 -22Z" fill="${body}"/>
      <rect x="-18" y="-164" width="36" height="24" rx="5" fill="${dark}"/>
      <rect x="-38" y="-66" width="76" height="44" fill="${accent}"/>
      ${drawTwig(0, -43, 24, dark)}
      ${drawHighlight('M-28 -74q0 -12 10 -20v88h-10Z')}
      ${drawShadow('M16 -112q22 14 22 44v58q0 10 -10 10h-12Z')}
    `,
  // Painted from the glass outwards: the pale jar, then the contents, which start lower at y = -78
  // and leave a pale strip on top, then the lid, its cloth and the label.
  jar: ({ body, accent, dark, pale }) =>
    svg`
      <path d="M-46 -100q0 -12 14 -14h64q14 2 14 14v86q0 14 -14 14h-64q-14 0 -14 -14Z" fill="${pale}"/>
      <path d="M-46 -78q24 10 46 0t46 0v64q0 14 -14 14h-64q-14 0 -14 -14Z" fill="${body}"/>
      <path d="M-42 -138h84v24h-84Z" fill="${dark}"/>
      <path d="M-48 -128q8 9 16 0t16 0t16 0t16 0t16 0t16 0v14h-96Z" fill="${accent}"/>
      <rect x="-28" y="-62" width="56" height="38" rx="5" fill="${accent}"/>
      ${drawTwig(0, -43, 20, dark)}
      ${drawHighlight('M-38 -104h9v92h-9Z')}
    `,
  // The circle has no `cx`, which SVG takes as 0. Other products centre their shapes in the same
  // way.
  sack: ({ body, accent, dark, pale }) =>
    svg`
      <path d="M-56 0Q-66 -60 -52 -122h104Q66 -60 56 0Q0 8 -56 0Z" fill="${accent}"/>
      <path d="M-52 -122l-6 -22q58 8 116 0l-6 22Z" fill="${body}"/>
      <path d="M-52 -122h104" stroke="${dark}" stroke-width="3" stroke-dasharray="6 4"/>
      <circle cy="-62" r="33" fill="${body}"/>
      ${drawTwig(0, -61, 38, pale)}
      ${drawShadow('M28 -122h24Q66 -60 56 0Q40 3 30 3.500Q42 -60 28 -122Z')}
    `,
  // The two lower books fill y = 0 to -50. The top one turns by -7 degrees around 0,-50, a point
  // on the surface it rests on, so it tilts without drifting away from the pile.
  books: ({ body, accent, dark, pale }) =>
    svg`
      <rect x="-78" y="-26" width="150" height="26" rx="4" fill="${dark}"/>
      <rect x="-64" y="-21" width="136" height="16" fill="${accent}"/>
      <rect x="-66" y="-50" width="138" height="24" rx="4" fill="${pale}"/>
      <rect x="-66" y="-45" width="124" height="14" fill="#fffdf6"/>
      <g transform="rotate(-7 0 -50)">
        <rect x="-50" y="-156" width="82" height="106" rx="4" fill="${body}"/>
        <path d="M32 -152h9v102h-82v-4h73Z" fill="#fffdf6"/>
        <rect x="-50" y="-156" width="11" height="106" rx="3" fill="${dark}"/>
        <rect x="-26" y="-138" width="44" height="30" rx="2" fill="${accent}"/>
        <path d="M-20 -128h32M-20 -118h20M-24 -70h40" stroke="${dark}" stroke-width="3" stroke-linecap="round"/>
      </g>
    `,
  // Layers run from leaves to flowers to wrapping paper, so the paper hides the point where the
  // leaves meet.
  bouquet: ({ body, accent, dark, pale }, { random }) => {
    // The order is also the painting order: where two flowers overlap, the later entry lies on
    // top.
    const flowerPositions = [
      [-40, -114],
      [40, -114],
      [-20, -140],
      [22, -141],
      [0, -108],
      [-56, -88],
      [56, -88],
      [-24, -84],
      [26, -84],
    ] as const
    // Picks a petal colour per flower, so one bouquet takes nine picks. Adding a position adds a
    // pick.
    const drawFlower = (x: number, y: number) => {
      // `pale` is already a strong tint of the body colour; the 40% tint adds a step between the
      // two.
      const petal = random.pick([body, accent, lighten(body, 0.4), pale])
      return svg`
        <g transform="translate(${x} ${y})" fill="${petal}">
          ${times(6, (index) => svg`<ellipse cx="0" cy="-11" rx="8" ry="11" transform="rotate(${index * 60})"/>`)}
          <circle r="6.5" fill="#f3b53c"/>
        </g>
      `
    }
    // Nine leaves fan out in steps of 22 degrees. Index 0 gives -88, index 4 gives 0 and index 8
    // gives 88, so the fan is symmetric; changing the count means changing the offset as well.
    return svg`
      <g fill="#5d9a62">
        ${times(9, (index) => svg`<path transform="translate(0 -70) rotate(${index * 22 - 88})" d="M0 0Q-12 -48 0 -92Q12 -48 0 0Z"/>`)}
      </g>
      ${flowerPositions.map(([x, y]) => drawFlower(x, y))}
      <path d="M-54 -74Q0 -52 54 -74L17 0h-34Z" fill="${accent}"/>
      <path d="M-54 -74Q-22 -58 6 -62L-17 0Z" fill="${pale}"/>
      <path d="M-24 -30q24 8 48 0l-4 12q-20 6 -40 0Z" fill="${dark}"/>
    `
  },
  // The leaves are green whatever the palette; the body and dark colours go to the pot.
  plant: ({ body, dark }, { random }) => {
    // Both kinds of foliage are built and one is kept. The pointed leaves turn from -80 to 80
    // degrees, and their length falls by 6 per step from the middle: the tip is at -92 for index 4
    // and at -68 for indexes 0 and 8. The round ones turn from -69 to 69 degrees.
    const leaves = random.pick([
      times(
        9,
        (index) =>
          svg`<path transform="translate(0 -58) rotate(${index * 20 - 80})" d="M0 0Q-19 -52 0 ${-92 + Math.abs(index - 4) * 6}Q19 -52 0 0Z" fill="${index % 2 ? '#3f8f62' : '#5fae78'}"/>`,
      ),
      times(
        7,
        (index) =>
          svg`
            <g transform="translate(0 -58) rotate(${index * 23 - 69})">
              <path d="M0 0V-64" stroke="#3f7d55" stroke-width="4"/>
              <circle cy="-70" r="20" fill="${index % 2 ? '#4f9c6c' : '#77bd85'}"/>
            </g>
          `,
      ),
    ])
    // The foliage grows from y = -58, which lies behind the rim at -74 to -57, so the pot must be
    // painted after it to hide the stem ends.
    return svg`
      ${leaves}
      <path d="M-42 -62h84l-10 62h-64Z" fill="${body}"/>
      <path d="M-47 -74h94v17h-94Z" fill="${dark}"/>
      ${drawShadow('M16 -57h25l-9 57h-20Z')}
    `
  },
  // The cone of light is half transparent and comes before the stand, which therefore keeps its
  // full colour inside the light.
  lamp: ({ body, accent, dark }) =>
    svg`
      <path d="M-52 -82L-30 -156h60L52 -82Z" fill="${body}"/>
      <path d="M-52 -82L-78 0H78L52 -82Z" fill="#ffe9a8" opacity=".5"/>
      <path d="M-3.5 -82h7v74h-7Z" fill="${dark}"/>
      <ellipse cy="-6" rx="34" ry="8" fill="${dark}"/>
      <path d="M-24 -82L-14 -156h10L-8 -82Z" fill="${accent}" opacity=".45"/>
    `,
  // The handle is painted first. Its ends start at x = 44, inside the body that reaches to x = 54,
  // so the mug covers them.
  mug: ({ body, accent, dark, pale }) =>
    svg`
      <path d="M44 -84h18q24 0 24 26t-24 26h-18" fill="none" stroke="${dark}" stroke-width="13"/>
      <path d="M-54 -106h108v84q0 22 -22 22h-64q-22 0 -22 -22Z" fill="${body}"/>
      <ellipse cy="-106" rx="54" ry="10" fill="${dark}"/>
      <path d="M-54 -70h108v26h-108Z" fill="${accent}"/>
      <path d="M-44 -57l11 -9l11 9l11 -9l11 9l11 -9l11 9l11 -9l11 9" fill="none" stroke="${dark}" stroke-width="3"/>
      ${drawHighlight('M-44 -92h9v80h-9Z')}
      <path d="M-14 -126q-8 -10 0 -20t0 -20M14 -126q-8 -10 0 -20t0 -20" fill="none" stroke="${pale}" stroke-width="5" stroke-linecap="round"/>
    `,
  // Stacks four towels from the bottom up. Index 0 is 152 wide at y = -34 and index 3 is 134 wide
  // at y = -127. They are 32 high but rise by 31, and that one unit of overlap keeps the wall from
  // showing between them.
  towels: ({ body, accent, pale, dark }) =>
    svg`${[dark, pale, body, accent].map(
      (color, index) => svg`
      <rect x="${-76 + index * 3}" y="${-34 - index * 31}" width="${152 - index * 6}" height="32" rx="15" fill="${color}"/>
      <path d="M${66 - index * 3} ${-24 - index * 31}h-120" stroke="#141a3c" stroke-width="2" opacity=".16"/>
    `,
    )}${drawTwig(0, -142, 26, '#5d9a62')}`,
  // The dashed seam needs `fill="none"`, because SVG fills a path with black by default. The
  // corner dots come last and cover the sharp tips.
  pillow: ({ body, accent, dark }) =>
    svg`
      <path d="M-80 -8Q-66 -64 -80 -122Q0 -104 80 -122Q66 -64 80 -8Q0 -24 -80 -8Z" fill="${body}"/>
      <path d="M-56 -30Q-47 -64 -56 -98Q0 -87 56 -98Q47 -64 56 -30Q0 -41 -56 -30Z" fill="none" stroke="${accent}" stroke-width="4" stroke-dasharray="9 6"/>
      ${drawTwig(0, -64, 34, accent)}
      <g fill="${dark}">
        <circle cx="-80" cy="-8" r="6"/>
        <circle cx="80" cy="-8" r="6"/>
        <circle cx="-80" cy="-122" r="6"/>
        <circle cx="80" cy="-122" r="6"/>
      </g>
    `,
  // The canopy is painted over the upper part of the shaft, so the shaft appears only below the
  // scalloped edge. The accent panel reuses the middle scallops of that edge and has to change
  // along with it.
  umbrella: ({ body, accent, dark }) =>
    svg`
      <path d="M0 -140v124q0 16 -15 16t-15 -14" fill="none" stroke="${dark}" stroke-width="6" stroke-linecap="round"/>
      <path d="M-92 -72Q-78 -146 0 -150Q78 -146 92 -72Q76 -86 61 -72Q46 -86 30 -72Q15 -86 0 -72Q-15 -86 -30 -72Q-46 -86 -61 -72Q-76 -86 -92 -72Z" fill="${body}"/>
      <path d="M-30 -72Q-26 -132 0 -150Q26 -132 30 -72Q15 -86 0 -72Q-15 -86 -30 -72Z" fill="${accent}"/>
      <path d="M0 -150v-12" stroke="${dark}" stroke-width="5" stroke-linecap="round"/>
    `,
  // The handle ends at y = -106, 8 units below the top of the bag, and is painted first so that
  // the bag hides its ends.
  bag: ({ body, accent, dark }) =>
    svg`
      <path d="M-30 -106q0 -46 30 -46t30 46" fill="none" stroke="${dark}" stroke-width="8"/>
      <path d="M-64 0Q-74 0 -72 -12L-60 -104Q-58 -114 -48 -114h96q10 0 12 10L72 -12Q74 0 64 0Z" fill="${body}"/>
      <path d="M-60 -104Q0 -40 60 -104Q58 -114 48 -114h-96q-10 0 -12 10Z" fill="${dark}"/>
      <circle cy="-72" r="10" fill="${accent}"/>
      ${drawShadow('M30 0L40 -114h8q10 0 12 10L72 -12Q74 0 64 0Z')}
    `,
  // The sole starts at y = -20 and the upper ends at -18, so the two overlap and leave no gap.
  shoe: ({ body, accent, dark, pale }) =>
    svg`
      <path d="M-86 -18Q-92 -68 -74 -94Q-52 -82 -30 -96L16 -54Q40 -44 70 -40Q90 -36 88 -18Z" fill="${body}"/>
      <path d="M-88 -20H90q2 20 -16 20H-72q-18 0 -16 -20Z" fill="${accent}"/>
      <path d="M-88 -8H90" stroke="${dark}" stroke-width="4"/>
      <path d="M-24 -76l18 -8M-10 -64l18 -9M4 -52l18 -9" stroke="${pale}" stroke-width="7" stroke-linecap="round"/>
      <path d="M-70 -36Q-30 -26 -8 -56" fill="none" stroke="${accent}" stroke-width="9"/>
      <path d="M-74 -94Q-52 -82 -30 -96l8 8Q-50 -70 -78 -82Z" fill="${dark}"/>
    `,
  // The shadow repeats the right-hand outline of the shirt, so a change to that sleeve has to be
  // made in both paths.
  shirt: ({ body, accent, dark }) =>
    svg`
      <path d="M-26 -150Q0 -132 26 -150L62 -134L94 -92L66 -70L52 -86V0H-52V-86L-66 -70L-94 -92L-62 -134Z" fill="${body}"/>
      <path d="M-26 -150Q0 -132 26 -150L20 -152Q0 -142 -20 -152Z" fill="${dark}"/>
      <path d="M-52 -66h104v18h-104Z" fill="${accent}"/>
      ${drawShadow('M30 0V-148L62 -134L94 -92L66 -70L52 -86V0Z')}
    `,
  // The coloured wave ends in the same lower corners as the screen, with a radius of 8, which
  // keeps it from spilling over the frame.
  phone: ({ body, accent, dark, pale }) =>
    svg`
      <rect x="-42" y="-160" width="84" height="160" rx="13" fill="${dark}"/>
      <rect x="-36" y="-154" width="72" height="148" rx="8" fill="${pale}"/>
      <path d="M-36 -74Q-10 -104 10 -78T36 -86V-14q0 8 -8 8H-28q-8 0 -8 -8Z" fill="${body}"/>
      <circle cx="12" cy="-118" r="13" fill="${accent}"/>
      <rect x="-12" y="-150" width="24" height="6" rx="3" fill="${dark}"/>
    `,
  // The outer band ends at x = -58 and 58, y = -52, which is inside the ear cups. The cups come
  // later and cover the ends.
  headphones: ({ body, accent, dark }) =>
    svg`
      <path d="M-58 -52v-24a58 60 0 0 1 116 0v24" fill="none" stroke="${dark}" stroke-width="13"/>
      <path d="M-42 -118a48 48 0 0 1 84 0" fill="none" stroke="${accent}" stroke-width="5"/>
      <rect x="-80" y="-72" width="38" height="70" rx="17" fill="${body}"/>
      <rect x="42" y="-72" width="38" height="70" rx="17" fill="${body}"/>
      <rect x="-50" y="-66" width="17" height="58" rx="8" fill="${accent}"/>
      <rect x="33" y="-66" width="17" height="58" rx="8" fill="${accent}"/>
    `,
  // The insides of the ears come after the head on purpose. An ear centre lies about 48 units from
  // the centre of the head, whose radius is 46, so a head painted later would cut into them.
  bear: ({ body, accent, dark }) =>
    svg`
      <g fill="${body}">
        <circle cx="-34" cy="-138" r="17"/>
        <circle cx="34" cy="-138" r="17"/>
        <ellipse cy="-38" rx="47" ry="40"/>
        <ellipse cx="-34" cy="-10" rx="20" ry="13"/>
        <ellipse cx="34" cy="-10" rx="20" ry="13"/>
        <ellipse cx="-47" cy="-50" rx="13" ry="24" transform="rotate(26 -47 -50)"/>
        <ellipse cx="47" cy="-50" rx="13" ry="24" transform="rotate(-26 47 -50)"/>
      </g>
      <circle cy="-104" r="46" fill="${lighten(body, 0.1)}"/>
      <g fill="${accent}">
        <ellipse cy="-92" rx="20" ry="16"/>
        <ellipse cy="-34" rx="26" ry="24"/>
        <circle cx="-34" cy="-138" r="8"/>
        <circle cx="34" cy="-138" r="8"/>
      </g>
      <g fill="#2a2436">
        <circle cx="-18" cy="-112" r="5"/>
        <circle cx="18" cy="-112" r="5"/>
        <ellipse cy="-99" rx="7" ry="5"/>
      </g>
      <path d="M-22 -64q22 10 44 0l-4 12q-18 6 -36 0Z" fill="${dark}"/>
    `,
  // The lid is the body colour mixed 72% towards a light grey, which keeps a hint of the palette
  // in the metal.
  pan: ({ body, accent, dark }) =>
    svg`
      <path d="M-84 -62h146q-4 62 -46 62h-54q-42 0 -46 -62Z" fill="${body}"/>
      <path d="M58 -56l50 -16q12 -2 10 10l-60 20Z" fill="${dark}"/>
      <path d="M-88 -72h154v13h-154Z" fill="${dark}"/>
      <path d="M-78 -72q67 -44 134 0Z" fill="${mixColors(body, '#dfe6ee', 0.72)}"/>
      <circle cx="-11" cy="-100" r="9" fill="${accent}"/>
      <path d="M-46 -124q-8 -10 0 -20M-11 -128q-8 -10 0 -20M24 -124q-8 -10 0 -20" fill="none" stroke="${accent}" stroke-width="5" stroke-linecap="round"/>
      ${drawHighlight('M-68 -50h10q2 26 14 42h-8q-14 -16 -16 -42Z')}
    `,
  // The upper accent band runs from y = -124 to -115 and hides the seam at -120, where the cap
  // ends.
  thermos: ({ body, accent, dark }) =>
    svg`
      <rect x="-34" y="-122" width="68" height="122" rx="13" fill="${body}"/>
      <path d="M-26 -156h52q6 0 6 8v28h-64v-28q0 -8 6 -8Z" fill="${dark}"/>
      <rect x="-34" y="-124" width="68" height="9" fill="${accent}"/>
      <rect x="-34" y="-20" width="68" height="7" fill="${accent}" opacity=".7"/>
      ${drawTwig(0, -64, 32, accent)}
      ${drawHighlight('M-25 -114h8v104h-8Z')}
      ${drawShadow('M14 -115h20v102q0 13 -13 13h-7Z')}
    `,
  // Two containers side by side. In both, the cap overlaps its container, by 2 units on the tube
  // and by 6 on the jar, so no wall shows at the joint.
  cream: ({ body, accent, dark, pale }) =>
    svg`
      <path d="M-66 -22L-60 -138h52L-2 -22Z" fill="${body}"/>
      <path d="M-62 -146h56v10h-56Z" fill="${pale}"/>
      <rect x="-60" y="-24" width="52" height="24" rx="5" fill="${dark}"/>
      ${drawTwig(-34, -88, 26, accent)}
      <rect x="6" y="-48" width="76" height="48" rx="11" fill="${pale}"/>
      <rect x="3" y="-68" width="82" height="26" rx="8" fill="${accent}"/>
      <path d="M20 -22h48" stroke="${dark}" stroke-width="4" stroke-linecap="round"/>
    `,
  ticket: ({ body, accent, dark, pale }) => {
    // Has no fill of its own and inherits it from the surrounding group. That lets the same
    // outline serve as the pale ticket behind and the coloured one in front.
    const card = svg`<path d="M-92 -44q0 -8 8 -8h168q8 0 8 8v26a18 18 0 0 0 0 36v26q0 8 -8 8h-168q-8 0 -8 -8v-26a18 18 0 0 0 0 -36Z"/>`
    return svg`
      <g transform="translate(8 -88) rotate(9)" fill="${pale}">
        ${card}
      </g>
      <g transform="translate(0 -72) rotate(-5)">
        <g fill="${body}">
          ${card}
        </g>
        <path d="M40 -46v92" stroke="${accent}" stroke-width="3.5" stroke-dasharray="7 6"/>
        <path d="M-64 -18h74M-64 0h52M-64 18h64" stroke="${accent}" stroke-width="8" stroke-linecap="round"/>
        <path transform="translate(64 0) scale(.9)" d="M0 -18l5 12l13 1l-10 8l3 13l-11 -7l-11 7l3 -13l-10 -8l13 -1Z" fill="${accent}"/>
      </g>
      <g opacity=".14" stroke="${dark}">
        <path d="M-60 -2h120" stroke-width="4"/>
      </g>
    `
  },
  // The legs reach up to y = -70 and -62, behind the seat that spans -88 to -56, so they have to
  // be painted before it.
  chair: ({ body, accent, dark }) =>
    svg`
      <path d="M-50 -8L-42 -70M50 -8L42 -70M-26 0L-24 -62M26 0L24 -62" stroke="${dark}" stroke-width="8" stroke-linecap="round"/>
      <rect x="-54" y="-158" width="108" height="84" rx="24" fill="${body}"/>
      <rect x="-62" y="-88" width="124" height="32" rx="15" fill="${darken(body, 0.14)}"/>
      <rect x="-32" y="-132" width="64" height="46" rx="12" fill="${accent}"/>
    `,
  // Both straps run 16 units under the case, which is painted over them and hides their inner
  // ends.
  watch: ({ body, accent, dark, pale }) =>
    svg`
      <path d="M-24 -160h48l6 50h-60ZM-24 0h48l6 -50h-60Z" fill="${dark}"/>
      <rect x="-46" y="-126" width="92" height="92" rx="26" fill="${body}"/>
      <rect x="-37" y="-117" width="74" height="74" rx="19" fill="#20283f"/>
      <path d="M-20 -80a20 20 0 1 1 20 20" fill="none" stroke="${accent}" stroke-width="6" stroke-linecap="round"/>
      <path d="M0 -92v12l9 7" fill="none" stroke="${pale}" stroke-width="5" stroke-linecap="round"/>
    `,
}

/**
 * Draws the whole picture. Colours, product and backdrop are chosen in this order before the
 * product function makes its own picks, so a new pick up here can change the bouquets and plants
 * that follow.
 */
export function drawProduct(canvas: Canvas, subject: string) {
  const { w, h, random } = canvas
  const [wallColor, body, accent] = random.pick(COLORS)
  const drawThing = pickByName(random, PRODUCTS, subject)
  const colors = { body, accent, dark: darken(body, 0.32), pale: lighten(body, 0.62) }
  // On a canvas 300 high the floor starts at y = 224. A product 150 units high then reaches from
  // 228 up to 78, which leaves room above it.
  const floorY = h / 2 + 74
  // A disc, an arch or a slanted beam of light. The arch is 172 wide, twice its radius of 86, so
  // its top is an exact half circle; changing one number means changing the other.
  const backdrop = random.pick([
    svg`<circle cx="${w / 2}" cy="${h / 2 - 10}" r="112" fill="${lighten(wallColor, 0.45)}"/>`,
    svg`<path d="M${w / 2 - 86} ${floorY}v-112a86 86 0 0 1 172 0v112Z" fill="${lighten(wallColor, 0.45)}"/>`,
    svg`<path d="M${w / 2 - 120} ${floorY}L${w / 2 - 40} 0h${w}L${w / 2 + 130} ${floorY}Z" fill="#fff" opacity=".32"/>`,
  ])
  // The floor follows the backdrop and covers whatever reaches below `floorY`. Its height is
  // simply `h`, and the surplus falls outside the canvas. The id `floor` has to match the
  // `url(#floor)` that uses it. The product stands 4 units below the edge of the floor, so it
  // appears to stand on the floor and not against the wall.
  return svg`
    <defs>
      ${verticalGradient('floor', darken(wallColor, 0.09), darken(wallColor, 0.03))}
    </defs>
    <rect width="${w}" height="${h}" fill="${wallColor}"/>
    ${backdrop}
    <rect y="${floorY}" width="${w}" height="${h}" fill="url(#floor)"/>
    <ellipse cx="${w / 2 + 8}" cy="${floorY + 5}" rx="98" ry="11" fill="#141a3c" opacity=".14"/>
    <g transform="translate(${w / 2} ${floorY + 4})">
      ${drawThing(colors, canvas)}
    </g>
  `
}
