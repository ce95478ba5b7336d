/*
 * Draws a meal seen from above on a patterned tablecloth, as SVG content without a root element.
 * `drawFood` picks the table colours, finds the dish for the subject and lets it draw around the
 * origin, then moves, enlarges and turns the result in the middle of the canvas. Shapes written
 * later cover earlier ones, so the order inside a template is the layering. Variation comes from
 * the one `random` of the canvas, so the order of its calls is part of the picture: an added or
 * moved call can change what existing seeds give. Lists of fragments go straight into `svg`
 * templates, which have to join them without separators.
 */
import { darken, lighten, mixColors, svg, type Canvas } from './svg.ts'
import { pickByName } from '../random.ts'
import { times } from '../times.ts'

/** Colours of a tablecloth and its pattern, with a matching plate and rim. */
const TABLES = [
  { cloth: '#f3d9b8', thread: '#e8c698', plate: '#fffdf8', rim: '#3f7d8c' },
  { cloth: '#cfe3dc', thread: '#b6d3c9', plate: '#fffefa', rim: '#d4694f' },
  { cloth: '#f6cfc4', thread: '#efbcae', plate: '#fffdfa', rim: '#4c6a92' },
  { cloth: '#33485f', thread: '#3f566f', plate: '#fbf6ea', rim: '#e2a53f' },
  { cloth: '#f7e3a6', thread: '#f0d583', plate: '#ffffff', rim: '#5a8f5c' },
  { cloth: '#5f7f6f', thread: '#6d8d7c', plate: '#fdf9ef', rim: '#c8553d' },
  { cloth: '#d8d5ea', thread: '#c6c2df', plate: '#fffefd', rim: '#7a5c96' },
  { cloth: '#9b4a3c', thread: '#a95a4b', plate: '#fff8ec', rim: '#e9b44c' },
]
/**
 * Derived from the entries, so a property left out of one of them would become possibly undefined
 * here and fail to compile where a string is needed.
 */
type TableColors = (typeof TABLES)[number]

/**
 * The fill goes into the attribute as it is, so callers can pass eight-digit colours whose last
 * two digits are the opacity: `#1b214020` is the shadow colour at 32/255, about 13%.
 */
const circle = (x: number, y: number, r: number, fill: string) =>
  svg`<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}"/>`
/** Draws the shadow of a round object, such as a plate, with the radius `r`. */
const drawShadow = (r: number) =>
  svg`<circle cx="7" cy="11" r="${r}" fill="#1b2140" opacity=".16"/>`

/** Draws something several times, evenly distributed on a circle. `angle` is in degrees. */
const arrangeInCircle = (
  count: number,
  radius: number,
  draw: (x: number, y: number, angle: number) => string,
) =>
  times(count, (index) => {
    // Radians for the sine and cosine, turned into degrees for `rotate()`. With a count of 8,
    // index 2 gives a quarter turn, so `draw` receives (0, radius, 90). That point lies below the
    // centre, as y grows downwards in SVG.
    const angle = (index / count) * Math.PI * 2
    return draw(Math.cos(angle) * radius, Math.sin(angle) * radius, (angle * 180) / Math.PI)
  })

/**
 * The inner disc has 0.74 of the radius. Dishes that cover it depend on this: the cake's radius of
 * 74 is exactly that of a plate of 100, and the 73 in `dumplings` just hides the 72.52 of a plate
 * of 98.
 */
const drawPlate = ({ plate, rim }: TableColors, r: number) =>
  svg`
    ${drawShadow(r)}
    ${circle(0, 0, r, plate)}
    <circle r="${r * 0.93}" fill="none" stroke="${rim}" stroke-width="2.5" opacity=".75"/>
    <circle r="${r * 0.74}" fill="${darken(plate, 0.05)}"/>
  `

/**
 * Stacked discs, from the rim inwards. The last one is shifted by (1, 3), which leaves a crescent
 * of the darker disc at the upper left, like the shaded wall of the bowl.
 */
