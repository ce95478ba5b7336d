export const HOME = '/pages/index/index'

/** The pages, by their files. */
export const pages = import.meta.glob('./pages/**/*.vue')
