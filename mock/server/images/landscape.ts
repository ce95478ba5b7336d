/*
 * Builds landscape pictures as SVG text. One scene is picked by subject, then a palette that suits
 * it, and the sky's markup is joined with the scene's. SVG paints in document order, so each scene
 * lists its layers from far to near, and whatever comes later hides the feet of what stands behind
 * it. All chance values come from the one random source of the canvas, also when a scene narrows
 * the canvas for a group of trees, so adding or moving a draw can change the shapes after it.
 */
import {
  smoothPath,
  darken,
  verticalGradient,
  lighten,
  mixColors,
  svg,
  type Point,
  type Canvas,
} from './svg.ts'
import { pickByName } from '../random.ts'
import { times } from '../times.ts'

/** Colours of a time of day or a season. */
export interface Palette {
  /**
   * Upper colour, then the colour at the horizon. The second one also tints clouds, house walls
   * and the mist at the foot of mountains, so a change here reaches well beyond the sky.
   */
  sky: [string, string]
  sun: string
  /** Colour of distant things. */
  far: string
  /** Colour of things in the foreground. */
  near: string
  water: string
  accent: string
  /**
   * Left out means daytime. Besides excluding the palette from daytime scenes, it lights the
   * windows of houses and the beam of the lighthouse.
   */
  isDark?: boolean
}

/**
 * Evening and night are the two dark entries, so five remain when a scene asks for daytime.
 */
const PALETTES: Palette[] = [
  // morning
  {
    sky: ['#f6b9a0', '#ffeeda'],
    sun: '#fffaf0',
    far: '#edc3b4',
    near: '#4f5d84',
    water: '#e9b9ae',
    accent: '#e2614c',
  },
  // noon
  {
    sky: ['#7cc4e8', '#e6f6fa'],
    sun: '#fff6d6',
    far: '#b3dccf',
    near: '#27785f',
    water: '#6bb7d3',
    accent: '#f08a4b',
  },
  // evening
  {
    sky: ['#54508c', '#f8ae80'],
    sun: '#ffe4b3',
    far: '#c38296',
    near: '#2b2b58',
    water: '#b97c90',
    accent: '#ffc76e',
    isDark: true,
  },
  // mist
  {
    sky: ['#b4dad9', '#f3f9f4'],
    sun: '#ffffff',
    far: '#bfdcd7',
    near: '#2c6567',
    water: '#a5cfce',
    accent: '#e77f5c',
  },
  // autumn
  {
    sky: ['#f7d694', '#fff7e3'],
    sun: '#ffffff',
    far: '#f2cb96',
    near: '#9b4a2b',
    water: '#e5b77c',
    accent: '#c8392f',
  },
  // night
  {
    sky: ['#15204b', '#5b7fb4'],
    sun: '#f8f2d8',
    far: '#5576a8',
    near: '#141d42',
    water: '#3f5f95',
    accent: '#ffd27a',
    isDark: true,
  },
  // spring
  {
    sky: ['#bcdff2', '#fdf1f3'],
    sun: '#ffffff',
    far: '#c5dcd2',
    near: '#4b8a68',
    water: '#a5cfe0',
    accent: '#ee89a2',
  },
]

/**
 * A flat bar with two puffs on it, all in one fill so that the overlaps don't show. At size 20 the
 * bar is 10 high with a corner radius of 5, which makes its ends fully round.
 */
function drawCloud({ random }: Canvas, x: number, y: number, size: number, fill: string) {
  const width = size * random.between(2.4, 3.4)
  return svg`
    <g fill="${fill}">
      <rect x="${x}" y="${y}" width="${width}" height="${size * 0.5}" rx="${size * 0.25}"/>
      <circle cx="${x + width * 0.38}" cy="${y + size * 0.1}" r="${size * 0.42}"/>
      <circle cx="${x + width * 0.62}" cy="${y + size * 0.16}" r="${size * 0.3}"/>
    </g>
  `
}

