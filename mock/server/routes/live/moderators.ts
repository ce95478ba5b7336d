import { toLocalUrls } from '../../../settings.ts'
import { minutesAgo, paginate, imageUrl } from '../../data/common.ts'
import { findPerson, people } from '../../data/people.ts'
import { saveUpload } from '../../data/uploads.ts'
import { getDesk, type ProducerDesk } from '../../live/producer/desk.ts'
import type { Report, RoomUser } from '../../live/room.ts'
import { findRoom } from '../../live/rooms.ts'
import type { Fields } from '../../requestBody.ts'
import type { Handler, MockRequest, Routes } from '../../server.ts'
import { withPlatformUser } from './studio.ts'

const success = (obj?: unknown) => ({ status: 200, msg: 'success', obj })
const successList = (list: unknown[]) => ({
  status: 200,
  msg: 'success',
  list,
  total: list.length,
})
const failure = (msg: string) => ({ status: 500, msg })

type RoomHandler = (
  desk: ProducerDesk,
  fields: Fields,
  request: MockRequest,
  userId: string,
) => unknown

/** Handles a moderator's request about a room. The room's id is in the field `liveId`, `roomId` or `id`. */
const withRoom = (handler: RoomHandler): Handler =>
  withPlatformUser((request, userId) => {
    const fields = { ...request.query, ...request.json }
    const liveId = fields.liveId ?? fields.roomId ?? fields.id
    return findRoom(liveId)
      ? handler(getDesk(String(liveId)), fields, request, userId)
      : failure('直播不存在或已删除')
  })

/** Handles a request that changes the comment `msgId`. */
const withComment = (change: (desk: ProducerDesk, msgId: string) => void) =>
  withRoom((desk, { msgId }) => {
    if (!desk.room.comments.some((comment) => comment.msgId === msgId)) return failure('评论不存在')
    change(desk, String(msgId))
    return success()
  })

/**
 * Names and portraits under which a moderator can comment: as themselves (`manager`) or as an invented viewer
 * (`virtual`).
 */
interface Identities {
  manager: { userName: string; headImg: string }
  virtual: { id: string; name: string; headImg: string }
}
const identities = new Map<string, Identities>()

let lastPersonIndex = 0

/** Returns a sample user as an invented viewer, a different one on each call. */
function pickVirtualUser() {
  lastPersonIndex += 7
  const { id, name, portrait } = people[lastPersonIndex % people.length]!
  return { id, name, headImg: portrait || imageUrl('portrait/woman', id.slice(0, 6), 120, 120) }
}

/**
 * Returns the names and portraits under which a moderator comments in a room. Changes to the returned object
 * are kept.
 */
function identitiesOf({ room }: ProducerDesk, { edition }: MockRequest, userId: string) {
  const key = `${room.id}/${userId}`
  if (!identities.has(key)) {
    const { name = '管理员', portrait = '' } = findPerson(edition!, userId) ?? {}
    identities.set(key, {
      manager: { userName: name, headImg: portrait },
      virtual: pickVirtualUser(),
    })
  }
  return identities.get(key)!
}

/**
 * Creates a handler that adds a moderator's comment to the chat. `getAuthor` returns the author that viewers
 * see.
 */
const sendCommentAs = (type: number, getAuthor: (identities: Identities) => Partial<RoomUser>) =>
  withRoom((desk, { content }, request, userId) => {
    if (!String(content ?? '').trim()) return failure('评论不能为空')
    const author = getAuthor(identitiesOf(desk, request, userId))
    desk.addComment({ type, content: String(content), ...author })
    return success()
  })

const SENSITIVE_WORDS = ['赌博', '代购', '加微信', '刷单']

function checkSensitiveWords(_: ProducerDesk, { content }: Fields) {
  const words = SENSITIVE_WORDS.filter((word) => String(content).includes(word))
  return success({ hasViolation: words.length ? 1 : 0, violation: words.join('、') })
}

/**
 * Lists the comments before the comment `commentId`, or the newest ones if `commentId` is empty. The oldest
 * comment of the list is first.
 */
function listComments({ room }: ProducerDesk, { commentId, pageSize }: Fields) {
  const comments = room.comments.filter(({ delFlag }) => delFlag)
  const end = commentId
    ? comments.findIndex(({ id }) => String(id) === String(commentId))
    : comments.length
  const start = end - Number(pageSize || 20)
  return successList(comments.slice(Math.max(0, start), Math.max(0, end)))
}

const toRoomUser = ({ userId, userName, userHeadImg, userPhone }: Fields) =>
  ({ userId, userName, userHeadImg, userPhone }) as RoomUser

