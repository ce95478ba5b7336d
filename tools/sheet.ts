import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, resolve } from 'node:path'
import { mock } from 'node:test'
import { parseArgs } from 'node:util'
import type { Browser, Page, Request } from 'playwright-core'
import { serve } from '../stand-in/serve.ts'
import { findBarriers } from './barriers.ts'
import { newPage, PHONE, prepare, screensOf, sideBySide, type Screen } from './screens.ts'

/** Every sheet is taken at this moment, so that two of them can be compared. */
const NOW = new Date(2026, 2, 12, 10)
/** Milliseconds after which a screen that goes on changing is taken as it is. */
const LONGEST = 30_000
/** How many in a hundred pixels may differ unseen. */
const NOTICEABLE = 0.05

/**
 * In the pages the clock all but stands (Vue tells events apart by their times), and so does what
 * goes on by itself: slides, films and sound.
 */
const holdStill = `{
  const { Date, setTimeout } = window
  let time = ${NOW.getTime()}
  const now = () => time++
  window.Date = class extends Date {
    constructor(...parts) {
      super(...(parts.length ? parts : [now()]))
    }
  }
  window.Date.now = now
  window.setTimeout = (run, delay = 0, ...more) => delay < 3000 ? setTimeout(run, delay, ...more) : 0
  HTMLMediaElement.prototype.play = () => Promise.reject(new DOMException('', 'NotAllowedError'))
}`

/** Tells whether the page waits for something from the servers. */
function watchRequests(page: Page) {
  const pending = new Set<Request>()
  page.on('request', (request) => pending.add(request))
  page.on('requestfinished', (request) => pending.delete(request))
  page.on('requestfailed', (request) => pending.delete(request))
  return () => pending.size > 0
}

/** The screen when nothing changes there any more. */
async function take(browser: Browser, screen: Screen, port: number) {
  const { context, page, address } = await newPage(browser, screen, port)
  await context.addInitScript({ content: holdStill })
  const isWaiting = watchRequests(page)
  await page.goto(address)
  let picture: Buffer = Buffer.alloc(0)
  let still = 0
  const end = performance.now() + LONGEST
  do {
    await page.waitForTimeout(250)
    const next = await page.screenshot({ animations: 'disabled' })
    still = !isWaiting() && next.equals(picture) ? still + 1 : 0
    picture = next
  } while (still < 3 && performance.now() < end)
  const barriers = await findBarriers(page, screen.app)
  await context.close()
  return { picture, barriers }
}

const asUrl = (picture: Buffer) => `data:image/png;base64,${picture.toString('base64')}`

/** How many in a hundred pixels of two pictures differ so much that somebody could notice. */
const difference = (page: Page, pictures: string[]) =>
  page.evaluate(async (pictures) => {
    const [one, other] = await Promise.all(
      pictures.map(async (source) => {
        const image = Object.assign(new Image(), { src: source })
        await image.decode()
        const canvas = new OffscreenCanvas(image.width, image.height)
        const context = canvas.getContext('2d')!
        context.drawImage(image, 0, 0)
        return context.getImageData(0, 0, image.width, image.height).data
      }),
    )
    let count = 0
    for (let at = 0; at < one!.length; at += 4) {
      if ([0, 1, 2].some((part) => Math.abs(one![at + part]! - other![at + part]!) > 16)) {
        count++
      }
    }
    return (400 * count) / one!.length
  }, pictures)

/** What keeps somebody from using a screen, as the last sheet told. */
const BARRIERS = 'barriers.json'
function readBarriers(folder: string): string[] {
  const file = resolve(folder, BARRIERS)
  return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : []
}

type Picture = [name: string, picture: Buffer]

/** Puts pictures beside each other, each under its name. */
async function compose(page: Page, pictures: Picture[], file: string) {
  const { width, height } = PHONE
  const columns = Math.min(9, pictures.length)
  await page.setViewportSize({ width: columns * (width + 20) + 20, height })
  await page.setContent(`
    <style>
      body { display: flex; flex-wrap: wrap; gap: 20px; margin: 20px; background: #ccc }
      figure { width: ${width}px; margin: 0; font: 14px sans-serif; overflow-wrap: anywhere }
      img { display: block; width: ${width}px; height: ${height}px; margin-top: 6px }
    </style>
    ${pictures.map(([name, one]) => `<figure>${name}<img src="${asUrl(one)}"></figure>`).join('')}`)
  await page.screenshot({ path: file, fullPage: true })
}

const { positionals, values } = parseArgs({
  allowPositionals: true,
  options: { into: { type: 'string', default: '.cache/sheet' }, against: { type: 'string' } },
})
const { apps, browser } = await prepare(positionals)
mock.timers.enable({ apis: ['Date'], now: NOW })
const standIns = await serve()
const page = await browser.newPage()
const fileOf = (folder: string, name: string) => resolve(folder, `${name}.png`)

const shots = await sideBySide(screensOf(apps), 6, async (screen) => {
  const { name } = screen
  const earlier = values.against && fileOf(values.against, name)
  const before = earlier && existsSync(earlier) ? readFileSync(earlier) : undefined
  const { picture: now, barriers } = await take(browser, screen, standIns.port)
  const file = fileOf(values.into, name)
  mkdirSync(dirname(file), { recursive: true })
  writeFileSync(file, now)
  return { name, before, now, barriers }
})
const sheet = fileOf(values.into, 'sheet')
await compose(
  page,
  shots.map(({ name, now }) => [name, now]),
  sheet,
)
console.log(`\n${shots.length} screens: ${sheet}`)

const known = new Set(values.against ? readBarriers(values.against) : [])
const barriers = shots.flatMap(({ name, barriers }) => barriers.map((one) => `${name}: ${one}`))
writeFileSync(resolve(values.into, BARRIERS), JSON.stringify(barriers, null, 2))
for (const one of barriers) if (!known.has(one)) console.log(`Not everybody can use ${one}`)

if (values.against) {
  const pairs: Picture[] = []
  for (const { name, before, now } of shots) {
    const share = before ? await difference(page, [asUrl(before), asUrl(now)]) : 100
    if (share < NOTICEABLE) continue
    console.log(before ? `${share.toFixed(1).padStart(5)} %  ${name}` : `    new  ${name}`)
    if (before) pairs.push([`${name}, before`, before], [`${name}, now`, now])
  }
  const file = fileOf(values.into, 'different')
  if (pairs.length) await compose(page, pairs, file)
  console.log(pairs.length ? `Before and now: ${file}` : 'No screen differs from before.')
}
await browser.close()
await standIns.close()
