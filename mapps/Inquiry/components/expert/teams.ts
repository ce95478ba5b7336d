import { qv } from '#host'
import { addressOf } from '#links'

/** Number of a team of the think tank; an empty text stands for all of them. */
export type TeamType = number | ''

export const teams: { name: string; value: TeamType }[] = [
  { name: '全部', value: '' },
  { name: '经济建设', value: 1 },
  { name: '产业发展', value: 2 },
  { name: '乡村振兴', value: 3 },
  { name: '科技创新', value: 4 },
  { name: '文化旅游', value: 5 },
  { name: '党史专家', value: 6 },
  { name: '舆情专家', value: 7 },
  { name: '民生专家', value: 8 },
]

export const getTeamType = (type: number) => teams.find(({ value }) => value === type)?.name ?? ''

/** Opens an expert's page, which the observation group's own app has. */
export const openExpert = (id: string, flags = 'hideTopView=1') =>
  qv.openWindow({
    url: addressOf(
      `/h5/smgct/index.html#/pages/observation-group/user-detail?id=${encodeURIComponent(id)}&${flags}`,
    ),
  })
