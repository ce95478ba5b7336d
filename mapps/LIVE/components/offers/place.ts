import { shallowRef } from 'vue'

/** Where the stage has room for the buttons that offer something: nothing to read or tap lies under them. */
export const offersPlace = shallowRef<HTMLElement | null>(null)
