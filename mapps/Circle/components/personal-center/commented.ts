/*
 * Tells comments on posts from those on questions and opens the matching detail page.
 */
import type { ReceivedComment, SentComment } from '#api/comments'
import { openPage } from '#links'

type Listed = ReceivedComment | SentComment

const POST = 1

/**
 * A comment without a type counts as one on a post.
 */
export const isOnQuestion = ({ commentsType = POST }: Listed) => commentsType !== POST

/** Opens what a comment stands below. */
export const openCommented = (comment: Listed) =>
  openPage(
    isOnQuestion(comment) ? '/pages/discussDetail/discussDetail' : '/pages/postDetail/postDetail',
    { id: comment.contentId },
  )
