import { settings } from '../../../settings.ts'
import { contentsOfCard } from '../../data/cards.ts'
import { allChannelContents, findChannelContent } from '../../data/channelContents.ts'
import { listItemsOf, sortByPublishTime, type ListItem } from '../../data/channelLists.ts'
import { findChannelAlias } from '../../data/channels.ts'
import { matchesKeywords, paginate } from '../../data/common.ts'
import { Layout, STYLE_CARD } from '../../data/contentTypes.ts'
import { detailForUser, publishedDetail } from '../../data/details.ts'
import { oncePerEdition, oncePerKey } from '../../data/oncePerEdition.ts'
import { playlistOf } from '../../data/playlists.ts'
import { countLikes } from '../../data/reactions.ts'
import { publishedTopic, topicGroupItems, topicItems } from '../../data/topics.ts'
import { createWebPage } from '../../html.ts'
import { fieldsOf, likerIdOf, requireFields, requireSignedFields } from '../../requestFields.ts'
import { Rejection, type Handler, type MockRequest, type Routes } from '../../server.ts'
import { requireSignature } from '../../signature.ts'

const PAGE_FIELDS = 'pageNum pageSize'

/**
 * Creates a handler that responds with a page of a list, or with `missingResponse` if `findItems` returns
 * `undefined`.
 */
const handleList =
  (
    findItems: (request: MockRequest) => object[] | undefined,
    missingResponse: object = new Rejection('没有这个列表'),
  ): Handler =>
  (request) => {
    const items = findItems(request)
    return items ? { status: '200', ...paginate(items, fieldsOf(request)) } : missingResponse
  }

function channelItemsOf(request: MockRequest) {
  const alias = findChannelAlias(request.edition!, fieldsOf(request).channelId)
  return alias === undefined ? undefined : listItemsOf(request.edition!, alias)
}

const allItemsOf = oncePerEdition((edition) =>
  sortByPublishTime(allChannelContents(edition).map(({ record }): ListItem => record)),
)

const removeMarkup = (html: string) => html.replace(/<[^>]*>|&\w+;/g, '')

/** Returns the summary and text of a content, for searches. Cached, because creating them takes time. */
const searchableTextOf = oncePerKey((edition, id) => {
  const content = findChannelContent(edition, id)
  if (!content) return ''
  const { story, render } = content
  return [story.lead, ...(story.body ?? [])].map(render).join()
})

/**
 * Creates a handler that responds with a page of the items whose title or text contains the keyword.
 * `searchType` 1 searches only the titles.
 */
const handleSearch = (findItems: (request: MockRequest) => ListItem[] | undefined) =>
  handleList((request) => {
    const { keyword, searchType } = fieldsOf(request)
    const hasKeyword = ({ id, data }: ListItem) =>
      matchesKeywords(removeMarkup(data.title), keyword) ||
      (searchType !== '1' && matchesKeywords(searchableTextOf(request.edition!, id), keyword))
    return findItems(request)?.filter((item) => item.contentType !== STYLE_CARD && hasKeyword(item))
  })

function getDetail(request: MockRequest) {
  const detail = detailForUser(request.edition!, String(request.query.id), likerIdOf(request))
  return detail ? { status: '200', ...detail } : { status: '404', msg: '内容不存在' }
}

/** Returns the published file of a content. Its folder is the date on which the content was created. */
function getPublishedDetail({ edition, params: { year, month, day, id } }: MockRequest) {
  const detail = publishedDetail(edition!, id!)
  return detail?.createtime.startsWith(`${year}-${month}-${day} `) ? detail : undefined
}

/**
 * Returns the numbers of readers and likes of several contents. `contentIds` is a list of
 * `<id>_<contentType>`, joined by commas.
 */
const countReadersAndLikes = ({ form }: MockRequest) => ({
  status: '200',
  list: String(form.contentIds)
    .split(',')
    .map((pair) => {
      const id = pair.split('_')[0]!
      return { id, readCount: countLikes(id) * 17, praiseCount: countLikes(id) }
    }),
})

/** Returns a simple web page for a content. */
function getSpecialPage({ edition, params }: MockRequest) {
  const content = edition && findChannelContent(edition, params.id!)
  if (!content) return
  const { title, mCoverImg } = content.record.data
  return createWebPage(removeMarkup(title), content.render(content.story.lead), mCoverImg)
}

const MAX_SLIDE_COUNT = 5

