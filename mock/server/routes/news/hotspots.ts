import type { Edition } from '../../../editions.ts'
import { contentsOf } from '../../data/archive.ts'
import { pageOf, today } from '../../data/common.ts'
import { BROAD_PICTURE, LARGE_PICTURE } from '../../data/contentTypes.ts'
import { followedBy, mediaAccountsOf } from '../../data/mediaAccounts.ts'
import { mediaContentsOf, toRecord, type MediaContent } from '../../data/mediaContents.ts'
import { findTheme, themesOf } from '../../data/themes.ts'
import { createDice } from '../../images/pen.ts'
import { personal, readerOf, signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'
import { signed } from '../../signature.ts'

const done = { status: '200', msg: 'success' }

/** A page of contents; these lists show large pictures twice as wide as high. */
function listContents(call: Call, rows: MediaContent[]) {
  const { list, ...counts } = pageOf(rows, call.form)
  const follows = followedBy(call.site!, readerOf(call))
  return {
    ...done,
    ...counts,
    list: list.map((content) => {
      const { data, ...record } = toRecord(content, follows)
      const isLarge = data.mListpattern === LARGE_PICTURE
      return { ...record, data: { ...data, ...(isLarge && { mListpattern: BROAD_PICTURE }) } }
    }),
  }
}

/** Orders of a list by position: the hottest first, or the newest. */
const HOTTEST = '2'

/** What was published between two moments, in the whole town or by the accounts of one county. */
function listByPosition(call: Call) {
  const { startTime, endTime, sortType, county } = call.form as Record<string, string>
  const accounts = mediaAccountsOf(call.site!).filter((one) => !county || one.county === county)
  const ids = new Set(accounts.map(({ id }) => id))
  const rows = mediaContentsOf(call.site!).filter(
    ({ mediaId, publishTime }) =>
      ids.has(mediaId) && publishTime >= startTime! && publishTime <= endTime!,
  )
  return listContents(
    call,
    sortType === HOTTEST ? rows.sort((one, other) => other.heatVal - one.heatVal) : rows,
  )
}

const DAY = 86_400_000
const isDay = (text: unknown) => /^\d{4}-\d\d-\d\d$/.test(String(text))

/** How many accounts a ranking has. */
const RANKED = 20

/** The accounts that moved people most between two days. No day that is still to come counts. */
function rankAccounts({ site, form }: Call) {
  const { startDate, endDate } = form as Record<string, string>
  if (!isDay(startDate) || !isDay(endDate)) return new Refusal('日期格式错误')
  const last = endDate! < today() ? endDate! : today()
  const days = (Date.parse(last) - Date.parse(startDate!)) / DAY + 1
  const rows = mediaAccountsOf(site!).map(({ id, name, logo }) => {
    const luck = createDice(`${id}/${startDate}`).between(0.2, 1)
    return { id, name, logo, heatVal: Math.floor(luck ** 3 * 4000 * days) }
  })
  rows.sort((one, other) => other.heatVal - one.heatVal)
  return { ...done, list: days > 0 ? rows.slice(0, RANKED) : [] }
}

function tellTheme({ site, form }: Call) {
  const theme = findTheme(site!, form.id)
  return theme ? { ...done, ...theme, contents: undefined } : { status: '404', msg: '该主题已结束' }
}

/** What is shown above what is hot. One slide has only the older field, one leads nowhere. */
function slidesOf(site: Edition) {
  const home = `https://${site.host}.velmor.example`
  const theme = `/pages/mediaNew/hotThemeDetail/index?id=${themesOf(site)[0]!.id}&hideTopView=1`
  const report = contentsOf(site, 'xiangcun', 1)[0]!.record.id
  return [
    ['journey', 'https://static.velmor.example/special/journey.html', ''],
    ['market', `${home}/h5/QV_Client/index.html#${theme}`, ''],
    ['village', '', `${home}/special/${report}.html`],
    ['greeting', '', ''],
  ].map(([name, linkUrl, url], at) => ({
    id: at + 1,
    linkUrl,
    url,
    coverImg: `https://static.velmor.example/image/client-h5/slide_${name}.png`,
  }))
}

const MP = '/mpapi/api/mp'
const PAGE = 'pageNum pageSize'

/** What moves the town: themes, rankings and the hottest contents of media accounts. */
export default {
  [`POST ${MP}/carousel/getCarousel`]: signed(({ site }) => ({ ...done, list: slidesOf(site!) })),
  [`POST ${MP}/topic/getTopic`]: signed(({ site }) => ({
    ...done,
    list: themesOf(site!).map(({ id, title, coverImg }) => ({ id, title, coverImg })),
  })),
  [`POST ${MP}/topic/getTopicDetail`]: signedWith('id', tellTheme),
  'POST /mpapi/api/heatlist/getMediaHeatList': signedWith('startDate endDate', rankAccounts),
  [`POST ${MP}/content/getContentListByPosition`]: signedWith(
    `startTime endTime sortType ${PAGE}`,
    listByPosition,
  ),
  /** What the accounts publish that the reader follows. */
  [`POST ${MP}/content/getAttentionListV2`]: signedWith(
    PAGE,
    personal((call) => {
      const follows = followedBy(call.site!, readerOf(call))
      return listContents(
        call,
        mediaContentsOf(call.site!).filter(({ mediaId }) => follows.has(mediaId)),
      )
    }),
  ),
} satisfies Family
