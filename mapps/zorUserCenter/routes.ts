export const HOME = '/pages/index/index'

/** The pages, by their files. The first one comes along with the app's view: most begin there. */
export const pages = import.meta.glob(['./pages/**/*.vue', '!./pages/index/index.vue'])
