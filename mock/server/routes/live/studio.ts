import { hashId, paginate } from '../../data/common.ts'
import {
  addLiveStream,
  columns,
  ENDED,
  EXTERNAL,
  findLiveStream,
  liveStreamsOf,
  ON_AIR,
  PUBLISHED,
  removeLiveStream,
  scenesOf,
  toStreamerRecord,
  UNPUBLISHED,
  UPCOMING,
  type LiveStream,
  type LiveStreamForm,
} from '../../data/liveStreams.ts'
import { findPerson } from '../../data/people.ts'
import { loginTickets, loginTokens, platformTokens } from '../../data/tokens.ts'
import { saveUpload } from '../../data/uploads.ts'
import { getDesk } from '../../live/producer/desk.ts'
import { Rejection, type Handler, type MockRequest, type Routes } from '../../server.ts'

/** Invalidates all tokens for the media platform. */
export const expirePlatformTokens = () => platformTokens.expire()

const success = { status: 200, msg: 'success' }
const loginExpired = { status: 406, msg: '登录已过期' }
const failure = (msg: string) => ({ status: 500, msg })

/**
 * Handles a request with a valid token for the media platform. The handler gets the id of the token's owner,
 * and a request with the owner's edition.
 */
export const withPlatformUser =
  (handler: (request: MockRequest, userId: string) => unknown): Handler =>
  (request) => {
    const owner = platformTokens.findOwner(request.headers.zstoken)
    return owner ? handler({ ...request, edition: owner.edition }, owner.userId) : loginExpired
  }

/** Returns the URL at which a logged-in user gets a token for the media platform. */
function getCloudLoginUrl({ edition, form, headers }: MockRequest) {
  const owner = loginTokens.findOwner(headers.zstoken)
  if (!owner) return new Rejection('登录凭证无效')
  if (form.siteId !== edition!.siteId) return new Rejection('站点不符')
  if (!['1', '2'].includes(String(form.deviceType)) || !form.deviceNo) {
    return new Rejection('设备信息不全')
  }
  const url = `https://studio.velmor.example/cloudLogin?ticket=${loginTickets.issue(owner)}`
  return { ...success, obj: encodeURIComponent(url) }
}

/**
 * Lists the edition's live streams, including unpublished ones. The request can filter them by `onlineState`,
 * `liveState` and `type`.
 */
function listLiveStreams({ edition, json }: MockRequest) {
  const matches = liveStreamsOf(edition!).filter((liveStream) =>
    (['onlineState', 'liveState', 'type'] as const).every(
      (field) => !(field in json) || liveStream[field] === json[field],
    ),
  )
  const { list, ...counts } = paginate(matches, json)
  return {
    ...success,
    ...counts,
    list: list.map((liveStream) => toStreamerRecord(edition!, liveStream)),
  }
}

/**
 * Handles a request that changes a live stream.
 *
 * @param change returns the error message if the change isn't allowed
 */
const withLiveStream = (change: (liveStream: LiveStream, request: MockRequest) => string | void) =>
  withPlatformUser((request) => {
    const liveStream = findLiveStream(request.edition!, request.json.id)
    const error = liveStream ? change(liveStream, request) : '直播不存在或已删除'
    return error ? failure(error) : success
  })

function startLiveStream(liveStream: LiveStream) {
  if (liveStream.type === EXTERNAL) return '外链直播不能在这里开播'
  if (liveStream.liveState !== UPCOMING) return '直播已经开始过了'
  liveStream.liveState = ON_AIR
  publishLiveStream(liveStream)
  getDesk(liveStream.id).startStream()
}

function endLiveStream(liveStream: LiveStream) {
  if (liveStream.liveState !== ON_AIR) return '直播还没有开始'
  liveStream.liveState = ENDED
  getDesk(liveStream.id).endStream(liveStream.title)
}

function publishLiveStream(liveStream: LiveStream) {
  liveStream.onlineState = PUBLISHED
  getDesk(liveStream.id).publishRoom()
}

function takeLiveStreamOffline(liveStream: LiveStream) {
  liveStream.onlineState = UNPUBLISHED
  getDesk(liveStream.id).takeRoomOffline()
}

function deleteLiveStream(liveStream: LiveStream, { edition }: MockRequest) {
  if (liveStream.liveState === ON_AIR && liveStream.type !== EXTERNAL) {
    return '正在直播，请先结束直播'
  }
  removeLiveStream(edition!, liveStream)
}

const REQUIRED_FIELDS = 'id type title startTime coverImg liveState columnId linkUrl'.split(' ')