/**
 * The wings are two curves that meet at (x, y), with tips `size` to either side and slightly
 * higher. It's a bare stroke: a fill would close the shape.
 */
function drawBird(x: number, y: number, size: number, color: string) {
  return svg`<path d="M${x - size} ${y - size * 0.4}Q${x - size * 0.4} ${y - size * 0.6} ${x} ${y}Q${x + size * 0.4} ${y - size * 0.6} ${x + size} ${y - size * 0.4}" fill="none" stroke="${color}" stroke-width="1.6" stroke-linecap="round"/>`
}

/** Draws the sky with the sun or moon, clouds and birds. */
export function drawSky(canvas: Canvas, palette: Palette) {
  const { w, h, random } = canvas
  const x = w * random.between(0.2, 0.8)
  const y = h * random.between(0.16, 0.34)
  const r = random.between(17, 27)
  const clouds = times(random.between(2, 5), (index) =>
    drawCloud(
      canvas,
      w * random.between(-0.05, 0.85),
      h * random.between(0.07, 0.36),
      random.between(13, 26),
      lighten(palette.sky[1], index % 2 ? 0.4 : 0.7),
    ),
  )
  // The flock starts 0.35 to 0.6 of the width to the right of the sun and wraps at 0.9 of the
  // width. With a width of 540 and the sun at 400, an offset of 270 gives 670 % 486 = 184. After a
  // wrap it is 0.3 to 0.55 of the width to the left, so the first bird never starts in front of
  // the sun.
  const flock = {
    x: (x + w * random.between(0.35, 0.6)) % (w * 0.9),
    y: h * random.between(0.2, 0.34),
  }
  // The sky reaches only to 0.68 of the height. A scene has to cover everything below that, so its
  // ground must not begin any lower.
  return svg`
    <defs>
      ${verticalGradient('sky', ...palette.sky)}
    </defs>
    <rect width="${w}" height="${h * 0.68}" fill="url(#sky)"/>
    <g fill="${palette.sun}">
      <circle cx="${x}" cy="${y}" r="${r * 2.6}" opacity=".14"/>
      <circle cx="${x}" cy="${y}" r="${r * 1.7}" opacity=".22"/>
      <circle cx="${x}" cy="${y}" r="${r}"/>
    </g>
    <g opacity=".75">
      ${clouds}
    </g>
    ${times(3, (index) => drawBird(flock.x + index * 13, flock.y + (index % 2) * 7, 4.5 - index * 0.6, mixColors(palette.near, palette.sky[0], 0.3)))}
  `
}

/** Draws mountains that fade into mist at their foot. Rocky ones have sharp peaks with a lit side. */
function drawRidge(
  { w, h, random }: Canvas,
  id: string,
  groundY: number,
  height: number,
  color: string,
  mistColor: string,
  isRocky: boolean,
) {
  // Distance between points in relation to the height. Rocky ridges get the smaller steps and
  // therefore steeper slopes.
  const step = isRocky ? height * random.between(0.75, 1.05) : height * random.between(0.9, 1.3)
  const points: Point[] = []
  // Starts left of the canvas and alternates peaks and valleys. As x grows by at most one step and
  // the loop runs to 1.5 steps past the right edge, the last point is at least half a step
  // outside, and the outline never ends within the picture.
  for (let x = -step * random.between(0.2, 1), isPeak = random.chance(0.5); x < w + step * 1.5;) {
    // The two ranges don't overlap, so a peak is always higher than the valleys beside it. The lit
    // sides below rely on this.
    const y = groundY - height * (isPeak ? random.between(0.62, 1) : random.between(0.12, 0.4))
    points.push([x, y])
    x += step * random.between(0.55, 1)
    isPeak = !isPeak
  }
  // Coordinate pairs that follow the first one after `M` count as straight lines, which gives the
  // rocky outline its sharp corners.
  const outline = isRocky
    ? svg`M${points.map(([x, y]) => svg`${x} ${y} `)}`
    : smoothPath([points[0]!, ...points])
  const litSides = points.flatMap(([x, y], index) => {
    const before = points[index - 1]
    const after = points[index + 1]
    // Only rocky peaks with a neighbour on both sides get a lit side. Since y grows downwards, a
    // point with a larger y than the one before it is a valley. The empty array makes `flatMap`
    // drop the point.
    if (!isRocky || !before || !after || y > before[1]) return []
    // The lit face runs from the valley on the left to a jagged edge just past the peak, 12% of
    // the way to the next point. A peak at 100 with the next point at 150 has its edge around 106.
    const edgeX = x + (after[0] - x) * 0.12
    return svg`<path d="M${x} ${y}L${before[0]} ${before[1]}L${before[0]} ${groundY}L${edgeX - height * 0.1} ${groundY}L${edgeX + height * 0.07} ${y + height * 0.42}L${edgeX - height * 0.04} ${y + height * 0.24}Z"/>`
  })
  // The fill finds its gradient by id, and ids are shared by the whole SVG document, so each ridge
  // of an image needs its own. The shape goes down to the lower edge of the canvas, which leaves
  // no gap under `groundY`.
  return svg`
    <defs>
      ${verticalGradient(id, color, mixColors(color, mistColor, 0.75))}
    </defs>
    <path d="${outline}V${h}H-80Z" fill="url(#${id})"/>
    <g fill="${lighten(color, 0.4)}" opacity=".28">
      ${litSides}
    </g>
  `
}

