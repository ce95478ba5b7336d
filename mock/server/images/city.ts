import { pickMood, sky, tree, water, type Mood } from './landscape.ts'
import { choose, darker, lighter, mix, svg, times, type Sheet } from './pen.ts'

/** Windows are one pattern per colour, so that a whole street stays small. */
const panes = (id: string, colour: string, width: number, height: number) =>
  svg`
    <pattern id="${id}" width="${width}" height="${height}" patternUnits="userSpaceOnUse">
      <path d="M${width * 0.25} ${height * 0.25}h${width * 0.5}v${height * 0.45}h${-width * 0.5}Z" fill="${colour}"/>
    </pattern>
  `

/** A house of the skyline: one of six roofs, a shaded side, and windows. */
function tower(
  { dice }: Sheet,
  x: number,
  foot: number,
  wide: number,
  tall: number,
  wall: string,
  windows?: string,
) {
  const top = foot - tall
  const roofs = [
    '',
    svg`M${x} ${top}l${wide} ${-wide * 0.45}v${wide * 0.45}Z`,
    svg`M${x + wide * 0.2} ${top}v-9h${wide * 0.6}v9Z`,
    svg`M${x + wide * 0.15} ${top}v-8h${wide * 0.7}v8ZM${x + wide * 0.3} ${top - 8}v-8h${wide * 0.4}v8ZM${x + wide * 0.48} ${top - 16}v-16h1.8v16Z`,
    svg`M${x} ${top}a${wide / 2} ${wide * 0.4} 0 0 1 ${wide} 0Z`,
    svg`M${x + wide * 0.2} ${top}v-13h2v13ZM${x + wide * 0.62} ${top}v-6h${wide * 0.2}v6Z`,
  ]
  const shape = svg`M${x} ${foot}V${top}h${wide}V${foot}Z`
  return svg`
    <path d="${shape}${dice.pick(roofs)}" fill="${wall}"/>
    ${windows ? svg`<path d="M${x + 3} ${foot}V${top + 6}h${wide - 6}V${foot}Z" fill="url(#${windows})"/>` : ''}
    <path d="M${x + wide * 0.7} ${foot}V${top}h${wide * 0.3}V${foot}Z" fill="#10183a" opacity=".1"/>
  `
}

function row(
  sheet: Sheet,
  foot: number,
  low: number,
  high: number,
  wall: string,
  windows?: string,
) {
  const { w, dice } = sheet
  const houses: string[] = []
  for (let x = -dice.between(0, 20); x < w;) {
    const wide = dice.between(24, 46)
    const middle = 1 - Math.abs(x / w - 0.5) // taller towards the centre
    const tall = dice.between(low, high) * (0.55 + middle * 0.55)
    houses.push(
      tower(sheet, x, foot, wide, tall, mix(wall, '#ffffff', dice.between(0, 0.16)), windows),
    )
    x += wide + dice.between(-3, 7)
  }
  return houses.join('')
}

/** Three rows of houses, paler the farther away, with the town's tower among them. */
export function skyline(sheet: Sheet, mood: Mood, foot: number) {
  const { w, h, dice } = sheet
  const tall = Math.min(h * 0.48, 190)
  const x = w * dice.between(0.3, 0.7)
  const body = mix(mood.far, mood.near, 0.45)
  const glow = mood.isDark ? mood.accent : lighter(mood.sky[0], 0.55)
  const needle = dice.pick([
    svg`
      <path d="M${x - 3} ${foot}L${x - 1} ${foot - tall * 1.1}h2L${x + 3} ${foot}Z"/>
      <path d="M${x - 16} ${foot}L${x - 1} ${foot - tall * 0.5}h2L${x + 16} ${foot}h-5L${x} ${foot - tall * 0.4}L${x - 11} ${foot}Z"/>
      <circle cx="${x}" cy="${foot - tall * 0.52}" r="13"/>
      <circle cx="${x}" cy="${foot - tall * 0.78}" r="7.5"/>
    `,
    svg`<path d="M${x - 15} ${foot}L${x - 11} ${foot - tall}Q${x} ${foot - tall * 1.12} ${x + 11} ${foot - tall * 0.92}L${x + 15} ${foot}Z"/>`,
    svg`<path d="M${x - 17} ${foot}v${-tall * 0.55}h4v${-tall * 0.22}h5v${-tall * 0.16}h6v${-tall * 0.16}h4v${tall * 0.16}h6v${tall * 0.16}h5v${tall * 0.22}h4v${tall * 0.55}Z"/>`,
  ])
  return svg`
    <defs>
      ${panes('dim', lighter(body, 0.28), 7, 9)}
      ${panes('lit', glow, 9, 11)}
    </defs>
    ${row(sheet, foot, tall * 0.45, tall * 0.85, mix(mood.far, mood.sky[1], 0.3))}
    <g fill="${body}">
      ${needle}
    </g>
    ${row(sheet, foot, tall * 0.3, tall * 0.62, mix(mood.far, mood.near, 0.38), 'dim')}
    ${row(sheet, foot, tall * 0.16, tall * 0.36, mix(mood.far, mood.near, 0.72), 'lit')}
  `
}

