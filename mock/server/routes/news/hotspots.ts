import type { Edition } from '../../../editions.ts'
import { contentsOfChannel } from '../../data/channelContents.ts'
import { paginate, today } from '../../data/common.ts'
import { Layout } from '../../data/contentTypes.ts'
import { followedAccountIds, mediaAccountsOf } from '../../data/mediaAccounts.ts'
import { mediaContentsOf, toListItem, type MediaContent } from '../../data/mediaContents.ts'
import { findTheme, themesOf } from '../../data/themes.ts'
import { createRandom } from '../../random.ts'
import { requireLogin, requireSignedFields, userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'
import { requireSignature } from '../../signature.ts'

const success = { status: '200', msg: 'success' }

/** Responds with a page of contents. In these lists, large images have the aspect ratio 2:1. */
function listContents(request: MockRequest, contents: MediaContent[]) {
  const { list, ...counts } = paginate(contents, request.form)
  const userAccountIds = followedAccountIds(request.edition!, userIdOf(request))
  return {
    ...success,
    ...counts,
    list: list.map((content) => {
      const { data, ...item } = toListItem(content, userAccountIds)
      const isLarge = data.mListpattern === Layout.LARGE_IMAGE
      return { ...item, data: { ...data, ...(isLarge && { mListpattern: Layout.WIDE_IMAGE }) } }
    }),
  }
}

/** Value of `sortType` that puts the most popular contents first. Otherwise, the newest ones are first. */
const HOTTEST_FIRST = '2'

/**
 * Lists the contents that were published from `startTime` to `endTime`, optionally only those of accounts
 * from one county.
 */
function listContentsByCounty(request: MockRequest) {
  const { startTime, endTime, sortType, county } = request.form as Record<string, string>
  const accounts = mediaAccountsOf(request.edition!).filter(
    (account) => !county || account.county === county,
  )
  const accountIds = new Set(accounts.map(({ id }) => id))
  const contents = mediaContentsOf(request.edition!).filter(
    ({ mediaId, publishTime }) =>
      accountIds.has(mediaId) && publishTime >= startTime! && publishTime <= endTime!,
  )
  if (sortType === HOTTEST_FIRST) contents.sort((a, b) => b.heatVal - a.heatVal)
  return listContents(request, contents)
}

/** A day in ms. */
const DAY = 86_400_000
const isDate = (text: unknown) => /^\d{4}-\d\d-\d\d$/.test(String(text))

/** Number of accounts in a ranking. */
const RANKING_LENGTH = 20

/**
 * Returns the accounts that were most popular from `startDate` to `endDate`. Days after today don't count.
 */
function rankAccounts({ edition, form }: MockRequest) {
  const { startDate, endDate } = form as Record<string, string>
  if (!isDate(startDate) || !isDate(endDate)) return new Rejection('日期格式错误')
  const lastDate = endDate! < today() ? endDate! : today()
  const dayCount = (Date.parse(lastDate) - Date.parse(startDate!)) / DAY + 1
  const accounts = mediaAccountsOf(edition!).map(({ id, name, logo }) => {
    const popularity = createRandom(`${id}/${startDate}`).between(0.2, 1) ** 3
    return { id, name, logo, heatVal: Math.floor(popularity * 4000 * dayCount) }
  })
  accounts.sort((a, b) => b.heatVal - a.heatVal)
  return { ...success, list: dayCount > 0 ? accounts.slice(0, RANKING_LENGTH) : [] }
}

function getTheme({ edition, form }: MockRequest) {
  const theme = findTheme(edition!, form.id)
  return theme
    ? { ...success, ...theme, contents: undefined }
    : { status: '404', msg: '该主题已结束' }
}

/**
 * Returns the slides for the page with popular contents. One slide has its link in `url` instead of
 * `linkUrl`, another has no link.
 */
function slidesOf(edition: Edition) {
  const serverUrl = `https://${edition.subdomain}.velmor.example`
  const themeRoute = `/pages/mediaNew/hotThemeDetail/index?id=${themesOf(edition)[0]!.id}&hideTopView=1`
  const contentId = contentsOfChannel(edition, 'xiangcun', 1)[0]!.record.id
  return [
    ['journey', 'https://static.velmor.example/special/journey.html', ''],
    ['market', `${serverUrl}/h5/QV_Client/index.html#${themeRoute}`, ''],
    ['village', '', `${serverUrl}/special/${contentId}.html`],
    ['greeting', '', ''],
  ].map(([name, linkUrl, url], index) => ({
    id: index + 1,
    linkUrl,
    url,
    coverImg: `https://static.velmor.example/image/client-h5/slide_${name}.png`,
  }))
}

const API = '/mpapi/api/mp'
const PAGE_FIELDS = 'pageNum pageSize'

/** Popular themes, accounts and contents of media accounts. */
export default {
  [`POST ${API}/carousel/getCarousel`]: requireSignature(({ edition }) => ({
    ...success,
    list: slidesOf(edition!),
  })),
  [`POST ${API}/topic/getTopic`]: requireSignature(({ edition }) => ({
    ...success,
    list: themesOf(edition!).map(({ id, title, coverImg }) => ({ id, title, coverImg })),
  })),
  [`POST ${API}/topic/getTopicDetail`]: requireSignedFields('id', getTheme),
  'POST /mpapi/api/heatlist/getMediaHeatList': requireSignedFields(
    'startDate endDate',
    rankAccounts,
  ),
  [`POST ${API}/content/getContentListByPosition`]: requireSignedFields(
    `startTime endTime sortType ${PAGE_FIELDS}`,
    listContentsByCounty,
  ),
  /** Lists the contents of the accounts that the user follows. */
  [`POST ${API}/content/getAttentionListV2`]: requireSignedFields(
    PAGE_FIELDS,
    requireLogin((request) => {
      const userAccountIds = followedAccountIds(request.edition!, userIdOf(request))
      const contents = mediaContentsOf(request.edition!)
      return listContents(
        request,
        contents.filter(({ mediaId }) => userAccountIds.has(mediaId)),
      )
    }),
  ),
} satisfies Routes
