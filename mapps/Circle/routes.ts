import { variant } from '#variant'

const files = import.meta.glob(['./pages/**/*.vue', '!./pages/index/cloud.vue'])

/** The other pages of the variant that runs, by their files. */
export const pages = Object.fromEntries(
  Object.entries(files).filter(([file]) => !variant.lacks.test(file.slice(1))),
)
