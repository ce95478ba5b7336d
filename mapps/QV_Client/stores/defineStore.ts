import { effectScope, reactive, type Reactive } from 'vue'

const stores = new Map<string, object>()

/** A record that all pages and requests share: made when first asked for, kept as long as the window. */
export function defineStore<Store extends object>(name: string, setup: () => Store) {
  return () => {
    // Watchers in it would else end with the component that happens to ask first.
    const store = stores.get(name) ?? effectScope(true).run(() => reactive(setup()))!
    stores.set(name, store)
    return store as Reactive<Store>
  }
}

/** Begins anew with all of them. */
export const forgetStores = () => stores.clear()
