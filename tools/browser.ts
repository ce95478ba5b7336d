import { spawnSync } from 'node:child_process'
import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fail } from './fail.ts'

/** The first ones are Chromium without what only windows need, and do the same in two thirds of the time. */
const NAMES = [
  'chromium-headless-shell',
  'chrome-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
]
const USUAL = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
]

/**
 * Chromium draws the lists below its address bar for every page, even without a window, and that
 * takes several times as long as the page itself. Playwright's own list, which this one replaces,
 * has the others.
 */
export const FRUGAL = [
  '--disable-features=WebUIOmniboxPopup,WebUIOmniboxAimPopup,' +
    'HttpsUpgrades,MediaRouter,OptimizationHints,PaintHolding,ThirdPartyStoragePartitioning',
]

function runs(file: string) {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false
  }
}

/** The browser that the journeys use: `CHROMIUM` names it, else the first one found here. */
export function findBrowser() {
  const onPath = (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => NAMES.map((name) => join(folder, name)))
  return process.env.CHROMIUM || [...onPath, ...USUAL].find(runs)
}

/** Installs Chromium where the system's package manager may, with a font that has Chinese. */
export function ensureBrowser() {
  const found = findBrowser()
  if (found) return found
  if (process.getuid?.() === 0 && spawnSync('apt-get', ['--version']).status === 0) {
    console.log('Installing Chromium …')
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }
    const apt = (...args: string[]) =>
      spawnSync('apt-get', args, { env, stdio: ['ignore', 'ignore', 'inherit'] }).status === 0
    apt('update')
    const install = (browser: string) =>
      apt('install', '-y', '--no-install-recommends', browser, 'fonts-noto-cjk')
    if (!install('chromium-headless-shell')) install('chromium')
  }
  return (
    findBrowser() ??
    fail(
      'No browser found. Install Chromium or Chrome, or name one in the setting CHROMIUM, and run again.',
    )
  )
}
