import { getCurrentScope, onScopeDispose } from 'vue'
import mitt from 'mitt'

const emitter = mitt<Record<string, unknown>>()

/**
 * Calls `callback` for each event that `emitAppEvent` sends under this name. In a component, stops when the
 * component is unmounted.
 *
 * @example
 * onAppEvent('postDeleted', ({ id }: Post) => removeRow(id))
 * emitAppEvent('postDeleted', post) // in another component
 */
export function onAppEvent<T>(name: string, callback: (payload: T) => void) {
  const listener = callback as (payload: unknown) => void
  emitter.on(name, listener)
  if (getCurrentScope()) onScopeDispose(() => emitter.off(name, listener))
}

/** Sends an event to all listeners in this window, but not to other windows of the host app. */
export const emitAppEvent = (name: string, payload?: unknown) => emitter.emit(name, payload)
