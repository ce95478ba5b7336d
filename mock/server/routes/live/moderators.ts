import type { Fields } from '../../../fields.ts'
import { playedHere } from '../../../settings.ts'
import { minutesAgo, pageOf, picture } from '../../data/common.ts'
import { findPerson, people } from '../../data/people.ts'
import { keepFile } from '../../data/uploads.ts'
import { deskOf, type Desk } from '../../live/producer.ts'
import type { Person, Report } from '../../live/room.ts'
import { findRoom } from '../../live/rooms.ts'
import type { Call, Family, Handler } from '../../server.ts'
import { opened } from './production.ts'

const done = (obj?: unknown) => ({ status: 200, msg: 'success', obj })
const listed = (list: unknown[]) => ({ status: 200, msg: 'success', list, total: list.length })
const failed = (msg: string) => ({ status: 500, msg })

type Act = (desk: Desk, fields: Fields, call: Call, userId: string) => unknown

/** Lets somebody who runs lives act in a room. Calls name the live as `liveId`, `roomId` or `id`. */
const manages = (act: Act): Handler =>
  opened((call, userId) => {
    const fields = { ...call.query, ...call.json }
    const liveId = fields.liveId ?? fields.roomId ?? fields.id
    return findRoom(liveId)
      ? act(deskOf(String(liveId)), fields, call, userId)
      : failed('直播不存在或已删除')
  })

/** Does something with the comment that a call names. */
const judge = (act: (desk: Desk, msgId: string) => void) =>
  manages((desk, { msgId }) => {
    if (!desk.room.comments.some((one) => one.msgId === msgId)) return failed('评论不存在')
    act(desk, String(msgId))
    return done()
  })

/** Under which names a moderator speaks in a room, as the moderator has changed them. */
interface Faces {
  manager: { userName: string; headImg: string }
  virtual: { id: string; name: string; headImg: string }
}
const faces = new Map<string, Faces>()

let drawn = 0
function drawVirtual() {
  const { id, name, portrait } = people[(drawn += 7) % people.length]!
  return { id, name, headImg: portrait || picture('portrait/woman', id.slice(0, 6), 120, 120) }
}

function facesOf({ room }: Desk, { site }: Call, userId: string) {
  const key = `${room.id}/${userId}`
  if (!faces.has(key)) {
    const { name = '管理员', portrait = '' } = findPerson(site!, userId) ?? {}
    faces.set(key, { manager: { userName: name, headImg: portrait }, virtual: drawVirtual() })
  }
  return faces.get(key)!
}

const speak = (type: number, nameOf: (faces: Faces) => Partial<Person>) =>
  manages((desk, { content }, call, userId) => {
    if (!String(content ?? '').trim()) return failed('评论不能为空')
    desk.comment({ type, content: String(content), ...nameOf(facesOf(desk, call, userId)) })
    return done()
  })

const SENSITIVE = ['赌博', '代购', '加微信', '刷单']

function check(_: Desk, { content }: Fields) {
  const found = SENSITIVE.filter((word) => String(content).includes(word))
  return done({ hasViolation: found.length ? 1 : 0, violation: found.join('、') })
}

/** Comments before one, the oldest first; the newest when none is named. */
function listComments({ room }: Desk, { commentId, pageSize }: Fields) {
  const all = room.comments.filter(({ delFlag }) => delFlag)
  const end = commentId ? all.findIndex(({ id }) => String(id) === String(commentId)) : all.length
  return listed(all.slice(Math.max(0, end - Number(pageSize || 20)), Math.max(0, end)))
}

const asPerson = ({ userId, userName, userHeadImg, userPhone }: Fields) =>
  ({ userId, userName, userHeadImg, userPhone }) as Person

const listMuted: Act = ({ room }, fields) => ({
  ...done(),
  ...pageOf(
    [...room.muted.values()].map((one) => ({
      estoppelUserId: one.userId,
      estoppelUserName: one.userName,
      estoppelUserHeadImg: one.userHeadImg,
      estoppelUserPhone: one.userPhone,
    })),
    fields,
  ),
})

