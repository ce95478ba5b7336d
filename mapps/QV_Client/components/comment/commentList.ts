import { computed, onUnmounted, ref } from 'vue'
import type { ListResponse, PageQuery } from 'kit/api/responses'
import { promisify } from 'kit/host'
import { isInHost } from 'kit/host/env'
import type { ResultPair } from 'kit/http'
import type { Page } from 'kit/lists/usePaging'
import { onPageShow } from 'kit/pages'
import { originalLength } from 'kit/utils/json'
import type { CommentItem } from '#api/user'
import { qv } from '#host'
import { useUserStore } from '#stores/user'
import { insertPostedComment, mergePendingComments } from './pending'

/** The host has its answer at hand; readers wait for it with the list, so not for long. */
const PATIENCE = 1500

/** Whether the user wrote a comment. Comments from the host app may lack an author: they count as the user's. */
const isOwnComment = ({ userId }: CommentItem) => !userId || userId === useUserStore().signedUserId

/** Returns the user's comments that await review. The host also keeps those of other users of the phone. */
async function getPendingComments(contentID: string) {
  if (!isInHost()) return []
  const answer = promisify<CommentItem[] | undefined>(
    (success) => qv.execCustomMethod('getPendingReviewComments', { contentID, success }),
    PATIENCE,
  )
  const comments = await answer.catch(() => [])
  return Array.isArray(comments) ? comments.filter(isOwnComment) : []
}

interface CommentListOptions {
  contentId: string
  /** The comment whose replies are listed; none when the comments themselves are. */
  parentId?: string
  request: (query: PageQuery) => Promise<ResultPair<ListResponse<CommentItem>>>
}

/**
 * The comments on a content or the replies to one, with the user's own that await review. Give the list the
 * key `listKey`, so that it loads again for another user.
 */
export function useCommentList({ contentId, parentId, request }: CommentListOptions) {
  const comments = ref<CommentItem[]>([])
  /** How many are published. */
  const total = ref<number>()
  const listKey = computed(() => useUserStore().signedUserId)
  /** Published comments that the user wrote on this page, oldest first. */
  const posted: CommentItem[] = []

  async function load(pageNum: number, pageSize: number): Promise<Page<CommentItem> | undefined> {
    const postedBefore = posted.length
    const [answer] = await request({ pageNum, pageSize })
    if (!answer) return
    const page = answer.list ?? []
    const pending = await getPendingComments(contentId)
    const shown = pageNum === 1 ? [] : comments.value
    const isLast = pageNum === answer.pages
    const { rows, published } = mergePendingComments({ page, shown, isLast, pending, parentId })
    if (published.length) {
      const commentIDs = published.join(',')
      qv.execCustomMethod('removePendingComment', { contentID: contentId, commentIDs })
    }
    total.value = answer.total
    // Each new comment moves the others on, the last of a page to the next one.
    const isShown = ({ id }: CommentItem) => shown.some((comment) => comment.id === id)
    const newRows = rows.filter((row) => !isShown(row))
    // The first page replaces all rows, but may be older than comments that were posted in the meantime.
    if (pageNum === 1) {
      posted
        .slice(postedBefore)
        .forEach((comment) => insertPostedComment(newRows, comment, parentId))
    }
    return { rows: newRows, hasMore: originalLength(page) >= pageSize }
  }

  function add(comment: CommentItem) {
    if (comment.local && !isOwnComment(comment)) return // another user has taken over since it was sent
    if (!comment.local) posted.push(comment)
    insertPostedComment(comments.value, comment, parentId)
    if (total.value !== undefined && !comment.local) total.value++
  }

  const POSTED = 'newsCommentPostSuccess'
  /** The host tells of comments on anything. */
  function hear({ comment }: { comment: CommentItem }) {
    if (comment?.contentId === contentId) add({ ...comment, local: true })
  }
  // The host keeps one listener: the page that is shown takes it over from the others.
  onPageShow(() => qv.addEventListener(POSTED, hear))
  onUnmounted(() => qv.removeEventListener(POSTED, hear))

  return { comments, total, load, add, listKey }
}
