/*
 * Builds the SVG markup of a head-and-shoulders portrait by choosing parts from the tables below
 * and stacking them from back to front. The subject selects an entry of `PEOPLE`, which limits the
 * hair, lip colour and chance of glasses, while the background, clothes, skin and collar come from
 * lists shared by the three kinds of person. The face is drawn around its own origin, and one
 * transform places it on the canvas. The result is a fragment without an `svg` root, so the caller
 * has to supply one.
 */
import { darken, lighten, svg, type Canvas } from './svg.ts'
import { pickByName } from '../random.ts'

/**
 * Kept pale, because the same colour also serves, 35% closer to white, as the disc behind the
 * head.
 */
const BACKGROUNDS = [
  '#f8d9a8',
  '#bfe0d6',
  '#f6c3b4',
  '#c4d8f0',
  '#dccff0',
  '#f7cfd9',
  '#cfe0a9',
  '#b7d9e6',
]
const CLOTHES_COLORS = [
  '#3c6fa8',
  '#d9604a',
  '#2f8a74',
  '#e39a2d',
  '#59607a',
  '#a5568c',
  '#f4efe4',
  '#6b8f3c',
]
const SKIN_COLORS = ['#f8d3b4', '#f3c7a3', '#fbdcc4', '#e8b48c']
const HAIR_COLORS = ['#2b2a35', '#3b2c2a', '#54382c', '#22242f']
const GREY_HAIR_COLORS = ['#c9ccd4', '#aeb2bd', '#e4e3e0']

/** Path data of the hair behind the head and in front of it. */
type HairStyle = [back: string, front: string]

/**
 * Hair paths use the coordinates of the face, whose middle is 0,0 and whose chin is at y = 56.
 * This one reaches down to about y = 100, past the chin, so it has to be painted before the neck
 * and the clothes.
 */
const LONG = 'M-68 -10Q-76 -96 0 -98Q76 -96 68 -10L76 92Q40 104 0 92Q-40 104 -76 92Z'
const BOB = 'M-68 -10Q-76 -96 0 -98Q76 -96 68 -10L70 34Q50 50 0 40Q-50 50 -70 34Z'
/**
 * Front hair is painted over the forehead, so its lower edge decides how much skin stays visible.
 */
const FRINGE =
  'M-60 -6Q-66 -92 0 -92Q66 -92 60 -6Q54 -34 44 -42Q10 -30 -16 -56Q-30 -38 -46 -34Q-56 -26 -60 -6Z'
const PARTED = 'M-60 -4Q-66 -92 0 -92Q66 -92 60 -4Q56 -42 10 -68Q-48 -50 -60 -4Z'

interface PersonType {
  hairStyles: HairStyle[]
  hairColors: string[]
  lipColor: string
  /** Probability of glasses, from 0 to 1. */
  glassesProbability: number
}

/**
 * An empty back path stands for hair that does not show behind the head. It still yields a `path`
 * element, but SVG draws nothing for empty path data.
 */
const PEOPLE: Record<string, PersonType> = {
  woman: {
    hairColors: HAIR_COLORS,
    lipColor: '#d2604f',
    glassesProbability: 0.25,
    hairStyles: [
      [LONG, FRINGE],
      [LONG, PARTED],
      [BOB, FRINGE],
      [BOB, PARTED],
      ['M-24 -104a24 24 0 1 1 48 0a24 24 0 1 1 -48 0Z', PARTED],
      ['M40 -70Q96 -74 92 4Q90 40 74 56Q80 -10 44 -30Z', FRINGE],
    ],
  },
  man: {
    hairColors: HAIR_COLORS,
    lipColor: '#b8674f',
    glassesProbability: 0.25,
    hairStyles: [
      ['', 'M-59 -12Q-72 -92 -6 -96Q66 -100 59 -12Q54 -38 42 -52Q0 -42 -38 -54Q-54 -38 -59 -12Z'],
      [
        '',
        'M-59 -12Q-66 -80 -34 -88Q10 -112 48 -84Q66 -62 59 -12Q54 -40 40 -58Q-6 -50 -34 -66Q-54 -46 -59 -12Z',
      ],
      ['', 'M-58 -14Q-62 -86 0 -88Q62 -86 58 -14Q53 -46 44 -58Q0 -70 -44 -58Q-53 -46 -58 -14Z'],
    ],
  },
  elder: {
    hairColors: GREY_HAIR_COLORS,
    lipColor: '#b8674f',
    glassesProbability: 0.6,
    hairStyles: [
      ['', 'M-60 2Q-68 -52 -44 -66Q-48 -30 -54 2ZM60 2Q68 -52 44 -66Q48 -30 54 2Z'],
      ['M-62 -10Q-78 -94 0 -98Q78 -94 62 -10Q70 12 56 22H-56Q-70 12 -62 -10Z', PARTED],
      ['', 'M-58 -14Q-62 -86 0 -88Q62 -86 58 -14Q53 -46 44 -58Q0 -70 -44 -58Q-53 -46 -58 -14Z'],
    ],
  },
}