export const greenery = ({ w, dice }: Sheet, mood: Mood, foot: number, size: number) =>
  times(w / (size * 0.9), () =>
    tree(
      w * dice.between(0, 1),
      foot,
      size * dice.between(0.7, 1.1),
      mix(mood.near, '#4d9a6a', 0.5),
    ),
  )

type Scene = (sheet: Sheet, mood: Mood) => string

const road = ({ w, h }: Sheet, mood: Mood, top: number) =>
  svg`
    <rect y="${top}" width="${w}" height="${h - top}" fill="${mix(mood.near, '#5a6072', 0.55)}"/>
    <rect y="${top}" width="${w}" height="5" fill="${lighter(mood.far, 0.3)}"/>
    <path d="M0 ${top + (h - top) * 0.55}H${w}" stroke="#fff" stroke-width="3" stroke-dasharray="26 18" opacity=".6"/>
  `

const SCENES: Record<string, Scene> = {
  river(sheet, mood) {
    const { w, h, dice } = sheet
    const shore = h * 0.72
    const deck = shore + 16
    const posts = [w * dice.between(0.26, 0.36), w * dice.between(0.66, 0.76)]
    const steel = mood.isDark ? lighter(mood.near, 0.65) : '#fdfaf4'
    const ropes = posts.map((x) =>
      times(
        6,
        (at) =>
          svg`M${x} ${deck - 92 + at * 7}L${x - 96 + at * 14} ${deck}M${x} ${deck - 92 + at * 7}L${x + 96 - at * 14} ${deck}`,
      ).join(''),
    )
    return svg`
      ${skyline(sheet, mood, shore)}
      ${greenery(sheet, mood, shore + 1, 18)}
      ${water(sheet, mood, shore)}
      <path d="${ropes}" stroke="${steel}" stroke-width="1.1" opacity=".85"/>
      <path d="M0 ${deck}H${w}" stroke="${steel}" stroke-width="6"/>
      <path d="M0 ${deck + 5}H${w}" stroke="${mood.near}" stroke-width="4" opacity=".55"/>
      <g fill="${steel}">
        ${posts.map((x) => svg`<path d="M${x - 4} ${deck + 40}L${x - 2.5} ${deck - 98}h5L${x + 4} ${deck + 40}Z"/>`)}
      </g>
    `
  },

  street(sheet, mood) {
    const { w, h, dice } = sheet
    const top = h * 0.78
    const x = w * dice.between(0.15, 0.45)
    const y = h * 0.91
    const paint = dice.pick(['#2f9e78', '#d9503f', '#2f7fc4', '#f0a03a'])
    const bus = svg`
      <path d="M${x} ${y}v-54q0 -8 8 -8h132q11 0 13 12l4 26v24Z" fill="${paint}"/>
      <path d="M${x} ${y - 13}h156v5h-156Z" fill="#fff" opacity=".85"/>
      <path d="M${x + 8} ${y - 52}h24v22h-24ZM${x + 37} ${y - 52}h24v22h-24ZM${x + 66} ${y - 52}h20v40h-20ZM${x + 91} ${y - 52}h24v22h-24ZM${x + 121} ${y - 52}h22q5 0 7 8l3 14h-32Z" fill="#e6f5fa"/>
      <path d="M${x + 76} ${y - 52}v40" stroke="${paint}" stroke-width="2"/>
      <g fill="#262b3d">
        <circle cx="${x + 33}" cy="${y}" r="12"/>
        <circle cx="${x + 122}" cy="${y}" r="12"/>
      </g>
      <g fill="#d9dde6">
        <circle cx="${x + 33}" cy="${y}" r="5"/>
        <circle cx="${x + 122}" cy="${y}" r="5"/>
      </g>
    `
    return svg`${skyline(sheet, mood, top)}${greenery(sheet, mood, top + 2, 46)}${road(sheet, mood, top)}${bus}`
  },

  metro(sheet, mood) {
    const { w, h, dice } = sheet
    const rail = h * 0.72
    const paint = dice.pick(['#2f7fc4', '#d9503f', '#1f9a8a'])
    const concrete = mix('#e9e5dc', mood.sky[1], 0.35)
    const cars = times(6, (at) => {
      const x = w * 0.9 - at * 98
      const nose = at
        ? svg`M${x - 94} ${rail}v-36h92v36Z`
        : svg`M${x - 94} ${rail}v-36h66q26 3 34 24l2 12Z`
      return svg`
        <path d="${nose}" fill="#fbfbf8"/>
        <path d="M${x - 94} ${rail - 10}h${at ? 92 : 101}v4h${at ? -92 : -101}Z" fill="${paint}"/>
        <path d="M${x - 88} ${rail - 29}h17v13h-17ZM${x - 67} ${rail - 29}h17v13h-17ZM${x - 46} ${rail - 29}h17v13h-17Z${at ? svg`M${x - 25} ${rail - 29}h17v13h-17Z` : svg`M${x - 23} ${rail - 31}q14 3 20 15h-20Z`}" fill="#37506b"/>
      `
    })
    const pillars = times(w / 130 + 1, (at) => svg`M${40 + at * 130} ${rail + 12}h18v${h}h-18Z`)
    return svg`
      ${skyline(sheet, mood, h * 0.86)}
      <rect y="${h * 0.86}" width="${w}" height="${h * 0.14}" fill="${mix(mood.near, '#4d9a6a', 0.5)}"/>
      ${greenery(sheet, mood, h * 0.93, 42)}
      <path d="${pillars}" fill="${darker(concrete, 0.16)}"/>
      <rect y="${rail}" width="${w}" height="13" fill="${concrete}"/>
      <rect y="${rail + 13}" width="${w}" height="4" fill="#10183a" opacity=".2"/>
      ${cars}
    `
  },

  port(sheet, mood) {
    const { w, h, dice } = sheet
    const shore = h * 0.74
    const boxes = ['#d9503f', '#2f7fc4', '#f0a03a', '#2f9e78', '#e8e4da']
    const pile = (x: number, y: number, count: number, high: number) =>
      times(count, (at) =>
        times(dice.between(1, high + 0.99), (up) => {
          const colour = dice.pick(boxes)
          return svg`
            <path d="M${x + at * 29} ${y - up * 13}h27v-12h-27Z" fill="${colour}"/>
            <path d="M${x + at * 29 + 5} ${y - up * 13 - 2}v-8m6 8v-8m6 8v-8m6 8v-8" stroke="#10183a" opacity=".18"/>
          `
        }).join(''),
      )
    const crane = (x: number, size: number) =>
      svg`
        <path d="M${x} ${shore}l${size * 0.1} ${-size}M${x + size * 0.42} ${shore}l${-size * 0.1} ${-size}M${x + size * 0.04} ${shore - size * 0.42}h${size * 0.34}M${x - size * 0.5} ${shore - size * 0.74}h${size * 1.25}M${x - size * 0.5} ${shore - size * 0.74}L${x + size * 0.15} ${shore - size * 1.1}L${x + size * 0.75} ${shore - size * 0.74}" fill="none" stroke="#d4483c" stroke-width="${size * 0.045}" stroke-linejoin="round"/>
        <path d="M${x - size * 0.25} ${shore - size * 0.74}v${size * 0.3}" stroke="${mood.near}" stroke-width="1.2"/>
      `
    const x = w * dice.between(0.1, 0.25)
    const y = h * 0.84
    const ship = svg`
      ${pile(x + 34, y, 6, 3)}
      <path d="M${x + 214} ${y}v-40h26v40Z" fill="#fbfaf5"/>
      <path d="M${x + 217} ${y - 34}h20v6h-20Z" fill="#37506b"/>
      <path d="M${x} ${y}h262l-16 27h-224Z" fill="${mix(mood.near, '#2b3046', 0.4)}"/>
      <path d="M${x + 14} ${y + 18}h238l-6 9h-224Z" fill="#b7392f"/>
    `
    return svg`${row(sheet, shore, 20, 60, mix(mood.far, mood.sky[1], 0.25))}${[0.12, 0.45, 0.78].map((at) => crane(w * at, 96))}${pile(0, shore, w / 29 + 1, 2)}${water(sheet, mood, shore)}${ship}`
  },

  hall(sheet, mood) {
    const { w, h } = sheet
    const foot = h * 0.82
    const x = w / 2
    const columns = times(8, (at) => svg`M${x - 94 + at * 25} ${foot - 14}v-58h11v58Z`)
    const flag = svg`
      <path d="M${x} ${foot - 106}v-42" stroke="${lighter(mood.near, 0.5)}" stroke-width="2"/>
      <path d="M${x} ${foot - 148}q9 -5 17 0t17 0v18q-9 5 -17 0t-17 0Z" fill="#d4392f"/>
    `
    return svg`
      ${skyline(sheet, mood, foot)}
      ${greenery(sheet, mood, foot + 1, 44)}
      <path d="M${x - 128} ${foot}v-84h256v84Z" fill="#f4ede0"/>
      <path d="M${x - 112} ${foot - 10}v-66h224v66Z" fill="${mix('#5c6b86', mood.near, 0.3)}"/>
      <path d="${columns}" fill="#fffaf0"/>
      <path d="M${x - 140} ${foot - 84}l30 -22h220l30 22Z" fill="#c9a878"/>
      <path d="M${x - 140} ${foot - 84}h280v7h-280Z" fill="#e2c79c"/>
      ${flag}
      <rect y="${foot}" width="${w}" height="${h}" fill="${mix('#c9c6bd', mood.near, 0.25)}"/>
      <path d="M${x - 150} ${foot}h300l26 12h-352Z" fill="#d9d0c0"/>
      <path d="M${x - 60} ${foot + 12}h120L${x + 130} ${h}h-260Z" fill="${mix('#ece7db', mood.near, 0.14)}"/>
    `
  },

  site(sheet, mood) {
    const { w, h, dice } = sheet
    const foot = h * 0.84
    const x = w * dice.between(0.5, 0.62)
    const frame = times(
      5,
      (at) =>
        svg`<path d="M${x} ${foot - at * 24}v-21h104v21Z" fill="${at > 3 ? 'none' : mix('#d8d2c6', mood.far, 0.25)}" stroke="${mix('#a49c8d', mood.near, 0.3)}" stroke-width="3"/>${at < 4 ? svg`<path d="M${x + 10} ${foot - at * 24 - 4}h18v-12h-18ZM${x + 43} ${foot - at * 24 - 4}h18v-12h-18ZM${x + 76} ${foot - at * 24 - 4}h18v-12h-18Z" fill="${mix('#4f6580', mood.near, 0.3)}"/>` : ''}`,
    )
    const mast = x - 46
    const top = foot - Math.min(h * 0.6, 190)
    const crane = svg`
      <path d="M${mast} ${foot}V${top - 22}M${mast + 11} ${foot}V${top - 10}M${mast - 44} ${top}H${mast + 170}M${mast + 5} ${top - 24}L${mast - 44} ${top}M${mast + 5} ${top - 24}L${mast + 120} ${top}" fill="none" stroke="#eea52f" stroke-width="3.6" stroke-linejoin="round"/>
      <path d="${times(9, (at) => svg`M${mast} ${foot - at * 18}l11 -18`)}" stroke="#eea52f" stroke-width="1.6"/>
      <path d="M${mast - 44} ${top}h18v14h-18Z" fill="#6b7284"/>
      <path d="M${mast + 128} ${top}v44" stroke="${mood.near}" stroke-width="1.3"/>
      <path d="M${mast + 112} ${top + 44}h32v6h-32Z" fill="#c4574a"/>
    `
    return svg`
      ${skyline(sheet, mood, foot)}
      ${crane}
      ${frame}
      ${greenery(sheet, mood, foot + 3, 34)}
      <rect y="${foot}" width="${w}" height="${h}" fill="${mix('#cdb490', mood.near, 0.2)}"/>
      <path d="M0 ${foot + 20}H${w}v18H0Z" fill="#fff"/>
      <path d="M0 ${foot + 20}H${w}v18H0Z" fill="url(#bars)"/>
      <defs>
        <pattern id="bars" width="40" height="40" patternUnits="userSpaceOnUse" patternTransform="skewX(-30)">
          <path d="M0 0h20v40h-20Z" fill="#2f7fc4"/>
        </pattern>
      </defs>
    `
  },
}

export function city(sheet: Sheet, named: string) {
  const scene = choose(sheet.dice, SCENES, named)
  const mood = pickMood(sheet, scene === SCENES.site)
  return sky(sheet, mood) + scene(sheet, mood)
}