const drawBowl = ({ plate, rim }: TableColors, r: number, inside: string) =>
  svg`${drawShadow(r)}${circle(0, 0, r, rim)}${circle(0, 0, r * 0.94, plate)}${circle(0, 0, r * 0.86, darken(inside, 0.14))}${circle(1, 3, r * 0.83, inside)}`

/**
 * Turns the pair around its own middle, then moves it sideways. The red ends continue the slight
 * slope of the sticks, which are at about x = -4.6 and 5.4 when y is 66, so both paths have to
 * change together.
 */
const drawChopsticks = (x: number, angle: number) =>
  svg`
    <g transform="translate(${x} 0) rotate(${angle})">
      <path d="M-3 -98L-5 98M7 -98L5 98" stroke="#1b2140" stroke-width="6" opacity=".14" transform="translate(4 6)"/>
      <path d="M-3 -98L-5 98M7 -98L5 98" stroke="#d59a57" stroke-width="5" stroke-linecap="round"/>
      <path d="M-4.6 66L-5 98M5.4 66L5 98" stroke="#9b3d2c" stroke-width="5" stroke-linecap="round"/>
    </g>
  `

/**
 * The point (x, y) is the base of the leaf, and `angle` in degrees turns it around that point.
 * `size` is the length of the vein, while the blade is 1.2 times as long: size 30 gives a scale of
 * 1.5 and a blade of 36 units.
 */
const drawLeaf = (x: number, y: number, size: number, angle: number, green = '#5d9a52') =>
  svg`
    <g transform="translate(${x} ${y}) rotate(${angle}) scale(${size / 20})">
      <path d="M0 0Q10 -11 24 0Q10 11 0 0Z" fill="${green}"/>
      <path d="M0 0H20" stroke="${lighten(green, 0.45)}" stroke-width="1.4"/>
    </g>
  `

/**
 * The group moves the origin because `drawShadow` has no position of its own and draws relative to
 * (0, 0).
 */
const drawSauce = (x: number, y: number, color: string) =>
  svg`
    <g transform="translate(${x} ${y})">
      ${drawShadow(24)}
      ${circle(0, 0, 24, '#fdf9f0')}
      ${circle(0, 0, 19, color)}
      <path d="M-11 -6a13 13 0 0 1 11 -7" stroke="#fff" stroke-width="2.5" fill="none" stroke-linecap="round" opacity=".6"/>
    </g>
  `

/**
 * A dish draws around (0, 0) and leaves its place on the canvas to `drawFood`. It needs the canvas
 * only for `random`.
 */
type DrawDish = (canvas: Canvas, table: TableColors) => string

