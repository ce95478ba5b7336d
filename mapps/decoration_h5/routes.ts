export const HOME = '/pages/index/index'

/** The pages, by their files. The composed one comes along with the app's view. */
export const pages = import.meta.glob(['./pages/**/*.vue', '!./pages/index/index.vue'])
