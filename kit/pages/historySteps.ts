/** What the history keeps with each of the window's steps. */
export interface Step {
  /** What stands behind "#". */
  route: string
  /** Place among the steps, from 0. */
  number: number
  /** Place of the page, from 0: what opens over a page is a step, too. */
  position: number
  /** So many things lie over the page. */
  overlays: number
  /** Tells the page from another that stood in its place. */
  opened?: number
  /** Of the window's first page: nothing lies before it in this tab. */
  beginsTab?: boolean
}

export interface Steps {
  push: (step: Step) => void
  replace: (step: Step) => void
  go: (way: number) => void
}

/** The browser's own history. `moved` runs whenever it went somewhere. */
export function browserSteps(moved: () => void): Steps {
  window.addEventListener('popstate', moved)
  return {
    push: (step) => history.pushState(step, '', `#${step.route}`),
    replace: (step) => history.replaceState(step, '', `#${step.route}`),
    go: (way) => history.go(way),
  }
}

/**
 * The history of a frame that stands beside other pages. The browser keeps one for the whole window:
 * there, going back would take the last step of either side.
 */
export function ownSteps(moved: () => void): Steps {
  const steps: Step[] = []
  let current = 0
  const show = () => history.replaceState(steps[current], '', `#${steps[current]!.route}`)
  return {
    push(step) {
      steps.splice(++current, Infinity, step)
      show()
    },
    replace(step) {
      steps[current] = step
      show()
    },
    go(way) {
      current = Math.min(Math.max(current + way, 0), steps.length - 1)
      show()
      moved()
    },
  }
}
