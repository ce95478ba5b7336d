/*
 * Draws public places of a town as SVG markup. `drawTown` picks a palette, paints the sky and then
 * appends a scene chosen by name from `SCENES`. A scene works out a few anchor lines as shares of
 * the canvas size and returns its shapes from the farthest to the nearest, since later markup
 * covers earlier markup. Most scenes begin with the skyline and blend their wall or ground colours
 * with `palette.near`, so that the foreground matches the distance. Windows, crowds and ground
 * come from shared helpers.
 */
import { drawTreeRow, drawSkyline } from './city.ts'
import { pickPalette, drawSky, type Palette } from './landscape.ts'
import { darken, mixColors, svg, type Canvas } from './svg.ts'
import { pickByName } from '../random.ts'
import { times } from '../times.ts'

/** Draws a public place in front of the sky. */
type DrawScene = (canvas: Canvas, palette: Palette) => string

/**
 * Fills from `top` to the lower edge, so it hides the lower parts of whatever was painted before
 * it.
 */
const drawGround = ({ w, h }: Canvas, top: number, color: string) =>
  svg`<rect y="${top}" width="${w}" height="${h - top}" fill="${color}"/>`

/** Returns the path data of a grid of windows. */
const windowGrid = (
  x: number,
  y: number,
  columns: number,
  rows: number,
  step: number,
  size: number,
) =>
  times(columns * rows, (index) => {
    // Turns a running index into a grid cell, row by row: with 4 columns, index 5 is column 1 of
    // row 1. A window takes 62% of the column step, so a step of 23 gives windows about 14.3 wide,
    // and a size of 18 puts the rows 28 apart.
    const [column, row] = [index % columns, Math.floor(index / columns)]
    return svg`M${x + column * step} ${y + row * (size + 10)}h${step * 0.62}v${size}h${-step * 0.62}Z`
  })

/** Draws a row of people, each with head and shoulders. */
const drawCrowd = (
  { random }: Canvas,
  count: number,
  x: number,
  y: number,
  step: number,
  size: number,
) =>
  times(count, (index) => {
    // Shifts a person by up to 2 units so that the row does not look ruled. The value is stored
    // because body and head must share it.
    const personX = x + index * step + random.between(-2, 2)
    const coatColor = random.pick([
      '#d9604a',
      '#3c6fa8',
      '#e0a13c',
      '#2f8a74',
      '#8a6bb0',
      '#f0e8d8',
    ])
    // Everything scales with `size`: for 12, the shoulders are 24 wide and 18 high, and the head
    // has its centre 24 above `y` with a radius of 7.4, so it overlaps the shoulders slightly. The
    // hair colour is picked inside the template, after the shift and the coat.
    return svg`
      <path d="M${personX - size} ${y}q0 ${-size * 1.5} ${size} ${-size * 1.5}t${size} ${size * 1.5}Z" fill="${coatColor}"/>
      <circle cx="${personX}" cy="${y - size * 2}" r="${size * 0.62}" fill="${random.pick(['#2b2a35', '#3b2c2a', '#54382c'])}"/>
    `
  })

