// Stands in the page of every built app and loads its code, which comes in parts: scripts that are
// no modules. The oldest web views know modules only by half, and no web view loads one from a
// folder in the phone's storage.
import './missing'

/** Put in by the build: the part that runs first, and the one that it will ask for. */
declare const FIRST: string[]
/** Put in by the build: for each part the scripts and styles that it can't run without. */
declare const NEEDS: Record<string, string[] | undefined>

declare global {
  interface Window {
    /** Where a script leaves its part. */
    part: (need: (file: string) => unknown, exports: object) => void
  }
}

const fetches: Record<string, Promise<void> | undefined> = {}
const here = new Set<string>()
const parts: Record<string, Window['part']> = {}
const running: Record<string, object | undefined> = {}

const fetchFile = (file: string) =>
  (fetches[file] ??= new Promise<void>((done, failed) => {
    const address = `assets/${file}`
    const element = file.endsWith('.css')
      ? Object.assign(document.createElement('link'), { rel: 'stylesheet', href: address })
      : Object.assign(document.createElement('script'), { src: address })
    element.onload = () => {
      here.add(file)
      parts[file] = window.part
      done()
    }
    element.onerror = () => {
      element.remove()
      fetches[file] = undefined // so that another try can help
      failed(new Error(`${file} did not load`))
    }
    document.head.appendChild(element)
  }))

const withNeeds = (file: string) => [...(NEEDS[file] ?? []), file]

function run(file: string) {
  if (!running[file]) parts[file]!(need, (running[file] = {}))
  return running[file]
}

/** What a part exports: at once when all that it needs is here, else as a promise. */
function need(file: string) {
  const files = withNeeds(file)
  return files.every((one) => here.has(one))
    ? run(file)
    : Promise.all(files.map(fetchFile)).then(() => run(file))
}

need(FIRST[0]!)
FIRST.flatMap(withNeeds).forEach(fetchFile)
