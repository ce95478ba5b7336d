import type { Page } from 'playwright-core'
import { SCREEN_SIZE } from '../mock/phone/screenSize.ts'
import { findDifferences, SQUARE_SIZE, type Pixels, type Tolerance } from './imageDifferences.ts'

const toDataUrl = (image: Buffer) => `data:image/png;base64,${image.toString('base64')}`

/** Decodes a PNG in the browser. Scales it down by the factor `scaleDown` and blurs it accordingly. */
async function readPixels(page: Page, image: Buffer, scaleDown: number): Promise<Pixels> {
  const { data, ...size } = await page.evaluate(
    async ({ src, scaleDown }) => {
      const image = Object.assign(new Image(), { src })
      await image.decode()
      const [width, height] = [image.width / scaleDown, image.height / scaleDown].map(Math.floor)
      const context = new OffscreenCanvas(width!, height!).getContext('2d')!
      context.filter = `blur(${scaleDown - 1}px)`
      context.drawImage(image, 0, 0, width!, height!)
      let data = ''
      for (const byte of context.getImageData(0, 0, width!, height!).data) {
        data += String.fromCharCode(byte)
      }
      return { width: width!, height: height!, data: btoa(data) }
    },
    { src: toDataUrl(image), scaleDown },
  )
  return { ...size, data: Buffer.from(data, 'base64') }
}

/** Square in which a screenshot differs from the earlier one of the same page. */
interface DifferentSquare {
  left: number
  top: number
  side: number
}

export interface CompareOptions extends Tolerance {
  /** Factor by which screenshots are scaled down before they are compared. */
  scaleDown: number
  /** Number of different squares up to which a page counts as unchanged. */
  ignoredSquares: number
}

/** Returns the squares in which two screenshots differ. */
export async function compareScreenshots(
  page: Page,
  before: Buffer,
  now: Buffer,
  options: CompareOptions,
): Promise<DifferentSquare[]> {
  const { scaleDown } = options
  const differences = findDifferences(
    await readPixels(page, before, scaleDown),
    await readPixels(page, now, scaleDown),
    options,
  )
  return differences.map(([x, y]) => ({
    left: x * scaleDown,
    top: y * scaleDown,
    side: SQUARE_SIZE * scaleDown,
  }))
}

export interface Screenshot {
  name: string
  image: Buffer
  differentSquares?: DifferentSquare[]
}

const renderSquare = ({ left, top, side }: DifferentSquare) =>
  `<i style="left: ${left}px; top: ${top}px; width: ${side}px; height: ${side}px"></i>`

const renderScreenshot = ({ name, image, differentSquares = [] }: Screenshot) =>
  `<figure>${name}<div><img src="${toDataUrl(image)}">${differentSquares.map(renderSquare).join('')}</div></figure>`

/**
 * Writes one image with all screenshots side by side, each below its name, and outlines the squares that
 * differ from the earlier screenshot.
 */
export async function writeContactSheet(page: Page, screenshots: Screenshot[], file: string) {
  const { width, height } = SCREEN_SIZE
  const columns = Math.min(9, screenshots.length)
  await page.setViewportSize({ width: columns * (width + 20) + 20, height })
  await page.setContent(`
    <style>
      body { display: flex; flex-wrap: wrap; gap: 20px; margin: 20px; background: #ccc }
      figure { width: ${width}px; margin: 0; font: 14px sans-serif; overflow-wrap: anywhere }
      div { position: relative; margin-top: 6px; overflow: hidden }
      img { display: block; width: ${width}px; height: ${height}px }
      i { position: absolute; outline: 1px solid #f0f }
    </style>
    ${screenshots.map(renderScreenshot).join('')}`)
  await page.screenshot({ path: file, fullPage: true })
}
