import type { Post } from '#api/posts'

/** Width of one of two columns that fill the window. */
export const COLUMN = (window.innerWidth - 16) / 2

/** How high a post's first picture stands in such a column; without its size, what is said instead. */
export function postHeight({ files }: Post, otherwise: number) {
  const { imgW = 0, imgH = 0 } = files?.[0] ?? {}
  return imgW > 0 && imgH > 0 ? (imgH * COLUMN) / imgW : otherwise
}
