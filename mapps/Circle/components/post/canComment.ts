import type { Post } from '#api/posts'

/** Whether people may comment on a post: its author lets them, and it is approved. */
export const canComment = ({ isOpenComment, state }: Post) => isOpenComment === 1 && state === 2
