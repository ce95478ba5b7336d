// Loads the scripts and styles of a built app. The build inlines this script into the app's page. The app's
// code is split into chunks, which are classic scripts: old web views support modules only partly, and no web
// view loads modules from a folder in the phone's storage.
import { isInHost } from '../host/env'
import './polyfills'

// The build replaces the following three constants with their values.

/** The chunks of the app's `main.ts` and `view.ts`, each with the files it depends on. */
declare const INITIAL_CHUNKS: Record<string, string[] | undefined>
/** Chunks that the app needs at the start, but only in the host app. Each with the files it depends on. */
declare const HOST_CHUNKS: typeof INITIAL_CHUNKS
/**
 * Name of the script that adds all other chunks to `dependencies`. It is loaded after the initial chunks, or
 * as soon as the app needs one of the others.
 */
declare const DEPENDENCIES_FILE: string

declare global {
  interface Window {
    /**
     * Function that runs the code of a chunk and fills `exports`. Each chunk's script sets this variable when
     * it loads.
     */
    chunk?: (require: (file: string) => unknown, exports: object) => void
    /** Files that each chunk depends on. */
    dependencies: typeof INITIAL_CHUNKS
  }
}

const dependencies = (window.dependencies = { ...INITIAL_CHUNKS, ...HOST_CHUNKS })
const downloads: Record<string, Promise<void> | undefined> = {}
const loadedFiles = new Set<string>()
const chunks: Record<string, Window['chunk']> = {}
const chunkExports: Record<string, object | undefined> = {}

/** Milliseconds after which an initial file that failed to load is loaded again. */
const RETRY_DELAY = 2000

function insertElement(file: string, resolve: () => void, reject: (error: Error) => void) {
  const url = `assets/${file}`
  const element = file.endsWith('.css')
    ? Object.assign(document.createElement('link'), { rel: 'stylesheet', href: url })
    : Object.assign(document.createElement('script'), { src: url })
  const onError = () => {
    element.remove()
    if (initialFiles.includes(file)) {
      setTimeout(insertElement, RETRY_DELAY, file, resolve, reject)
      return
    }
    downloads[file] = undefined // so that the next call loads it again
    reject(new Error(`${file} did not load`))
  }
  element.onerror = onError
  element.onload = () => {
    if (file.endsWith('.js')) {
      // Some servers and networks respond with an HTML page if a file is missing.
      if (!window.chunk) return onError()
      chunks[file] = window.chunk
      window.chunk = undefined
    }
    loadedFiles.add(file)
    resolve()
  }
  document.head.appendChild(element)
}

function fetchFile(file: string) {
  downloads[file] ??= new Promise<void>((resolve, reject) => insertElement(file, resolve, reject))
  return downloads[file]
}

const withDependencies = (file: string) => [...(dependencies[file] ?? []), file]

/** Files without which the app can't show anything, not even an error. */
const initialFiles = Object.keys(INITIAL_CHUNKS).flatMap(withDependencies)

function runChunk(file: string) {
  if (!chunkExports[file]) {
    try {
      chunks[file]!(requireChunk, (chunkExports[file] = {}))
    } catch (error) {
      chunkExports[file] = undefined // so that the next call runs it again
      throw error
    }
  }
  return chunkExports[file]
}

async function loadChunk(file: string) {
  if (!dependencies[file]) await fetchFile(DEPENDENCIES_FILE)
  await Promise.all(withDependencies(file).map(fetchFile))
  return runChunk(file)
}

/** Returns what a chunk exports. If its files aren't loaded yet, loads them and returns a promise. */
const requireChunk = (file: string) =>
  withDependencies(file).every((dependency) => loadedFiles.has(dependency))
    ? runChunk(file)
    : loadChunk(file)

requireChunk(Object.keys(INITIAL_CHUNKS)[0]!)
if (isInHost()) Object.keys(HOST_CHUNKS).flatMap(withDependencies).forEach(fetchFile)
Promise.all(initialFiles.map(fetchFile)).then(() => fetchFile(DEPENDENCIES_FILE))
