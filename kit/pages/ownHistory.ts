import { createMemoryHistory } from 'vue-router'

/**
 * The history of a frame that stands beside other pages. The browser keeps one for the whole window:
 * there, going back would take the last step of either side.
 */
export function createOwnHistory() {
  const steps = createMemoryHistory()
  const { push, replace } = steps
  const show = () => history.replaceState(steps.state, '', `#${steps.location}`)

  steps.push = (to, state) => {
    push(to, { ...state, position: Number(steps.state.position) + 1 })
    show()
  }
  steps.replace = (to, state) => {
    replace(to, { ...steps.state, ...state })
    show()
  }
  steps.listen(show)
  steps.replace(location.hash.slice(1), { position: 0 })
  return steps
}
