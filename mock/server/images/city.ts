/*
 * Draws city pictures as SVG markup. `drawCity` picks a scene by its subject and a palette, then
 * puts the scene's markup after that of the sky. SVG paints later elements over earlier ones, so
 * every scene lists its parts from back to front, mostly starting with `drawSkyline`, and
 * reordering them changes what hides what. Positions derive from the canvas size `w` and `h`, with
 * y growing downwards, while vehicles and buildings in front have mostly fixed sizes. Chance comes
 * from `canvas.random`, which all parts share.
 */
import { pickPalette, drawSky, drawTree, drawWater, type Palette } from './landscape.ts'
import { darken, lighten, mixColors, svg, type Canvas } from './svg.ts'
import { pickByName } from '../random.ts'
import { times } from '../times.ts'

/**
 * Creates an SVG pattern of windows with this `id`. All buildings in a row use the same pattern, which keeps
 * the image file small.
 */
const createWindowPattern = (id: string, color: string, width: number, height: number) =>
  svg`
    <pattern id="${id}" width="${width}" height="${height}" patternUnits="userSpaceOnUse">
      <path d="M${width * 0.25} ${height * 0.25}h${width * 0.5}v${height * 0.45}h${-width * 0.5}Z" fill="${color}"/>
    </pattern>
  `

/** Draws a building with one of six roofs. `windows` is the `id` of a pattern from `createWindowPattern`. */
function drawBuilding(
  { random }: Canvas,
  x: number,
  groundY: number,
  width: number,
  height: number,
  wallColor: string,
  windows?: string,
) {
  // Walls end here and roofs rise above it, so a building can be taller than `height`.
  const topY = groundY - height
  // Each roof is a closed subpath on top of the wall, and the empty one leaves it flat. Sizes
  // follow the width: at a width of 40, the second roof slopes up by 18 from left to right.
  const roofs = [
    '',
    svg`M${x} ${topY}l${width} ${-width * 0.45}v${width * 0.45}Z`,
    svg`M${x + width * 0.2} ${topY}v-9h${width * 0.6}v9Z`,
    svg`M${x + width * 0.15} ${topY}v-8h${width * 0.7}v8ZM${x + width * 0.3} ${topY - 8}v-8h${width * 0.4}v8ZM${x + width * 0.48} ${topY - 16}v-16h1.8v16Z`,
    svg`M${x} ${topY}a${width / 2} ${width * 0.4} 0 0 1 ${width} 0Z`,
    svg`M${x + width * 0.2} ${topY}v-13h2v13ZM${x + width * 0.62} ${topY}v-6h${width * 0.2}v6Z`,
  ]
  // Closed with `Z`, so the roof's own `M` can follow in the same path and both share one fill.
  const shape = svg`M${x} ${groundY}V${topY}h${width}V${groundY}Z`
  // The windows stay 3 clear of each side and 6 below the top. The shade over the right 30% comes
  // last, so that it darkens the windows there too.
  return svg`
    <path d="${shape}${random.pick(roofs)}" fill="${wallColor}"/>
    ${windows ? svg`<path d="M${x + 3} ${groundY}V${topY + 6}h${width - 6}V${groundY}Z" fill="url(#${windows})"/>` : ''}
    <path d="M${x + width * 0.7} ${groundY}V${topY}h${width * 0.3}V${groundY}Z" fill="#10183a" opacity=".1"/>
  `
}

/**
 * Fills the width with buildings from left to right. The limits for the height apply before
 * scaling by position, so walls in the middle can exceed `maxHeight` by a tenth. If `windows` is
 * given, the image must define a pattern with that `id`.
 */
