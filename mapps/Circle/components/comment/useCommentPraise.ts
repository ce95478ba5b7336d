import type { CommentType, ContentComment } from '#api/comments'
import { useMark } from '#marks'

/** The reader's praise of a comment, whose record keeps the new count. */
export const useCommentPraise = (comment: () => ContentComment, type: CommentType) =>
  useMark<{ praiseCount: number }>('comment', () => comment().id, {
    type,
    changed(_does, told) {
      if (told) comment().praiseCount = told.praiseCount
    },
  })
