import { useDetail } from 'kit/api/useRecord'
import { getContentDetail } from '#api/posts'

/** The post that a page is about. */
export const usePost = (id: string) => useDetail(() => getContentDetail(id), '帖子不存在或已删除')
