import { greenery, skyline } from './city.ts'
import { pickMood, sky, type Mood } from './landscape.ts'
import { choose, darker, mix, svg, times, type Sheet } from './pen.ts'

type Scene = (sheet: Sheet, mood: Mood) => string

const ground = ({ w, h }: Sheet, top: number, colour: string) =>
  svg`<rect y="${top}" width="${w}" height="${h - top}" fill="${colour}"/>`

/** A grid of windows as one path. */
const panes = (x: number, y: number, columns: number, rows: number, step: number, size: number) =>
  times(columns * rows, (at) => {
    const [column, row] = [at % columns, Math.floor(at / columns)]
    return svg`M${x + column * step} ${y + row * (size + 10)}h${step * 0.62}v${size}h${-step * 0.62}Z`
  })

/** People seen from behind or afar: a head and shoulders each. */
const crowd = ({ dice }: Sheet, count: number, x: number, y: number, step: number, size: number) =>
  times(count, (at) => {
    const left = x + at * step + dice.between(-2, 2)
    const coat = dice.pick(['#d9604a', '#3c6fa8', '#e0a13c', '#2f8a74', '#8a6bb0', '#f0e8d8'])
    return svg`
      <path d="M${left - size} ${y}q0 ${-size * 1.5} ${size} ${-size * 1.5}t${size} ${size * 1.5}Z" fill="${coat}"/>
      <circle cx="${left}" cy="${y - size * 2}" r="${size * 0.62}" fill="${dice.pick(['#2b2a35', '#3b2c2a', '#54382c'])}"/>
    `
  })

