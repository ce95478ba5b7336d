import type { Post } from '#api/posts'

/** Whether everybody may see a post. */
const isApproved = ({ state }: Post) => state === 2

/** Whether people may comment on a post: its author lets them, and it is approved. */
export const canComment = (post: Post) => post.isOpenComment === 1 && isApproved(post)
