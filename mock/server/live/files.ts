import type { Comment, Goods, Job, Report, Room } from './room.ts'
import { toPublished } from './talk.ts'

/** A list that is published in pieces, the oldest first. */
interface Pieces {
  size: number
  rows: (room: Room, name: string) => object[]
  /** Rows that aren't public leave a gap in their piece, so that nothing moves into another one. */
  isPublic?: (row: never) => boolean
  /** What a piece's file holds: the rows themselves, or a record with them. */
  wrap?: (rows: object[]) => unknown
}

const PIECES: Record<string, Pieces> = {
  comments: {
    size: 6,
    rows: ({ comments }) => comments,
    isPublic: ({ status, delFlag }: Comment) => status === 2 && delFlag === 1,
    wrap: (comments) => ({ comments }),
  },
  reports: {
    size: 4,
    rows: ({ reports }) => reports,
    isPublic: ({ auditStatus, isDeleted }: Report) => auditStatus === 2 && !isDeleted,
    wrap: (reports) => (reports as Report[]).map(toPublished),
  },
  goods: { size: 5, rows: ({ goods }) => explainedFirst(goods), wrap: (goods) => ({ goods }) },
  wall: { size: 4, rows: ({ walls }, name) => Object.values(walls)[Number(name)] ?? [] },
}

const explainedFirst = <Offer extends Goods | Job>(offers: Offer[]) =>
  [...offers].sort((a, b) => b.explaining - a.explaining)

const folder = ({ id }: Room) => `/json/live/${id}`

/** When a row was published. Comments tell it only to the second, unless their message is known. */
function timeOf({ sent }: Room, row: object) {
  if ('publishTime' in row) return row.publishTime
  if (!('createTime' in row)) return
  const message = sent.find(({ data }) => data === row)
  return message?.ts ?? Date.parse(String(row.createTime).replace(' ', 'T'))
}

/** Names the pieces of a list. `name` tells several lists of one kind apart. */
function manifest(room: Room, kind: string, name = '0') {
  const { size, rows, isPublic = () => true } = PIECES[kind]!
  const all = rows(room, name)
  const last = all.filter(isPublic as (row: object) => boolean).at(-1)
  return {
    version: all.length,
    data: {
      piecewiseList: Array.from({ length: Math.ceil(all.length / size) }, (_, at) => ({
        jsonUrl: `${folder(room)}/${kind}-${name}-${at}.json`,
      })),
      lastItemTime: last && timeOf(room, last),
    },
  }
}

function piece(room: Room, kind: string, name: string, at: number) {
  const { size, rows, isPublic = () => true, wrap = (all) => all } = PIECES[kind]!
  const found = rows(room, name).slice(at * size, (at + 1) * size)
  return found.length
    ? { data: wrap(found.filter(isPublic as (row: object) => boolean)) }
    : undefined
}

/** Milliseconds by which a file is written later than the message that tells what is new in it. */
const LAG = 1000

type Offered = 'activities' | 'coupons' | 'lotteries' | 'packets'

/** What files still hold that are about to be written. */
const older = new Map<string, object[]>()

/** Changes what a room offers; its file follows. */
export function offer<List extends Offered>(room: Room, list: List, rows: Room[List]) {
  const key = `${room.id}/${list}`
  if (!older.has(key)) {
    older.set(key, room[list])
    setTimeout(() => older.delete(key), LAG).unref()
  }
  room[list] = rows
}

const written = (list: Offered) => (room: Room) => older.get(`${room.id}/${list}`) ?? room[list]

const groupsOf = (jobs: Job[], name: string) =>
  [...new Set(jobs.map((job) => job[name]))].map((value) => ({ [name]: value }))

