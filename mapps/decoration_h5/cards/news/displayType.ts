import { inject, provide } from 'vue'

/** Where an article's cover stands. */
export const DisplayType = { COVER_FIRST: 1, HEADLINE_FIRST: 2 } as const

/** Called by a block or a seat for the articles in it, with what its operator chose. */
export const provideDisplayType = (type: number) => provide('displayType', type)

export const useDisplayType = () => inject<number>('displayType', DisplayType.HEADLINE_FIRST)
