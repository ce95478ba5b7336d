import type { VolunteerActivity } from '#api/activities'
import { OFFLINE, tagOf } from '#components/activity/states'
import { APPROVED } from '#components/review/reviews'
import type { Viewer } from '#useViewer'

/** For whom an activity is shown: who recruits for it, who takes part, or anybody. */
export type ActivityView = 'publisher' | 'participant' | 'public'

/** Stages of an approved activity. */
export const RECRUITING = 2
export const OVER = 4

export const recruits = ({ isRecruit }: VolunteerActivity) => Number(isRecruit) === 1
export const isApproved = ({ state }: VolunteerActivity) => Number(state) === APPROVED

const isOneOf = (id: string | undefined, ids: string[]) => !!id && ids.includes(id)

/** Whether it is the viewer's own to lead: anybody can open a link that says so. */
export const leads = (viewer: Viewer, { managerId, orgId }: Partial<VolunteerActivity>) =>
  isOneOf(managerId, [viewer.userId, viewer.managerId]) ||
  isOneOf(orgId, [viewer.orgId, viewer.groupId])

/** Whether it only takes volunteers of another area. A volunteer's ids of areas may be several in one text. */
export function isElsewhere({ lesseeId }: VolunteerActivity, viewer?: Viewer) {
  const own = String(viewer?.vt?.lesseeId ?? '')
  return !!own && !!lesseeId && !own.includes(lesseeId)
}

/** How it stands; nothing where that is for others to know. */
export function detailTagOf(activity: VolunteerActivity, view: ActivityView) {
  if (Number(activity.state) === OFFLINE && view !== 'public') return tagOf(activity, true)
  if (!isApproved(activity)) return
  const tag = tagOf(activity)
  const isOpen = Number(activity.stage) === RECRUITING && !recruits(activity)
  return isOpen ? { ...tag, text: '进行中' } : tag
}

export const regionTextOf = ({ regionFirst, regionSecond, regionThird }: VolunteerActivity) =>
  [regionFirst, regionSecond, regionThird].join('')

export const placeTextOf = (activity: VolunteerActivity) =>
  [regionTextOf(activity), activity.placeName, activity.address].join('')

export const publisherOf = ({ createrType, ...names }: VolunteerActivity) =>
  Number(createrType) === 2 ? names.volunteerName : names.orgName || names.userName
