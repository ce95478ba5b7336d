/*
 * Lays out a newspaper page and a paper's logo as SVG text. The height of the page is shared out
 * from the top: the number of lines in the leading title decides where the picture ends, and the
 * articles below divide what is left. The date and the titles also serve as seeds for the picture
 * and the small print.
 */
import { draw } from './draw.ts'
import { createDice, svg, times } from './pen.ts'

interface Page {
  /** The paper's name, which stands over its first page. */
  paper: string
  date: string
  number: number
  name: string
  /**
   * The first is the leading article. Up to four more are shown, and further ones are ignored.
   */
  titles: string[]
  colour: string
  /** What the picture of the leading article shows. */
  cover: string
}

const WIDTH = 600
const HEIGHT = 855
const MARGIN = 30

/** A text in lines of so many signs; letters and figures are half as wide and stay together. */
function lines(text: string, perLine: number, most: number) {
  // Starts with one row, so an empty text still returns a single empty row and takes up the height
  // of a line.
  const rows = ['']
  let wide = 0
  // A piece is a run of letters and figures or a single sign with the punctuation after it, so a
  // comma isn't parted from its sign. `GDP增长5.2%` measures 1.5 + 1 + 1 + 2 = 5.5.
  for (const piece of text.match(/[\w.%]+|.[，。、：；？！”》]*/gu) ?? []) {
    const size = piece.length * (/\w/.test(piece) ? 0.5 : 1)
    // `push` returns the new number of rows. Multiplied by 0, it resets the width in the same
    // step.
    if (wide + size > perLine) wide = rows.push('') * 0
    rows[rows.length - 1] += piece
    wide += size
  }
  return rows.slice(0, most)
}

/** Print too small to read. */
const column = (x: number, y: number, wide: number, rows: number, seed: string) => {
  // The seed keeps the short last row the same each time a page is drawn.
  const dice = createDice(seed)
  return times(
    rows,
    (at) => svg`M${x} ${y + at * 8}h${wide * (at + 1 < rows ? 1 : dice.between(0.3, 0.8))}`,
  )
}

/**
 * A bare `&` would make the SVG invalid XML.
 */
const headline = (text: string, x: number, y: number, size: number) =>
  svg`<text x="${x}" y="${y}" font-size="${size}" font-weight="700">${text.replaceAll('&', '&amp;')}</text>`

/** A printed page: its head, the leading article with a picture, and the others in two columns. */
export function paperPage({ paper, date, number, name, titles, colour, cover }: Page) {
  const isFirst = number === 1
  const top = isFirst ? 170 : 90
  const wide = WIDTH - 2 * MARGIN
  const [lead = '', ...others] = titles
  const leadLines = lines(lead, 17, 2)
  const [kind, subject] = cover.split('/') as [string, string]
  const scene = draw(kind, `${subject}-${date}`, 540, 240)!
  // With two title lines on the first page this is 170 + 76 + 270 = 516, and the picture takes up
  // 262 to 502.
  const below = top + leadLines.length * 38 + 270
  const half = wide / 2 - 12
  const step = (HEIGHT - below - 50) / 2
  // Fills the columns row by row. They are 258 wide and start at 30 and 312, so the right one ends
  // exactly at the margin.
  const rest = others.slice(0, 4).map((title, at) => {
    const x = MARGIN + (at % 2) * (half + 24)
    const y = below + 60 + Math.floor(at / 2) * step
    const rows = lines(title, 13, 2)
    return svg`
      ${rows.map((text, nth) => headline(text, x, y + nth * 26, 19))}
      <path d="${column(x, y + rows.length * 26 - 6, half, (step - 90) / 8, title)}" stroke="#9a9a9a" stroke-width="2"/>
    `
  })
  return svg`
    <svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" viewBox="0 0 ${WIDTH} ${HEIGHT}" font-family="serif" fill="#222">
      <rect width="${WIDTH}" height="${HEIGHT}" fill="#fbf9f3"/>
      ${
        isFirst
          ? svg`<text x="${MARGIN}" y="92" font-size="68" font-weight="700" fill="${colour}" letter-spacing="10">${paper}</text>`
          : svg`<text x="${MARGIN}" y="48" font-size="26" font-weight="700" fill="${colour}">${name}</text>`
      }
      <text x="${WIDTH - MARGIN}" y="${isFirst ? 124 : 46}" font-size="14" text-anchor="end">${date}　第 ${number} 版　${name}</text>
      <path d="M${MARGIN} ${isFirst ? 134 : 58}h${wide}" stroke="${colour}" stroke-width="3"/>
      ${leadLines.map((text, at) => headline(text, MARGIN, top + 8 + at * 38, 31))}
      <svg x="${MARGIN}" y="${below - 254}" width="${wide}" height="240">${scene}</svg>
      <path d="${column(MARGIN, below + 4, wide, 3, date)}" stroke="#9a9a9a" stroke-width="2"/>
      ${rest}
    </svg>
  `.trim()
}

/** The name of a paper, as it stands beside others. */
export const paperLogo = (paper: string, colour: string) =>
  svg`
    <svg xmlns="http://www.w3.org/2000/svg" width="340" height="160" viewBox="0 0 340 160" font-family="serif">
      <rect width="340" height="160" rx="10" fill="${colour}"/>
      <path d="M0 112Q90 74 180 106T340 84V150q0 10 -10 10H10Q0 160 0 150Z" fill="#fff" opacity=".14"/>
      <text x="170" y="96" font-size="50" font-weight="700" fill="#fff" text-anchor="middle" letter-spacing="6">${paper}</text>
    </svg>
  `.trim()
