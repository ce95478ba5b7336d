import { spawnSync } from 'node:child_process'
import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'
import { exitWithMessage } from './exitWithMessage.ts'

/** Program names on the PATH. The headless shells come first: tests take a third less time with them. */
const PROGRAM_NAMES = [
  'chromium-headless-shell',
  'chrome-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
]
const DEFAULT_PATHS = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
]

/**
 * Arguments for Chromium. `WebUIOmnibox…` turns off the suggestions of the address bar: Chromium renders them
 * for every page, even without a window, and that takes several times as long as the page itself. Playwright
 * also passes `--disable-features`, which this argument overrides. So the second line repeats the features
 * from Playwright's list that matter to the tests.
 */
export const BROWSER_ARGS = [
  '--disable-features=WebUIOmniboxPopup,WebUIOmniboxAimPopup,' +
    'HttpsUpgrades,MediaRouter,OptimizationHints,PaintHolding,ThirdPartyStoragePartitioning',
]

function isExecutable(file: string) {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false
  }
}

/**
 * Returns the path of the browser: the one that the environment variable `CHROMIUM` names, or else the first
 * one that is installed.
 */
export function findBrowser() {
  const pathsOnPath = (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => PROGRAM_NAMES.map((name) => join(folder, name)))
  return process.env.CHROMIUM || [...pathsOnPath, ...DEFAULT_PATHS].find(isExecutable)
}

/**
 * Like `findBrowser`, but first installs Chromium and a Chinese font if there is no browser. That works as
 * root on Debian; elsewhere the process exits with a message.
 */
export function ensureBrowser() {
  const installedBrowser = findBrowser()
  if (installedBrowser) return installedBrowser
  if (process.getuid?.() === 0 && spawnSync('apt-get', ['--version']).status === 0) {
    console.log('Installing Chromium …')
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }
    const runApt = (...args: string[]) =>
      spawnSync('apt-get', args, { env, stdio: ['ignore', 'ignore', 'inherit'] }).status === 0
    runApt('update')
    const install = (browser: string) =>
      runApt('install', '-y', '--no-install-recommends', browser, 'fonts-noto-cjk')
    if (!install('chromium-headless-shell')) install('chromium')
  }
  return (
    findBrowser() ??
    exitWithMessage(
      'No browser found. Install Chromium or Chrome, or name one in the setting CHROMIUM, and run again.',
    )
  )
}