/** The files that a live's record names, by the key under which it does. */
const NAMED: Record<string, [file: string, body: (room: Room) => unknown]> = {
  LIVE_CONFIG: ['liveConfig', ({ config }) => config],
  LIVE_SCENE: ['liveScene', ({ scenes }) => scenes],
  LIVE_REVIEW_VIDEO: ['reviewVideo', ({ replays }) => replays],
  LIVE_TOP_COMMENT: ['topComment', ({ pinned }) => pinned],
  LIVE_CUSTOM_MENU: ['customMenu', tabsOf],
  LIVE_CUSTOM_ICON: ['customIcon', ({ icons }) => icons],
  LIVE_BACKGROUND_LIST_DATA: ['background', ({ backgrounds }) => backgrounds],
  LIVE_ACTIVITY: ['activity', written('activities')],
  LIVE_COUPON: ['coupon', written('coupons')],
  LIVE_REDPACK_DATA: ['redpack', written('packets')],
  LIVE_SHOP_GOODS_EXPLAINING_DATA: ['goodsExplaining', ({ goods }) => explained(goods)],
  LIVE_JOB_POST_EXPLAINING_DATA: ['jobExplaining', ({ jobs }) => explained(jobs)],
  LIVE_JOB_POST_DATA: [
    'jobPost',
    ({ jobs }) => ({
      postJsonList: explainedFirst(jobs),
      groupIndexJsonList: groupsOf(jobs, 'groupName'),
      businessIndexJsonList: groupsOf(jobs, 'businessName'),
    }),
  ],
}

const explained = (offers: (Goods | Job)[]) => offers.find(({ explaining }) => explaining) ?? {}

/** Lists in pieces, by the key under which a live's record names them. */
const MANIFESTS: Record<string, string> = {
  LIVE_REPORT_MANIFEST: 'reports',
  LIVE_COMMENT_MANIFEST: 'comments',
  LIVE_SHOP_GOODS_MANIFEST: 'goods',
}

const WALL = 3
const PROGRAMME = 7

/** The tabs; two kinds have a file of their own. */
function tabsOf(room: Room) {
  const details: Record<number, string> = { [WALL]: 'pictureWall', [PROGRAMME]: 'programme' }
  return room.menu.map((entry) => {
    const file = details[entry.type]
    return file ? { ...entry, detailJsonUrl: `${folder(room)}/${file}.json` } : entry
  })
}

function wallOf(room: Room) {
  const names = Object.keys(room.walls)
  const address = (at: number) => `${folder(room)}/manifest-wall-${at}.json`
  if (names.length < 2) {
    return { openSubMenu: 0, pictureJsonUrl: address(0), subMenu: [] }
  }
  const subMenu = names.map((cName, at) => ({ id: at + 1, cName, pictureJsonUrl: address(at) }))
  return { openSubMenu: 1, pictureJsonUrl: '', subMenu }
}

const addresses = (room: Room) => ({
  ...Object.fromEntries(
    Object.entries(NAMED).map(([key, [file]]) => [key, `${folder(room)}/${file}.json`]),
  ),
  ...Object.fromEntries(
    Object.entries(MANIFESTS).map(([key, kind]) => [key, `${folder(room)}/manifest-${kind}.json`]),
  ),
})

const FILES: Record<string, (room: Room) => unknown> = {
  ...Object.fromEntries(Object.values(NAMED)),
  live: (room) => ({ ...room.detail, staticData: addresses(room) }),
  commentLottery: written('lotteries'),
  programme: ({ programme }) => programme,
  pictureWall: wallOf,
}

/** Files as a cache keeps them, by their addresses; nothing while none does. */
let cache: Map<string, string> | undefined

/** Puts a cache before the files: whoever asks for the same address again gets what it held before. */
export function setCache(isOn: boolean) {
  cache = isOn ? new Map() : undefined
}

/** What a file holds for somebody who asks for this address. */
export function cached(address: string, read: () => unknown) {
  if (!cache) return read()
  if (!cache.has(address)) cache.set(address, JSON.stringify(read() ?? null))
  return JSON.parse(cache.get(address)!) ?? undefined
}

/** What a file of a room holds now, by its name without an ending. */
export function fileOf(room: Room, name: string) {
  if (Object.hasOwn(FILES, name)) return { data: FILES[name]!(room) }
  const [kind, ...rest] = name.split('-') as [string, ...string[]]
  if (kind === 'manifest')
    return Object.hasOwn(PIECES, rest[0]!) && manifest(room, rest[0]!, rest[1])
  if (Object.hasOwn(PIECES, kind)) return piece(room, kind, rest[0]!, Number(rest[1]))
}
