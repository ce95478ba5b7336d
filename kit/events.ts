import mitt from 'mitt'
import { getCurrentScope, onScopeDispose } from 'vue'

const bus = mitt<Record<string, unknown>>()

/** Listens to an in-app event, at most as long as the component that asked for it lives. */
export function on<T>(name: string, run: (payload: T) => void) {
  bus.on(name, run as (payload: unknown) => void)
  if (getCurrentScope()) onScopeDispose(() => off(name, run))
}

export const off = <T>(name: string, run: (payload: T) => void) =>
  bus.off(name, run as (payload: unknown) => void)

/** Tells every page of this window; other windows hear nothing. */
export const emit = (name: string, payload?: unknown) => bus.emit(name, payload)
