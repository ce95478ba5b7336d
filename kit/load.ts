import { onScopeDispose, ref, shallowRef } from 'vue'

export type Loading = 'loading' | 'ready' | 'empty' | 'failed'

/**
 * What a page waits for, asked for at once.
 *
 * @param ask gives `null` when there is no such thing, and nothing, or a rejection, when it fails.
 * An empty list is nothing to show.
 */
export function useLoad<Data>(ask: () => Promise<Data | null | undefined>) {
  const data = shallowRef<Data>()
  const state = ref<Loading>('loading')
  /** Whether the data answers the current question. */
  let isKnown = false
  let question = 0
  let tries = 0
  let shown = 0
  let open = 0
  onScopeDispose(() => question++)

  async function answer() {
    try {
      return await ask()
    } catch (error) {
      if (import.meta.env.DEV) console.error(error)
    }
  }

  /** Asks again. What is shown stays until then, and of several answers the newest. */
  async function load() {
    const [mine, number] = [question, ++tries]
    if (!isKnown) state.value = 'loading'
    open++
    const found = await answer()
    if (mine !== question) return
    open--
    if (number < shown) return
    if (found != null) {
      shown = number
      isKnown = true
      data.value = found
      state.value = Array.isArray(found) && !found.length ? 'empty' : 'ready'
    } else if (!isKnown && (found === null || !open)) {
      state.value = found === null ? 'empty' : 'failed'
    }
  }

  /** Asks another question: answers to the former don't count any more. Its data stays until then. */
  function reload() {
    question++
    open = 0
    isKnown = false
    return load()
  }

  load()
  return { data, state, load, reload }
}