/**
 * Three ridges from back to front, each lower and closer to the foreground colour. On a canvas 240
 * high they are up to 86, 65 and 43 high. One draw decides for the whole range whether it is
 * rocky, but the nearest ridge stays smooth in either case.
 */
function drawMountains(canvas: Canvas, palette: Palette, groundY: number) {
  const isRocky = canvas.random.chance(0.5)
  return times(3, (index) =>
    drawRidge(
      canvas,
      `far${index}`,
      groundY,
      canvas.h * (0.36 - index * 0.09),
      mixColors(palette.far, palette.near, index * 0.24),
      palette.sky[1],
      isRocky && index < 2,
    ),
  ).join('')
}

/**
 * `y` is the foot of the trunk and `size` the full height, so callers can place trees by the
 * ground they stand on.
 */
function drawConifer(x: number, y: number, size: number, color: string) {
  // One tier of branches, with its measures as shares of the height above the foot. For size 100,
  // `(1, 0.19, 0.58)` is a triangle from 100 down to 58 above the foot and 38 wide. Each tier
  // begins above the lower edge of the previous one, so that no gap opens between them.
  const drawBranches = (top: number, halfWidth: number, bottom: number) =>
    svg`M${x} ${y - size * top}L${x + size * halfWidth} ${y - size * bottom}H${x - size * halfWidth}Z`
  // The last path shades the right half and repeats the widths and heights of the tiers. Change
  // both together, or the shadow will stick out of the tree.
  return svg`
    <path d="M${x - size * 0.04} ${y}h${size * 0.08}v${-size * 0.2}h${-size * 0.08}Z" fill="${darken(color, 0.3)}"/>
    <path d="${drawBranches(1, 0.19, 0.58)}${drawBranches(0.78, 0.25, 0.34)}${drawBranches(0.56, 0.31, 0.1)}" fill="${color}"/>
    <path d="M${x} ${y - size}V${y - size * 0.1}H${x + size * 0.31}L${x + size * 0.14} ${y - size * 0.34}H${x + size * 0.25}L${x + size * 0.1} ${y - size * 0.58}H${x + size * 0.19}Z" fill="#10183a" opacity=".13"/>
  `
}

/**
 * The crown spans 0.32 to 1 of the height above the foot at `y`. The shadow is a crescent: one arc
 * follows the crown's right edge, and a wider one leads back up.
 */