const SCENES: Record<string, DrawScene> = {
  school(canvas, palette) {
    const { w, h, random } = canvas
    const groundY = h * 0.76
    const x = w / 2
    const wallColor = mixColors(random.pick(['#f0b48a', '#f4d9a0', '#e9a79a']), palette.near, 0.08)
    // Lines across the track at shares of the ground's depth. For a height of 300 the ground
    // starts at 228, and the lines lie at about 249.6, 265.4 and 281.3.
    const lanes = [0.3, 0.52, 0.74].map((share) => svg`M0 ${groundY + (h - groundY) * share}H${w}`)
    // The crowd has its base at `h + 3`, just below the canvas, so the people look cut off by the
    // frame. At a width of 300 the eighth person stands at 14 + 7 * 38 = 280, close to the right
    // edge.
    return svg`
      ${drawSkyline(canvas, palette, groundY)}
      ${drawTreeRow(canvas, palette, groundY + 1, 40)}
      <path d="M${x - 136} ${groundY}v-74h272v74Z" fill="${wallColor}"/>
      <path d="M${x - 34} ${groundY}v-104l34 -20l34 20v104Z" fill="#fbf4e6"/>
      <path d="M${x - 140} ${groundY - 74}h104v-7h-104ZM${x + 36} ${groundY - 74}h104v-7h-104Z" fill="${darken(wallColor, 0.25)}"/>
      <path d="${windowGrid(x - 126, groundY - 62, 4, 2, 23, 18)}${windowGrid(x + 44, groundY - 62, 4, 2, 23, 18)}" fill="#6f93ad"/>
      <circle cx="${x}" cy="${groundY - 92}" r="12" fill="#fff" stroke="${darken(wallColor, 0.3)}" stroke-width="3"/>
      <path d="M${x} ${groundY - 99}v7h5" fill="none" stroke="#37404f" stroke-width="2"/>
      <path d="M${x - 14} ${groundY}v-34q14 -12 28 0v34Z" fill="#7d5a48"/>
      <path d="M${x + 92} ${groundY}v-128" stroke="#e8e8ea" stroke-width="2.4"/>
      <path d="M${x + 93} ${groundY - 128}q8 -5 16 0t16 0v17q-8 5 -16 0t-16 0Z" fill="#d4392f"/>
      ${drawGround(canvas, groundY, '#c9654a')}
      <path d="${lanes}" stroke="#fff" stroke-width="2" opacity=".7"/>
      ${drawCrowd(canvas, w / 38 + 1, 14, h + 3, 38, 12)}
    `
  },

  clinic(canvas, palette) {
    const { w, h } = canvas
    const groundY = h * 0.8
    const x = w / 2
    // The line of the wheel centres. The vehicle is measured upwards from here, so changing this
    // value moves it as a whole.
    const y = h * 0.92
    const carX = x - 128
    // The building comes before the ground and the vehicle after it, which puts the vehicle in
    // front. The wheels are last because they overlap the lower edge of its body.
    return svg`
      ${drawSkyline(canvas, palette, groundY)}
      ${drawTreeRow(canvas, palette, groundY + 1, 38)}
      <path d="M${x - 92} ${groundY}v-122h184v122Z" fill="#f6f5f1"/>
      <path d="M${x + 92} ${groundY}v-86h54v86Z" fill="#e3e8ea"/>
      <path d="${windowGrid(x - 80, groundY - 78, 8, 2, 21, 17)}${windowGrid(x + 100, groundY - 74, 2, 2, 21, 17)}" fill="#7ba7bd"/>
      <path d="M${x - 24} ${groundY}v-26h48v26Z" fill="#4f7f96"/>
      <path d="M${x - 34} ${groundY - 30}h68v6h-68Z" fill="#2f9e88"/>
      <path d="M${x - 6} ${groundY - 114}h12v9h9v12h-9v9h-12v-9h-9v-12h9Z" fill="#d9453c"/>
      ${drawGround(canvas, groundY, mixColors('#b9bfc6', palette.near, 0.3))}
      <path d="M${carX} ${y}v-44h66l22 20h8q5 0 5 6v18Z" fill="#fff"/>
      <path d="M${carX} ${y - 15}h101v6h-101Z" fill="#d9453c"/>
      <path d="M${carX + 66} ${y - 38}l15 14h-20v-14Z" fill="#7ba7bd"/>
      <path d="M${carX + 26} ${y - 38}h7v6h6v7h-6v6h-7v-6h-6v-7h6Z" fill="#d9453c"/>
      <path d="M${carX + 50} ${y - 44}v-6h11v6Z" fill="#3c7fd0"/>
      <g fill="#262b3d">
        <circle cx="${carX + 22}" cy="${y}" r="9"/>
        <circle cx="${carX + 80}" cy="${y}" r="9"/>
      </g>
    `
  },

  stadium(canvas, palette) {
    const { w, h, random } = canvas
    const [standY, fieldY] = [h * 0.4, h * 0.6]
    // Four rows from back to front, 13 units apart, so nearer heads overlap the row behind. Odd
    // rows shift by 7, about half the step of 15, which places their heads in the gaps. A canvas
    // 300 wide takes 21 people per row, 84 altogether.
    const spectators = [0, 1, 2, 3].flatMap((row) =>
      drawCrowd(canvas, w / 15 + 1, 4 + (row % 2) * 7, standY + 20 + row * 13, 15, 5),
    )
    const drawFloodlight = (x: number) => svg`
      <path d="M${x} ${standY}v-74" stroke="#8d97a8" stroke-width="4"/>
      <path d="M${x - 20} ${standY - 96}h40v24h-40Z" fill="#5c6678"/>
      <path d="M${x - 16} ${standY - 92}h7v7h-7ZM${x - 4} ${standY - 92}h7v7h-7ZM${x + 8} ${standY - 92}h7v7h-7ZM${x - 16} ${standY - 82}h7v7h-7ZM${x - 4} ${standY - 82}h7v7h-7ZM${x + 8} ${standY - 82}h7v7h-7Z" fill="#fff6cf"/>
    `
    // Mown stripes: odd indexes give an empty string, which disappears when `svg` joins the list.
    // Stripes are 26 wider at the bottom than at the top and lean away from the middle. At a width
    // of 350, index 2 spans 100 to 150 at the top and 61 to 137 at the bottom.
    const grass = times(7, (index) =>
      index % 2
        ? ''
        : svg`M${(w / 7) * index} ${fieldY}h${w / 7}L${(w / 7) * (index + 1) + (index - 3) * 26 + 13} ${h}h${-w / 7 - 26}Z`,
    )
    // Picked once and kept, because the ball and the patch on it need the same position. The range
    // holds the ball in the middle half of the field.
    const ballX = w * random.between(0.25, 0.75)
    // The stand goes over the skyline, the spectators over the stand, and the barrier and the
    // field then cover the lower edge of the front row.
    return svg`
      ${drawSkyline(canvas, palette, standY)}
      ${drawFloodlight(w * 0.14)}${drawFloodlight(w * 0.86)}
      ${drawGround(canvas, standY, '#6b7a93')}
      ${spectators}
      <path d="M0 ${fieldY - 8}h${w}v8H0Z" fill="#f2f0ea"/>
      ${drawGround(canvas, fieldY, '#4fa35c')}
      <path d="${grass}" fill="#5fb56b"/>
      <path d="M${w / 2 - 150} ${fieldY + 34}H${w / 2 + 150}M${w / 2 - 90} ${fieldY}l-22 34M${w / 2 + 90} ${fieldY}l22 34" stroke="#fff" stroke-width="2.4" fill="none" opacity=".85"/>
      <path d="M${w / 2 - 44} ${fieldY + 6}v-42h88v42" fill="none" stroke="#fff" stroke-width="4"/>
      <path d="${times(8, (index) => svg`M${w / 2 - 33 + index * 11} ${fieldY - 34}v38`)}M${w / 2 - 42} ${fieldY - 22}h84M${w / 2 - 42} ${fieldY - 9}h84" stroke="#fff" opacity=".45"/>
      <circle cx="${ballX}" cy="${h * 0.87}" r="12" fill="#fff"/>
      <path d="M${ballX} ${h * 0.87 - 6}l6 4l-2 7h-8l-2 -7Z" fill="#2b3040"/>
    `
  },

  stage(canvas) {
    const { w, h, random } = canvas
    const floorY = h * 0.66
    const clothColor = random.pick(['#b3312c', '#8c2f56', '#23608a'])
    // `side` is 1 or -1 and mirrors the folds. From 8 they start at x = 8, 23, 38, 53 and 68,
    // inside the curtain, which is 74 wide at the top; the right side counts back from `w - 8`.
    const foldLines = (from: number, side: number) =>
      times(
        5,
        (index) => svg`M${from + side * index * 15} 0q${side * 9} ${floorY / 2} 0 ${floorY + 8}`,
      )
    const drawLantern = (x: number, y: number) => svg`
      <path d="M${x} 0v${y - 17}M${x} ${y + 15}v16" stroke="#e8b04a" stroke-width="2"/>
      <ellipse cx="${x}" cy="${y}" rx="21" ry="16" fill="#e5483a"/>
      <path d="M${x - 8} ${y - 17}h16v4h-16ZM${x - 8} ${y + 13}h16v4h-16Z" fill="#e8b04a"/>
    `
    // The robe ends 22 units below `floorY`, so the actor stands on the boards and not on their
    // back edge.
    const drawActor = (x: number, robe: string) => svg`
      <path d="M${x - 26} ${floorY + 22}q6 -52 26 -58q20 6 26 58Z" fill="${robe}"/>
      <path d="M${x - 14} ${floorY - 24}q-26 4 -38 -14l8 -5q14 12 32 8ZM${x + 14} ${floorY - 24}q26 4 38 -14l-8 -5q-14 12 -32 8Z" fill="${darken(robe, 0.15)}"/>
      <circle cx="${x}" cy="${floorY - 46}" r="12" fill="#f8d3b4"/>
      <path d="M${x - 14} ${floorY - 48}q14 -26 28 0q-14 -9 -28 0Z" fill="#2b2a35"/>
      <circle cx="${x}" cy="${floorY - 63}" r="5" fill="#e8b04a"/>
    `
    // The first rectangle is opaque and fills the canvas, which hides the sky that `drawTown` puts
    // first. The curtains follow the actors, and the audience comes last, in front of the stage.
    return svg`
      <rect width="${w}" height="${h}" fill="${darken(clothColor, 0.55)}"/>
      <path d="M${w * 0.5 - 30} 0h60L${w * 0.5 + 150} ${floorY + 20}h-300Z" fill="#ffe9b0" opacity=".2"/>
      ${drawLantern(w * 0.34, h * 0.17)}${drawLantern(w * 0.5, h * 0.12)}${drawLantern(w * 0.66, h * 0.17)}
      <path d="M0 ${floorY}H${w}v${h * 0.16}H0Z" fill="#c58a52"/>
      <path d="M0 ${floorY + h * 0.16}H${w}v10H0Z" fill="#8d5b33"/>
      ${drawActor(w * 0.4, '#3c9a8a')}${drawActor(w * 0.6, '#e0a13c')}
      <path d="M0 0h74q4 ${floorY / 2} -22 ${floorY + 14}H0ZM${w} 0h-74q-4 ${floorY / 2} 22 ${floorY + 14}H${w}Z" fill="${clothColor}"/>
      <path d="${foldLines(8, 1)}${foldLines(w - 8, -1)}" fill="none" stroke="${darken(clothColor, 0.35)}" stroke-width="3"/>
      ${drawCrowd(canvas, w / 34 + 1, 12, h + 4, 34, 15)}
    `
  },

  factory(canvas, palette) {
    const { w, h, random } = canvas
    const groundY = h * 0.8
    const x = w / 2
    const wallColor = mixColors(random.pick(['#d98b6a', '#8fa6bd', '#d9b878']), palette.near, 0.12)
    // Five teeth of 40 units make 200, the width of the wall below, and start at the same x. A
    // change to the count or the step has to be matched by the wall.
    const roof = times(5, (index) => svg`M${x - 70 + index * 40} ${groundY - 66}v-28l40 28Z`)
    // Puffs grow from radius 9 to 19 as they rise and drift to the right. The opacities 0.6, 0.46
    // and 0.32 are rounded by `svg` and come out as 0.6, 0.5 and 0.3.
    const smoke = [0, 1, 2].map(
      (index) =>
        svg`<circle cx="${x - 104 + index * 17}" cy="${groundY - 170 - index * 15}" r="${9 + index * 5}" fill="#fff" opacity="${0.6 - index * 0.14}"/>`,
    )
    const truckX = x + 20
    // Smoke is painted before the chimneys, so it seems to come from behind their tops. The truck
    // follows the ground because it stands in front of the factory.
    return svg`
      ${drawSkyline(canvas, palette, groundY)}
      ${smoke}
      <path d="M${x - 118} ${groundY}l5 -152h18l5 152ZM${x - 92} ${groundY}l4 -118h15l4 118Z" fill="${darken(wallColor, 0.25)}"/>
      <path d="M${x - 114} ${groundY - 134}h20v9h-20ZM${x - 88} ${groundY - 102}h15v8h-15Z" fill="#f4efe4"/>
      <path d="M${x - 70} ${groundY}v-66h200v66Z" fill="${wallColor}"/>
      <path d="${roof}" fill="${darken(wallColor, 0.14)}"/>
      <path d="${windowGrid(x - 58, groundY - 54, 7, 1, 27, 16)}" fill="#f8e3a4"/>
      ${drawTreeRow(canvas, palette, groundY + 2, 28)}
      ${drawGround(canvas, groundY, mixColors('#b5b3ad', palette.near, 0.3))}
      <path d="M${truckX} ${h * 0.93}v-40h78v40Z" fill="#f6f3ea"/>
      <path d="M${truckX + 81} ${h * 0.93}v-30h18l12 15v15Z" fill="#d9604a"/>
      <path d="M${truckX + 88} ${h * 0.93 - 25}h9l8 11h-17Z" fill="#cfe6ee"/>
      <path d="M${truckX} ${h * 0.93 - 22}h78v5h-78Z" fill="#3c8f7c"/>
      <g fill="#262b3d">
        <circle cx="${truckX + 20}" cy="${h * 0.93}" r="8"/>
        <circle cx="${truckX + 92}" cy="${h * 0.93}" r="8"/>
      </g>
    `
  },

  market(canvas, palette) {
    const { w, h, random } = canvas
    const groundY = h * 0.86
    const width = 118
    // The extra stall fills the rest of the width. On a canvas 300 wide stalls start at 6, 124 and
    // 242, and the last one runs past the right edge.
    const stalls = times(w / width + 1, (index) => {
      const x = index * width + 6
      const clothColor = random.pick(['#d9503f', '#2f9e78', '#f0a03a', '#2f7fc4'])
      // Goods come in pairs of shades. The lower row starts with the first and the upper row with
      // the second, so the colours alternate in both directions.
      const goodsColors = random.pick([
        ['#e5483a', '#c8372c'],
        ['#f3a13a', '#e98a1f'],
        ['#6fb04a', '#4f8f35'],
        ['#8a5aa8', '#6b4388'],
      ])
      const sellerX = x + width / 2
      // The seller ends at the top of the counter, 34 units above the ground, so only the upper
      // body has to be drawn.
      return svg`
        <path d="M${x + 4} ${groundY}v-104h4v104ZM${x + width - 14} ${groundY}v-104h4v104Z" fill="#8d6a4a"/>
        <path d="M${sellerX - 20} ${groundY - 34}q2 -30 16 -32t22 32Z" fill="#5f7f9c"/>
        <circle cx="${sellerX - 1}" cy="${groundY - 74}" r="11" fill="#f3c7a3"/>
        <path d="M${sellerX - 13} ${groundY - 75}q12 -24 24 0q-12 -8 -24 0Z" fill="#2b2a35"/>
        <path d="M${x - 4} ${groundY - 100}l10 -24h${width - 24}l10 24Z" fill="#fbf6ea"/>
        <path d="${times(4, (itemIndex) => svg`M${x + 8 + itemIndex * 27} ${groundY - 124}h12l2 24h-15Z`)}" fill="${clothColor}"/>
        <path d="M${x} ${groundY}v-34h${width - 10}v34Z" fill="#b98a5a"/>
        <path d="M${x} ${groundY - 34}h${width - 10}v6h-${width - 10}Z" fill="#8d6a4a"/>
        ${times(9, (itemIndex) => svg`<circle cx="${x + 10 + itemIndex * 11}" cy="${groundY - 38}" r="6.5" fill="${goodsColors[itemIndex % 2]!}"/>`)}
        ${times(8, (itemIndex) => svg`<circle cx="${x + 16 + itemIndex * 11}" cy="${groundY - 47}" r="6" fill="${goodsColors[(itemIndex + 1) % 2]!}"/>`)}
      `
    })
    // The ground begins 30 units above the line on which the stalls stand, which leaves a strip of
    // it visible behind them.
    return svg`
      ${drawSkyline(canvas, palette, groundY - 30)}
      ${drawGround(canvas, groundY - 30, mixColors('#d8c8a8', palette.near, 0.25))}
      ${stalls}
    `
  },
}

/** Draws a public place of a town, by day. */
export function drawTown(canvas: Canvas, subject: string) {
  // The palette comes first because both the sky and the scene depend on it.
  const palette = pickPalette(canvas, true)
  const sky = drawSky(canvas, palette)
  const drawScene = pickByName(canvas.random, SCENES, subject)
  // The sky has to lead the string, or it would cover the scene.
  return sky + drawScene(canvas, palette)
}
