export const HOME = '/pages/index/index'

/** Samples of what blocks are made of, in builds that ask for them. */
const samples = import.meta.env.VITE_TRIAL ? import.meta.glob('./trial/*.vue') : {}

/** The pages, by their files. The composed one comes along with the app's view. */
export const pages = {
  ...import.meta.glob(['./pages/**/*.vue', '!./pages/index/index.vue']),
  ...samples,
}
