import { addPraise, delPraise, type InquiryPost } from '#api/posts'
import { useMark } from '#marks'

/** The reader's praise of a post, whose record keeps it and the count. */
export const usePraise = (post: () => InquiryPost) =>
  useMark({
    thing: post,
    isMarked: ({ isPraise }) => isPraise === 1,
    send: ({ id }, does) => (does ? addPraise : delPraise)(id),
    changed(praised, does) {
      praised.isPraise = does ? 1 : 0
      praised.praiseCount = Math.max((praised.praiseCount ?? 0) + (does ? 1 : -1), 0)
    },
  })
