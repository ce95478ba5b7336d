import { spawn } from 'node:child_process'
import { readdirSync, readFileSync } from 'node:fs'
import { startVitest } from 'vitest/node'
import { getAppNames, buildApps } from './apps.ts'
import { ensureBrowser } from './browser.ts'
import { exitWithMessage } from './exitWithMessage.ts'

/** Runs a step of the tests and prints its title and duration. */
async function runStep<Result>(title: string, callback: () => Promise<Result> | Result) {
  console.log(`\n── ${title}`)
  const startTime = Date.now()
  const result = await callback()
  console.log(`   done in ${((Date.now() - startTime) / 1000).toFixed(1)} s`)
  return result
}

/** Runs a command of an installed package. If it fails, prints its output and ends the process. */
const runCheck = (command: string, ...args: string[]) =>
  new Promise<void>((resolve) => {
    const child = spawn('npx', ['--no-install', command, ...args], {
      stdio: ['ignore', 'pipe', 'pipe'],
      shell: process.platform === 'win32',
    })
    let output = '' // printed at the end, so that it doesn't mix with the output of the tests
    for (const stream of [child.stdout, child.stderr]) {
      stream.setEncoding('utf8').on('data', (text: string) => {
        output += text
      })
    }
    child.on('close', (code) => {
      if (code !== 0) exitWithMessage(`${output}\n${command} found the errors above.`)
      resolve()
    })
  })

/** Checks types, lint rules and formatting of all files. */
const checkAll = () =>
  Promise.all([
    runCheck('vue-tsc', '-p', 'tsconfig.json'),
    runCheck('tsc', '-p', 'tsconfig.node.json'),
    runCheck('eslint', '--max-warnings=0', '.'),
    runCheck('prettier', '--check', '--log-level=warn', '.'),
  ])

/** Returns the e2e tests in the folder of a mini-app, and all other e2e tests that mention the app. */
const e2eTestsOf = (app: string) =>
  readdirSync('e2e', { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.test.ts'))
    .map((file) => `e2e/${file}`)
    .filter((file) => {
      if (file.startsWith(`e2e/${app}/`)) return true
      const text = readFileSync(file, 'utf8')
      return text.includes(app) || text.includes(`${app.toLowerCase()}/index.html`)
    })

const testsOf = (apps: string[]) => apps.flatMap((app) => [`mapps/${app}/`, ...e2eTestsOf(app)])

/**
 * Runs test files, by default all, and returns the number of tests that passed and failed. If only e2e tests
 * failed, their files run once more, because tests can time out on a busy machine. The second run needs new
 * mocks, because the first one has changed their data, so it includes all tests of a file.
 */
async function runTests(
  files: string[],
  isRetry = false,
): Promise<{ passed: number; failed: number }> {
  const vitest = await startVitest('test', files, { run: true, watch: false })
  const modules = vitest.state.getTestModules()
  const states = modules.flatMap((module) =>
    [...module.children.allTests()].map((test) => test.result().state),
  )
  const countOf = (state: string) => states.filter((testState) => testState === state).length
  const brokenModules = modules.filter((module) => module.errors().length).length
  const unhandledErrors = vitest.state.getUnhandledErrors().length
  const failedModules = modules.filter((module) => !module.ok())
  await vitest.close()
  const passed = countOf('passed')
  const failed = countOf('failed') + brokenModules + unhandledErrors
  const canRetry =
    !isRetry &&
    failedModules.length > 0 &&
    failedModules.every((module) => module.project.name === 'e2e')
  if (!canRetry) return { passed, failed }

  const failedFiles = failedModules.map((module) => module.moduleId)
  console.log(`\nRunning again: ${failedFiles.join(' ')}`)
  const retry = await runTests(failedFiles, true)
  return {
    passed: passed + countOf('failed') - retry.failed,
    failed: retry.failed + unhandledErrors,
  }
}

process.env.CHROMIUM = ensureBrowser()
process.env.DIST = '.cache/test' // not `dist`, which `npm run build` writes
const apps = process.argv.slice(2)
const checks = apps.length ? undefined : checkAll()
await runStep('Build', () => buildApps(apps.length ? apps : [...getAppNames(), 'playground']))
delete process.env.NODE_ENV // Vite has set it to "production"
const { passed, failed } = await runStep('Unit tests and e2e tests', () => runTests(testsOf(apps)))
if (checks) await runStep('Types and style', () => checks)
console.log(`\n${passed} passed, ${failed} failed`)
process.exit(failed || !passed ? 1 : 0) // it is also an error if no test ran
