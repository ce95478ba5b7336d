import { edition } from '#edition'

const files = import.meta.glob('./pages/**/*.vue')

/** The pages of the edition that runs, by their files. */
export const pages = Object.fromEntries(
  Object.entries(files).filter(([file]) => !edition.lacks.test(file.slice(1))),
)

/** Has the code of the page that an address names set out, before anything can show it. */
export function loadRoute(hash: string) {
  const path = hash.replace(/^#|\?.*|\/$/g, '') || edition.home
  pages[`.${path}.vue`]?.().catch(() => {}) // the page tells of it when it is to be shown
}
