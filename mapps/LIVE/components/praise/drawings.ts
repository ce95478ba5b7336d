/** Colours and the paths that they fill, within 48 x 48. */
type Drawing = [color: string, path: string][]

const circle = (x: number, y: number, radius: number) =>
  `M${x - radius} ${y}a${radius} ${radius} 0 1 0 ${2 * radius} 0a${radius} ${radius} 0 1 0 ${-2 * radius} 0Z`

const HEART =
  'M24 41C11.5 32.5 6 26 6 18.6A9.3 9.3 0 0 1 24 14.5a9.3 9.3 0 0 1 18 4.1C42 26 36.5 32.5 24 41Z'
const PETALS = [
  [24, 14],
  [33.5, 20.9],
  [29.9, 32.1],
  [18.1, 32.1],
  [14.5, 20.9],
]
  .map(([x, y]) => circle(x!, y!, 8.5))
  .join('')
const SHINE = circle(15.5, 17.5, 3)

/** What floats up over the picture for each like. */
export const ORDINARY: Drawing[] = [
  [
    ['#ff4d6d', HEART],
    ['#ff9fb0', SHINE],
  ],
  [
    ['#8f7bff', PETALS],
    ['#ffe27a', circle(24, 24, 6)],
  ],
  [
    [
      '#ffc02e',
      'M24 6l5.5 11.3 12.5 1.8-9 8.8 2.1 12.4L24 34.4l-11.1 5.9L15 27.9l-9-8.8 12.5-1.8Z',
    ],
    ['#ffe39a', circle(20.5, 21.5, 2.5)],
  ],
  [
    [
      '#ffb648',
      'M17 21.5 23.5 8c3.3 0 5 2.5 4.4 5.5L26.7 20H37a4.4 4.4 0 0 1 4.3 5.3L38.7 37.2A4.8 4.8 0 0 1 34 41H17Z',
    ],
    ['#3f8cff', 'M7 21.5h8V41H7Z'],
  ],
]

/** The same for the festive look. */
export const FESTIVE: Drawing[] = [
  [
    ['#e8202d', HEART],
    ['#ffd76a', SHINE],
  ],
  [
    ['#f0434b', PETALS],
    ['#ffd76a', circle(24, 24, 6)],
  ],
  [
    ['#ffcf5c', 'M18 6h12v32H18ZM22.5 38h3v6h-3Z'],
    ['#e8202d', 'M7 22a17 12.5 0 1 0 34 0a17 12.5 0 1 0-34 0Z'],
    ['#f8686b', 'M17 22a7 12.5 0 1 0 14 0a7 12.5 0 1 0-14 0Z'],
  ],
  [
    ['#e8202d', 'M14 5h20a3 3 0 0 1 3 3v32a3 3 0 0 1-3 3H14a3 3 0 0 1-3-3V8a3 3 0 0 1 3-3Z'],
    ['#f8686b', 'M11 15c8 7 18 7 26 0V8a3 3 0 0 0-3-3H14a3 3 0 0 0-3 3Z'],
    ['#ffd76a', circle(24, 20.5, 5)],
  ],
]

/** Length of a picture's sides, sharp on every phone at the size at which it floats. */
const SIDE = 96

/** Paints it once, with a light edge that stands out from any film. */
export function paint(drawing: Drawing) {
  const picture = document.createElement('canvas')
  picture.width = picture.height = SIDE
  const context = picture.getContext('2d')!
  context.scale(SIDE / 48, SIDE / 48)
  context.lineJoin = 'round'
  context.lineWidth = 5
  context.strokeStyle = '#fff'
  const shapes = drawing.map(([color, path]) => ({ color, path: new Path2D(path) }))
  for (const { path } of shapes) context.stroke(path)
  for (const { color, path } of shapes) {
    context.fillStyle = color
    context.fill(path)
  }
  return picture
}
