import { confirm } from 'kit/confirm'

/** Shows what a reviewer wrote about something that was rejected. */
export const showOpinion = (opinion?: string) =>
  confirm(opinion || '暂无审核意见', { title: '审核意见', yes: '我知道了', no: '' })
