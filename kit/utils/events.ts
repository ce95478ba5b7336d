import { getCurrentScope, onScopeDispose } from 'vue'
import mitt from 'mitt'

const bus = mitt<Record<string, unknown>>()

/** Listens to an in-app event, at most as long as the component that asked for it lives. */
export function on<T>(name: string, run: (payload: T) => void) {
  const hear = run as (payload: unknown) => void
  bus.on(name, hear)
  if (getCurrentScope()) onScopeDispose(() => bus.off(name, hear))
}

/** Tells every page of this window; other windows hear nothing. */
export const emit = (name: string, payload?: unknown) => bus.emit(name, payload)
