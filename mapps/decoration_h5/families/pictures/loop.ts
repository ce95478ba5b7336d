import { computed, onScopeDispose, ref, watch } from 'vue'

/** Milliseconds: how long cards slide, how long each stays, and until the first goes on. */
export const SLIDE = 400
const STAY = 3000
const START = 1000

/**
 * Which of several cards is the current one. They go on by themselves, and the first follows the last:
 * it is shown once more behind it, and then changes places with the real one unnoticed.
 */
export function useLoop(length: () => number, isShown: () => boolean) {
  /** Counts from the first card; -1 and the length stand for copies. */
  const current = ref(0)
  const isSliding = ref(true)
  let turn: number | undefined
  let jump: number | undefined

  function move(step: 1 | -1) {
    if (jump) return
    isSliding.value = true
    current.value += step
    if (current.value < 0 || current.value >= length()) jump = window.setTimeout(settle, SLIDE)
  }

  function settle() {
    jump = undefined
    isSliding.value = false
    current.value = (current.value + length()) % length()
  }

  function rest() {
    clearTimeout(turn)
  }

  function begin(delay = STAY) {
    rest()
    if (length() < 2 || !isShown()) return
    turn = window.setTimeout(() => {
      move(1)
      begin()
    }, delay)
  }

  watch(isShown, () => begin(START + STAY), { immediate: true })
  onScopeDispose(() => {
    rest()
    clearTimeout(jump)
  })

  return { current: computed(() => current.value), isSliding, move, rest, begin }
}