const SCENES: Record<string, Scene> = {
  school(sheet, mood) {
    const { w, h, dice } = sheet
    const foot = h * 0.76
    const x = w / 2
    const wall = mix(dice.pick(['#f0b48a', '#f4d9a0', '#e9a79a']), mood.near, 0.08)
    const lanes = [0.3, 0.52, 0.74].map((at) => svg`M0 ${foot + (h - foot) * at}H${w}`)
    return svg`
      ${skyline(sheet, mood, foot)}
      ${greenery(sheet, mood, foot + 1, 40)}
      <path d="M${x - 136} ${foot}v-74h272v74Z" fill="${wall}"/>
      <path d="M${x - 34} ${foot}v-104l34 -20l34 20v104Z" fill="#fbf4e6"/>
      <path d="M${x - 140} ${foot - 74}h104v-7h-104ZM${x + 36} ${foot - 74}h104v-7h-104Z" fill="${darker(wall, 0.25)}"/>
      <path d="${panes(x - 126, foot - 62, 4, 2, 23, 18)}${panes(x + 44, foot - 62, 4, 2, 23, 18)}" fill="#6f93ad"/>
      <circle cx="${x}" cy="${foot - 92}" r="12" fill="#fff" stroke="${darker(wall, 0.3)}" stroke-width="3"/>
      <path d="M${x} ${foot - 99}v7h5" fill="none" stroke="#37404f" stroke-width="2"/>
      <path d="M${x - 14} ${foot}v-34q14 -12 28 0v34Z" fill="#7d5a48"/>
      <path d="M${x + 92} ${foot}v-128" stroke="#e8e8ea" stroke-width="2.4"/>
      <path d="M${x + 93} ${foot - 128}q8 -5 16 0t16 0v17q-8 5 -16 0t-16 0Z" fill="#d4392f"/>
      ${ground(sheet, foot, '#c9654a')}
      <path d="${lanes}" stroke="#fff" stroke-width="2" opacity=".7"/>
      ${crowd(sheet, w / 38 + 1, 14, h + 3, 38, 12)}
    `
  },

  clinic(sheet, mood) {
    const { w, h } = sheet
    const foot = h * 0.8
    const x = w / 2
    const y = h * 0.92
    const car = x - 128
    return svg`
      ${skyline(sheet, mood, foot)}
      ${greenery(sheet, mood, foot + 1, 38)}
      <path d="M${x - 92} ${foot}v-122h184v122Z" fill="#f6f5f1"/>
      <path d="M${x + 92} ${foot}v-86h54v86Z" fill="#e3e8ea"/>
      <path d="${panes(x - 80, foot - 78, 8, 2, 21, 17)}${panes(x + 100, foot - 74, 2, 2, 21, 17)}" fill="#7ba7bd"/>
      <path d="M${x - 24} ${foot}v-26h48v26Z" fill="#4f7f96"/>
      <path d="M${x - 34} ${foot - 30}h68v6h-68Z" fill="#2f9e88"/>
      <path d="M${x - 6} ${foot - 114}h12v9h9v12h-9v9h-12v-9h-9v-12h9Z" fill="#d9453c"/>
      ${ground(sheet, foot, mix('#b9bfc6', mood.near, 0.3))}
      <path d="M${car} ${y}v-44h66l22 20h8q5 0 5 6v18Z" fill="#fff"/>
      <path d="M${car} ${y - 15}h101v6h-101Z" fill="#d9453c"/>
      <path d="M${car + 66} ${y - 38}l15 14h-20v-14Z" fill="#7ba7bd"/>
      <path d="M${car + 26} ${y - 38}h7v6h6v7h-6v6h-7v-6h-6v-7h6Z" fill="#d9453c"/>
      <path d="M${car + 50} ${y - 44}v-6h11v6Z" fill="#3c7fd0"/>
      <g fill="#262b3d">
        <circle cx="${car + 22}" cy="${y}" r="9"/>
        <circle cx="${car + 80}" cy="${y}" r="9"/>
      </g>
    `
  },

  stadium(sheet, mood) {
    const { w, h, dice } = sheet
    const [stand, field] = [h * 0.4, h * 0.6]
    const seats = [0, 1, 2, 3].flatMap((row) =>
      crowd(sheet, w / 15 + 1, 4 + (row % 2) * 7, stand + 20 + row * 13, 15, 5),
    )
    const lamp = (x: number) => svg`
      <path d="M${x} ${stand}v-74" stroke="#8d97a8" stroke-width="4"/>
      <path d="M${x - 20} ${stand - 96}h40v24h-40Z" fill="#5c6678"/>
      <path d="M${x - 16} ${stand - 92}h7v7h-7ZM${x - 4} ${stand - 92}h7v7h-7ZM${x + 8} ${stand - 92}h7v7h-7ZM${x - 16} ${stand - 82}h7v7h-7ZM${x - 4} ${stand - 82}h7v7h-7ZM${x + 8} ${stand - 82}h7v7h-7Z" fill="#fff6cf"/>
    `
    const grass = times(7, (at) =>
      at % 2
        ? ''
        : svg`M${(w / 7) * at} ${field}h${w / 7}L${(w / 7) * (at + 1) + (at - 3) * 26 + 13} ${h}h${-w / 7 - 26}Z`,
    )
    const ball = w * dice.between(0.25, 0.75)
    return svg`
      ${skyline(sheet, mood, stand)}
      ${lamp(w * 0.14)}${lamp(w * 0.86)}
      ${ground(sheet, stand, '#6b7a93')}
      ${seats}
      <path d="M0 ${field - 8}h${w}v8H0Z" fill="#f2f0ea"/>
      ${ground(sheet, field, '#4fa35c')}
      <path d="${grass}" fill="#5fb56b"/>
      <path d="M${w / 2 - 150} ${field + 34}H${w / 2 + 150}M${w / 2 - 90} ${field}l-22 34M${w / 2 + 90} ${field}l22 34" stroke="#fff" stroke-width="2.4" fill="none" opacity=".85"/>
      <path d="M${w / 2 - 44} ${field + 6}v-42h88v42" fill="none" stroke="#fff" stroke-width="4"/>
      <path d="${times(8, (at) => svg`M${w / 2 - 33 + at * 11} ${field - 34}v38`)}M${w / 2 - 42} ${field - 22}h84M${w / 2 - 42} ${field - 9}h84" stroke="#fff" opacity=".45"/>
      <circle cx="${ball}" cy="${h * 0.87}" r="12" fill="#fff"/>
      <path d="M${ball} ${h * 0.87 - 6}l6 4l-2 7h-8l-2 -7Z" fill="#2b3040"/>
    `
  },

  stage(sheet) {
    const { w, h, dice } = sheet
    const floor = h * 0.66
    const cloth = dice.pick(['#b3312c', '#8c2f56', '#23608a'])
    const folds = (from: number, side: number) =>
      times(5, (at) => svg`M${from + side * at * 15} 0q${side * 9} ${floor / 2} 0 ${floor + 8}`)
    const lantern = (x: number, y: number) => svg`
      <path d="M${x} 0v${y - 17}M${x} ${y + 15}v16" stroke="#e8b04a" stroke-width="2"/>
      <ellipse cx="${x}" cy="${y}" rx="21" ry="16" fill="#e5483a"/>
      <path d="M${x - 8} ${y - 17}h16v4h-16ZM${x - 8} ${y + 13}h16v4h-16Z" fill="#e8b04a"/>
    `
    const player = (x: number, robe: string) => svg`
      <path d="M${x - 26} ${floor + 22}q6 -52 26 -58q20 6 26 58Z" fill="${robe}"/>
      <path d="M${x - 14} ${floor - 24}q-26 4 -38 -14l8 -5q14 12 32 8ZM${x + 14} ${floor - 24}q26 4 38 -14l-8 -5q-14 12 -32 8Z" fill="${darker(robe, 0.15)}"/>
      <circle cx="${x}" cy="${floor - 46}" r="12" fill="#f8d3b4"/>
      <path d="M${x - 14} ${floor - 48}q14 -26 28 0q-14 -9 -28 0Z" fill="#2b2a35"/>
      <circle cx="${x}" cy="${floor - 63}" r="5" fill="#e8b04a"/>
    `
    return svg`
      <rect width="${w}" height="${h}" fill="${darker(cloth, 0.55)}"/>
      <path d="M${w * 0.5 - 30} 0h60L${w * 0.5 + 150} ${floor + 20}h-300Z" fill="#ffe9b0" opacity=".2"/>
      ${lantern(w * 0.34, h * 0.17)}${lantern(w * 0.5, h * 0.12)}${lantern(w * 0.66, h * 0.17)}
      <path d="M0 ${floor}H${w}v${h * 0.16}H0Z" fill="#c58a52"/>
      <path d="M0 ${floor + h * 0.16}H${w}v10H0Z" fill="#8d5b33"/>
      ${player(w * 0.4, '#3c9a8a')}${player(w * 0.6, '#e0a13c')}
      <path d="M0 0h74q4 ${floor / 2} -22 ${floor + 14}H0ZM${w} 0h-74q-4 ${floor / 2} 22 ${floor + 14}H${w}Z" fill="${cloth}"/>
      <path d="${folds(8, 1)}${folds(w - 8, -1)}" fill="none" stroke="${darker(cloth, 0.35)}" stroke-width="3"/>
      ${crowd(sheet, w / 34 + 1, 12, h + 4, 34, 15)}
    `
  },

  factory(sheet, mood) {
    const { w, h, dice } = sheet
    const foot = h * 0.8
    const x = w / 2
    const wall = mix(dice.pick(['#d98b6a', '#8fa6bd', '#d9b878']), mood.near, 0.12)
    const roof = times(5, (at) => svg`M${x - 70 + at * 40} ${foot - 66}v-28l40 28Z`)
    const smoke = [0, 1, 2].map(
      (at) =>
        svg`<circle cx="${x - 104 + at * 17}" cy="${foot - 170 - at * 15}" r="${9 + at * 5}" fill="#fff" opacity="${0.6 - at * 0.14}"/>`,
    )
    const truck = x + 20
    return svg`
      ${skyline(sheet, mood, foot)}
      ${smoke}
      <path d="M${x - 118} ${foot}l5 -152h18l5 152ZM${x - 92} ${foot}l4 -118h15l4 118Z" fill="${darker(wall, 0.25)}"/>
      <path d="M${x - 114} ${foot - 134}h20v9h-20ZM${x - 88} ${foot - 102}h15v8h-15Z" fill="#f4efe4"/>
      <path d="M${x - 70} ${foot}v-66h200v66Z" fill="${wall}"/>
      <path d="${roof}" fill="${darker(wall, 0.14)}"/>
      <path d="${panes(x - 58, foot - 54, 7, 1, 27, 16)}" fill="#f8e3a4"/>
      ${greenery(sheet, mood, foot + 2, 28)}
      ${ground(sheet, foot, mix('#b5b3ad', mood.near, 0.3))}
      <path d="M${truck} ${h * 0.93}v-40h78v40Z" fill="#f6f3ea"/>
      <path d="M${truck + 81} ${h * 0.93}v-30h18l12 15v15Z" fill="#d9604a"/>
      <path d="M${truck + 88} ${h * 0.93 - 25}h9l8 11h-17Z" fill="#cfe6ee"/>
      <path d="M${truck} ${h * 0.93 - 22}h78v5h-78Z" fill="#3c8f7c"/>
      <g fill="#262b3d">
        <circle cx="${truck + 20}" cy="${h * 0.93}" r="8"/>
        <circle cx="${truck + 92}" cy="${h * 0.93}" r="8"/>
      </g>
    `
  },

  market(sheet, mood) {
    const { w, h, dice } = sheet
    const foot = h * 0.86
    const wide = 118
    const stalls = times(w / wide + 1, (at) => {
      const x = at * wide + 6
      const cloth = dice.pick(['#d9503f', '#2f9e78', '#f0a03a', '#2f7fc4'])
      const goods = dice.pick([
        ['#e5483a', '#c8372c'],
        ['#f3a13a', '#e98a1f'],
        ['#6fb04a', '#4f8f35'],
        ['#8a5aa8', '#6b4388'],
      ])
      const seller = x + wide / 2
      return svg`
        <path d="M${x + 4} ${foot}v-104h4v104ZM${x + wide - 14} ${foot}v-104h4v104Z" fill="#8d6a4a"/>
        <path d="M${seller - 20} ${foot - 34}q2 -30 16 -32t22 32Z" fill="#5f7f9c"/>
        <circle cx="${seller - 1}" cy="${foot - 74}" r="11" fill="#f3c7a3"/>
        <path d="M${seller - 13} ${foot - 75}q12 -24 24 0q-12 -8 -24 0Z" fill="#2b2a35"/>
        <path d="M${x - 4} ${foot - 100}l10 -24h${wide - 24}l10 24Z" fill="#fbf6ea"/>
        <path d="${times(4, (nth) => svg`M${x + 8 + nth * 27} ${foot - 124}h12l2 24h-15Z`)}" fill="${cloth}"/>
        <path d="M${x} ${foot}v-34h${wide - 10}v34Z" fill="#b98a5a"/>
        <path d="M${x} ${foot - 34}h${wide - 10}v6h-${wide - 10}Z" fill="#8d6a4a"/>
        ${times(9, (nth) => svg`<circle cx="${x + 10 + nth * 11}" cy="${foot - 38}" r="6.5" fill="${goods[nth % 2]!}"/>`)}
        ${times(8, (nth) => svg`<circle cx="${x + 16 + nth * 11}" cy="${foot - 47}" r="6" fill="${goods[(nth + 1) % 2]!}"/>`)}
      `
    })
    return svg`
      ${skyline(sheet, mood, foot - 30)}
      ${ground(sheet, foot - 30, mix('#d8c8a8', mood.near, 0.25))}
      ${stalls}
    `
  },
}

/** Where a town learns, works, heals, plays and buys. */
export function town(sheet: Sheet, named: string) {
  const mood = pickMood(sheet, true)
  return sky(sheet, mood) + choose(sheet.dice, SCENES, named)(sheet, mood)
}
