import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, resolve } from 'node:path'
import { mock } from 'node:test'
import { parseArgs } from 'node:util'
import { serve } from '../mock/serve.ts'
import { inOldest, inToday, NOW, take } from './drawings.ts'
import { fail } from './fail.ts'
import { launchOldest, runsHere } from './oldestBrowser.ts'
import { compare, compose, type Eye, type Picture } from './pictures.ts'
import { prepare, screensOf, sideBySide } from './screens.ts'

/** Two pictures from the same browser are alike to the pixel, but for a port or a minute. */
const CLOSE: Eye = { smaller: 1, shade: 16, spare: 8, reach: [0, 0], unseen: 6 }
/** The oldest one draws letters and edges otherwise, and each line of text may be a pixel lower. */
const FROM_AFAR: Eye = { smaller: 2, shade: 40, spare: 14, reach: [2, 12], unseen: 0 }

/** What keeps somebody from using a screen, as the last sheet told. */
const BARRIERS = 'barriers.json'
function readBarriers(folder: string): string[] {
  const file = resolve(folder, BARRIERS)
  return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : []
}

const { positionals, values } = parseArgs({
  allowPositionals: true,
  options: {
    into: { type: 'string', default: '.cache/sheet' },
    against: { type: 'string' },
    oldest: { type: 'boolean' },
  },
})
if (values.oldest && !runsHere) fail('Chromium 64 exists for Linux on x64 alone.')
const { apps, browser } = await prepare(positionals)
const oldest = values.oldest ? await launchOldest() : undefined
const open = oldest ? inOldest(oldest) : inToday(browser)
const eye = oldest ? FROM_AFAR : CLOSE
mock.timers.enable({ apis: ['Date'], now: NOW })
const standIns = await serve()
const page = await browser.newPage()
const fileOf = (folder: string, name: string) => resolve(folder, `${name}.png`)

const shots = await sideBySide(screensOf(apps), 6, async (screen) => {
  const { name } = screen
  const earlier = values.against && fileOf(values.against, name)
  const before = earlier && existsSync(earlier) ? readFileSync(earlier) : undefined
  const { picture: now, barriers } = await take(open, screen, standIns.port)
  const file = fileOf(values.into, name)
  mkdirSync(dirname(file), { recursive: true })
  writeFileSync(file, now)
  return { name, before, now, barriers }
})
const sheet = fileOf(values.into, 'sheet')
await compose(
  page,
  shots.map(({ name, now }) => ({ name, picture: now })),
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
    if (!before) {
      console.log(`    new  ${name}`)
      continue
    }
    const marks = await compare(page, before, now, eye)
    if (marks.length <= eye.unseen) continue
    console.log(`${String(marks.length).padStart(5)} ×  ${name}`)
    pairs.push({ name: `${name}, before`, picture: before, marks })
    pairs.push({ name: `${name}, now`, picture: now, marks })
  }
  const file = fileOf(values.into, 'different')
  if (pairs.length) await compose(page, pairs, file)
  console.log(pairs.length ? `Before and now: ${file}` : 'No screen differs from before.')
}
await browser.close()
await oldest?.close()
await standIns.close()
