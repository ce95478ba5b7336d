import type { CommentItem } from '#api/user'

export const authorOf = ({ username }: CommentItem) => username || '匿名读者'

/** What is said beside a comment that can't be answered yet. */
export const stateOf = ({ local }: CommentItem) => (local === 'sent' ? '已提交' : '审核中')
