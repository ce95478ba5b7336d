/** How activities stand, by their number. */
const STAGES: Record<number, { text: string; color: string }> = {
  1: { text: '未开始', color: '#FA8A0E' },
  2: { text: '招募中', color: '#F54D42' },
  3: { text: '进行中', color: '#3C85F9' },
  4: { text: '已结束', color: '#33333333' },
}

/** Servers send the number also as a text. */
export const activityStatusText = (stage: unknown) => STAGES[Number(stage)]?.text ?? ''
export const activityStatusColor = (stage: unknown) => STAGES[Number(stage)]?.color ?? 'transparent'
