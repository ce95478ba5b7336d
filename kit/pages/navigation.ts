import { browserSteps, ownSteps, type Step, type Steps } from './historySteps'
import { readRoute } from './route'

/** Something that lies over a page: a dialog, a sheet, a picker, a picture viewer. */
interface Overlay {
  /** Place of its page. */
  position: number
  close: () => void
  /** It takes the whole screen: whatever opens then lies beneath it. */
  isWhole: boolean
}

let steps: Steps
let current: Step = { route: '/', number: 0, position: 0, overlays: 0 }
let overlays: Overlay[] = []
let arrived = () => {}
let hasMoved = () => {}
let isColumn = false

export const currentStep = () => current

/** Whether this is a frame that stands beside other pages. */
export const isSideFrame = () => isColumn

const addressed = () => readRoute(location.hash.slice(1)).full

/**
 * Begins where the window stands, after a reload too.
 *
 * @param show runs whenever another page may have to be shown
 */
export function startNavigation(show: () => void, inFrame: boolean) {
  arrived = show
  isColumn = inFrame
  steps = (inFrame ? ownSteps : browserSteps)(moved)
  const first = { ...current, route: addressed(), beginsTab: history.length === 1 }
  current = (!inFrame && history.state) || first
  steps.replace(current)
  show()
  syncHistory()
}

/** The browser went back or forward, or to an address that was typed or that a link names. */
function moved() {
  current = history.state ?? follow(addressed())
  const closed = isOurWay ? [] : overlaysHere().slice(current.overlays)
  overlays = overlays.filter((one) => one.position <= current.position && !closed.includes(one))
  closed.forEach(({ close }) => close())
  hasMoved()
  arrived()
  syncHistory()
}

/** Makes a step of ours of one that the browser made. */
function follow(route: string) {
  const { number, position } = current
  const isHere = route === current.route
  const step = isHere ? current : { route, number: number + 1, position: position + 1, overlays: 0 }
  steps.replace(step)
  return step
}

const overlaysHere = () => overlays.filter(({ position }) => position === current.position)

let settling: Promise<void> | undefined

/** Brings the history in line with what lies over the page. */
export function syncHistory() {
  if (overlaysHere().length === current.overlays) return
  settling ??= reconcile().finally(() => {
    settling = undefined
  })
  return settling
}

async function reconcile() {
  await undefined // what closes may make room for another
  for (;;) {
    const surplus = current.overlays - overlaysHere().length
    if (!surplus) return
    if (surplus < 0) push({ ...current, overlays: current.overlays + 1 })
    else if (!(await goBack(surplus))) return // it goes on when the browser has moved
  }
}

/** Whether the browser goes back for what has closed; what opens meanwhile stays open. */
let isOurWay = false

/** Tells whether the browser has moved yet. */
async function goBack(way: number) {
  isOurWay = true
  const isThere = await new Promise<boolean>((done) => {
    hasMoved = () => done(true)
    setTimeout(done, 1000, false) // a lost event must not hold up the way to other pages
    steps.go(-way)
  })
  isOurWay = false
  return isThere
}

function push(step: Step) {
  current = { ...step, number: current.number + 1 }
  steps.push(current)
}

/** Opens a page on top of the one that is shown. What lies over that one stays there. */
export async function pushPage(address: string) {
  await syncHistory()
  const route = readRoute(address).full
  if (route === current.route) return // a second tap
  push({ route, number: 0, position: current.position + 1, overlays: 0 })
  arrived()
}

/** Changes where the page stands; with `opened` another page takes its place. */
export async function replacePage(address: string, opened = current.opened) {
  overlaysHere().forEach(({ close }) => close())
  await syncHistory()
  current = { ...current, route: readRoute(address).full, opened }
  steps.replace(current)
  arrived()
}

export const goInHistory = (way: number) => steps.go(way)

/**
 * To be called when something opens over the page: the phone's back, or Escape, then closes it, and
 * the page stays. What `isWhole` would hide whatever opens next, and closes for it. Gives what is to
 * be called once it has closed.
 */
export function registerOverlay(close: () => void, isWhole = false) {
  const hiding = overlaysHere().filter((one) => one.isWhole)
  hiding.forEach((one) => one.close())
  const overlay = { position: current.position, close, isWhole }
  overlays.push(overlay)
  syncHistory()
  return () => {
    overlays = overlays.filter((one) => one !== overlay)
    syncHistory()
  }
}

document.addEventListener('keydown', (event) => {
  const overlay = event.key === 'Escape' && overlaysHere().pop()
  if (!overlay) return
  event.preventDefault() // whoever shows the page doesn't go back for it, too
  overlay.close()
})
