import { spawn } from 'node:child_process'
import { readdirSync, readFileSync } from 'node:fs'
import { startVitest } from 'vitest/node'
import { appNames, buildApps } from './apps.ts'
import { ensureBrowser } from './browser.ts'
import { fail } from './fail.ts'

async function step<T>(name: string, work: () => Promise<T> | T) {
  console.log(`\n── ${name}`)
  const started = Date.now()
  const result = await work()
  console.log(`   done in ${((Date.now() - started) / 1000).toFixed(1)} s`)
  return result
}

/** Runs a command of an installed package and ends everything when it finds a fault. */
const check = (command: string, ...args: string[]) =>
  new Promise<void>((passed) => {
    const child = spawn('npx', ['--no-install', command, ...args], {
      stdio: ['ignore', 'pipe', 'pipe'],
      shell: process.platform === 'win32',
    })
    let told = '' // at once it would stand among the tests' lines
    for (const output of [child.stdout, child.stderr]) {
      output.setEncoding('utf8').on('data', (text: string) => {
        told += text
      })
    }
    child.on('close', (code) => {
      if (code === 0) return passed()
      fail(`${told}\n${command} found the faults above. Mend them and run again.`)
    })
  })

/** Checks all that is written here, while the tests leave a processor free. */
const checkAll = () =>
  Promise.all([
    check('vue-tsc', '-p', 'tsconfig.json'),
    check('tsc', '-p', 'tsconfig.node.json'),
    check('eslint', '--max-warnings=0', '.'),
    check('prettier', '--check', '--log-level=warn', '.'),
  ])

/** The journeys of a mini-app, and others that open it; its address may have its name in small letters. */
const journeysOf = (app: string) =>
  readdirSync('e2e', { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.test.ts'))
    .map((file) => `e2e/${file}`)
    .filter((file) => {
      if (file.startsWith(`e2e/${app}/`)) return true
      const text = readFileSync(file, 'utf8')
      return text.includes(app) || text.includes(`${app.toLowerCase()}/index.html`)
    })

const testsOf = (apps: string[]) => apps.flatMap((app) => [`mapps/${app}/`, ...journeysOf(app)])

/**
 * Runs the tests in some files, or all there are, and says what came of them. Files of journeys that a
 * busy machine held up have another try: as a whole, because each leaves its traces in the played world.
 */
async function runTests(
  files: string[],
  isAgain = false,
): Promise<{ passed: number; failed: number }> {
  const vitest = await startVitest('test', files, { run: true, watch: false })
  const modules = vitest.state.getTestModules()
  const states = modules.flatMap((file) =>
    [...file.children.allTests()].map((test) => test.result().state),
  )
  const count = (state: string) => states.filter((one) => one === state).length
  const broken = modules.filter((file) => file.errors().length).length
  const stray = vitest.state.getUnhandledErrors().length
  const unlucky = modules.filter((file) => !file.ok()).map((file) => file.moduleId)
  await vitest.close()
  const passed = count('passed')
  const failed = count('failed') + broken + stray
  if (isAgain || !unlucky.length || !unlucky.every((file) => file.endsWith('.test.ts'))) {
    return { passed, failed }
  }
  console.log(`\nAnother try for: ${unlucky.join(' ')}`)
  const again = await runTests(unlucky, true)
  return { passed: passed + count('failed') - again.failed, failed: again.failed + stray }
}

process.env.CHROMIUM = ensureBrowser()
process.env.DIST = '.cache/test' // leaves what somebody built to deploy alone
const apps = process.argv.slice(2)
const checks = apps.length ? undefined : checkAll()
await step('Build', () => buildApps(apps.length ? apps : [...appNames(), 'playground']))
delete process.env.NODE_ENV // the build leaves "production", which is not what tests run as
const { passed, failed } = await step('Unit tests, and journeys in a browser', () =>
  runTests(testsOf(apps)),
)
if (checks) await step('Types and style', () => checks)
console.log(`\n${passed} passed, ${failed} failed`)
process.exit(failed || !passed ? 1 : 0) // a run that found no test proves nothing