/** The form in which moderators get and give addresses: without a scheme, as this machine plays them. */
const stored = (address: string, { headers }: Call) =>
  playedHere(address, Number(headers.host!.split(':')[1])).replace(/^http:\/\//, '/root/')
const shown = (address: unknown) => String(address ?? '').replace(/^\/root\//, 'http://')

const toManaged = (call: Call, liveId: number, { resources, ...report }: Report) => ({
  ...report,
  liveReportResourceList: resources.map(({ type, path, coverImg }) => ({
    type,
    liveId,
    path: stored(path, call),
    coverVideoImg: stored(coverImg, call),
  })),
})

/** Reports before a time, the newest first, those that nobody has read among them. */
const listReports: Act = ({ room }, { publishDate = Infinity, pageSize = 20 }, call) =>
  listed(
    room.reports
      .filter(({ isDeleted, publishTime }) => !isDeleted && publishTime < Number(publishDate))
      .sort((a, b) => b.publishTime - a.publishTime)
      .slice(0, Number(pageSize))
      .map((report) => toManaged(call, room.id, report)),
  )

interface ReportForm {
  id: number | ''
  reporter: string
  content: string
  type: 1 | 2
  publishTime: string
  liveReportResourceList: { type: 1 | 2; path: string; coverVideoImg?: string }[]
}

const toReport = ({ json }: Call) => {
  const { reporter, content, type, publishTime, liveReportResourceList } =
    json as unknown as ReportForm
  return {
    reporter,
    content,
    type,
    publishTime: publishTime ? Date.parse(publishTime.replace(' ', 'T')) : Date.now(),
    resources: liveReportResourceList.map(({ type, path, coverVideoImg }) => ({
      type,
      path: shown(path),
      coverImg: shown(coverVideoImg),
    })),
  }
}

const addReport: Act = (desk, _, call) => {
  const id = desk.room.id * 100 + desk.room.reports.length
  desk.addReport({ id, ...toReport(call), auditStatus: 1, auditUserName: '' })
  return done()
}

/** Changes the report whose id a call names; that says in which room it stands. */
const changeReport = (act: (desk: Desk, id: number, call: Call, editor: string) => void) =>
  opened((call, userId) => {
    const id = Number(call.json.id)
    const room = findRoom(Math.floor(id / 100))
    if (!room?.reports.some((report) => report.id === id)) return failed('报道不存在')
    act(deskOf(room.id), id, call, findPerson(call.site!, userId)?.name ?? '')
    return done()
  })

/** When the streams of a venue were last started: an hour before now. */
const listScenes: Act = ({ room }) =>
  listed(
    room.scenes.map((scene) => ({
      ...scene,
      pushLastStart: minutesAgo(60),
      pullLastStart: minutesAgo(60),
    })),
  )

const keepPicture = opened((call) => {
  const { file } = call.form
  if (!(file instanceof Blob)) return failed('请选择图片')
  const url = keepFile(file)
  return done({ url, path: stored(url, call) })
})

/** Films that arrive piece by piece. */
const jobs = new Map<string, Blob[]>()

const openJob = opened(() => {
  const jobId = `job${jobs.size + 1}`
  jobs.set(jobId, [])
  return done({ jobId, chunkSize: 100_000 })
})

const takePiece = opened(({ form: { jobId, file } }) => {
  const pieces = jobs.get(String(jobId))
  if (!pieces || !(file instanceof Blob)) return failed('上传任务不存在')
  pieces.push(file)
  return done()
})

const closeJob = opened((call) => {
  const pieces = jobs.get(String(call.json.jobId))
  if (!pieces?.length) return failed('上传任务不存在')
  const url = keepFile(new Blob(pieces, { type: pieces[0]!.type }))
  return done({ url, filePath: stored(url, call) })
})

const ROOM = '*/mediaApi/live/ulapi'

/** What those may do who run a live in its own room. */
export default {
  [`POST ${ROOM}/liveCommon/init`]: manages(listComments),
  [`POST ${ROOM}/liveCommon/initTopList`]: manages(({ room }) => listed(room.pinned)),
  [`POST ${ROOM}/liveCommon/top`]: judge((desk, msgId) => desk.pin(msgId)),
  [`POST ${ROOM}/liveCommon/cancelTop`]: judge((desk, msgId) => desk.unpin(msgId)),
  [`POST ${ROOM}/liveCommon/delete`]: judge((desk, msgId) => desk.remove(msgId)),
  [`POST ${ROOM}/liveCommon/accept`]: judge((desk, msgId) => desk.approve(msgId)),
  [`POST ${ROOM}/liveCommon/reject`]: judge((desk, msgId) => desk.reject(msgId)),
  [`POST ${ROOM}/liveCommon/estoppelUser`]: manages((desk, fields) =>
    done(desk.mute(asPerson(fields))),
  ),
  [`POST ${ROOM}/liveCommon/cancelEstoppelUser`]: manages((desk, { userId }) =>
    done(desk.unmute(String(userId))),
  ),
  [`POST ${ROOM}/roomUser/estoppelList`]: manages(listMuted),

  [`POST ${ROOM}/liveCommon/checkSensitiveWord`]: manages(check),
  [`POST ${ROOM}/liveCommon/managerSend`]: speak(2, ({ manager: { userName, headImg } }) => ({
    userId: '',
    userName,
    userHeadImg: headImg,
  })),
  [`POST ${ROOM}/liveCommon/virtualSend`]: speak(3, ({ virtual: { id, name, headImg } }) => ({
    userId: id,
    userName: name,
    userHeadImg: headImg,
  })),
  [`POST ${ROOM}/liveCommon/getManagerInfo`]: manages((desk, _, call, userId) =>
    done(facesOf(desk, call, userId).manager),
  ),
  [`GET ${ROOM}/liveCommon/getVirtualUserInfo`]: manages((desk, _, call, userId) =>
    done(facesOf(desk, call, userId).virtual),
  ),
  [`GET ${ROOM}/liveCommon/getRandomVirtualUser`]: manages((desk, _, call, userId) =>
    done((facesOf(desk, call, userId).virtual = drawVirtual())),
  ),
  [`POST ${ROOM}/liveCommon/managerModifyInfo`]: manages((desk, fields, call, userId) => {
    const { userName, headImg } = fields
    Object.assign(facesOf(desk, call, userId).manager, { userName, headImg })
    return done()
  }),
  [`POST ${ROOM}/liveCommon/virtualUserModifyInfo`]: manages((desk, fields, call, userId) => {
    const { userName: name, headImg } = fields
    Object.assign(facesOf(desk, call, userId).virtual, { name, headImg })
    return done()
  }),

  [`POST ${ROOM}/liveReport/getReportByLiveId`]: manages(listReports),
  [`POST ${ROOM}/liveReport/addReport`]: manages(addReport),
  [`POST ${ROOM}/liveReport/updateReport`]: changeReport((desk, id, call) =>
    desk.changeReport(id, toReport(call)),
  ),
  [`POST ${ROOM}/liveReport/auditReport`]: changeReport((desk, id, _, auditUserName) =>
    desk.changeReport(id, { auditStatus: 2, auditUserName }),
  ),
  [`POST ${ROOM}/liveReport/deleteReportById`]: changeReport((desk, id) => desk.removeReport(id)),
  [`POST ${ROOM}/file/uploadImg`]: keepPicture,
  [`POST ${ROOM}/file/getUploadJobInfo`]: openJob,
  [`POST ${ROOM}/file/fileChunkUpload`]: takePiece,
  [`POST ${ROOM}/file/uploadVideoCallback`]: closeJob,

  [`GET ${ROOM}/liveScene/getLiveSceneAll`]: manages(listScenes),
  [`POST ${ROOM}/liveScene/pullStreamRenewal`]: manages(() => ({
    status: 200,
    msg: '已延长 12 小时',
  })),
} satisfies Family
