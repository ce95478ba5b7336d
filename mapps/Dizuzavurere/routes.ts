export const HOME = '/home'

/**
 * The pages, by their files: `pages/show-list.vue` is "/show-list". The first one comes along with the
 * app's view, since most begin there.
 */
export const pages = import.meta.glob(['./**/*.vue', '!./home.vue'], { base: './pages' })
