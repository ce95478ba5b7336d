import { spawn } from 'node:child_process'
import { startVitest } from 'vitest/node'
import { appNames, buildApps } from './apps.ts'
import { ensureBrowser } from './browser.ts'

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
      console.error(`\n${command} found the faults above. Mend them and run again.`)
      process.exit(1)
    })
  })

async function tests(project: string) {
  const vitest = await startVitest('test', [], { run: true, watch: false, project })
  const tests = vitest.state.getTestModules().flatMap((file) => [...file.children.allTests()])
  const failed =
    tests.filter((test) => test.result().state === 'failed').length +
    vitest.state.getTestModules().filter((file) => file.errors().length).length +
    vitest.state.getUnhandledErrors().length
  await vitest.close()
  return { passed: tests.filter((test) => test.result().state === 'passed').length, failed }
}

const browser = ensureBrowser()
await step('Types and style', () =>
  Promise.all([
    check('vue-tsc', '-p', 'tsconfig.json'),
    check('tsc', '-p', 'tsconfig.node.json'),
    check('eslint', '--max-warnings=0', '.'),
    check('prettier', '--check', '--log-level=warn', '.'),
  ]),
)
const unit = await step('Unit tests', () => tests('unit'))
process.env.DIST = '.cache/test' // leaves what somebody built to deploy alone
await step('Build', () => buildApps([...appNames(), 'trial']))
process.env.CHROMIUM = browser
const journeys = await step('Journeys in a browser', () => tests('journeys'))

const failed = unit.failed + journeys.failed
console.log(`\n${unit.passed + journeys.passed} passed, ${failed} failed`)
process.exit(failed ? 1 : 0)
