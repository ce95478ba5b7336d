import { getCurrentScope, onScopeDispose } from 'vue'
import mitt from 'mitt'

const emitter = mitt<Record<string, unknown>>()

/** Listens to an event of `emitAppEvent`. In a component, only until it is unmounted. */
export function onAppEvent<T>(name: string, callback: (payload: T) => void) {
  const listener = callback as (payload: unknown) => void
  emitter.on(name, listener)
  if (getCurrentScope()) onScopeDispose(() => emitter.off(name, listener))
}

/** Calls the listeners of an event. Those in other windows of the host app aren't called. */
export const emitAppEvent = (name: string, payload?: unknown) => emitter.emit(name, payload)
