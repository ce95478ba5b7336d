import { idOf, pageOf } from '../../data/common.ts'
import {
  addLive,
  columns,
  findLive,
  LINK,
  livesOf,
  ON_AIR,
  PUBLISHED,
  removeLive,
  REPLAY,
  scenesOf,
  toManaged,
  UNPUBLISHED,
  UPCOMING,
  type Live,
  type LiveForm,
} from '../../data/lives.ts'
import { findPerson } from '../../data/people.ts'
import { loginTickets, loginTokens, platformTokens } from '../../data/tokens.ts'
import { keepFile } from '../../data/uploads.ts'
import { deskOf } from '../../live/producer.ts'
import { Refusal, type Call, type Family, type Handler } from '../../server.ts'

/** Makes every token that opens the media platform too old. */
export const expireTokens = () => platformTokens.expire()

const done = { status: 200, msg: 'success' }
const expired = { status: 406, msg: '登录已过期' }
const failed = (msg: string) => ({ status: 500, msg })

/** Lets a call through whose token is still good, as that of the site and user whom it was given. */
export const opened =
  (handler: (call: Call, userId: string) => unknown): Handler =>
  (call) => {
    const owner = platformTokens.ownerOf(call.headers.zstoken)
    return owner ? handler({ ...call, site: owner.site }, owner.userId) : expired
  }

/** Where a login token is good for one that opens the media platform. */
function tellLoginAddress({ site, form, headers }: Call) {
  const owner = loginTokens.ownerOf(headers.zstoken)
  if (!owner) return new Refusal('登录凭证无效')
  if (form.siteId !== site!.siteId) return new Refusal('站点不符')
  if (!['1', '2'].includes(String(form.deviceType)) || !form.deviceNo) {
    return new Refusal('设备信息不全')
  }
  const address = `https://studio.velmor.example/cloudLogin?ticket=${loginTickets.give(owner)}`
  return { ...done, obj: encodeURIComponent(address) }
}

/** The lives that have the values asked for. Who wants them all leaves a value out. */
function listOwnLives({ site, json }: Call) {
  const rows = livesOf(site!).filter((live) =>
    (['onlineState', 'liveState', 'type'] as const).every(
      (name) => !(name in json) || live[name] === json[name],
    ),
  )
  const { list, ...counts } = pageOf(rows, json)
  return { ...done, ...counts, list: list.map((live) => toManaged(site!, live)) }
}

/** Does something to the live that a call names; `act` may give the reason why it can't be done. */
const change = (act: (live: Live, call: Call) => string | void) =>
  opened((call) => {
    const live = findLive(call.site!, call.json.id)
    const trouble = live ? act(live, call) : '直播不存在或已删除'
    return trouble ? failed(trouble) : done
  })

function start(live: Live) {
  if (live.type === LINK) return '外链直播不能在这里开播'
  if (live.liveState !== UPCOMING) return '直播已经开始过了'
  live.liveState = ON_AIR
  publish(live)
  deskOf(live.id).start()
}

function end(live: Live) {
  if (live.liveState !== ON_AIR) return '直播还没有开始'
  live.liveState = REPLAY
  deskOf(live.id).end(live.title)
}

function publish(live: Live) {
  live.onlineState = PUBLISHED
  deskOf(live.id).publish()
}

function takeOffline(live: Live) {
  live.onlineState = UNPUBLISHED
  deskOf(live.id).goOffline()
}

function remove(live: Live, { site }: Call) {
  if (live.liveState === ON_AIR && live.type !== LINK) return '正在直播，请先结束直播'
  removeLive(site!, live)
}

const FIELDS = 'id type title startTime coverImg liveState columnId linkUrl'.split(' ')