export function drawTree(x: number, y: number, size: number, color: string) {
  return svg`
    <path d="M${x} ${y}V${y - size * 0.55}M${x} ${y - size * 0.3}l${size * 0.13} ${-size * 0.14}" stroke="${darken(color, 0.45)}" stroke-width="${size * 0.07}" fill="none"/>
    <ellipse cx="${x}" cy="${y - size * 0.66}" rx="${size * 0.28}" ry="${size * 0.34}" fill="${color}"/>
    <path d="M${x} ${y - size}a${size * 0.28} ${size * 0.34} 0 0 1 0 ${size * 0.68}a${size * 0.4} ${size * 0.5} 0 0 0 0 ${-size * 0.68}" fill="#10183a" opacity=".14"/>
  `
}

/** Draws a white house with a dark, curved roof. */
export function drawHouse(x: number, y: number, size: number, palette: Palette) {
  const roof = mixColors(palette.near, '#2a2f45', 0.45)
  // In dark palettes the windows glow in the accent colour, otherwise they are a muted tone of the
  // foreground.
  const light = palette.isDark ? palette.accent : mixColors(palette.near, '#ffffff', 0.35)
  // `x` is the left wall and `y` the foot, unlike trees, whose `x` is the middle. Walls are `size`
  // wide, but the roof juts out by 0.13 of it on both sides.
  return svg`
    <path d="M${x} ${y}v${-size * 0.62}h${size}v${size * 0.62}Z" fill="${mixColors('#fbf7ef', palette.sky[1], 0.25)}"/>
    <path d="M${x + size * 0.68} ${y}v${-size * 0.62}h${size * 0.32}v${size * 0.62}Z" fill="${palette.near}" opacity=".13"/>
    <path d="M${x - size * 0.13} ${y - size * 0.57}Q${x + size * 0.1} ${y - size * 0.66} ${x + size * 0.2} ${y - size * 0.92}h${size * 0.6}Q${x + size * 0.9} ${y - size * 0.66} ${x + size * 1.13} ${y - size * 0.57}Z" fill="${roof}"/>
    <path d="M${x + size * 0.42} ${y}v${-size * 0.3}h${size * 0.17}v${size * 0.3}Z" fill="${mixColors(roof, palette.accent, 0.25)}"/>
    <path d="M${x + size * 0.14} ${y - size * 0.4}h${size * 0.15}v${size * 0.16}h${-size * 0.15}ZM${x + size * 0.72} ${y - size * 0.4}h${size * 0.15}v${size * 0.16}h${-size * 0.15}Z" fill="${light}"/>
  `
}

/**
 * `x` is the middle of the boat and `y` the height of its rim, which is twice `size` wide. At size
 * 20 the hull reaches about 7 below `y` and the cabin roof about 6 above it.
 */
function drawBoat(x: number, y: number, size: number, palette: Palette) {
  const hull = mixColors(palette.near, '#3a2a2a', 0.3)
  return svg`
    <path d="M${x - size} ${y}q${size} ${size * 0.42} ${size * 2} 0l${-size * 0.3} ${size * 0.36}h${-size * 1.4}Z" fill="${hull}"/>
    <path d="M${x - size * 0.45} ${y + size * 0.12}a${size * 0.45} ${size * 0.42} 0 0 1 ${size * 0.9} 0Z" fill="${palette.accent}"/>
    <path d="M${x - size * 1.2} ${y + size * 0.52}h${size * 2.4}" stroke="#fff" stroke-width="1.4" opacity=".5" stroke-linecap="round"/>
  `
}

/** Draws water from `top` to the lower edge. */
export function drawWater({ w, h, random }: Canvas, palette: Palette, top: number) {
  // Depth runs from 0 at the far shore to 1 at the lower edge. It also scales the length, by 0.54
  // to 1.5, so that distant glints look shorter.
  const glints = times(16, () => {
    const depth = random.between(0.04, 1)
    const length = random.between(18, 46) * (0.5 + depth)
    return svg`M${w * random.between(-0.05, 1)} ${top + (h - top) * depth}h${length}`
  })
  return svg`
    <defs>
      ${verticalGradient('water', lighten(palette.water, 0.35), mixColors(palette.water, palette.near, 0.45))}
    </defs>
    <rect y="${top}" width="${w}" height="${h - top}" fill="url(#water)"/>
    <path d="${glints}" stroke="#fff" stroke-width="1.8" stroke-linecap="round" opacity=".32"/>
  `
}

