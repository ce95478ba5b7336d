import type { Page } from 'playwright-core'
import { SCREEN } from '../mock/phone/screen.ts'
import { differences, SQUARE, type Look, type Pixels } from './differences.ts'

const asUrl = (picture: Buffer) => `data:image/png;base64,${picture.toString('base64')}`

/** What a picture shows when it's so many times smaller, and blurred as much. */
async function pixelsOf(page: Page, picture: Buffer, smaller: number): Promise<Pixels> {
  const { data, ...size } = await page.evaluate(
    async ({ src, smaller }) => {
      const image = Object.assign(new Image(), { src })
      await image.decode()
      const [width, height] = [image.width / smaller, image.height / smaller].map(Math.floor)
      const pen = new OffscreenCanvas(width!, height!).getContext('2d')!
      pen.filter = `blur(${smaller - 1}px)`
      pen.drawImage(image, 0, 0, width!, height!)
      let data = ''
      for (const byte of pen.getImageData(0, 0, width!, height!).data) {
        data += String.fromCharCode(byte)
      }
      return { width: width!, height: height!, data: btoa(data) }
    },
    { src: asUrl(picture), smaller },
  )
  return { ...size, data: Buffer.from(data, 'base64') }
}

/** A part of a picture that somebody should look at. */
interface Mark {
  left: number
  top: number
  side: number
}

export interface Eye extends Look {
  /** How many times smaller pictures are before they are compared. */
  smaller: number
  /** How many squares may differ without a word. */
  unseen: number
}

/** Where two pictures of a screen differ so much that somebody could notice. */
export async function compare(page: Page, one: Buffer, other: Buffer, eye: Eye): Promise<Mark[]> {
  const { smaller } = eye
  const found = differences(
    await pixelsOf(page, one, smaller),
    await pixelsOf(page, other, smaller),
    eye,
  )
  return found.map(([x, y]) => ({ left: x * smaller, top: y * smaller, side: SQUARE * smaller }))
}

export interface Picture {
  name: string
  picture: Buffer
  marks?: Mark[]
}

const frameAround = ({ left, top, side }: Mark) =>
  `<i style="left: ${left}px; top: ${top}px; width: ${side}px; height: ${side}px"></i>`

const figure = ({ name, picture, marks = [] }: Picture) =>
  `<figure>${name}<div><img src="${asUrl(picture)}">${marks.map(frameAround).join('')}</div></figure>`

/** Puts pictures beside each other, each under its name. */
export async function compose(page: Page, pictures: Picture[], file: string) {
  const { width, height } = SCREEN
  const columns = Math.min(9, pictures.length)
  await page.setViewportSize({ width: columns * (width + 20) + 20, height })
  await page.setContent(`
    <style>
      body { display: flex; flex-wrap: wrap; gap: 20px; margin: 20px; background: #ccc }
      figure { width: ${width}px; margin: 0; font: 14px sans-serif; overflow-wrap: anywhere }
      div { position: relative; margin-top: 6px; overflow: hidden }
      img { display: block; width: ${width}px; height: ${height}px }
      i { position: absolute; outline: 1px solid #f0f }
    </style>
    ${pictures.map(figure).join('')}`)
  await page.screenshot({ path: file, fullPage: true })
}
