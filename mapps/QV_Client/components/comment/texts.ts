import type { CommentItem } from '#api/user'

export const authorOf = ({ username }: CommentItem) => username || '匿名读者'

/** A number as it fits beside an icon: 12345 is "1.2万", none is "". */
export function shortCount(count: number) {
  if (count > 9999) return `${Math.floor(count / 1000) / 10}万`
  return count > 0 ? String(count) : ''
}
