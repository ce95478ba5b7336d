import type { PageQuery } from 'kit/api/responses'

/** What the list of lives can be narrowed to; 0 leaves a field out. */
export const CHOICES = {
  onlineState: [
    { value: 1, name: '已发布' },
    { value: 2, name: '未发布' },
  ],
  liveState: [
    { value: 0, name: '全部' },
    { value: 1, name: '预告' },
    { value: 2, name: '直播中' },
    { value: 3, name: '回顾' },
  ],
  type: [
    { value: 0, name: '全部' },
    { value: 1, name: '横屏' },
    { value: 2, name: '竖屏' },
    { value: 3, name: '外链' },
  ],
} as const

export type Field = keyof typeof CHOICES
export type Filter = { [Name in Field]: (typeof CHOICES)[Name][number]['value'] }

export const nameOf = (field: Field, value: number) =>
  CHOICES[field].find((choice) => choice.value === value)?.name

/** What the server is asked for. It takes 0 for a state of its own. */
export const queryOf = ({ onlineState, liveState, type }: Filter, page: PageQuery) => ({
  ...page,
  orderType: 2 as const,
  onlineState,
  ...(liveState && { liveState }),
  ...(type && { type }),
})
