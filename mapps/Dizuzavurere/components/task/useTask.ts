import { computed } from 'vue'
import { flatRecordOf } from 'kit/api/responses'
import { getTaskDetail } from '#api/tasks'
import { openWindow } from '#links'
import { reader } from '#reader'
import { useRecord } from '#useRecord'

/** A task as the reader's organisation has it that gave it (1), or got it (2). */
export function useTask(taskId: string, type: 1 | 2) {
  const phone = () => reader.value.phone
  const { data, state, refresh } = useRecord(
    async () =>
      taskId && phone() ? flatRecordOf(getTaskDetail({ phone: phone(), taskId, type })) : null,
    phone,
  )
  const task = computed(() => (state.value === 'ready' ? data.value : undefined))

  /** Leads who got it to where they answer, as long as it goes on. */
  const answer = computed(() => {
    const sendId = task.value?.taskSendList?.[0]?.id
    const isRunning = type === 2 && Number(task.value?.state ?? 0) === 0
    if (!isRunning || !sendId) return
    return () => openWindow('/practice-task-feedback-create', { taskId, sendId })
  })

  return { task, state, load: refresh, answer }
}
