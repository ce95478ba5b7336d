import { createPageLoader, type ListResponse } from 'kit/api/responses'
import type { PageLoader } from 'kit/lists/usePaging'
import {
  getAllContentList,
  getContentByTopic,
  getPlateContentList,
  type CommunityPost,
} from '#api/community'
import { useBottomList } from '#bottomList'
import { usePraiseSync } from './praise'

/** Which posts: all, those about a topic, or those in a circle. */
export const PostChoice = { ALL: 1, TOPIC: 2, CIRCLE: 3 } as const

/** Whether the reader praised them is asked for apart. */
const rows = ({ list = [] }: ListResponse<CommunityPost>) =>
  list.map((post) => ({ ...post, isPraised: undefined }))

function loaderOf(choice: number, id?: string): PageLoader<CommunityPost> {
  if (choice === PostChoice.ALL) return createPageLoader(getAllContentList, { toRows: rows })
  if (choice === PostChoice.TOPIC && id) {
    return createPageLoader(getContentByTopic, { toRows: rows, query: () => ({ topicId: id }) })
  }
  if (choice === PostChoice.CIRCLE && id) {
    return createPageLoader(getPlateContentList, { toRows: rows, query: () => ({ plateId: id }) })
  }
  return async () => []
}

/** Posts of the community, with what the reader has praised. */
export function usePosts(choice: number, id?: string, pageSize = 10) {
  const list = useBottomList(loaderOf(choice, id), pageSize)
  usePraiseSync(() => list.rows.value)
  return list
}
