export const HOME = '/home'

/** The pages, by their files: `pages/show-list.vue` is "/show-list". */
export const pages = import.meta.glob('./**/*.vue', { base: './pages' })