/** Aliases of the channels with slides in their carousel. Other channels have an empty carousel. */
const CHANNELS_WITH_SLIDES =
  'toutiao wenlv tiyu xiangcun topic_channel cyq_paipai lvyou LY_cclb LY_hxlb LY_glyj LY_cw sbgc wm_yaowen'.split(
    ' ',
  )

/** Returns the carousel of a channel: its latest contents with a large image, without pinned ones. */
function getCarousel({ edition, params }: MockRequest) {
  const alias = params.alias === 'wenmingshijian' ? 'wm_yaowen' : params.alias!
  const items = edition && listItemsOf(edition, alias)
  if (!items) return
  if (!CHANNELS_WITH_SLIDES.includes(alias)) return { list: [] }
  const slides = items.filter(
    ({ isTop, data }) => !isTop && data.mListpattern === Layout.LARGE_IMAGE,
  )
  return {
    list: slides.slice(0, MAX_SLIDE_COUNT).map(({ data, ...item }, index) => ({
      ...item,
      data: { ...data, mCarouselImg_s: data.mCoverImg, showTitle: index === 3 ? 0 : 1 },
    })),
  }
}

const listChannelContents = requireFields(`channelId ${PAGE_FIELDS}`, handleList(channelItemsOf))

/**
 * Returns whether the request comes from `Dizuzavurere` in a browser. All these requests have the same fixed
 * signature.
 */
const hasPracticeSignature = ({ query }: MockRequest) =>
  query.signature === settings.VITE_PRACTICE_CONTENT_SIGNATURE

const CONTENT_API = '/contentapi/api/content'
const CARD_API = '/contentapi/api/styleCard'
const TOPIC_API = '/contentapi/api/topic'

const listCardContents = requireSignedFields(
  `styleCardId channelId ${PAGE_FIELDS}`,
  handleList(({ edition, query }) => contentsOfCard(edition!, query.styleCardId)),
)

/** The contents of channels, cards and topics. */
export default {
  'GET /json/carousel/:alias.carouseljson': getCarousel,
  'GET /json/content/:year/:month/:day/:id.detailjson': getPublishedDetail,
  'GET /json/topic/:year/:month/:day/:id/:file'({ edition, params }) {
    const { year, month, day, id, file } = params
    return publishedTopic(edition!, `${year}/${month}/${day}`, id!, file!)
  },
  'GET /special/:id.html': getSpecialPage,
  'GET static/special/journey.html': ({ query }) =>
    query.title
      ? createWebPage(String(query.title), '由合作单位的网页提供。')
      : createWebPage('春运回家路', '一列火车，一张车票，一扇亮着灯的窗。互动长卷，向下滑动。'),

  [`GET ${CONTENT_API}/getContentList`](request) {
    const handler = hasPracticeSignature(request)
      ? listChannelContents
      : requireSignature(listChannelContents)
    return handler(request)
  },
  [`GET ${CONTENT_API}/getContentDetail`]: requireSignedFields('id contentType', getDetail),
  [`GET ${CARD_API}/getStyleCardContentList`]: listCardContents,
  [`GET ${CARD_API}/getTopicInfo`]: listCardContents,
  [`GET ${TOPIC_API}/getTopicContents`]: requireSignedFields(
    `topicId ${PAGE_FIELDS}`,
    handleList(({ edition, query }) => topicItems(edition!, query.topicId), {
      status: '404',
      msg: '专题已下线',
    }),
  ),
  [`GET ${TOPIC_API}/getTopicChannelContentList`]: requireSignedFields(
    `groupId ${PAGE_FIELDS}`,
    handleList(({ edition, query }) => topicGroupItems(edition!, query.groupId)),
  ),
  [`POST ${CONTENT_API}/getChannelAllContents`]: requireSignedFields(
    `channelId channelCode ${PAGE_FIELDS}`,
    handleSearch(channelItemsOf),
  ),
  [`POST ${CONTENT_API}/search/v3`]: requireSignedFields(
    `channelId channelCode keyword searchType ${PAGE_FIELDS}`,
    handleSearch(({ edition }) => allItemsOf(edition!)),
  ),
  [`POST ${CONTENT_API}/getAudioListBySort`]: requireSignedFields(
    'audioId channelId channelCode',
    ({ edition, form }) => ({ status: '200', list: playlistOf(edition!, String(form.audioId)) }),
  ),
  'POST /auxiliaryapi/api/read/getStatisticsCountBatch': requireSignedFields(
    'contentIds',
    countReadersAndLikes,
  ),
  'POST /recommendapi/recommend/contents': requireSignature(
    handleList(({ edition }) => listItemsOf(edition!, 'toutiao')),
  ),
} satisfies Routes