function drawBuildingRow(
  canvas: Canvas,
  groundY: number,
  minHeight: number,
  maxHeight: number,
  wallColor: string,
  windows?: string,
) {
  const { w, random } = canvas
  const buildings: string[] = []
  // Starts up to 20 outside the picture, so that the left edge can cut through a building. The
  // loop header has no step, because the width of each building decides where the next one starts.
  for (let x = -random.between(0, 20); x < w;) {
    const width = random.between(24, 46)
    const centrality = 1 - Math.abs(x / w - 0.5) // buildings are taller in the centre
    // The factor is about 0.825 at the edges, where `centrality` is 0.5, and 1.1 in the middle: a
    // height of 100 becomes 82.5 or 110.
    const height = random.between(minHeight, maxHeight) * (0.55 + centrality * 0.55)
    // A little white, different for each building, keeps neighbours in a row apart.
    buildings.push(
      drawBuilding(
        canvas,
        x,
        groundY,
        width,
        height,
        mixColors(wallColor, '#ffffff', random.between(0, 0.16)),
        windows,
      ),
    )
    // A negative gap makes the next building overlap this one. The step is still at least about
    // 21, so the loop ends.
    x += width + random.between(-3, 7)
  }
  return buildings.join('')
}

/** Draws a skyline: three rows of buildings, paler in the distance, and a landmark. */
export function drawSkyline(canvas: Canvas, palette: Palette, groundY: number) {
  const { w, h, random } = canvas
  // Grows with the picture up to 190: a canvas 300 high gives 144, and from about 396 on it stays
  // at the limit. The landmark and all three rows are measured by it.
  const height = Math.min(h * 0.48, 190)
  // Centre line of the landmark, kept away from the edges.
  const x = w * random.between(0.3, 0.7)
  const landmarkColor = mixColors(palette.far, palette.near, 0.45)
  const litWindowColor = palette.isDark ? palette.accent : lighten(palette.sky[0], 0.55)
  // Three towers, each standing on `groundY` and slightly taller than `height`. They have no fill
  // of their own and take it from the group around them below.
  const landmark = random.pick([
    svg`
      <path d="M${x - 3} ${groundY}L${x - 1} ${groundY - height * 1.1}h2L${x + 3} ${groundY}Z"/>
      <path d="M${x - 16} ${groundY}L${x - 1} ${groundY - height * 0.5}h2L${x + 16} ${groundY}h-5L${x} ${groundY - height * 0.4}L${x - 11} ${groundY}Z"/>
      <circle cx="${x}" cy="${groundY - height * 0.52}" r="13"/>
      <circle cx="${x}" cy="${groundY - height * 0.78}" r="7.5"/>
    `,
    svg`<path d="M${x - 15} ${groundY}L${x - 11} ${groundY - height}Q${x} ${groundY - height * 1.12} ${x + 11} ${groundY - height * 0.92}L${x + 15} ${groundY}Z"/>`,
    svg`<path d="M${x - 17} ${groundY}v${-height * 0.55}h4v${-height * 0.22}h5v${-height * 0.16}h6v${-height * 0.16}h4v${height * 0.16}h6v${height * 0.16}h5v${height * 0.22}h4v${height * 0.55}Z"/>`,
  ])
  // The names `dim` and `lit` must match those passed to the rows. The back row reaches at most
  // about 0.94 of `height` without its roofs (0.85 × 1.1), which lets the landmark stand out,
  // while the two lower rows cover its foot.
  return svg`
    <defs>
      ${createWindowPattern('dim', lighten(landmarkColor, 0.28), 7, 9)}
      ${createWindowPattern('lit', litWindowColor, 9, 11)}
    </defs>
    ${drawBuildingRow(canvas, groundY, height * 0.45, height * 0.85, mixColors(palette.far, palette.sky[1], 0.3))}
    <g fill="${landmarkColor}">
      ${landmark}
    </g>
    ${drawBuildingRow(canvas, groundY, height * 0.3, height * 0.62, mixColors(palette.far, palette.near, 0.38), 'dim')}
    ${drawBuildingRow(canvas, groundY, height * 0.16, height * 0.36, mixColors(palette.far, palette.near, 0.72), 'lit')}
  `
}

/**
 * Smaller trees come in greater numbers: a width of 750 and a size of 46 call for about 18. Each
 * gets a random place, not an even spacing, so they bunch up and leave gaps. The result is an
 * array of markup, one entry per tree.
 */