/** Returns the first error in a streamer's form, or `undefined` if it is valid. */
function validateForm(json: MockRequest['json']) {
  const missingField = REQUIRED_FIELDS.find((field) => !(field in json))
  if (missingField) return `缺少参数 ${missingField}`
  const { type, title, startTime, coverImg, liveState, columnId, linkUrl } = json
  if (![1, 2, 3].includes(Number(type))) return '直播类型不正确'
  if (![1, 2, 3].includes(Number(liveState))) return '直播状态不正确'
  if (!String(title).trim()) return '请输入直播标题'
  if (!/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/.test(String(startTime))) return '开播时间格式不正确'
  if (!coverImg) return '请上传列表图'
  if (!columns.some(({ id }) => id === Number(columnId))) return '直播栏目不存在'
  if (type === EXTERNAL && !/^https?:\/\//.test(String(linkUrl))) return '直播外链须以 http 开头'
}

/**
 * Converts a valid form to the fields of a live stream. The form only changes the state of external live
 * streams. Others keep `currentState`, because separate requests start and end them.
 */
function readForm(
  { type, liveState, linkUrl, columnId, ...json }: MockRequest['json'],
  currentState: number,
) {
  const isExternal = type === EXTERNAL
  return {
    title: json.title,
    startTime: json.startTime,
    coverImg: json.coverImg,
    type,
    columnId: Number(columnId),
    liveState: isExternal ? liveState : currentState,
    linkUrl: isExternal ? linkUrl : '',
  } as LiveStreamForm
}

const createLiveStream = withPlatformUser(({ edition, json }, userId) => {
  const error = validateForm(json)
  if (error) return failure(error)
  const userName = findPerson(edition!, userId)?.name ?? edition!.name
  const id = addLiveStream(edition!, userName, readForm(json, UPCOMING))
  return { ...success, obj: { id } }
})

const updateLiveStream = withLiveStream((liveStream, { json }) => {
  const error = validateForm(json)
  if (error) return error
  if (json.type !== liveStream.type) return '直播类型不能修改'
  const previousCover = liveStream.coverImg
  Object.assign(liveStream, readForm(json, liveStream.liveState))
  // Remove the small cover, which still shows the previous image.
  if (liveStream.coverImg !== previousCover) liveStream.cover_s = ''
})

/** Handles a request for data of the live stream with the id `liveId`. */
const readLiveStream = (getData: (liveStream: LiveStream, request: MockRequest) => object) =>
  withPlatformUser((request) => {
    const liveStream = findLiveStream(request.edition!, request.query.liveId)
    return liveStream
      ? { ...success, ...getData(liveStream, request) }
      : failure('直播不存在或已删除')
  })

/** Returns the URLs to which a streamer can send the video of a scene. The scene “航拍” (drone) has none. */
function listPushUrls(liveStream: LiveStream, sceneId: unknown) {
  const scene = scenesOf(liveStream).find(({ id }) => String(id) === sceneId)
  if (!scene || scene.title === '航拍') return []
  const secret = hashId(`push/${scene.id}`)
  return [{ url: `rtmp://push.velmor.example/live/${scene.id}?txSecret=${secret}` }]
}

let uploadCount = 0

/**
 * Stores a cover image. Every second URL that it returns starts with `/root/` instead of `https://`, because
 * mini-apps must support both.
 */
const uploadCover = withPlatformUser(({ form: { scene, file } }) => {
  if (scene !== '2' || !(file instanceof Blob)) return failure('请选择图片')
  const url = saveUpload(file)
  const path = uploadCount++ % 2 ? url : url.replace('https://', '/root/')
  return { ...success, obj: { path } }
})

/**
 * The API for streamers. Its server is different from the one for viewers: mini-apps get its host name from
 * the response of `getCloudLoginUrl`.
 */
const STUDIO_API = 'studio/mediaApi/live/ulapi/live'

/** The studio, in which streamers manage their live streams, and the login to the media platform. */
export default {
  'POST /mediaApi/portal/ulapi/cloud/getCloudLoginUrl': getCloudLoginUrl,
  'POST studio/cloudLogin'({ query }) {
    const owner = loginTickets.findOwner(query.ticket)
    if (!owner) return new Rejection('登录地址无效')
    return { ...success, obj: { token: platformTokens.issue(owner) } }
  },

  [`POST ${STUDIO_API}/getLiveList`]: withPlatformUser(listLiveStreams),
  [`POST ${STUDIO_API}/saveLive`]: createLiveStream,
  [`POST ${STUDIO_API}/updateLiveGeneralInfo`]: updateLiveStream,
  [`POST ${STUDIO_API}/publish`]: withLiveStream(publishLiveStream),
  [`POST ${STUDIO_API}/offline`]: withLiveStream(takeLiveStreamOffline),
  [`POST ${STUDIO_API}/startLive`]: withLiveStream(startLiveStream),
  [`POST ${STUDIO_API}/endLive`]: withLiveStream(endLiveStream),
  [`POST ${STUDIO_API}/deleteLive`]: withLiveStream(deleteLiveStream),
  [`POST ${STUDIO_API}/uploadImg`]: uploadCover,
  [`GET ${STUDIO_API}/getLiveSceneAll`]: readLiveStream((liveStream) => ({
    list: scenesOf(liveStream),
  })),
  [`GET ${STUDIO_API}/getSceneResource`]: readLiveStream((liveStream, { query }) => ({
    list: listPushUrls(liveStream, query.sceneId),
  })),
  [`POST ${STUDIO_API}Column/getColumnList`]: withPlatformUser(() => ({
    ...success,
    list: columns,
  })),
} satisfies Routes