/** Draws a face and shoulders. Subjects are `woman`, `man` and `elder`. */
export function drawPortrait({ w, h, random }: Canvas, subject: string) {
  // The picks share one random source, so their order decides which value goes to which feature.
  // Moving or inserting one can change existing portraits.
  const person = pickByName(random, PEOPLE, subject)
  const [back, front] = random.pick(person.hairStyles)
  const background = random.pick(BACKGROUNDS)
  const clothesColor = random.pick(CLOTHES_COLORS)
  const skinColor = random.pick(SKIN_COLORS)
  const hairColor = random.pick(person.hairColors)
  // The three collars are built before one is picked, so nothing in these templates should draw
  // from `random` itself.
  const collar = random.pick([
    svg`<path d="M-26 66Q0 100 26 66L34 74Q0 122 -34 74Z" fill="${lighten(clothesColor, 0.45)}"/>`,
    svg`
      <path d="M-30 64L0 128L30 64L16 60L0 84L-16 60Z" fill="#fffdf8"/>
      <path d="M-34 66L-44 96L-2 160ZM34 66L44 96L2 160Z" fill="${darken(clothesColor, 0.2)}"/>
    `,
    svg`<path d="M-30 58h60v18q-30 16 -60 0Z" fill="${darken(clothesColor, 0.16)}"/>`,
  ])
  const glasses = random.chance(person.glassesProbability)
    ? svg`
      <g fill="#ffffff55" stroke="#3a3d4d" stroke-width="3.4">
        <circle cx="-22" cy="-6" r="14"/>
        <circle cx="22" cy="-6" r="14"/>
        <path d="M-8 -8q8 -5 16 0"/>
      </g>
    `
    : ''
  // Later shapes cover earlier ones: back hair, shoulders, neck, collar, face, front hair,
  // features, glasses. On a 300 by 300 canvas the origin lands at 150,164, and the scale of 1.08
  // puts the chin at about y = 224. The shoulders run down to a local y of `h`, far below the
  // lower edge, so no gap opens beneath them.
  return svg`
    <rect width="${w}" height="${h}" fill="${background}"/>
    <circle cx="${w / 2}" cy="${h / 2}" r="128" fill="${lighten(background, 0.35)}"/>
    <g transform="translate(${w / 2} ${h / 2 + 14}) scale(1.08)">
      <path d="${back}" fill="${darken(hairColor, 0.15)}"/>
      <path d="M-118 ${h}V134Q-112 82 -32 68H32Q112 82 118 134V${h}Z" fill="${clothesColor}"/>
      <path d="M-24 30h48v40q-24 26 -48 0Z" fill="${darken(skinColor, 0.12)}"/>
      ${collar}
      <g fill="${skinColor}">
        <circle cx="-56" cy="0" r="11"/>
        <circle cx="56" cy="0" r="11"/>
        <path d="M-56 -24Q-56 -76 0 -76T56 -24Q58 52 0 56Q-58 52 -56 -24Z"/>
      </g>
      <path d="${front}" fill="${hairColor}"/>
      <g fill="#e98f7c" opacity=".35">
        <circle cx="-33" cy="14" r="9"/>
        <circle cx="33" cy="14" r="9"/>
      </g>
      <g fill="#2a2733">
        <ellipse cx="-22" cy="-5" rx="4.6" ry="5.6"/>
        <ellipse cx="22" cy="-5" rx="4.6" ry="5.6"/>
      </g>
      <g fill="none" stroke-linecap="round">
        <path d="M-31 -20q9 -6 18 -1M31 -20q-9 -6 -18 -1" stroke="${darken(hairColor, 0.2)}" stroke-width="3.6"/>
        <path d="M0 2q5 8 -1 10" stroke="${darken(skinColor, 0.25)}" stroke-width="3"/>
        <path d="M-13 26q13 12 26 0" stroke="${person.lipColor}" stroke-width="4"/>
      </g>
      ${glasses}
    </g>
  `
}