const listMutedUsers: RoomHandler = ({ room }, fields) => ({
  ...success(),
  ...paginate(
    [...room.mutedUsers.values()].map((user) => ({
      estoppelUserId: user.userId,
      estoppelUserName: user.userName,
      estoppelUserHeadImg: user.userHeadImg,
      estoppelUserPhone: user.userPhone,
    })),
    fields,
  ),
})

/**
 * Converts a URL to the format of this API: `https://static.velmor.example/a.jpg` becomes
 * `/root/static.localhost:<port>/a.jpg`. The host name is replaced here, because the mock server only
 * replaces URLs with a scheme in its responses.
 */
const toStoredUrl = (url: string, { headers }: MockRequest) =>
  toLocalUrls(url, Number(headers.host!.split(':')[1])).replace(/^http:\/\//, '/root/')
const fromStoredUrl = (url: unknown) => String(url ?? '').replace(/^\/root\//, 'http://')

/** Returns a report in the format of the moderators' API. */
const toModeratorRecord = (
  request: MockRequest,
  liveId: number,
  { resources, ...report }: Report,
) => ({
  ...report,
  liveReportResourceList: resources.map(({ type, path, coverImg }) => ({
    type,
    liveId,
    path: toStoredUrl(path, request),
    coverVideoImg: toStoredUrl(coverImg, request),
  })),
})

/** Lists the reports from before `publishDate`, newest first, including those that aren't approved. */
const listReports: RoomHandler = ({ room }, { publishDate = Infinity, pageSize = 20 }, request) =>
  successList(
    room.reports
      .filter(({ isDeleted, publishTime }) => !isDeleted && publishTime < Number(publishDate))
      .sort((a, b) => b.publishTime - a.publishTime)
      .slice(0, Number(pageSize))
      .map((report) => toModeratorRecord(request, room.id, report)),
  )

interface ReportForm {
  id: number | ''
  reporter: string
  content: string
  type: 1 | 2
  /** Date and time, such as `2027-01-31 08:05:00`. If it is empty, the report gets the current time. */
  publishTime: string
  liveReportResourceList: { type: 1 | 2; path: string; coverVideoImg?: string }[]
}

function parseReportForm({ json }: MockRequest) {
  const { reporter, content, type, publishTime, liveReportResourceList } =
    json as unknown as ReportForm
  return {
    reporter,
    content,
    type,
    publishTime: publishTime ? Date.parse(publishTime.replace(' ', 'T')) : Date.now(),
    resources: liveReportResourceList.map(({ type, path, coverVideoImg }) => ({
      type,
      path: fromStoredUrl(path),
      coverImg: fromStoredUrl(coverVideoImg),
    })),
  }
}

const addReport: RoomHandler = (desk, _, request) => {
  const id = desk.room.id * 100 + desk.room.reports.length
  desk.addReport({ id, ...parseReportForm(request), auditStatus: 1, auditUserName: '' })
  return success()
}

/** Handles a request that changes the report `id`. A report's id starts with the id of its room. */
const withReport = (
  change: (
    desk: ProducerDesk,
    reportId: number,
    request: MockRequest,
    moderatorName: string,
  ) => void,
) =>
  withPlatformUser((request, userId) => {
    const reportId = Number(request.json.id)
    const room = findRoom(Math.floor(reportId / 100))
    if (!room?.reports.some(({ id }) => id === reportId)) return failure('报道不存在')
    const moderatorName = findPerson(request.edition!, userId)?.name ?? ''
    change(getDesk(room.id), reportId, request, moderatorName)
    return success()
  })

/** Lists the scenes. Their streams were last started an hour ago. */
const listScenes: RoomHandler = ({ room }) =>
  successList(
    room.scenes.map((scene) => ({
      ...scene,
      pushLastStart: minutesAgo(60),
      pullLastStart: minutesAgo(60),
    })),
  )

const uploadImage = withPlatformUser((request) => {
  const { file } = request.form
  if (!(file instanceof Blob)) return failure('请选择图片')
  const url = saveUpload(file)
  return success({ url, path: toStoredUrl(url, request) })
})

/** Chunks of videos that are being uploaded, by job id. */
const uploadJobs = new Map<string, Blob[]>()

const startVideoUpload = withPlatformUser(() => {
  const jobId = `job${uploadJobs.size + 1}`
  uploadJobs.set(jobId, [])
  return success({ jobId, chunkSize: 100_000 })
})

const uploadVideoChunk = withPlatformUser(({ form: { jobId, file } }) => {
  const chunks = uploadJobs.get(String(jobId))
  if (!chunks || !(file instanceof Blob)) return failure('上传任务不存在')
  chunks.push(file)
  return success()
})

const finishVideoUpload = withPlatformUser((request) => {
  const chunks = uploadJobs.get(String(request.json.jobId))
  if (!chunks?.length) return failure('上传任务不存在')
  const url = saveUpload(new Blob(chunks, { type: chunks[0]!.type }))
  return success({ url, filePath: toStoredUrl(url, request) })
})

const API = '*/mediaApi/live/ulapi'

/** The API for moderators of live rooms. */
export default {
  [`POST ${API}/liveCommon/init`]: withRoom(listComments),
  [`POST ${API}/liveCommon/initTopList`]: withRoom(({ room }) => successList(room.pinnedComments)),
  [`POST ${API}/liveCommon/top`]: withComment((desk, msgId) => desk.pinComment(msgId)),
  [`POST ${API}/liveCommon/cancelTop`]: withComment((desk, msgId) => desk.unpinComment(msgId)),
  [`POST ${API}/liveCommon/delete`]: withComment((desk, msgId) => desk.deleteComment(msgId)),
  [`POST ${API}/liveCommon/accept`]: withComment((desk, msgId) => desk.approveComment(msgId)),
  [`POST ${API}/liveCommon/reject`]: withComment((desk, msgId) => desk.rejectComment(msgId)),
  [`POST ${API}/liveCommon/estoppelUser`]: withRoom((desk, fields) => {
    desk.muteUser(toRoomUser(fields))
    return success()
  }),
  [`POST ${API}/liveCommon/cancelEstoppelUser`]: withRoom((desk, { userId }) => {
    desk.unmuteUser(String(userId))
    return success()
  }),
  [`POST ${API}/roomUser/estoppelList`]: withRoom(listMutedUsers),

  [`POST ${API}/liveCommon/checkSensitiveWord`]: withRoom(checkSensitiveWords),
  [`POST ${API}/liveCommon/managerSend`]: sendCommentAs(
    2,
    ({ manager: { userName, headImg } }) => ({ userId: '', userName, userHeadImg: headImg }),
  ),
  [`POST ${API}/liveCommon/virtualSend`]: sendCommentAs(
    3,
    ({ virtual: { id, name, headImg } }) => ({ userId: id, userName: name, userHeadImg: headImg }),
  ),
  [`POST ${API}/liveCommon/getManagerInfo`]: withRoom((desk, _, request, userId) =>
    success(identitiesOf(desk, request, userId).manager),
  ),
  [`GET ${API}/liveCommon/getVirtualUserInfo`]: withRoom((desk, _, request, userId) =>
    success(identitiesOf(desk, request, userId).virtual),
  ),
  [`GET ${API}/liveCommon/getRandomVirtualUser`]: withRoom((desk, _, request, userId) => {
    const moderatorIdentities = identitiesOf(desk, request, userId)
    moderatorIdentities.virtual = pickVirtualUser()
    return success(moderatorIdentities.virtual)
  }),
  [`POST ${API}/liveCommon/managerModifyInfo`]: withRoom((desk, fields, request, userId) => {
    const { userName, headImg } = fields
    Object.assign(identitiesOf(desk, request, userId).manager, { userName, headImg })
    return success()
  }),
  [`POST ${API}/liveCommon/virtualUserModifyInfo`]: withRoom((desk, fields, request, userId) => {
    const { userName: name, headImg } = fields
    Object.assign(identitiesOf(desk, request, userId).virtual, { name, headImg })
    return success()
  }),

  [`POST ${API}/liveReport/getReportByLiveId`]: withRoom(listReports),
  [`POST ${API}/liveReport/addReport`]: withRoom(addReport),
  [`POST ${API}/liveReport/updateReport`]: withReport((desk, reportId, request) =>
    desk.updateReport(reportId, parseReportForm(request)),
  ),
  [`POST ${API}/liveReport/auditReport`]: withReport((desk, reportId, _, auditUserName) =>
    desk.updateReport(reportId, { auditStatus: 2, auditUserName }),
  ),
  [`POST ${API}/liveReport/deleteReportById`]: withReport((desk, reportId) =>
    desk.deleteReport(reportId),
  ),
  [`POST ${API}/file/uploadImg`]: uploadImage,
  [`POST ${API}/file/getUploadJobInfo`]: startVideoUpload,
  [`POST ${API}/file/fileChunkUpload`]: uploadVideoChunk,
  [`POST ${API}/file/uploadVideoCallback`]: finishVideoUpload,

  [`GET ${API}/liveScene/getLiveSceneAll`]: withRoom(listScenes),
  [`POST ${API}/liveScene/pullStreamRenewal`]: withRoom(() => ({
    status: 200,
    msg: '已延长 12 小时',
  })),
} satisfies Routes
