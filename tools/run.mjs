// Runs a tool of this folder after installing what it needs. Plain JavaScript, because nothing
// that could read TypeScript is here before the installation.
import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { dirname, resolve } from 'node:path'
import { fileURLToPath, pathToFileURL } from 'node:url'

const OLDEST = [20, 19]
const root = resolve(dirname(fileURLToPath(import.meta.url)), '..')
process.chdir(root)

function fail(sentence) {
  console.error(`\n${sentence}`)
  process.exit(1)
}

const [major, minor] = process.versions.node.split('.').map(Number)
if (major < OLDEST[0] || (major === OLDEST[0] && minor < OLDEST[1])) {
  fail(`This needs Node.js ${OLDEST.join('.')} or newer; here runs ${process.versions.node}.`)
}

// npm leaves no trace of a finished installation that follows the lock file, so we keep one.
const mark = resolve(root, 'node_modules/.installed')
const wanted = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex')
if (!existsSync(mark) || readFileSync(mark, 'utf8') !== wanted) {
  console.log('Installing packages (a minute or two the first time) …')
  rmSync('node_modules', { recursive: true, force: true }) // an interrupted try confuses npm
  const { status } = spawnSync('npm', ['ci', '--loglevel=error'], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
  if (status !== 0) {
    fail('The packages could not be installed. Check that npm reaches its registry, and run again.')
  }
  writeFileSync(mark, wanted)
}

const [name, ...rest] = process.argv.slice(2)
process.argv = [process.argv[0], resolve(root, `tools/${name}.ts`), ...rest]
const { register } = await import('tsx/esm/api')
register()
await import(pathToFileURL(process.argv[1]).href)
