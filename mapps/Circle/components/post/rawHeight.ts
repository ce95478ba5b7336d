import type { Post } from '#api/posts'

/** What a post weighs in its column: the height that its picture was taken in, up to a limit. */
export const rawHeight = ({ files }: Post, without = 0) =>
  Math.min(files?.[0]?.imgH || without, HIGHEST)

export const HIGHEST = 2000