/** What is wrong with what a streamer says of a live. */
function faultOf(json: Call['json']) {
  const missing = FIELDS.find((name) => !(name in json))
  if (missing) return `缺少参数 ${missing}`
  const { type, title, startTime, coverImg, liveState, columnId, linkUrl } = json
  if (![1, 2, 3].includes(Number(type))) return '直播类型不正确'
  if (![1, 2, 3].includes(Number(liveState))) return '直播状态不正确'
  if (!String(title).trim()) return '请输入直播标题'
  if (!/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/.test(String(startTime))) return '开播时间格式不正确'
  if (!coverImg) return '请上传列表图'
  if (!columns.some(({ id }) => id === Number(columnId))) return '直播栏目不存在'
  if (type === LINK && !/^https?:\/\//.test(String(linkUrl))) return '直播外链须以 http 开头'
}

/** The state of a live that is pushed changes when it begins and ends, whatever the form says. */
function toForm({ type, liveState, linkUrl, columnId, ...json }: Call['json'], state: number) {
  const isLink = type === LINK
  return {
    title: json.title,
    startTime: json.startTime,
    coverImg: json.coverImg,
    type,
    columnId: Number(columnId),
    liveState: isLink ? liveState : state,
    linkUrl: isLink ? linkUrl : '',
  } as LiveForm
}

const save = opened(({ site, json }, userId) => {
  const fault = faultOf(json)
  if (fault) return failed(fault)
  const streamer = findPerson(site!, userId)?.name ?? site!.name
  return { ...done, obj: { id: addLive(site!, streamer, toForm(json, UPCOMING)) } }
})

const update = change((live, { json }) => {
  const fault = faultOf(json)
  if (fault) return fault
  if (json.type !== live.type) return '直播类型不能修改'
  const { coverImg } = live
  Object.assign(live, toForm(json, live.liveState))
  if (live.coverImg !== coverImg) live.cover_s = ''
})

/** Tells of the live that a query names. */
const tell = (answer: (live: Live, call: Call) => object) =>
  opened((call) => {
    const live = findLive(call.site!, call.query.liveId)
    return live ? { ...done, ...answer(live, call) } : failed('直播不存在或已删除')
  })

/** Where the film of a scene is to be sent. No drone has an address before it has risen. */
function pushAddresses(live: Live, sceneId: unknown) {
  const scene = scenesOf(live).find(({ id }) => String(id) === sceneId)
  if (!scene || scene.title === '航拍') return []
  const secret = idOf(`push/${scene.id}`)
  return [{ url: `rtmp://push.velmor.example/live/${scene.id}?txSecret=${secret}` }]
}

let uploaded = 0

/** Every other picture is named by where it lies on the server. */
const keepCover = opened(({ form: { scene, file } }) => {
  if (scene !== '2' || !(file instanceof Blob)) return failed('请选择图片')
  const address = keepFile(file)
  const path = uploaded++ % 2 ? address : address.replace('https://', '/root/')
  return { ...done, obj: { path } }
})

/** Only the login address tells where streamers work: at a server apart from that of the viewers. */
const LIVE = 'studio/mediaApi/live/ulapi/live'

/** The media platform, how a phone's user gets in, and the lives that streamers run there. */
export default {
  'POST /mediaApi/portal/ulapi/cloud/getCloudLoginUrl': tellLoginAddress,
  'POST studio/cloudLogin'({ query }) {
    const owner = loginTickets.ownerOf(query.ticket)
    if (!owner) return new Refusal('登录地址无效')
    return { ...done, obj: { token: platformTokens.give(owner) } }
  },

  [`POST ${LIVE}/getLiveList`]: opened(listOwnLives),
  [`POST ${LIVE}/saveLive`]: save,
  [`POST ${LIVE}/updateLiveGeneralInfo`]: update,
  [`POST ${LIVE}/publish`]: change(publish),
  [`POST ${LIVE}/offline`]: change(takeOffline),
  [`POST ${LIVE}/startLive`]: change(start),
  [`POST ${LIVE}/endLive`]: change(end),
  [`POST ${LIVE}/deleteLive`]: change(remove),
  [`POST ${LIVE}/uploadImg`]: keepCover,
  [`GET ${LIVE}/getLiveSceneAll`]: tell((live) => ({ list: scenesOf(live) })),
  [`GET ${LIVE}/getSceneResource`]: tell((live, { query }) => ({
    list: pushAddresses(live, query.sceneId),
  })),
  [`POST ${LIVE}Column/getColumnList`]: opened(() => ({
    ...done,
    list: columns,
  })),
} satisfies Family