/** Draws the ground from `top` to the lower edge. */
function drawBank({ w, h, random }: Canvas, top: number, color: string, unevenness = 14) {
  // Six points cover the full width: at a width of 500 they stand at 0, 100, 200 and so on up to
  // 500.
  const points = times(6, (index): Point => [
    (w * index) / 5,
    top + random.between(-unevenness, unevenness),
  ])
  // The shape extends 9 beyond both sides, which keeps its ends out of the picture.
  return svg`<path d="${smoothPath([[-9, top], ...points, [w + 9, top]])}V${h}H-9Z" fill="${color}"/>`
}

/**
 * Draws conifers between `top` and `bottom`. Trees further down are taller and darker, because they are
 * nearer.
 */
const drawForest = (
  canvas: Canvas,
  count: number,
  top: number,
  bottom: number,
  size: number,
  color: string,
) =>
  times(count, () => canvas.random.between(top, bottom))
    .sort((a, b) => a - b)
    .map((y) => {
      // The positions are sorted before this step so that far trees come first and near ones
      // overlap them. Nearness is 0 at the top and stays just under 1. The added 1 prevents a
      // division by zero when `top` equals `bottom`: from 100 to 199, a tree at 150 gets 0.5 and
      // thus 0.85 of `size` before the random variation.
      const nearness = (y - top) / (bottom - top + 1)
      const height = size * (0.55 + nearness * 0.6) * canvas.random.between(0.8, 1.15)
      return drawConifer(
        canvas.w * canvas.random.between(-0.02, 1.02),
        y,
        height,
        darken(mixColors(color, '#ffffff', 0.12), nearness * 0.25),
      )
    })

type DrawScene = (canvas: Canvas, palette: Palette) => string

