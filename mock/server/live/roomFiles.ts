import type { Comment, Job, Product, Report, Room } from './room.ts'
import { toPublicReport } from './sampleContent.ts'

/**
 * A list that is published in several files, each with a fixed number of items. Another file, the manifest,
 * contains the URLs of these files.
 */
interface ChunkedList {
  /** Number of items in a file. */
  size: number
  /** Returns all items in order. `albumIndex` is only used for the photo wall; it is '0' for other lists. */
  getItems: (room: Room, albumIndex: string) => object[]
  /**
   * Returns whether an item is published. An unpublished item leaves a gap in its file, so that the items
   * after it don't move to another file.
   */
  isPublic?: (item: never) => boolean
  /** Converts the items of a file to its `data`. By default, `data` is the list of items. */
  toData?: (items: object[]) => unknown
}

const CHUNKED_LISTS: Record<string, ChunkedList> = {
  comments: {
    size: 6,
    getItems: ({ comments }) => comments,
    isPublic: ({ status, delFlag }: Comment) => status === 2 && delFlag === 1,
    toData: (comments) => ({ comments }),
  },
  reports: {
    size: 4,
    getItems: ({ reports }) => reports,
    isPublic: ({ auditStatus, isDeleted }: Report) => auditStatus === 2 && !isDeleted,
    toData: (reports) => (reports as Report[]).map(toPublicReport),
  },
  goods: {
    size: 5,
    getItems: ({ products }) => putCurrentFirst(products),
    toData: (products) => ({ goods: products }),
  },
  wall: {
    size: 4,
    getItems: ({ albums }, albumIndex) => Object.values(albums)[Number(albumIndex)] ?? [],
  },
}

/** Moves the product or job that the streamer is currently explaining to the start of the list. */
const putCurrentFirst = <Item extends Product | Job>(items: Item[]) =>
  [...items].sort((a, b) => b.explaining - a.explaining)

const folderOf = ({ id }: Room) => `/json/live/${id}`

/**
 * Returns the time at which a report or comment was published, in milliseconds, or `undefined` for other
 * items. If a message announced the comment, returns the time of that message: it is more exact than
 * `createTime`, which has no milliseconds.
 */
function publishTimeOf({ sentMessages }: Room, item: object) {
  if ('publishTime' in item) return item.publishTime
  if (!('createTime' in item)) return
  const message = sentMessages.find(({ data }) => data === item)
  return message?.ts ?? Date.parse(String(item.createTime).replace(' ', 'T'))
}

function createManifest(room: Room, listName: string, albumIndex = '0') {
  const { size, getItems, isPublic = () => true } = CHUNKED_LISTS[listName]!
  const items = getItems(room, albumIndex)
  const lastItem = items.filter(isPublic as (item: object) => boolean).at(-1)
  return {
    version: items.length,
    data: {
      piecewiseList: Array.from({ length: Math.ceil(items.length / size) }, (_, index) => ({
        jsonUrl: `${folderOf(room)}/${listName}-${albumIndex}-${index}.json`,
      })),
      lastItemTime: lastItem && publishTimeOf(room, lastItem),
    },
  }
}

/** Returns the file with the number `index` of a chunked list, or `undefined` if the list has fewer files. */
function createChunk(room: Room, listName: string, albumIndex: string, index: number) {
  const {
    size,
    getItems,
    isPublic = () => true,
    toData = (items) => items,
  } = CHUNKED_LISTS[listName]!
  const items = getItems(room, albumIndex).slice(index * size, (index + 1) * size)
  if (!items.length) return
  return { data: toData(items.filter(isPublic as (item: object) => boolean)) }
}

/**
 * Delay in milliseconds before the published files contain a new list of activities, coupons, lotteries or
 * red packets. Pages get a message about the change at once.
 */
const PUBLISHING_DELAY = 1000

type OfferList = 'activities' | 'coupons' | 'lotteries' | 'redPackets'

/**
 * Previous versions of lists that were changed less than a second ago, by room id and name of the list. The
 * published files still contain them.
 */
const outdatedLists = new Map<string, object[]>()

/** Replaces a list of a room. The published file still contains the old list for a second. */
export function updateOffers<List extends OfferList>(
  room: Room,
  listName: List,
  items: Room[List],
) {
  const key = `${room.id}/${listName}`
  if (!outdatedLists.has(key)) {
    outdatedLists.set(key, room[listName])
    setTimeout(() => outdatedLists.delete(key), PUBLISHING_DELAY).unref()
  }
  room[listName] = items
}

const readPublishedList = (listName: OfferList) => (room: Room) =>
  outdatedLists.get(`${room.id}/${listName}`) ?? room[listName]

/** Lists the different values of a field, for example `[{ groupName: '农业生产' }, { groupName: '教育培训' }]`. */
const listDistinctValues = (jobs: Job[], field: string) =>
  [...new Set(jobs.map((job) => job[field]))].map((value) => ({ [field]: value }))

