import {
  getCurrentInstance,
  hasInjectionContext,
  inject,
  onScopeDispose,
  provide,
  ref,
  shallowReactive,
  shallowRef,
  type ComponentInternalInstance,
  type InjectionKey,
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

/** Waits until it is worth asking again for what got no answer in so many milliseconds. Gives whether it still is. */
type AnotherTry = (waited: number) => Promise<boolean>
const ANOTHER_TRY: InjectionKey<AnotherTry> = Symbol('anotherTry')

/** Has what loads within this component ask again by itself when no answer comes. It stays loading until then. */
export const provideAnotherTry = (wait: AnotherTry) => provide(ANOTHER_TRY, wait)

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
  const anotherTry = hasInjectionContext() ? inject(ANOTHER_TRY, undefined) : undefined

  async function answer(began = performance.now()): Promise<Data | null | undefined> {
    let failure: HttpFailure | undefined
    try {
      const found = await hearFailures(ask, (heard) => note((failure = heard)))
      if (found !== undefined) return found
    } catch (error) {
      failure ??= Object(error) as HttpFailure
      if (import.meta.env.DEV) console.error(error)
    }
    if (isKnown || !failure?.isUnanswered) return
    if (await anotherTry?.(performance.now() - began)) return answer(began)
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
