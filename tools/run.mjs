// Runs a command of this folder, e.g. `node tools/run.mjs test`, after installing the npm packages if they
// are missing or outdated. This file is JavaScript because TypeScript needs one of these packages.
import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { dirname, resolve } from 'node:path'
import { fileURLToPath, pathToFileURL } from 'node:url'

const MINIMUM_VERSION = [20, 19]
const root = resolve(dirname(fileURLToPath(import.meta.url)), '..')
process.chdir(root)

function exitWithMessage(message) {
  console.error(`\n${message}`)
  process.exit(1)
}

const [major, minor] = process.versions.node.split('.').map(Number)
if (major < MINIMUM_VERSION[0] || (major === MINIMUM_VERSION[0] && minor < MINIMUM_VERSION[1])) {
  exitWithMessage(
    `This needs Node.js ${MINIMUM_VERSION.join('.')} or newer, but this is ${process.versions.node}.`,
  )
}

// Hash of the lock file from which the packages were installed. npm itself keeps no record of a complete
// installation.
const hashFile = resolve(root, 'node_modules/.installed')
const lockFileHash = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex')
if (!existsSync(hashFile) || readFileSync(hashFile, 'utf8') !== lockFileHash) {
  console.log('Installing packages (a minute or two the first time) …')
  rmSync('node_modules', { recursive: true, force: true }) // an interrupted installation confuses npm
  const { status } = spawnSync('npm', ['ci', '--loglevel=error'], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
  if (status !== 0) {
    exitWithMessage(
      'The packages could not be installed. Check that npm can reach its registry, and run again.',
    )
  }
  writeFileSync(hashFile, lockFileHash)
}

const [command, ...args] = process.argv.slice(2)
process.argv = [process.argv[0], resolve(root, `tools/${command}.ts`), ...args]
const { register } = await import('tsx/esm/api')
register()
await import(pathToFileURL(process.argv[1]).href)