/** Published files. The key is the field in `staticData` of `live.json` that contains the file's URL. */
const STATIC_FILES: Record<string, [fileName: string, createData: (room: Room) => unknown]> = {
  LIVE_CONFIG: ['liveConfig', ({ config }) => config],
  LIVE_SCENE: ['liveScene', ({ scenes }) => scenes],
  LIVE_REVIEW_VIDEO: ['reviewVideo', ({ replays }) => replays],
  LIVE_TOP_COMMENT: ['topComment', ({ pinnedComments }) => pinnedComments],
  LIVE_CUSTOM_MENU: ['customMenu', createTabs],
  LIVE_CUSTOM_ICON: ['customIcon', ({ iconLinks }) => iconLinks],
  LIVE_BACKGROUND_LIST_DATA: ['background', ({ backgrounds }) => backgrounds],
  LIVE_ACTIVITY: ['activity', readPublishedList('activities')],
  LIVE_COUPON: ['coupon', readPublishedList('coupons')],
  LIVE_REDPACK_DATA: ['redpack', readPublishedList('redPackets')],
  LIVE_SHOP_GOODS_EXPLAINING_DATA: ['goodsExplaining', ({ products }) => findCurrentItem(products)],
  LIVE_JOB_POST_EXPLAINING_DATA: ['jobExplaining', ({ jobs }) => findCurrentItem(jobs)],
  LIVE_JOB_POST_DATA: [
    'jobPost',
    ({ jobs }) => ({
      postJsonList: putCurrentFirst(jobs),
      groupIndexJsonList: listDistinctValues(jobs, 'groupName'),
      businessIndexJsonList: listDistinctValues(jobs, 'businessName'),
    }),
  ],
}

/** Returns the product or job that the streamer is currently explaining, or an empty object. */
const findCurrentItem = (items: (Product | Job)[]) =>
  items.find(({ explaining }) => explaining) ?? {}

/**
 * Names of chunked lists. The key is the field in `staticData` of `live.json` that contains the URL of the
 * list's manifest.
 */
const STATIC_MANIFESTS: Record<string, string> = {
  LIVE_REPORT_MANIFEST: 'reports',
  LIVE_COMMENT_MANIFEST: 'comments',
  LIVE_SHOP_GOODS_MANIFEST: 'goods',
}

const PHOTO_WALL = 3
const PROGRAMME = 7

/**
 * Returns the tabs of a room. The photo wall and the programme have their content in another file, whose URL
 * is `detailJsonUrl`.
 */
function createTabs(room: Room) {
  const fileNames: Record<number, string> = {
    [PHOTO_WALL]: 'pictureWall',
    [PROGRAMME]: 'programme',
  }
  return room.tabs.map((tab) => {
    const fileName = fileNames[tab.type]
    return fileName ? { ...tab, detailJsonUrl: `${folderOf(room)}/${fileName}.json` } : tab
  })
}

/** Returns the data for the photo wall: the URL of the only album, or a menu of several albums. */
function createPhotoWall(room: Room) {
  const names = Object.keys(room.albums)
  const manifestUrl = (index: number) => `${folderOf(room)}/manifest-wall-${index}.json`
  if (names.length < 2) {
    return { openSubMenu: 0, pictureJsonUrl: manifestUrl(0), subMenu: [] }
  }
  const subMenu = names.map((cName, index) => ({
    id: index + 1,
    cName,
    pictureJsonUrl: manifestUrl(index),
  }))
  return { openSubMenu: 1, pictureJsonUrl: '', subMenu }
}

const createStaticData = (room: Room) => ({
  ...Object.fromEntries(
    Object.entries(STATIC_FILES).map(([key, [fileName]]) => [
      key,
      `${folderOf(room)}/${fileName}.json`,
    ]),
  ),
  ...Object.fromEntries(
    Object.entries(STATIC_MANIFESTS).map(([key, listName]) => [
      key,
      `${folderOf(room)}/manifest-${listName}.json`,
    ]),
  ),
})

/** Functions that create the `data` of the published files, by file name without `.json`. */
const FILES: Record<string, (room: Room) => unknown> = {
  ...Object.fromEntries(Object.values(STATIC_FILES)),
  live: (room) => ({ ...room.detail, staticData: createStaticData(room) }),
  commentLottery: readPublishedList('lotteries'),
  programme: ({ programme }) => programme,
  pictureWall: createPhotoWall,
}

/** Cached files as JSON, by URL. `undefined` while the cache is off. */
let cache: Map<string, string> | undefined

/**
 * Turns a cache for the rooms' files on or off. While it is on, a file doesn't change after its first
 * request.
 */
export function setFileCache(isOn: boolean) {
  cache = isOn ? new Map() : undefined
}

/** Returns the cached file for a URL, or calls `createFile` if there is none or the cache is off. */
export function readCached(url: string, createFile: () => unknown) {
  if (!cache) return createFile()
  if (!cache.has(url)) cache.set(url, JSON.stringify(createFile() ?? null))
  return JSON.parse(cache.get(url)!) ?? undefined
}

/**
 * Returns the current content of a published file. `name` is the file name without `.json`. The result is
 * `undefined` or `false` if there is no such file.
 */
export function getRoomFile(room: Room, name: string) {
  if (Object.hasOwn(FILES, name)) return { data: FILES[name]!(room) }
  const [kind, ...rest] = name.split('-') as [string, ...string[]]
  if (kind === 'manifest') {
    return Object.hasOwn(CHUNKED_LISTS, rest[0]!) && createManifest(room, rest[0]!, rest[1])
  }
  if (Object.hasOwn(CHUNKED_LISTS, kind)) return createChunk(room, kind, rest[0]!, Number(rest[1]))
}
