import type { Viewer } from '#useViewer'

/** In whose name somebody publishes: the organisation that they manage, or the team that they lead. */
export interface Publisher {
  /** Tells the two apart, whose ids may be the same. */
  code: 'organisation' | 'team'
  id: string
  name: string
  /** 2 for a team, from 3 on an organisation. */
  createrType: number
  managerId: string
  managerName: string
  lesseeId?: string
}

const TEAM = 2

export function publishersOf({ org, vtGroup, userId, userName }: Viewer) {
  const publishers: Publisher[] = []
  if (org?.id) {
    publishers.push({
      code: 'organisation',
      id: org.id,
      name: org.name || org.userName || '机构',
      createrType: TEAM + (Number(org.orgType) || 1),
      managerId: org.userId,
      managerName: org.userName ?? '',
      lesseeId: org.lesseeId,
    })
  }
  if (vtGroup?.id) {
    publishers.push({
      code: 'team',
      id: vtGroup.id,
      name: vtGroup.name || '志愿者服务队',
      createrType: TEAM,
      managerId: userId,
      managerName: userName,
      lesseeId: vtGroup.lesseeId,
    })
  }
  return publishers
}
