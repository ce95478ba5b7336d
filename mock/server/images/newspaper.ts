import { drawImage } from './drawImage.ts'
import { svg } from './svg.ts'
import { createRandom } from '../random.ts'
import { times } from '../times.ts'

interface NewspaperPage {
  /** Name of the newspaper, shown on the first page. */
  paper: string
  date: string
  /** Number of the page, from 1. */
  number: number
  /** Name of the page's section, such as `要闻`. */
  name: string
  /** Titles of the articles. The first one is the main article. */
  titles: string[]
  color: string
  /** Kind and subject of the main article's image, as in `city/hall`. */
  cover: string
}

const WIDTH = 600
const HEIGHT = 855
const MARGIN = 30

/**
 * Breaks a text into lines of at most `lineLength` Chinese characters, and returns the first `maxLines`.
 * Latin letters and digits are half as wide, and words are kept together.
 */
function wrapText(text: string, lineLength: number, maxLines: number) {
  const lines = ['']
  let length = 0
  for (const word of text.match(/[\w.%]+|.[，。、：；？！”》]*/gu) ?? []) {
    const wordLength = word.length * (/\w/.test(word) ? 0.5 : 1)
    if (length + wordLength > lineLength) {
      lines.push('')
      length = 0
    }
    lines[lines.length - 1] += word
    length += wordLength
  }
  return lines.slice(0, maxLines)
}

/** Returns path data for strokes that look like lines of small print. */
const createSmallPrint = (x: number, y: number, width: number, lineCount: number, seed: string) => {
  const random = createRandom(seed)
  return times(
    lineCount,
    (index) =>
      svg`M${x} ${y + index * 8}h${width * (index + 1 < lineCount ? 1 : random.between(0.3, 0.8))}`,
  )
}

const drawHeadline = (text: string, x: number, y: number, size: number) =>
  svg`<text x="${x}" y="${y}" font-size="${size}" font-weight="700">${text.replaceAll('&', '&amp;')}</text>`

/** Draws a newspaper page: the main article with an image, then up to four others in two columns. */
export function drawNewspaperPage({
  paper,
  date,
  number,
  name,
  titles,
  color,
  cover,
}: NewspaperPage) {
  const isFirst = number === 1
  const top = isFirst ? 170 : 90
  const width = WIDTH - 2 * MARGIN
  const [mainTitle = '', ...otherTitles] = titles
  const mainTitleLines = wrapText(mainTitle, 17, 2)
  const [kind, subject] = cover.split('/') as [string, string]
  const image = drawImage(kind, `${subject}-${date}`, 540, 240)!
  const columnsY = top + mainTitleLines.length * 38 + 270
  const columnWidth = width / 2 - 12
  const articleHeight = (HEIGHT - columnsY - 50) / 2
  const otherArticles = otherTitles.slice(0, 4).map((title, index) => {
    const x = MARGIN + (index % 2) * (columnWidth + 24)
    const y = columnsY + 60 + Math.floor(index / 2) * articleHeight
    const titleLines = wrapText(title, 13, 2)
    return svg`
      ${titleLines.map((line, lineIndex) => drawHeadline(line, x, y + lineIndex * 26, 19))}
      <path d="${createSmallPrint(x, y + titleLines.length * 26 - 6, columnWidth, (articleHeight - 90) / 8, title)}" stroke="#9a9a9a" stroke-width="2"/>
    `
  })
  return svg`
    <svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" viewBox="0 0 ${WIDTH} ${HEIGHT}" font-family="serif" fill="#222">
      <rect width="${WIDTH}" height="${HEIGHT}" fill="#fbf9f3"/>
      ${
        isFirst
          ? svg`<text x="${MARGIN}" y="92" font-size="68" font-weight="700" fill="${color}" letter-spacing="10">${paper}</text>`
          : svg`<text x="${MARGIN}" y="48" font-size="26" font-weight="700" fill="${color}">${name}</text>`
      }
      <text x="${WIDTH - MARGIN}" y="${isFirst ? 124 : 46}" font-size="14" text-anchor="end">${date}　第 ${number} 版　${name}</text>
      <path d="M${MARGIN} ${isFirst ? 134 : 58}h${width}" stroke="${color}" stroke-width="3"/>
      ${mainTitleLines.map((line, index) => drawHeadline(line, MARGIN, top + 8 + index * 38, 31))}
      <svg x="${MARGIN}" y="${columnsY - 254}" width="${width}" height="240">${image}</svg>
      <path d="${createSmallPrint(MARGIN, columnsY + 4, width, 3, date)}" stroke="#9a9a9a" stroke-width="2"/>
      ${otherArticles}
    </svg>
  `.trim()
}

/** Draws the logo of a newspaper with its name. */
export const drawNewspaperLogo = (paper: string, color: string) =>
  svg`
    <svg xmlns="http://www.w3.org/2000/svg" width="340" height="160" viewBox="0 0 340 160" font-family="serif">
      <rect width="340" height="160" rx="10" fill="${color}"/>
      <path d="M0 112Q90 74 180 106T340 84V150q0 10 -10 10H10Q0 160 0 150Z" fill="#fff" opacity=".14"/>
      <text x="170" y="96" font-size="50" font-weight="700" fill="#fff" text-anchor="middle" letter-spacing="6">${paper}</text>
    </svg>
  `.trim()
