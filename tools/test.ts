import { spawn } from 'node:child_process'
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
      stdio: 'inherit',
      shell: process.platform === 'win32',
    })
    child.on('exit', (code) => {
      if (code === 0) return passed()
      fail(`${command} found the faults above. Mend them and run again.`)
    })
  })

/** Runs every test and says what came of them. */
async function runTests() {
  const vitest = await startVitest('test', [], { run: true, watch: false })
  const files = vitest.state.getTestModules()
  const states = files.flatMap((file) =>
    [...file.children.allTests()].map((test) => test.result().state),
  )
  const count = (state: string) => states.filter((one) => one === state).length
  const broken = files.filter((file) => file.errors().length).length
  const stray = vitest.state.getUnhandledErrors().length
  await vitest.close()
  return { passed: count('passed'), failed: count('failed') + broken + stray }
}

process.env.CHROMIUM = ensureBrowser()
process.env.DIST = '.cache/test' // leaves what somebody built to deploy alone
await step('Types and style', () =>
  Promise.all([
    check('vue-tsc', '-p', 'tsconfig.json'),
    check('tsc', '-p', 'tsconfig.node.json'),
    check('eslint', '--max-warnings=0', '.'),
    check('prettier', '--check', '--log-level=warn', '.'),
  ]),
)
await step('Build', () => buildApps([...appNames(), 'trial']))
delete process.env.NODE_ENV // the build leaves "production", which is not what tests run as
const { passed, failed } = await step('Unit tests, and journeys in a browser', runTests)
console.log(`\n${passed} passed, ${failed} failed`)
process.exit(failed ? 1 : 0)