export const drawTreeRow = (
  { w, random }: Canvas,
  palette: Palette,
  groundY: number,
  size: number,
) =>
  times(w / (size * 0.9), () =>
    drawTree(
      w * random.between(0, 1),
      groundY,
      size * random.between(0.7, 1.1),
      mixColors(palette.near, '#4d9a6a', 0.5),
    ),
  )

/** Draws a part of the city in front of the sky. */
type DrawScene = (canvas: Canvas, palette: Palette) => string

/**
 * Fills everything from `topY` to the lower edge, so `topY` must lie above `h`. The pale strip at
 * the top is 5 high, and the dashed line runs at 55% of the road's depth.
 */
const drawRoad = ({ w, h }: Canvas, palette: Palette, topY: number) =>
  svg`
    <rect y="${topY}" width="${w}" height="${h - topY}" fill="${mixColors(palette.near, '#5a6072', 0.55)}"/>
    <rect y="${topY}" width="${w}" height="5" fill="${lighten(palette.far, 0.3)}"/>
    <path d="M0 ${topY + (h - topY) * 0.55}H${w}" stroke="#fff" stroke-width="3" stroke-dasharray="26 18" opacity=".6"/>
  `

/**
 * Keys are the subjects by which `drawCity` finds a scene. Scenes don't draw the sky.
 */
