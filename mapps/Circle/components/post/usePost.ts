import { useRecord } from 'kit/api/useRecord'
import { getContentDetail } from '#api/posts'

/** The post that a page is about. */
export const usePost = (id: string) => useRecord(() => getContentDetail(id), '帖子不存在或已删除')
