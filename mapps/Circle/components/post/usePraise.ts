import type { Post } from '#api/posts'
import { useMark } from '#marks'

/** The reader's praise of a post, whose record keeps the new count. */
export const usePraise = (post: () => Post) =>
  useMark<{ praiseCount: number }>('post', () => post().id, {
    changed(_does, told) {
      if (told) post().praiseCount = told.praiseCount
    },
  })