const SCENES: Record<string, DrawScene> = {
  river(canvas, palette) {
    const { w, h, random } = canvas
    const shoreY = h * 0.72
    // Below the shoreline, so that the bridge crosses in front of the water, which is painted
    // before it.
    const deckY = shoreY + 16
    const pylons = [w * random.between(0.26, 0.36), w * random.between(0.66, 0.76)]
    const steelColor = palette.isDark ? lighten(palette.near, 0.65) : '#fdfaf4'
    // Six cables fan out to each side of a pylon. The first runs from 92 above the deck to a point
    // 96 away, the last from 57 above it to 26 away; as both values shrink together, the cables on
    // a side don't cross.
    const cables = pylons.map((x) =>
      times(
        6,
        (index) =>
          svg`M${x} ${deckY - 92 + index * 7}L${x - 96 + index * 14} ${deckY}M${x} ${deckY - 92 + index * 7}L${x + 96 - index * 14} ${deckY}`,
      ).join(''),
    )
    return svg`
      ${drawSkyline(canvas, palette, shoreY)}
      ${drawTreeRow(canvas, palette, shoreY + 1, 18)}
      ${drawWater(canvas, palette, shoreY)}
      <path d="${cables}" stroke="${steelColor}" stroke-width="1.1" opacity=".85"/>
      <path d="M0 ${deckY}H${w}" stroke="${steelColor}" stroke-width="6"/>
      <path d="M0 ${deckY + 5}H${w}" stroke="${palette.near}" stroke-width="4" opacity=".55"/>
      <g fill="${steelColor}">
        ${pylons.map((x) => svg`<path d="M${x - 4} ${deckY + 40}L${x - 2.5} ${deckY - 98}h5L${x + 4} ${deckY + 40}Z"/>`)}
      </g>
    `
  },

  street(canvas, palette) {
    const { w, h, random } = canvas
    const topY = h * 0.78
    // Left end of the bus, which is 157 long and faces right. Even at 0.45 it fits into the
    // picture if that is at least 286 wide.
    const x = w * random.between(0.15, 0.45)
    // Height of the axles and the lower edge of the body; the other parts of the bus are measured
    // from here.
    const y = h * 0.91
    const bodyColor = random.pick(['#2f9e78', '#d9503f', '#2f7fc4', '#f0a03a'])
    const bus = svg`
      <path d="M${x} ${y}v-54q0 -8 8 -8h132q11 0 13 12l4 26v24Z" fill="${bodyColor}"/>
      <path d="M${x} ${y - 13}h156v5h-156Z" fill="#fff" opacity=".85"/>
      <path d="M${x + 8} ${y - 52}h24v22h-24ZM${x + 37} ${y - 52}h24v22h-24ZM${x + 66} ${y - 52}h20v40h-20ZM${x + 91} ${y - 52}h24v22h-24ZM${x + 121} ${y - 52}h22q5 0 7 8l3 14h-32Z" fill="#e6f5fa"/>
      <path d="M${x + 76} ${y - 52}v40" stroke="${bodyColor}" stroke-width="2"/>
      <g fill="#262b3d">
        <circle cx="${x + 33}" cy="${y}" r="12"/>
        <circle cx="${x + 122}" cy="${y}" r="12"/>
      </g>
      <g fill="#d9dde6">
        <circle cx="${x + 33}" cy="${y}" r="5"/>
        <circle cx="${x + 122}" cy="${y}" r="5"/>
      </g>
    `
    return svg`${drawSkyline(canvas, palette, topY)}${drawTreeRow(canvas, palette, topY + 2, 46)}${drawRoad(canvas, palette, topY)}${bus}`
  },

  metro(canvas, palette) {
    const { w, h, random } = canvas
    const railY = h * 0.72
    const bodyColor = random.pick(['#2f7fc4', '#d9503f', '#1f9a8a'])
    const concrete = mixColors('#e9e5dc', palette.sky[1], 0.35)
    // The train is laid from its head at the right to its tail at the left. Cars are 92 long and
    // 98 apart, leaving gaps of 6. At a width of 750, the tail is at 91; below about 649, it runs
    // out of the picture.
    const cars = times(6, (index) => {
      const x = w * 0.9 - index * 98
      // Index 0 is falsy and gets the sloping nose; the same test chooses its longer stripe and
      // its windscreen below.
      const nose = index
        ? svg`M${x - 94} ${railY}v-36h92v36Z`
        : svg`M${x - 94} ${railY}v-36h66q26 3 34 24l2 12Z`
      return svg`
        <path d="${nose}" fill="#fbfbf8"/>
        <path d="M${x - 94} ${railY - 10}h${index ? 92 : 101}v4h${index ? -92 : -101}Z" fill="${bodyColor}"/>
        <path d="M${x - 88} ${railY - 29}h17v13h-17ZM${x - 67} ${railY - 29}h17v13h-17ZM${x - 46} ${railY - 29}h17v13h-17Z${index ? svg`M${x - 25} ${railY - 29}h17v13h-17Z` : svg`M${x - 23} ${railY - 31}q14 3 20 15h-20Z`}" fill="#37506b"/>
      `
    })
    // One pillar more than the width needs, so that the right side isn't left bare. They start
    // just inside the track slab, which is painted over their tops, and run past the lower edge,
    // where the picture ends.
    const pillars = times(
      w / 130 + 1,
      (index) => svg`M${40 + index * 130} ${railY + 12}h18v${h}h-18Z`,
    )
    return svg`
      ${drawSkyline(canvas, palette, h * 0.86)}
      <rect y="${h * 0.86}" width="${w}" height="${h * 0.14}" fill="${mixColors(palette.near, '#4d9a6a', 0.5)}"/>
      ${drawTreeRow(canvas, palette, h * 0.93, 42)}
      <path d="${pillars}" fill="${darken(concrete, 0.16)}"/>
      <rect y="${railY}" width="${w}" height="13" fill="${concrete}"/>
      <rect y="${railY + 13}" width="${w}" height="4" fill="#10183a" opacity=".2"/>
      ${cars}
    `
  },

  port(canvas, palette) {
    const { w, h, random } = canvas
    const shoreY = h * 0.74
    const containerColors = ['#d9503f', '#2f7fc4', '#f0a03a', '#2f9e78', '#e8e4da']
    // Draws `count` stacks side by side, each of a random height, with `y` as the bottom of the
    // lowest container. Containers are 27 by 12 on a grid of 29 by 13, which leaves narrow gaps.
    const drawContainers = (x: number, y: number, count: number, maxHeight: number) =>
      times(count, (index) =>
        times(random.between(1, maxHeight + 0.99), (up) => {
          const color = random.pick(containerColors)
          return svg`
            <path d="M${x + index * 29} ${y - up * 13}h27v-12h-27Z" fill="${color}"/>
            <path d="M${x + index * 29 + 5} ${y - up * 13 - 2}v-8m6 8v-8m6 8v-8m6 8v-8" stroke="#10183a" opacity=".18"/>
          `
        }).join(''),
      )
    // All measures are shares of `size`. At 96, the boom reaches 48 to the left of `x` and 72 to
    // the right, and the top is about 106 above the shore.
    const drawCrane = (x: number, size: number) =>
      svg`
        <path d="M${x} ${shoreY}l${size * 0.1} ${-size}M${x + size * 0.42} ${shoreY}l${-size * 0.1} ${-size}M${x + size * 0.04} ${shoreY - size * 0.42}h${size * 0.34}M${x - size * 0.5} ${shoreY - size * 0.74}h${size * 1.25}M${x - size * 0.5} ${shoreY - size * 0.74}L${x + size * 0.15} ${shoreY - size * 1.1}L${x + size * 0.75} ${shoreY - size * 0.74}" fill="none" stroke="#d4483c" stroke-width="${size * 0.045}" stroke-linejoin="round"/>
        <path d="M${x - size * 0.25} ${shoreY - size * 0.74}v${size * 0.3}" stroke="${palette.near}" stroke-width="1.2"/>
      `
    const x = w * random.between(0.1, 0.25)
    const y = h * 0.84
    // Six stacks end at `x + 206`, just short of the white block that starts at `x + 214`. The
    // hull follows the containers and is 262 long at the deck.
    const ship = svg`
      ${drawContainers(x + 34, y, 6, 3)}
      <path d="M${x + 214} ${y}v-40h26v40Z" fill="#fbfaf5"/>
      <path d="M${x + 217} ${y - 34}h20v6h-20Z" fill="#37506b"/>
      <path d="M${x} ${y}h262l-16 27h-224Z" fill="${mixColors(palette.near, '#2b3046', 0.4)}"/>
      <path d="M${x + 14} ${y + 18}h238l-6 9h-224Z" fill="#b7392f"/>
    `
    // The row in the distance gets no windows, because their patterns come from `drawSkyline`,
    // which this scene doesn't call. The water follows the quay and precedes the ship, so that the
    // ship floats on it.
    return svg`${drawBuildingRow(canvas, shoreY, 20, 60, mixColors(palette.far, palette.sky[1], 0.25))}${[0.12, 0.45, 0.78].map((share) => drawCrane(w * share, 96))}${drawContainers(0, shoreY, w / 29 + 1, 2)}${drawWater(canvas, palette, shoreY)}${ship}`
  },

  hall(canvas, palette) {
    const { w, h } = canvas
    const groundY = h * 0.82
    const x = w / 2
    // Eight columns, 11 wide and 25 apart, span from `x - 94` to `x + 92`, close to centred.
    const columns = times(8, (index) => svg`M${x - 94 + index * 25} ${groundY - 14}v-58h11v58Z`)
    // The pole starts at 106 above the ground, where the roof ends: 84 for the walls and 22 for
    // the roof. Moving either means moving the flag.
    const flag = svg`
      <path d="M${x} ${groundY - 106}v-42" stroke="${lighten(palette.near, 0.5)}" stroke-width="2"/>
      <path d="M${x} ${groundY - 148}q9 -5 17 0t17 0v18q-9 5 -17 0t-17 0Z" fill="#d4392f"/>
    `
    return svg`
      ${drawSkyline(canvas, palette, groundY)}
      ${drawTreeRow(canvas, palette, groundY + 1, 44)}
      <path d="M${x - 128} ${groundY}v-84h256v84Z" fill="#f4ede0"/>
      <path d="M${x - 112} ${groundY - 10}v-66h224v66Z" fill="${mixColors('#5c6b86', palette.near, 0.3)}"/>
      <path d="${columns}" fill="#fffaf0"/>
      <path d="M${x - 140} ${groundY - 84}l30 -22h220l30 22Z" fill="#c9a878"/>
      <path d="M${x - 140} ${groundY - 84}h280v7h-280Z" fill="#e2c79c"/>
      ${flag}
      <rect y="${groundY}" width="${w}" height="${h}" fill="${mixColors('#c9c6bd', palette.near, 0.25)}"/>
      <path d="M${x - 150} ${groundY}h300l26 12h-352Z" fill="#d9d0c0"/>
      <path d="M${x - 60} ${groundY + 12}h120L${x + 130} ${h}h-260Z" fill="${mixColors('#ece7db', palette.near, 0.14)}"/>
    `
  },

  site(canvas, palette) {
    const { w, h, random } = canvas
    const groundY = h * 0.84
    const x = w * random.between(0.5, 0.62)
    // Five storeys, 24 apart. The top one, index 4, has only an outline and no windows, as if
    // still being built. The frame ends 117 above the ground.
    const frame = times(
      5,
      (index) =>
        svg`<path d="M${x} ${groundY - index * 24}v-21h104v21Z" fill="${index > 3 ? 'none' : mixColors('#d8d2c6', palette.far, 0.25)}" stroke="${mixColors('#a49c8d', palette.near, 0.3)}" stroke-width="3"/>${index < 4 ? svg`<path d="M${x + 10} ${groundY - index * 24 - 4}h18v-12h-18ZM${x + 43} ${groundY - index * 24 - 4}h18v-12h-18ZM${x + 76} ${groundY - index * 24 - 4}h18v-12h-18Z" fill="${mixColors('#4f6580', palette.near, 0.3)}"/>` : ''}`,
    )
    const mastX = x - 46
    // At a height of 300, the crane's arm is 180 above the ground and its load hangs down to 130,
    // clear of the frame's 117. Much lower pictures would bring the two together.
    const topY = groundY - Math.min(h * 0.6, 190)
    const crane = svg`
      <path d="M${mastX} ${groundY}V${topY - 22}M${mastX + 11} ${groundY}V${topY - 10}M${mastX - 44} ${topY}H${mastX + 170}M${mastX + 5} ${topY - 24}L${mastX - 44} ${topY}M${mastX + 5} ${topY - 24}L${mastX + 120} ${topY}" fill="none" stroke="#eea52f" stroke-width="3.6" stroke-linejoin="round"/>
      <path d="${times(9, (index) => svg`M${mastX} ${groundY - index * 18}l11 -18`)}" stroke="#eea52f" stroke-width="1.6"/>
      <path d="M${mastX - 44} ${topY}h18v14h-18Z" fill="#6b7284"/>
      <path d="M${mastX + 128} ${topY}v44" stroke="${palette.near}" stroke-width="1.3"/>
      <path d="M${mastX + 112} ${topY + 44}h32v6h-32Z" fill="#c4574a"/>
    `
    // The fence is painted twice: white first, then the pattern `bars`, whose blue stripes fill
    // half of each tile and let the white show between them.
    return svg`
      ${drawSkyline(canvas, palette, groundY)}
      ${crane}
      ${frame}
      ${drawTreeRow(canvas, palette, groundY + 3, 34)}
      <rect y="${groundY}" width="${w}" height="${h}" fill="${mixColors('#cdb490', palette.near, 0.2)}"/>
      <path d="M0 ${groundY + 20}H${w}v18H0Z" fill="#fff"/>
      <path d="M0 ${groundY + 20}H${w}v18H0Z" fill="url(#bars)"/>
      <defs>
        <pattern id="bars" width="40" height="40" patternUnits="userSpaceOnUse" patternTransform="skewX(-30)">
          <path d="M0 0h20v40h-20Z" fill="#2f7fc4"/>
        </pattern>
      </defs>
    `
  },
}

/**
 * Returns markup for the contents of a picture, without an `svg` element added here.
 */
export function drawCity(canvas: Canvas, subject: string) {
  const drawScene = pickByName(canvas.random, SCENES, subject)
  // Compares the functions themselves, so `SCENES.site` must stay the very function that the
  // lookup returns. The palette is chosen once and given to both sky and scene, so that their
  // colours match.
  const palette = pickPalette(canvas, drawScene === SCENES.site)
  return drawSky(canvas, palette) + drawScene(canvas, palette)
}
