import { watch } from 'vue'

/** Runs once, as soon as something is so. */
export function whenTrue(is: () => boolean, run: () => void) {
  if (is()) run()
  else watch(is, run, { once: true })
}