/** Functions that draw a landscape in front of the sky, by subject. */
const SCENES: Record<string, DrawScene> = {
  lake(canvas, palette) {
    const { w, h, random } = canvas
    const shoreY = h * 0.66
    // The water goes over the feet of the mountains and the far trees, which makes a clean
    // shoreline. The five near trees are spread over a canvas of 0.22 of the width, and the group
    // is then moved to the left or right side, so the view of the boat stays open.
    return svg`${drawMountains(canvas, palette, shoreY)}${drawForest(canvas, w / 26, shoreY - 2, shoreY + 1, 30, mixColors(palette.far, palette.near, 0.7))}${drawWater(canvas, palette, shoreY)}${drawBoat(w * random.between(0.35, 0.6), h * random.between(0.74, 0.8), 17, palette)}${drawBank(canvas, h * 0.94, palette.near, 9)}<g transform="translate(${random.chance(0.5) ? 0 : w * 0.78})">${drawForest({ ...canvas, w: w * 0.22 }, 5, h * 0.94, h * 1.03, 82, palette.near)}</g>`
  },

  terraces(canvas, palette) {
    const { w, h, random } = canvas
    const top = h * 0.56
    // Mirrors both the waves and the tilt of the terraces.
    const direction = random.chance(0.5) ? 1 : -1
    const steps = times(9, (index) => {
      // The exponent spaces the terraces more widely towards the viewer. Index 1 lies 0.08 of the
      // way down, index 4 0.47 and index 7 0.95. Index 8 comes to 1.12, which is below the lower
      // edge before its wave is added.
      const y = top + ((h - top) * index ** 1.25) / 12
      // A sine wave of up to 15 plus a tilt from -15 to 15 across the width. The phase shifts a
      // little with each terrace, so neighbouring edges are similar but not parallel.
      const points = times(7, (x): Point => [
        (w * x) / 6,
        y + Math.sin(x * 1.05 + index * 0.35) * 15 * direction + (x - 3) * 5 * direction,
      ])
      const line = smoothPath([points[0]!, ...points])
      // Every terrace is filled down to the lower edge and the next one covers it, so only a strip
      // of each remains. Odd ones are green, even ones look flooded.
      const green = mixColors(mixColors(palette.far, palette.near, 0.35), palette.near, index / 9)
      return svg`
        <path d="${line}V${h}H0Z" fill="${index % 2 ? green : lighten(mixColors(palette.water, palette.sky[1], 0.35), 0.25)}"/>
        <path d="${line}" fill="none" stroke="${darken(green, 0.15)}" stroke-width="2.4"/>
      `
    })
    return svg`${drawMountains(canvas, palette, h * 0.62)}${steps}${drawHouse(w * random.between(0.2, 0.7), h * 0.73, 27, palette)}${drawTree(w * random.between(0.05, 0.15), h * 0.99, 76, palette.near)}`
  },

  sea(canvas, palette) {
    const { w, h, random } = canvas
    const shoreY = h * 0.6
    const x = w * random.between(0.68, 0.84)
    const groundY = shoreY + 12
    // Measured in fixed units, not in shares of the canvas. The tower narrows from 9 to 5 on
    // either side of `x` over a height of 74, and the bands follow that slope: 24 above the foot,
    // half the width is 9 - 24 * 4 / 74 = 7.7. The beam points to the left edge, as the tower
    // stands in the right part of the picture.
    const lighthouse = svg`
      <path d="M${x - 9} ${groundY}l4 -74h10l4 74Z" fill="#fdf9f1"/>
      <path d="M${x - 7.7} ${groundY - 24}l.9 -16h13.6l.9 16ZM${x - 6} ${groundY - 56}l.8 -14h10.4l.8 14Z" fill="${palette.accent}"/>
      <path d="M${x - 6} ${groundY - 74}h12v-9h-12Z" fill="${palette.sun}"/>
      <path d="M${x - 8} ${groundY - 83}l8 -9l8 9Z" fill="${palette.near}"/>
      ${palette.isDark ? svg`<path d="M${x} ${groundY - 78}L0 ${groundY - 130}v60Z" fill="${palette.sun}" opacity=".16"/>` : ''}
    `
    // The headland is drawn after the lighthouse, because its edge passes 4 above the tower's foot
    // and hides it.
    return svg`${drawRidge(canvas, 'isle', shoreY, h * 0.17, mixColors(palette.far, palette.near, 0.25), palette.sky[1], false)}${drawWater(canvas, palette, shoreY)}${lighthouse}<path d="M${x - 70} ${groundY + 16}Q${x - 34} ${groundY - 14} ${x} ${groundY - 4}T${w + 10} ${groundY - 8}V${groundY + 34}Q${x + 20} ${groundY + 20} ${x - 70} ${groundY + 16}Z" fill="${palette.near}"/>${drawBoat(w * random.between(0.15, 0.4), h * 0.76, 20, palette)}${drawBank(canvas, h * 0.96, mixColors('#f3dcb4', palette.sky[0], 0.25), 9)}`
  },

  forest(canvas, palette) {
    const { w, h } = canvas
    // The river is 0.02 of the width at the horizon and 0.32 at the lower edge, which gives the
    // scene its depth.
    const river = svg`<path d="M${w * 0.52} ${h * 0.68}Q${w * 0.36} ${h * 0.76} ${w * 0.5} ${h * 0.84}T${w * 0.3} ${h}H${w * 0.62}Q${w * 0.72} ${h * 0.9} ${w * 0.6} ${h * 0.82}T${w * 0.54} ${h * 0.68}Z" fill="${lighten(palette.water, 0.45)}"/>`
    // The two near groups take the left 0.34 and the right 0.32 of the width and leave the middle
    // free for the river.
    return svg`${drawMountains(canvas, palette, h * 0.68)}${drawBank(canvas, h * 0.68, mixColors(palette.far, palette.near, 0.55), 6)}${drawForest(canvas, w / 13, h * 0.67, h * 0.72, 44, mixColors(palette.far, palette.near, 0.72))}${river}${drawForest({ ...canvas, w: w * 0.34 }, 7, h * 0.82, h * 1.04, 92, palette.near)}<g transform="translate(${w * 0.68})">${drawForest({ ...canvas, w: w * 0.32 }, 7, h * 0.82, h * 1.04, 92, palette.near)}</g>`
  },

  tea(canvas, palette) {
    const { w, h, random } = canvas
    const green = mixColors(palette.near, '#3f8f4f', 0.45)
    // `peak` is the place of the summit as a share of the width, not a height. The rows repeat the
    // curve of the hilltop further down, with growing gaps: they start 0, 10.6, 24.4 and 41.4
    // below it. The light stroke has the same dashes as the dark one and sits 2.5 higher, so each
    // bush gets a bright top.
    const drawHill = (y: number, peak: number, color: string) => {
      const rows = times(11, (index) => {
        const rowY = y + index * (9 + index * 1.6)
        return svg`M-20 ${rowY + 26}Q${w * peak} ${rowY - 34} ${w + 20} ${rowY + 30}`
      })
      return svg`
        <path d="M-20 ${y + 26}Q${w * peak} ${y - 34} ${w + 20} ${y + 30}V${h}H-20Z" fill="${color}"/>
        <path d="${rows}" fill="none" stroke="${darken(color, 0.22)}" stroke-width="7" stroke-linecap="round" stroke-dasharray="15 3.5"/>
        <path d="${rows}" fill="none" stroke="${lighten(color, 0.25)}" stroke-width="2" stroke-dasharray="15 3.5" transform="translate(0 -2.5)"/>
      `
    }
    const drawTeaPicker = (x: number, y: number, coat: string) =>
      svg`
        <path d="M${x - 7} ${y}q0 -18 7 -18t7 18Z" fill="${coat}"/>
        <circle cx="${x}" cy="${y - 20}" r="4.6" fill="#f0c6a4"/>
        <path d="M${x - 11} ${y - 20}q11 -14 22 0Z" fill="#f3dda6"/>
      `
    // The house comes between the two hills, so the front hill can cover its foot but not the
    // other way round.
    return svg`${drawMountains(canvas, palette, h * 0.62)}${drawHill(h * 0.56, random.between(0.2, 0.4), lighten(green, 0.22))}${drawHouse(w * random.between(0.52, 0.7), h * 0.6, 28, palette)}${drawHill(h * 0.72, random.between(0.55, 0.8), green)}${drawTeaPicker(w * 0.3, h * 0.84, palette.accent)}${drawTeaPicker(w * 0.41, h * 0.87, lighten(palette.accent, 0.5))}`
  },

  village(canvas, palette) {
    const { w, h, random } = canvas
    const shoreY = h * 0.72
    // Starts left of the canvas and goes on until a house begins beyond the right edge, so the row
    // has no visible end. Houses may overlap, since a step can be smaller than a house is wide.
    const drawHouseRow = (y: number, size: number) => {
      const houses: string[] = []
      for (let x = -size * 0.4; x < w; x += size * random.between(1.05, 1.5)) {
        houses.push(drawHouse(x, y, size * random.between(0.85, 1.15), palette))
      }
      return houses
    }
    const x = w * random.between(0.3, 0.55)
    const stoneColor = mixColors('#cfc9bd', palette.near, 0.22)
    // The arch isn't cut out but painted over the stone in a dark water colour, 60 wide around the
    // middle at `x + 55`. The last path mirrors it below the waterline as a shadow.
    const bridge = svg`
      <path d="M${x - 12} ${shoreY + 20}Q${x + 55} ${shoreY - 60} ${x + 122} ${shoreY + 20}Z" fill="${stoneColor}"/>
      <path d="M${x + 25} ${shoreY + 20}a30 32 0 0 1 60 0Z" fill="${mixColors(palette.water, palette.near, 0.35)}"/>
      <path d="M${x - 14} ${shoreY + 14}Q${x + 55} ${shoreY - 68} ${x + 124} ${shoreY + 14}" fill="none" stroke="${lighten(stoneColor, 0.45)}" stroke-width="5"/>
      <path d="M${x + 25} ${shoreY + 20}a30 26 0 0 0 60 0Z" fill="${palette.near}" opacity=".22"/>
    `
    // The smaller houses stand 16 higher and come first, then trees, then the front row. The water
    // follows the houses, and the bridge and boat lie on top of it.
    return svg`${drawMountains(canvas, palette, h * 0.6)}${drawHouseRow(shoreY - 16, 38)}${times(w / 90, () => drawTree(w * random.between(0, 1), shoreY - 2, random.between(34, 52), mixColors(palette.near, palette.far, 0.25)))}${drawHouseRow(shoreY, 54)}${drawWater(canvas, palette, shoreY)}${bridge}${drawBoat(w * random.between(0.12, 0.22), h * 0.87, 18, palette)}`
  },

  fields(canvas, palette) {
    const { w, h, random } = canvas
    const top = h * 0.62
    const gold = mixColors('#f0b83f', palette.accent, 0.2)
    const vanishingX = w * random.between(0.35, 0.65)
    // Strips fan out from the horizon to the lower edge. Each is slightly wider than the distance
    // to the next one (0.046 to 0.045 of the width at the top, 0.33 to 0.32 at the bottom), so no
    // seams show between them.
    const strips = times(13, (index) => {
      const topX = vanishingX + (index - 6.5) * w * 0.045
      const bottomX = vanishingX + (index - 6.5) * w * 0.32
      // Repeats every four strips: pale, gold, darkened, gold.
      const color = index % 2 ? gold : mixColors(gold, index % 4 ? palette.near : '#fff3c4', 0.24)
      return svg`<path d="M${topX} ${top}h${w * 0.046}L${bottomX + w * 0.33} ${h}H${bottomX}Z" fill="${color}"/>`
    })
    const x = w * random.between(0.25, 0.6)
    const y = h * 0.8
    const red = '#d4483c'
    const harvester = svg`
      <path d="M${x} ${y}v-26h34l9 12h26v14Z" fill="${red}"/>
      <path d="M${x + 6} ${y - 26}v-17h22l6 17Z" fill="#dff1f5"/>
      <path d="M${x + 4} ${y - 44}h28v4h-28Z" fill="${darken(red, 0.25)}"/>
      <path d="M${x + 69} ${y - 9}h16v13h-16Z" fill="${darken(gold, 0.35)}"/>
      <g fill="#2b3046">
        <circle cx="${x + 13}" cy="${y}" r="12"/>
        <circle cx="${x + 54}" cy="${y + 4}" r="8"/>
      </g>
      <g fill="#f4e9cf">
        <circle cx="${x + 13}" cy="${y}" r="5"/>
        <circle cx="${x + 54}" cy="${y + 4}" r="3.4"/>
      </g>
    `
    // The plain rectangle fills the corners beside the fan, which doesn't span the whole width at
    // the horizon.
    return svg`${drawMountains(canvas, palette, top)}<rect y="${top}" width="${w}" height="${h - top}" fill="${mixColors(gold, palette.near, 0.2)}"/>${strips}${times(w / 34, () => drawTree(w * random.between(0, 1), top + 3, random.between(16, 30), mixColors(palette.far, palette.near, 0.6)))}${harvester}`
  },
}

/** Picks the colours of an image. If `isDaytime` is true, the image doesn't show an evening or a night. */
export const pickPalette = ({ random }: Canvas, isDaytime: boolean) =>
  random.pick(PALETTES.filter(({ isDark }) => !(isDaytime && isDark)))

export function drawLandscape(canvas: Canvas, subject: string) {
  const drawScene = pickByName(canvas.random, SCENES, subject)
  // The scene has to be picked first, as tea and fields are shown only by day. The check compares
  // the functions themselves, so it works whatever name led to the scene.
  const palette = pickPalette(canvas, drawScene === SCENES.tea || drawScene === SCENES.fields)
  return drawSky(canvas, palette) + drawScene(canvas, palette)
}
