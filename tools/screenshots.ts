/*
 * Captures the screens of the requested mini-apps and writes their pictures, a contact sheet of
 * them and the accessibility issues into the folder `--into`. With `--against`, it also compares
 * each picture with the one of the same name from an earlier run and puts the changed pairs on a
 * second sheet. The steps run from top to bottom: the browser and the mocks must be up before the
 * first capture, and they are closed last.
 */
import './frozenClock.ts' // first, because the mocks read the clock while they are imported
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, resolve } from 'node:path'
import { parseArgs } from 'node:util'
import { serve } from '../mock/serve.ts'
import { captureScreen, openInChromium64, openInCurrentBrowser } from './capture.ts'
import { isChromium64Available, launchChromium64 } from './chromium64.ts'
import {
  compareScreenshots,
  writeContactSheet,
  type CompareOptions,
  type Screenshot,
} from './contactSheet.ts'
import { exitWithMessage } from './exitWithMessage.ts'
import { mapConcurrently, prepareBrowser, screensOf } from './screens.ts'

/**
 * For two screenshots from the same browser. Only small differences are ignored, such as another port or
 * minute in a text.
 */
const SAME_BROWSER: CompareOptions = {
  scaleDown: 1,
  maxColorDifference: 16,
  maxDifferentPixels: 8,
  maxShift: [0, 0],
  ignoredSquares: 10,
}
/** For Chromium 64, which renders letters and edges differently and may place each line a pixel lower. */
const OTHER_BROWSER: CompareOptions = {
  scaleDown: 2,
  maxColorDifference: 40,
  maxDifferentPixels: 14,
  maxShift: [2, 12],
  ignoredSquares: 0,
}

const ISSUES_FILE = 'accessibility.json'

/** Returns the accessibility issues that an earlier run wrote into its folder. */
function readIssues(folder: string): string[] {
  const file = resolve(folder, ISSUES_FILE)
  return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : []
}

const { positionals, values } = parseArgs({
  allowPositionals: true,
  options: {
    into: { type: 'string', default: '.cache/screenshots' },
    against: { type: 'string' },
    oldest: { type: 'boolean' },
  },
})
if (values.oldest && !isChromium64Available) {
  exitWithMessage('Chromium 64 is available only for Linux on x64.')
}
const { apps, browser } = await prepareBrowser(positionals)
const chromium64 = values.oldest ? await launchChromium64() : undefined
const openScreen = chromium64 ? openInChromium64(chromium64) : openInCurrentBrowser(browser)
const compareOptions = chromium64 ? OTHER_BROWSER : SAME_BROWSER
const mocks = await serve()
/**
 * Draws the contact sheets and compares the pictures. It belongs to the current browser even with
 * `--oldest`, where Chromium 64 only provides the captures.
 */
const page = await browser.newPage()
const pngFile = (folder: string, name: string) => resolve(folder, `${name}.png`)

/**
 * Six captures run at a time, but `results` keeps the order of `screensOf`, so the sheets and
 * lists below don't depend on which capture ends first.
 */
const results = await mapConcurrently(screensOf(apps), 6, async (screen) => {
  const { name } = screen
  const fileBefore = values.against && pngFile(values.against, name)
  // Read before the new picture is written, which would replace the old one if both options name
  // the same folder.
  const before = fileBefore && existsSync(fileBefore) ? readFileSync(fileBefore) : undefined
  const { image, issues } = await captureScreen(openScreen, screen, mocks.port)
  const file = pngFile(values.into, name)
  mkdirSync(dirname(file), { recursive: true })
  writeFileSync(file, image)
  return { name, before, image, issues }
})
const allScreensFile = pngFile(values.into, 'all')
await writeContactSheet(page, results, allScreensFile)
console.log(`\n${results.length} screens: ${allScreensFile}`)

/**
 * The screen's name is part of the text, so an issue known from one screen is still printed when
 * it turns up on another.
 */
const issues = results.flatMap(({ name, issues }) => issues.map((issue) => `${name}: ${issue}`))
writeFileSync(resolve(values.into, ISSUES_FILE), JSON.stringify(issues, null, 2))
const knownIssues = new Set(values.against ? readIssues(values.against) : [])
for (const issue of issues) {
  if (!knownIssues.has(issue)) console.log(`Accessibility issue: ${issue}`)
}

if (values.against) {
  const changedScreens: Screenshot[] = []
  for (const { name, before, image } of results) {
    if (!before) {
      console.log(`    new  ${name}`)
      continue
    }
    const differentSquares = await compareScreenshots(page, before, image, compareOptions)
    // With a limit of 10, a screen with 10 differing squares counts as unchanged and one with 11
    // is listed. For Chromium 64 the limit is 0, so a single square is enough.
    if (differentSquares.length <= compareOptions.ignoredSquares) continue
    console.log(`${String(differentSquares.length).padStart(5)} ×  ${name}`)
    changedScreens.push({ name: `${name}, before`, image: before, differentSquares })
    changedScreens.push({ name: `${name}, now`, image, differentSquares })
  }
  const file = pngFile(values.into, 'changes')
  if (changedScreens.length) await writeContactSheet(page, changedScreens, file)
  console.log(changedScreens.length ? `Before and now: ${file}` : 'No screen has changed.')
}
await browser.close()
await chromium64?.close()
await mocks.close()
