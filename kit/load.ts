import {
  getCurrentInstance,
  onScopeDispose,
  ref,
  shallowReactive,
  shallowRef,
  type ComponentInternalInstance,
} from 'vue'
import { hearFailures, type HttpFailure } from './http'

export type Loading = 'loading' | 'ready' | 'empty' | 'failed'

/** Why the latest load of a component failed. */
const failures = new WeakMap<ComponentInternalInstance, { latest?: HttpFailure }>()

function noteFailures() {
  const component = getCurrentInstance()
  if (!component) return () => {}
  const noted = failures.get(component) ?? shallowReactive<{ latest?: HttpFailure }>({})
  failures.set(component, noted)
  return (failure: HttpFailure) => (noted.latest = failure)
}

/** Why something failed that stands where this is called, in a component that loads or in one within. */
export function useFailure() {
  let component = getCurrentInstance()
  while (component && !failures.has(component)) component = component.parent
  const noted = component && failures.get(component)
  return () => noted?.latest
}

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
  const note = noteFailures()

  async function answer() {
    try {
      return await hearFailures(ask, note)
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
