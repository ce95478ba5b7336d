import type { Viewer } from '#useViewer'

/** For whom somebody tells of what was done. */
export interface ShowPublisher {
  /** Of the organisation or team. */
  code: string
  name: string
  objType: 1 | 2
  orgType?: number
  /** Who does it for them. */
  operatorId: string
}

/** Organisations of this type may publish nothing. */
const GUEST = 4

/** For whom the viewer may do that: the organisation that they manage, and the team that they lead. */
export function showPublishersOf({ org, vtGroup, userId, managerId }: Viewer): ShowPublisher[] {
  const publishers: ShowPublisher[] = []
  const orgType = Number(org?.orgType) || 1
  if (org && orgType !== GUEST) {
    const name = org.name || org.userName || ''
    publishers.push({ code: org.id, name, objType: 1, orgType, operatorId: managerId })
  }
  if (vtGroup) {
    const { id: code, name = '' } = vtGroup
    publishers.push({ code, name, objType: 2, operatorId: userId })
  }
  return publishers.filter(({ code, name }) => code && name)
}
