import {
  choose,
  curve,
  darker,
  gradient,
  lighter,
  mix,
  svg,
  times,
  type Point,
  type Sheet,
} from './pen.ts'

/** Light of an hour: hills fade from `near` to `far`. */
export interface Mood {
  sky: [string, string]
  sun: string
  far: string
  near: string
  water: string
  accent: string
  isDark?: boolean
}

const MOODS: Mood[] = [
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

function cloud({ dice }: Sheet, x: number, y: number, size: number, fill: string) {
  const wide = size * dice.between(2.4, 3.4)
  return svg`
    <g fill="${fill}">
      <rect x="${x}" y="${y}" width="${wide}" height="${size * 0.5}" rx="${size * 0.25}"/>
      <circle cx="${x + wide * 0.38}" cy="${y + size * 0.1}" r="${size * 0.42}"/>
      <circle cx="${x + wide * 0.62}" cy="${y + size * 0.16}" r="${size * 0.3}"/>
    </g>
  `
}

function bird(x: number, y: number, size: number, colour: string) {
  return svg`<path d="M${x - size} ${y - size * 0.4}Q${x - size * 0.4} ${y - size * 0.6} ${x} ${y}Q${x + size * 0.4} ${y - size * 0.6} ${x + size} ${y - size * 0.4}" fill="none" stroke="${colour}" stroke-width="1.6" stroke-linecap="round"/>`
}

/** Sky with its sun or moon, clouds and birds. */
export function sky(sheet: Sheet, mood: Mood) {
  const { w, h, dice } = sheet
  const x = w * dice.between(0.2, 0.8)
  const y = h * dice.between(0.16, 0.34)
  const r = dice.between(17, 27)
  const clouds = times(dice.between(2, 5), (at) =>
    cloud(
      sheet,
      w * dice.between(-0.05, 0.85),
      h * dice.between(0.07, 0.36),
      dice.between(13, 26),
      lighter(mood.sky[1], at % 2 ? 0.4 : 0.7),
    ),
  )
  const flock = { x: (x + w * dice.between(0.35, 0.6)) % (w * 0.9), y: h * dice.between(0.2, 0.34) }
  return svg`
    <defs>
      ${gradient('sky', ...mood.sky)}
    </defs>
    <rect width="${w}" height="${h * 0.68}" fill="url(#sky)"/>
<g fill="${mood.sun}">
      <circle cx="${x}" cy="${y}" r="${r * 2.6}" opacity=".14"/>
      <circle cx="${x}" cy="${y}" r="${r * 1.7}" opacity=".22"/>
      <circle cx="${x}" cy="${y}" r="${r}"/>
    </g>
<g opacity=".75">
      ${clouds}
    </g>
    ${times(3, (at) => bird(flock.x + at * 13, flock.y + (at % 2) * 7, 4.5 - at * 0.6, mix(mood.near, mood.sky[0], 0.3)))}
  `
}

/** A ridge whose foot dissolves in mist; `sharp` ones are rock, with a lit side. */
function ridge(
  { w, h, dice }: Sheet,
  id: string,
  foot: number,
  rise: number,
  colour: string,
  mist: string,
  sharp: boolean,
) {
  const step = sharp ? rise * dice.between(0.75, 1.05) : rise * dice.between(0.9, 1.3)
  const points: Point[] = []
  for (let x = -step * dice.between(0.2, 1), high = dice.chance(0.5); x < w + step * 1.5;) {
    const y = foot - rise * (high ? dice.between(0.62, 1) : dice.between(0.12, 0.4))
    points.push([x, y])
    x += step * dice.between(0.55, 1)
    high = !high
  }
  const outline = sharp
    ? svg`M${points.map(([x, y]) => svg`${x} ${y} `)}`
    : curve([points[0]!, ...points])
  const lit = points.flatMap(([x, y], at) => {
    const before = points[at - 1]
    const after = points[at + 1]
    if (!sharp || !before || !after || y > before[1]) return []
    const fold = x + (after[0] - x) * 0.12
    return svg`<path d="M${x} ${y}L${before[0]} ${before[1]}L${before[0]} ${foot}L${fold - rise * 0.1} ${foot}L${fold + rise * 0.07} ${y + rise * 0.42}L${fold - rise * 0.04} ${y + rise * 0.24}Z"/>`
  })
  return svg`
    <defs>
      ${gradient(id, colour, mix(colour, mist, 0.75))}
    </defs>
    <path d="${outline}V${h}H-80Z" fill="url(#${id})"/>
    <g fill="${lighter(colour, 0.4)}" opacity=".28">
      ${lit}
    </g>
  `
}

function mountains(sheet: Sheet, mood: Mood, foot: number) {
  const sharp = sheet.dice.chance(0.5)
  return times(3, (at) =>
    ridge(
      sheet,
      `far${at}`,
      foot,
      sheet.h * (0.36 - at * 0.09),
      mix(mood.far, mood.near, at * 0.24),
      mood.sky[1],
      sharp && at < 2,
    ),
  ).join('')
}

function conifer(x: number, y: number, size: number, colour: string) {
  const tier = (top: number, half: number, low: number) =>
    svg`M${x} ${y - size * top}L${x + size * half} ${y - size * low}H${x - size * half}Z`
  return svg`
    <path d="M${x - size * 0.04} ${y}h${size * 0.08}v${-size * 0.2}h${-size * 0.08}Z" fill="${darker(colour, 0.3)}"/>
    <path d="${tier(1, 0.19, 0.58)}${tier(0.78, 0.25, 0.34)}${tier(0.56, 0.31, 0.1)}" fill="${colour}"/>
    <path d="M${x} ${y - size}V${y - size * 0.1}H${x + size * 0.31}L${x + size * 0.14} ${y - size * 0.34}H${x + size * 0.25}L${x + size * 0.1} ${y - size * 0.58}H${x + size * 0.19}Z" fill="#10183a" opacity=".13"/>
  `
}

export function tree(x: number, y: number, size: number, colour: string) {
  return svg`
    <path d="M${x} ${y}V${y - size * 0.55}M${x} ${y - size * 0.3}l${size * 0.13} ${-size * 0.14}" stroke="${darker(colour, 0.45)}" stroke-width="${size * 0.07}" fill="none"/>
    <ellipse cx="${x}" cy="${y - size * 0.66}" rx="${size * 0.28}" ry="${size * 0.34}" fill="${colour}"/>
    <path d="M${x} ${y - size}a${size * 0.28} ${size * 0.34} 0 0 1 0 ${size * 0.68}a${size * 0.4} ${size * 0.5} 0 0 0 0 ${-size * 0.68}" fill="#10183a" opacity=".14"/>
  `
}

/** White walls under a dark, slightly lifted roof. */
export function house(x: number, y: number, size: number, mood: Mood) {
  const roof = mix(mood.near, '#2a2f45', 0.45)
  const light = mood.isDark ? mood.accent : mix(mood.near, '#ffffff', 0.35)
  return svg`
    <path d="M${x} ${y}v${-size * 0.62}h${size}v${size * 0.62}Z" fill="${mix('#fbf7ef', mood.sky[1], 0.25)}"/>
    <path d="M${x + size * 0.68} ${y}v${-size * 0.62}h${size * 0.32}v${size * 0.62}Z" fill="${mood.near}" opacity=".13"/>
    <path d="M${x - size * 0.13} ${y - size * 0.57}Q${x + size * 0.1} ${y - size * 0.66} ${x + size * 0.2} ${y - size * 0.92}h${size * 0.6}Q${x + size * 0.9} ${y - size * 0.66} ${x + size * 1.13} ${y - size * 0.57}Z" fill="${roof}"/>
    <path d="M${x + size * 0.42} ${y}v${-size * 0.3}h${size * 0.17}v${size * 0.3}Z" fill="${mix(roof, mood.accent, 0.25)}"/>
    <path d="M${x + size * 0.14} ${y - size * 0.4}h${size * 0.15}v${size * 0.16}h${-size * 0.15}ZM${x + size * 0.72} ${y - size * 0.4}h${size * 0.15}v${size * 0.16}h${-size * 0.15}Z" fill="${light}"/>
  `
}

function boat(x: number, y: number, size: number, mood: Mood) {
  const hull = mix(mood.near, '#3a2a2a', 0.3)
  return svg`
    <path d="M${x - size} ${y}q${size} ${size * 0.42} ${size * 2} 0l${-size * 0.3} ${size * 0.36}h${-size * 1.4}Z" fill="${hull}"/>
    <path d="M${x - size * 0.45} ${y + size * 0.12}a${size * 0.45} ${size * 0.42} 0 0 1 ${size * 0.9} 0Z" fill="${mood.accent}"/>
    <path d="M${x - size * 1.2} ${y + size * 0.52}h${size * 2.4}" stroke="#fff" stroke-width="1.4" opacity=".5" stroke-linecap="round"/>
  `
}

/** Water from `top` down, with glints that widen towards the viewer. */
export function water({ w, h, dice }: Sheet, mood: Mood, top: number) {
  const glints = times(16, () => {
    const depth = dice.between(0.04, 1)
    const long = dice.between(18, 46) * (0.5 + depth)
    return svg`M${w * dice.between(-0.05, 1)} ${top + (h - top) * depth}h${long}`
  })
  return svg`
    <defs>
      ${gradient('water', lighter(mood.water, 0.35), mix(mood.water, mood.near, 0.45))}
    </defs>
    <rect y="${top}" width="${w}" height="${h - top}" fill="url(#water)"/>
    <path d="${glints}" stroke="#fff" stroke-width="1.8" stroke-linecap="round" opacity=".32"/>
  `
}

/** A bank that rises out of the lower edge. */
function bank({ w, h, dice }: Sheet, top: number, colour: string, swing = 14) {
  const points = times(6, (at): Point => [(w * at) / 5, top + dice.between(-swing, swing)])
  return svg`<path d="${curve([[-9, top], ...points, [w + 9, top]])}V${h}H-9Z" fill="${colour}"/>`
}

const grove = (
  sheet: Sheet,
  count: number,
  top: number,
  low: number,
  size: number,
  colour: string,
) =>
  times(count, () => sheet.dice.between(top, low))
    .sort((one, other) => one - other)
    .map((y) => {
      const near = (y - top) / (low - top + 1)
      const tall = size * (0.55 + near * 0.6) * sheet.dice.between(0.8, 1.15)
      return conifer(
        sheet.w * sheet.dice.between(-0.02, 1.02),
        y,
        tall,
        darker(mix(colour, '#ffffff', 0.12), near * 0.25),
      )
    })

type Scene = (sheet: Sheet, mood: Mood) => string

/** What lies before the mountains, by the name that a seed may begin with. */
const SCENES: Record<string, Scene> = {
  lake(sheet, mood) {
    const { w, h, dice } = sheet
    const shore = h * 0.66
    return svg`${mountains(sheet, mood, shore)}${grove(sheet, w / 26, shore - 2, shore + 1, 30, mix(mood.far, mood.near, 0.7))}${water(sheet, mood, shore)}${boat(w * dice.between(0.35, 0.6), h * dice.between(0.74, 0.8), 17, mood)}${bank(sheet, h * 0.94, mood.near, 9)}<g transform="translate(${dice.chance(0.5) ? 0 : w * 0.78})">${grove({ ...sheet, w: w * 0.22 }, 5, h * 0.94, h * 1.03, 82, mood.near)}</g>`
  },

  terraces(sheet, mood) {
    const { w, h, dice } = sheet
    const top = h * 0.56
    const lean = dice.chance(0.5) ? 1 : -1
    const steps = times(9, (at) => {
      const y = top + ((h - top) * at ** 1.25) / 12
      const points = times(7, (x): Point => [
        (w * x) / 6,
        y + Math.sin(x * 1.05 + at * 0.35) * 15 * lean + (x - 3) * 5 * lean,
      ])
      const line = curve([points[0]!, ...points])
      const green = mix(mix(mood.far, mood.near, 0.35), mood.near, at / 9)
      return svg`
        <path d="${line}V${h}H0Z" fill="${at % 2 ? green : lighter(mix(mood.water, mood.sky[1], 0.35), 0.25)}"/>
        <path d="${line}" fill="none" stroke="${darker(green, 0.15)}" stroke-width="2.4"/>
      `
    })
    return svg`${mountains(sheet, mood, h * 0.62)}${steps}${house(w * dice.between(0.2, 0.7), h * 0.73, 27, mood)}${tree(w * dice.between(0.05, 0.15), h * 0.99, 76, mood.near)}`
  },

  sea(sheet, mood) {
    const { w, h, dice } = sheet
    const shore = h * 0.6
    const x = w * dice.between(0.68, 0.84)
    const foot = shore + 12
    const tower = svg`
      <path d="M${x - 9} ${foot}l4 -74h10l4 74Z" fill="#fdf9f1"/>
      <path d="M${x - 7.7} ${foot - 24}l.9 -16h13.6l.9 16ZM${x - 6} ${foot - 56}l.8 -14h10.4l.8 14Z" fill="${mood.accent}"/>
      <path d="M${x - 6} ${foot - 74}h12v-9h-12Z" fill="${mood.sun}"/>
      <path d="M${x - 8} ${foot - 83}l8 -9l8 9Z" fill="${mood.near}"/>
      ${mood.isDark ? svg`<path d="M${x} ${foot - 78}L0 ${foot - 130}v60Z" fill="${mood.sun}" opacity=".16"/>` : ''}
    `
    return svg`${ridge(sheet, 'isle', shore, h * 0.17, mix(mood.far, mood.near, 0.25), mood.sky[1], false)}${water(sheet, mood, shore)}${tower}<path d="M${x - 70} ${foot + 16}Q${x - 34} ${foot - 14} ${x} ${foot - 4}T${w + 10} ${foot - 8}V${foot + 34}Q${x + 20} ${foot + 20} ${x - 70} ${foot + 16}Z" fill="${mood.near}"/>${boat(w * dice.between(0.15, 0.4), h * 0.76, 20, mood)}${bank(sheet, h * 0.96, mix('#f3dcb4', mood.sky[0], 0.25), 9)}`
  },

  forest(sheet, mood) {
    const { w, h } = sheet
    const river = svg`<path d="M${w * 0.52} ${h * 0.68}Q${w * 0.36} ${h * 0.76} ${w * 0.5} ${h * 0.84}T${w * 0.3} ${h}H${w * 0.62}Q${w * 0.72} ${h * 0.9} ${w * 0.6} ${h * 0.82}T${w * 0.54} ${h * 0.68}Z" fill="${lighter(mood.water, 0.45)}"/>`
    return svg`${mountains(sheet, mood, h * 0.68)}${bank(sheet, h * 0.68, mix(mood.far, mood.near, 0.55), 6)}${grove(sheet, w / 13, h * 0.67, h * 0.72, 44, mix(mood.far, mood.near, 0.72))}${river}${grove({ ...sheet, w: w * 0.34 }, 7, h * 0.82, h * 1.04, 92, mood.near)}<g transform="translate(${w * 0.68})">${grove({ ...sheet, w: w * 0.32 }, 7, h * 0.82, h * 1.04, 92, mood.near)}</g>`
  },

  tea(sheet, mood) {
    const { w, h, dice } = sheet
    const green = mix(mood.near, '#3f8f4f', 0.45)
    const hill = (y: number, tip: number, colour: string) => {
      const rows = times(11, (at) => {
        const low = y + at * (9 + at * 1.6)
        return svg`M-20 ${low + 26}Q${w * tip} ${low - 34} ${w + 20} ${low + 30}`
      })
      return svg`
        <path d="M-20 ${y + 26}Q${w * tip} ${y - 34} ${w + 20} ${y + 30}V${h}H-20Z" fill="${colour}"/>
        <path d="${rows}" fill="none" stroke="${darker(colour, 0.22)}" stroke-width="7" stroke-linecap="round" stroke-dasharray="15 3.5"/>
        <path d="${rows}" fill="none" stroke="${lighter(colour, 0.25)}" stroke-width="2" stroke-dasharray="15 3.5" transform="translate(0 -2.5)"/>
      `
    }
    const picker = (x: number, y: number, coat: string) =>
      svg`
        <path d="M${x - 7} ${y}q0 -18 7 -18t7 18Z" fill="${coat}"/>
        <circle cx="${x}" cy="${y - 20}" r="4.6" fill="#f0c6a4"/>
        <path d="M${x - 11} ${y - 20}q11 -14 22 0Z" fill="#f3dda6"/>
      `
    return svg`${mountains(sheet, mood, h * 0.62)}${hill(h * 0.56, dice.between(0.2, 0.4), lighter(green, 0.22))}${house(w * dice.between(0.52, 0.7), h * 0.6, 28, mood)}${hill(h * 0.72, dice.between(0.55, 0.8), green)}${picker(w * 0.3, h * 0.84, mood.accent)}${picker(w * 0.41, h * 0.87, lighter(mood.accent, 0.5))}`
  },

  village(sheet, mood) {
    const { w, h, dice } = sheet
    const shore = h * 0.72
    const row = (y: number, size: number) => {
      const houses: string[] = []
      for (let x = -size * 0.4; x < w; x += size * dice.between(1.05, 1.5)) {
        houses.push(house(x, y, size * dice.between(0.85, 1.15), mood))
      }
      return houses
    }
    const x = w * dice.between(0.3, 0.55)
    const stone = mix('#cfc9bd', mood.near, 0.22)
    const bridge = svg`
      <path d="M${x - 12} ${shore + 20}Q${x + 55} ${shore - 60} ${x + 122} ${shore + 20}Z" fill="${stone}"/>
      <path d="M${x + 25} ${shore + 20}a30 32 0 0 1 60 0Z" fill="${mix(mood.water, mood.near, 0.35)}"/>
      <path d="M${x - 14} ${shore + 14}Q${x + 55} ${shore - 68} ${x + 124} ${shore + 14}" fill="none" stroke="${lighter(stone, 0.45)}" stroke-width="5"/>
      <path d="M${x + 25} ${shore + 20}a30 26 0 0 0 60 0Z" fill="${mood.near}" opacity=".22"/>
    `
    return svg`${mountains(sheet, mood, h * 0.6)}${row(shore - 16, 38)}${times(w / 90, () => tree(w * dice.between(0, 1), shore - 2, dice.between(34, 52), mix(mood.near, mood.far, 0.25)))}${row(shore, 54)}${water(sheet, mood, shore)}${bridge}${boat(w * dice.between(0.12, 0.22), h * 0.87, 18, mood)}`
  },

  fields(sheet, mood) {
    const { w, h, dice } = sheet
    const top = h * 0.62
    const gold = mix('#f0b83f', mood.accent, 0.2)
    const focus = w * dice.between(0.35, 0.65)
    const strips = times(13, (at) => {
      const from = focus + (at - 6.5) * w * 0.045
      const low = focus + (at - 6.5) * w * 0.32
      const colour = at % 2 ? gold : mix(gold, at % 4 ? mood.near : '#fff3c4', 0.24)
      return svg`<path d="M${from} ${top}h${w * 0.046}L${low + w * 0.33} ${h}H${low}Z" fill="${colour}"/>`
    })
    const x = w * dice.between(0.25, 0.6)
    const y = h * 0.8
    const red = '#d4483c'
    const machine = svg`
      <path d="M${x} ${y}v-26h34l9 12h26v14Z" fill="${red}"/>
      <path d="M${x + 6} ${y - 26}v-17h22l6 17Z" fill="#dff1f5"/>
      <path d="M${x + 4} ${y - 44}h28v4h-28Z" fill="${darker(red, 0.25)}"/>
      <path d="M${x + 69} ${y - 9}h16v13h-16Z" fill="${darker(gold, 0.35)}"/>
      <g fill="#2b3046">
        <circle cx="${x + 13}" cy="${y}" r="12"/>
        <circle cx="${x + 54}" cy="${y + 4}" r="8"/>
      </g>
      <g fill="#f4e9cf">
        <circle cx="${x + 13}" cy="${y}" r="5"/>
        <circle cx="${x + 54}" cy="${y + 4}" r="3.4"/>
      </g>
    `
    return svg`${mountains(sheet, mood, top)}<rect y="${top}" width="${w}" height="${h - top}" fill="${mix(gold, mood.near, 0.2)}"/>${strips}${times(w / 34, () => tree(w * dice.between(0, 1), top + 3, dice.between(16, 30), mix(mood.far, mood.near, 0.6)))}${machine}`
  },
}

/** An hour to draw; people at work are seen by day. */
export const pickMood = ({ dice }: Sheet, byDay: boolean) =>
  dice.pick(MOODS.filter(({ isDark }) => !(byDay && isDark)))

export function landscape(sheet: Sheet, named: string) {
  const scene = choose(sheet.dice, SCENES, named)
  const mood = pickMood(sheet, scene === SCENES.tea || scene === SCENES.fields)
  return sky(sheet, mood) + scene(sheet, mood)
}
