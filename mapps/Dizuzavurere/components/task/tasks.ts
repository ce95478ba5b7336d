import type { PracticeTask, TaskSend } from '#api/tasks'

const hasAnswered = ({ feedbackStatus }: { feedbackStatus?: number }) =>
  Number(feedbackStatus) === 1

/** The organisations that have answered a task, and those that still have to. */
export const splitTaskFeedbackOrgs = (organisations: TaskSend[] = []) => ({
  feedbackList: organisations.filter(hasAnswered),
  pendingList: organisations.filter((organisation) => !hasAnswered(organisation)),
})

/** How a task stands in a list: 1 are those that one gave, others those that one got. */
export function taskStateTag(task: PracticeTask, listType: number) {
  if (Number(task.state ?? 0) !== 0) return '【已结束】'
  if (listType === 1) return '【进行中】'
  return hasAnswered(task) ? '【已反馈】' : '【待反馈】'
}