/** Functions that draw dishes seen from above, about 200 units wide, by subject. */
const DISHES: Record<string, DrawDish> = {
  noodles({ random }, table) {
    const strands = times(13, (index) => {
      // Thirteen strands from y = -46 to 38. Each is as long as the chord of a circle with radius
      // 68 at its height, so together they fill a round shape. `width` is half the chord: about 50
      // at y = -46. `Math.max` keeps the root from becoming NaN if more rows ever pass 68.
      const y = -46 + index * 7
      const width = Math.sqrt(Math.max(0, 68 ** 2 - y ** 2))
      return svg`M${-width} ${y}q${width / 2} ${random.between(-15, 15)} ${width} 0t${width} 0`
    })
    // The same strands are stroked twice, 6 wide and then 4.4 wide in a lighter colour, which
    // leaves an outline of 0.8 on both sides. The toppings follow so that they lie on the noodles.
    return svg`
      ${drawChopsticks(112, 14)}
      ${drawBowl(table, 92, '#d98b45')}
      <path d="${strands}" fill="none" stroke="#c98d3c" stroke-width="6"/>
      <path d="${strands}" fill="none" stroke="#f8dc98" stroke-width="4.4"/>
      <g transform="translate(28 -26)">
        <ellipse rx="23" ry="18" fill="#fffdf6"/>
        <circle cx="2" r="10.5" fill="#f4a52f"/>
      </g>
      <g transform="translate(-32 -22) rotate(-24)">
        <rect x="-24" y="-13" width="48" height="26" rx="11" fill="#c26a52"/>
        <path d="M-18 -3q18 -9 36 0M-18 6q18 -9 36 0" stroke="#f0c2aa" stroke-width="3.4" fill="none"/>
      </g>
      ${drawLeaf(-14, 40, 34, -20)}
      ${drawLeaf(-10, 46, 30, 20, '#79b15f')}
      ${times(12, () => circle(random.between(-45, 45), random.between(-20, 52), 3, '#7fb85c'))}
    `
  },

  dumplings(_, table) {
    // Built once and repeated as text, so the dumplings are identical. This dish takes nothing
    // from `random`.
    const dumpling = svg`
      <path d="M-21 9Q-25 -14 0 -17T21 9Z" fill="#1b2140" opacity=".14" transform="translate(2 4)"/>
      <path d="M-21 7Q-25 -14 0 -17T21 7Q0 15 -21 7Z" fill="#fbe6bd"/>
      <path d="M-21 7Q0 15 21 7Q16 -2 11 3T0 2T-11 3T-21 7Z" fill="#e0a659"/>
      <path d="M-11 -7q10 -7 19 -2" stroke="#fff" stroke-width="3" fill="none" stroke-linecap="round"/>
    `
    // Rows of 2, 3 and 2, centred on x = 0. The outer rows subtract 0.5 and get x = -23 and 23,
    // the middle row subtracts 1 and gets -46, 0 and 46.
    const rows = [-40, 0, 40].flatMap((y, row) =>
      times(row % 2 ? 3 : 2, (index) => [(index - (row % 2 ? 1 : 0.5)) * 46, y] as const),
    )
    return svg`${drawSauce(104, -80, '#6b3320')}${drawPlate(table, 98)}${circle(0, 0, 73, '#7fb0a6')}<g transform="rotate(-18)">${rows.map(([x, y]) => svg`<g transform="translate(${x} ${y})">${dumpling}</g>`)}</g>`
  },

  rice({ random }, table) {
    // Short lines that start up to 60 from the centre and run at most 5 along each axis. Their
    // ends are thus no farther out than about 67.1, inside the mound of rice with radius 68. Since
    // the distance, not the area, is spread evenly, grains lie denser towards the middle.
    const grains = times(46, () => {
      const angle = random.between(0, 6.3)
      const distance = random.between(0, 60)
      return svg`M${Math.cos(angle) * distance} ${Math.sin(angle) * distance}l${random.between(-5, 5)} ${random.between(-5, 5)}`
    })
    return svg`${drawChopsticks(-112, -10)}${drawBowl(table, 90, lighten(table.rim, 0.62))}${circle(2, 5, 70, '#1b214020')}${circle(0, 0, 68, '#fffcf3')}<path d="${grains}" stroke="#e5d9bf" stroke-width="3.4" stroke-linecap="round"/>${arrangeInCircle(5, 17, (x, y) => circle(x, y, 12, random.pick(['#d9573f', '#e07a4b'])))}${drawLeaf(12, -14, 26, -30)}${drawLeaf(14, 12, 24, 35, '#79b15f')}${times(9, () => circle(random.between(-32, 32), random.between(-32, 32), 1.8, '#3b3330'))}`
  },

  fruit({ random }, table) {
    // Picked once and shared by the whole fruits and the slices, so that they look like the same
    // kind of fruit.
    const skin = random.pick(['#f29a35', '#e2584c', '#9cc04a', '#f5c23e'])
    // Each of the eight segments is drawn along the x axis with its tip at -0.31 r, then moved out
    // to 0.43 r and turned by its angle. The tips therefore point at the centre and stop 0.12 r
    // before it, which leaves the pale flesh visible between them.
    const drawSlice = (x: number, y: number, r: number) =>
      svg`<g transform="translate(${x} ${y}) rotate(${random.between(0, 60)})">${circle(3, 5, r, '#1b21401c')}${circle(0, 0, r, skin)}${circle(0, 0, r * 0.86, lighten(skin, 0.78))}${arrangeInCircle(8, r * 0.43, (dx, dy, angle) => svg`<path transform="translate(${dx} ${dy}) rotate(${angle})" d="M${-r * 0.31} 0L${r * 0.31} ${-r * 0.22}Q${r * 0.42} 0 ${r * 0.31} ${r * 0.22}Z" fill="${lighten(skin, 0.28)}"/>`)}</g>`
    // Unlike `drawSlice`, this places its shapes by absolute coordinates, without a group. The
    // dark dot comes last to cover the base of the leaf.
    const drawFruit = (x: number, y: number, r: number) =>
      svg`${circle(x + 4, y + 7, r, '#1b214026')}${circle(x, y, r, skin)}<path d="M${x - r * 0.6} ${y - r * 0.2}a${r * 0.65} ${r * 0.65} 0 0 1 ${r * 0.5} ${-r * 0.45}" stroke="#fff" stroke-width="${r * 0.13}" fill="none" stroke-linecap="round" opacity=".7"/>${drawLeaf(x, y - r * 0.5, r * 0.8, -35)}${circle(x, y - r * 0.48, 3, '#6b4a2b')}`
    // The third fruit overlaps the two behind it, and the slices lie in front, so the order of the
    // calls gives the depth.
    return svg`${drawPlate(table, 96)}${drawFruit(-32, -30, 35)}${drawFruit(38, -24, 33)}${drawFruit(-2, 22, 37)}${drawSlice(50, 48, 29)}${drawSlice(-58, 42, 26)}`
  },

  tea({ random }, table) {
    const teaColor = random.pick(['#c9a83f', '#b5632f', '#9fae4a'])
    const drawCup = (x: number, y: number, r: number) =>
      svg`
        <g transform="translate(${x} ${y})">
          ${drawShadow(r)}
          ${circle(0, 0, r, table.rim)}
          ${circle(0, 0, r * 0.92, '#fffdf8')}
          ${circle(0, 0, r * 0.78, teaColor)}
          <path d="M${-r * 0.5} ${-r * 0.2}a${r * 0.54} ${r * 0.54} 0 0 1 ${r * 0.4} ${-r * 0.33}" stroke="#fff" stroke-width="3" fill="none" stroke-linecap="round" opacity=".7"/>
        </g>
      `
    // Spout and handle come before the body, whose disc of radius 62 hides their inner ends. The
    // spout starts at (48, -16), about 51 from the centre.
    const teapot = svg`
      <g transform="translate(-32 -18)">
        ${drawShadow(62)}
        <path d="M48 -16q34 -8 46 -34l9 6q-8 38 -48 58Z" fill="${darken(table.rim, 0.12)}"/>
        <path d="M-52 -22q-42 -6 -42 22t42 22" fill="none" stroke="${darken(table.rim, 0.12)}" stroke-width="11"/>
        ${circle(0, 0, 62, table.rim)}
        ${circle(0, 0, 44, lighten(table.rim, 0.16))}
        ${circle(0, 0, 12, darken(table.rim, 0.25))}
        <path d="M-34 -30a48 48 0 0 1 28 -18" stroke="#fff" stroke-width="5" fill="none" stroke-linecap="round" opacity=".5"/>
      </g>
    `
    return svg`${teapot}${drawCup(70, 36, 33)}${drawCup(4, 78, 29)}${times(9, () => drawLeaf(random.between(-112, -50), random.between(52, 92), 14, random.between(0, 360), random.pick(['#5d7a3a', '#7c9a4c'])))}`
  },

  fish({ random }, table) {
    const skin = random.pick(['#d7723f', '#c95b46', '#8fa7b5'])
    // Fifteen scales in three rows of five: the remainder gives the column, the quotient the row.
    // Index 7 is column 2 in row 1 and starts at (-6, -1).
    const scales = times(
      15,
      (index) => svg`M${-38 + (index % 5) * 16} ${-13 + Math.floor(index / 5) * 12}q8 5 0 10`,
    )
    // The oval plate is drawn here because `drawPlate` makes round ones only. Its shadow repeats
    // the offset (7, 11) of `drawShadow`. The pale belly follows the same lower edge as the body,
    // so a change to one of these paths needs the same change in the other.
    return svg`
      <ellipse cx="7" cy="11" rx="124" ry="76" fill="#1b2140" opacity=".16"/>
      <ellipse rx="124" ry="76" fill="${table.plate}"/>
      <ellipse rx="115" ry="68" fill="none" stroke="${table.rim}" stroke-width="2.5" opacity=".75"/>
      <g transform="rotate(-8)">
        ${drawLeaf(-98, 34, 30, 10)}
        ${drawLeaf(-62, 40, 30, -10, '#79b15f')}
        <path d="M66 0L104 -34Q96 0 104 34Z" fill="${darken(skin, 0.15)}"/>
        <path d="M-94 4Q-44 -48 26 -32Q58 -24 74 0Q58 26 26 32Q-44 44 -94 4Z" fill="${skin}"/>
        <path d="M-94 4Q-44 44 26 32Q58 26 74 0Q-20 22 -94 4Z" fill="${lighten(skin, 0.5)}"/>
        <path d="M-48 -26Q-34 0 -48 24" fill="none" stroke="${darken(skin, 0.25)}" stroke-width="3"/>
        <path d="${scales}" fill="none" stroke="${darken(skin, 0.2)}" stroke-width="2.4" stroke-linecap="round"/>
        ${circle(-66, -6, 6.5, '#fff')}
        ${circle(-67, -6, 3.4, '#2a2430')}
      </g>
      ${times(7, (index) => svg`<path d="M${-30 + index * 13} ${-40 + (index % 3) * 9}l14 8" stroke="#6aa84f" stroke-width="4" stroke-linecap="round"/>`)}
      ${[0, 1, 2].map((index) => svg`${circle(58 + index * 17, 48 - index * 14, 14, '#f5c63c')}${circle(58 + index * 17, 48 - index * 14, 10.5, '#fdeea5')}`)}
    `
  },

  hotpot({ random }) {
    // Scatters pieces over one half of the pot. `startAngle` is in radians: 0 is the lower half
    // and `Math.PI` the upper one, as y grows downwards. The angles stay between 0.25 and 2.9 past
    // it, short of a half turn of 3.14, and a piece reaches at most 70 + 9 = 79 from the centre,
    // inside the soup's radius of 88.
    const drawIngredients = (startAngle: number, colors: string[]) =>
      times(16, () => {
        const angle = startAngle + random.between(0.25, 2.9)
        const distance = random.between(14, 70)
        return circle(
          Math.cos(angle) * distance,
          Math.sin(angle) * distance,
          random.between(4, 9),
          random.pick(colors),
        )
      })
    // The two soups meet in an S-shaped curve made of arcs with radius 44. The grey divider
    // repeats that curve and comes after the ingredients, so it covers pieces that touch it.
    return svg`
      ${drawShadow(104)}
      ${circle(0, 0, 104, '#8d8f98')}
      ${circle(0, 0, 97, '#c9ccd3')}
      <g transform="rotate(-32)">
        <path d="M-88 0a88 88 0 0 1 176 0a44 44 0 0 1 -88 0a44 44 0 0 0 -88 0Z" fill="#d23f2c"/>
        <path d="M88 0a88 88 0 0 1 -176 0a44 44 0 0 1 88 0a44 44 0 0 0 88 0Z" fill="#f6e2b4"/>
        ${drawIngredients(Math.PI, ['#8f1f1a', '#f0793f', '#a82b20'])}
        ${drawIngredients(0, ['#d9573f', '#79a95a', '#fffaf0', '#e9b65a'])}
        <path d="M-88 0a44 44 0 0 1 88 0a44 44 0 0 0 88 0" fill="none" stroke="#a9acb5" stroke-width="6"/>
      </g>
      <g fill="#5b5d68">
        <rect x="-124" y="-15" width="22" height="30" rx="8"/>
        <rect x="102" y="-15" width="22" height="30" rx="8"/>
      </g>
      ${drawSauce(-104, 92, '#a8672f')}
      ${drawLeaf(88, 100, 34, -50)}
      ${drawLeaf(96, 104, 30, -15, '#79b15f')}
    `
  },

  cake({ random }, table) {
    const cream = random.pick(['#f9c9cf', '#fdf0d8', '#d9ecd6', '#8a5238'])
    const berry = random.pick(['#d9374a', '#4f5fae', '#f29a35'])
    // The six berries stand 26 from the centre. In a ring of six that is also the distance between
    // neighbours, so with a radius of 12 they keep a gap of 2 from each other and from the berry
    // in the middle.
    return svg`${drawPlate(table, 100)}${circle(4, 7, 74, '#1b214022')}${circle(0, 0, 74, darken(cream, 0.08))}${circle(0, 0, 69, cream)}${arrangeInCircle(12, 58, (x, y) => svg`${circle(x, y, 12, lighten(cream, 0.55))}${circle(x - 2, y - 3, 5, '#ffffffaa')}`)}${arrangeInCircle(6, 26, (x, y) => svg`${circle(x + 1, y + 3, 12, '#1b214022')}${circle(x, y, 12, berry)}${circle(x - 4, y - 4, 3, '#ffffff99')}`)}${circle(0, 0, 12, berry)}${drawLeaf(4, -8, 20, -40)}`
  },

  buns(_, table) {
    const drawBun = (x: number, y: number) =>
      svg`<g transform="translate(${x} ${y})">${circle(2, 5, 31, '#1b214024')}${circle(0, 0, 31, '#fffaf0')}${circle(3, 4, 27, '#f8eedb')}${arrangeInCircle(9, 15, (dx, dy, angle) => svg`<path transform="translate(${dx} ${dy}) rotate(${angle})" d="M-9 0Q0 -5 10 0" fill="none" stroke="#dccbae" stroke-width="2.6" stroke-linecap="round"/>`)}${circle(0, 0, 4.5, '#dccbae')}</g>`
    // The slats of the steamer end at the edge of its floor: 7700 is a little less than 88
    // squared. The first one, at x = -75, reaches about 45.6 up and down, the middle one 87.7.
    // Slats farther out than about 87 would give the root of a negative number.
    return svg`${drawShadow(104)}${circle(0, 0, 104, '#b9813f')}${circle(0, 0, 97, '#deb06c')}${circle(0, 0, 88, '#f0d39d')}<path d="${times(11, (index) => svg`M${-75 + index * 15} ${-Math.sqrt(7700 - (75 - index * 15) ** 2)}V${Math.sqrt(7700 - (75 - index * 15) ** 2)}`)}" stroke="#dcb777" stroke-width="2"/>${drawBun(-33, -32)}${drawBun(36, -28)}${drawBun(-30, 36)}${drawBun(38, 39)}${drawSauce(112, 96, table.rim)}`
  },

  greens({ random }, table) {
    const greens = ['#5d9a52', '#79b15f', '#3f7d4b', '#a5c862']
    // Leaves point outwards, give or take 40 degrees. Their base is at most 44 from the centre and
    // the longest blade is 48, so they end within 92 and stay on the plate of 98.
    return svg`${drawPlate(table, 98)}${times(26, () => {
      const angle = random.between(0, 6.3)
      const distance = random.between(0, 44)
      return drawLeaf(
        Math.cos(angle) * distance,
        Math.sin(angle) * distance,
        random.between(28, 40),
        (angle * 180) / Math.PI + random.between(-40, 40),
        random.pick(greens),
      )
    })}${arrangeInCircle(6, 38, (x, y) => svg`${circle(x, y, 13, '#d9442f')}${circle(x, y, 9.5, '#f08a6a')}${circle(x - 3, y, 2, '#fbe3b0')}${circle(x + 3, y + 2, 2, '#fbe3b0')}`)}${times(8, () => circle(random.between(-38, 38), random.between(-38, 38), 4, '#f5c63c'))}`
  },

  skewers({ random }, table) {
    // Six pieces of 22 units, one every 25, which leaves 3 units of the stick visible between
    // them.
    const drawSkewer = (x: number) =>
      svg`<path d="M${x} -104V104" stroke="#d9b072" stroke-width="4" stroke-linecap="round"/>${times(
        6,
        (index) => {
          const color = random.pick(['#a4502f', '#b8602f', '#8f4429', '#d9442f', '#79a95a'])
          return svg`
            <rect x="${x - 13}" y="${-84 + index * 25}" width="26" height="22" rx="7" fill="${color}"/>
            <path d="M${x - 8} ${-78 + index * 25}h9" stroke="#fff" stroke-width="3" stroke-linecap="round" opacity=".4"/>
          `
        },
      )}`
    // `map` also passes the index and the array to `drawSkewer`, which ignores them. A second
    // parameter added there would receive the index.
    return svg`
      <g transform="rotate(18)">
        <rect x="-91" y="-77" width="196" height="176" rx="16" fill="#1b2140" opacity=".16"/>
        <rect x="-98" y="-88" width="196" height="176" rx="16" fill="${mixColors('#6b4a34', table.rim, 0.15)}"/>
        <rect x="-88" y="-78" width="176" height="156" rx="10" fill="#8a6244"/>
        ${[-62, -31, 0, 31, 62].map(drawSkewer)}
      </g>
    `
  },

  coffee({ random }, table) {
    // Both patterns leave out the fill and take it from the group around them.
    const milk = random.pick([
      svg`<path d="M0 40Q-46 4 -30 -22Q-14 -40 0 -18Q14 -40 30 -22Q46 4 0 40Z"/>`,
      svg`<path d="M0 46Q-34 28 -36 2Q-18 6 0 26Q18 6 36 2Q34 28 0 46ZM0 18Q-28 4 -28 -18Q-12 -14 0 0Q12 -14 28 -18Q28 4 0 18ZM0 -8Q-19 -18 -13 -32Q-5 -40 0 -30Q5 -40 13 -32Q19 -18 0 -8Z"/>`,
    ])
    // The handle precedes the cup, which covers its open ends. The beans turn around the centre of
    // the dish, not their own, so they keep their distance: at least 115 from the middle, clear of
    // the saucer's radius of 100.
    return svg`
      ${drawShadow(100)}
      ${circle(0, 0, 100, table.plate)}
      <circle r="92" fill="none" stroke="${table.rim}" stroke-width="3"/>
      <path d="M64 -20h36a18 18 0 0 1 0 36h-36" fill="none" stroke="${table.rim}" stroke-width="13"/>
      ${circle(4, 7, 72, '#1b214026')}
      ${circle(0, 0, 72, table.rim)}
      ${circle(0, 0, 66, '#fffaf2')}
      ${circle(0, 0, 60, '#8a5230')}
      ${circle(0, 0, 54, '#b37543')}
      <g fill="#fdf1dc">
        ${milk}
      </g>
      ${times(5, () => svg`<ellipse cx="${random.between(-124, -104)}" cy="${random.between(50, 100)}" rx="9" ry="6" fill="#5b3420" transform="rotate(${random.between(-12, 12)})"/>`)}
    `
  },
}

