import { confirm } from 'kit/overlays/confirm'

/** How the review of something stands that people sent in. */
export const PENDING = 1
export const APPROVED = 2
export const REJECTED = 3

/** Shows what a reviewer wrote about something that was rejected. */
export const showOpinion = (opinion?: string) =>
  confirm(opinion || '暂无审核意见', { title: '审核意见', confirmText: '我知道了', cancelText: '' })
