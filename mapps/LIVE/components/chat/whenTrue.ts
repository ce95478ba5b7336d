import { effectScope, watch } from 'vue'

/** Calls `run` once, as soon as `is` returns `true`. Watchers that `run` creates stop with the component. */
export function whenTrue(is: () => boolean, run: () => void) {
  const scope = effectScope()
  if (is()) scope.run(run)
  else watch(is, () => scope.run(run), { once: true })
}
