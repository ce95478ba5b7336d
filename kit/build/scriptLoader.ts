// Stands in the page of every built app and loads its code, which comes in parts: scripts that are
// no modules. The oldest web views know modules only by half, and no web view loads one from a
// folder in the phone's storage.
import { isInHost } from '../host/env'
import './polyfills'

/**
 * Put in by the build: the part that runs first and the one that it will ask for, each with the
 * scripts and styles that it can't run without.
 */
declare const FIRST: Record<string, string[] | undefined>
/** Put in by the build: what is needed early in the host alone. */
declare const HOST: typeof FIRST
/** Put in by the build: the file that adds the same of all other parts. The first screen comes before it. */
declare const TABLE: string

declare global {
  interface Window {
    /** Where a script leaves its part. */
    part?: (need: (file: string) => unknown, exports: object) => void
    needs: typeof FIRST
  }
}

const needs = (window.needs = { ...FIRST, ...HOST })
const fetches: Record<string, Promise<void> | undefined> = {}
const here = new Set<string>()
const parts: Record<string, Window['part']> = {}
const running: Record<string, object | undefined> = {}

/** Milliseconds until one of the first files that was lost is asked for again. */
const ANOTHER_TRY = 2000

function ask(file: string, done: () => void, failed: (reason: Error) => void) {
  const address = `assets/${file}`
  const element = file.endsWith('.css')
    ? Object.assign(document.createElement('link'), { rel: 'stylesheet', href: address })
    : Object.assign(document.createElement('script'), { src: address })
  const lost = () => {
    element.remove()
    if (first.includes(file)) {
      setTimeout(ask, ANOTHER_TRY, file, done, failed)
      return
    }
    fetches[file] = undefined // so that another try can help
    failed(new Error(`${file} did not load`))
  }
  element.onerror = lost
  element.onload = () => {
    if (file.endsWith('.js')) {
      // Some servers and networks answer with a page in place of what they don't have.
      if (!window.part) return lost()
      parts[file] = window.part
      window.part = undefined
    }
    here.add(file)
    done()
  }
  document.head.appendChild(element)
}

function fetchFile(file: string) {
  fetches[file] ??= new Promise<void>((done, failed) => ask(file, done, failed))
  return fetches[file]
}

const withNeeds = (file: string) => [...(needs[file] ?? []), file]

/** Without these there is nothing to show, not even that something failed. */
const first = Object.keys(FIRST).flatMap(withNeeds)

function run(file: string) {
  if (!running[file]) {
    try {
      parts[file]!(need, (running[file] = {}))
    } catch (error) {
      running[file] = undefined // half of a part would pass for the whole one
      throw error
    }
  }
  return running[file]
}

async function load(file: string) {
  if (!needs[file]) await fetchFile(TABLE)
  await Promise.all(withNeeds(file).map(fetchFile))
  return run(file)
}

/** What a part exports: at once when all that it needs is here, else as a promise. */
const need = (file: string) =>
  withNeeds(file).every((one) => here.has(one)) ? run(file) : load(file)

need(Object.keys(FIRST)[0]!)
if (isInHost()) Object.keys(HOST).flatMap(withNeeds).forEach(fetchFile)
Promise.all(first.map(fetchFile)).then(() => fetchFile(TABLE))