/**
 * The dish is drawn before the pattern of the cloth is picked, although it appears later in the
 * markup. Swapping these steps can change the picture of a seed.
 */
export function drawFood(canvas: Canvas, subject: string) {
  const { w, h, random } = canvas
  const table = random.pick(TABLES)
  const drawDish = pickByName(random, DISHES, subject)
  const dish = drawDish(canvas, table)
  const clothPattern = random.pick([
    svg`<path d="M0 0h16v32H0Z"/>`,
    svg`<path d="M0 12h32v4H0ZM12 0h4v32h-4Z"/>`,
    svg`<circle cx="8" cy="8" r="3"/><circle cx="24" cy="24" r="3"/>`,
  ])
  // The pattern's `fill` is inherited by its shapes. The plain cloth has to lie under it because
  // the tiles are partly empty. On a canvas whose shorter side is 300, the scale of 1.12 makes a
  // dish of 200 units 224 wide.
  return svg`
    <defs>
      <pattern id="cloth" width="32" height="32" patternUnits="userSpaceOnUse" patternTransform="rotate(${random.pick([0, 30, 45])})" fill="${table.thread}">
        ${clothPattern}
      </pattern>
    </defs>
    <rect width="${w}" height="${h}" fill="${table.cloth}"/>
    <rect width="${w}" height="${h}" fill="url(#cloth)"/>
    <g transform="translate(${w / 2} ${h / 2}) scale(1.12) rotate(${random.between(-12, 12)})">
      ${dish}
    </g>
  `
}
