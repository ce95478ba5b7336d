import { reactive } from 'vue'

const posted = reactive(new Map<string, number>())

/** How many comments on a content were published from here since the app started. */
export const postedOn = (contentId: string) => posted.get(contentId) ?? 0

export const countPosted = (contentId: string) => posted.set(contentId, postedOn(contentId) + 1)
