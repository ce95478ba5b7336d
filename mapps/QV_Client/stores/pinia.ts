import { createPinia, setActivePinia } from 'pinia'

/** Holds all stores. It stands before any component does, because requests use them too. */
export const pinia = createPinia()
setActivePinia(pinia)
