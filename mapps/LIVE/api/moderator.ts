import { liveRequest } from '#http'
import type { Answer, ListAnswer } from '#api/answer'
import type { ChatItem } from '#records'

// What only moderators may do. They are known by the key that their link holds.

const ROOM = '/mediaApi/live/ulapi'

interface Person {
  userName: string
  headImg: string
}

/** Under which name a moderator speaks; refused to whoever is none. */
export const getManagerInfo = (liveId: string) =>
  liveRequest.post<Answer<Person>>(
    `${ROOM}/liveCommon/getManagerInfo`,
    { liveId },
    { custom: { customToast: true } },
  )

/** Scenes with the time at which their streams were last started, as `2027-01-31 08:05:00`. */
export const getLiveSceneAll = (liveId: string) =>
  liveRequest.get<ListAnswer<{ id: string; pushLastStart?: string; pullLastStart?: string }>>(
    `${ROOM}/liveScene/getLiveSceneAll`,
    { liveId },
  )

/** Has a stream last another twelve hours. */
export const pullStreamRenewal = (query: {
  liveId: string
  resourceId: string
  sceneId?: string
}) => liveRequest.post<Answer>(`${ROOM}/liveScene/pullStreamRenewal`, query)

/** Comments before `commentId`, those that await review among them. */
export const getAdminCommentList = (query: {
  liveId: string
  commentId: string
  pageSize: number
}) => liveRequest.post<ListAnswer<ChatItem>>(`${ROOM}/liveCommon/init`, query)

/** Reports before `publishDate`, those that await review among them. */
export const queryReport = <Report>(query: {
  id: string
  pageSize: number
  publishDate?: number
}) => liveRequest.post<ListAnswer<Report>>(`${ROOM}/liveReport/getReportByLiveId`, query)
