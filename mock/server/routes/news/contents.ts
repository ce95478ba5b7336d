import type { Edition } from '../../../editions.ts'
import { settings } from '../../../settings.ts'
import { archiveOf, findArticle } from '../../data/archive.ts'
import { contentsOfCard } from '../../data/cards.ts'
import { aliasOf } from '../../data/channels.ts'
import { isFound, pageOf } from '../../data/common.ts'
import { STYLE_CARD } from '../../data/contentTypes.ts'
import { detailFor, publishedDetail } from '../../data/details.ts'
import { newestFirst, rowsOf, type Row } from '../../data/lists.ts'
import { perEdition, perName } from '../../data/memory.ts'
import { playlistOf } from '../../data/playlists.ts'
import { countPraises } from '../../data/reactions.ts'
import { publishedTopic, rowsOfGroup, rowsOfTopic } from '../../data/topics.ts'
import { webPage } from '../../html.ts'
import { asked, needs, praiserOf, signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family, type Handler } from '../../server.ts'
import { signed } from '../../signature.ts'

const PAGE = 'pageNum pageSize'

/** Answers with the page that a call asks of the rows that `find` gives. */
const paged =
  (find: (call: Call) => object[] | undefined): Handler =>
  (call) => {
    const rows = find(call)
    return rows ? { status: '200', ...pageOf(rows, asked(call)) } : new Refusal('没有这个列表')
  }

function rowsOfChannel(call: Call) {
  const alias = aliasOf(call.site!, asked(call).channelId)
  return alias === undefined ? undefined : rowsOf(call.site!, alias)
}

const everythingOf = perEdition((site) =>
  newestFirst(archiveOf(site).map(({ record }): Row => record)),
)

/** Titles may carry markup and entities, which nobody searches for. */
const plain = (markup: string) => markup.replace(/<[^>]*>|&\w+;/g, '')

/** The summary and the text of a content, put together once for all searches. */
const textOf = perName((site, id) => {
  const content = findArticle(site, id)
  return content
    ? [content.story.lead, ...(content.story.body ?? [])].map(content.write).join()
    : ''
})

/** Whether the words stand in a content: in its title alone, or also in its text. */
const holds = (site: Edition, { id, data }: Row, keyword: unknown, titleOnly: boolean) =>
  isFound(plain(data.title), keyword) || (!titleOnly && isFound(textOf(site, id), keyword))

const search = (find: (call: Call) => Row[] | undefined) =>
  paged((call) => {
    const { keyword, searchType } = asked(call)
    return find(call)?.filter(
      (row) =>
        row.contentType !== STYLE_CARD && holds(call.site!, row, keyword, searchType === '1'),
    )
  })

function showDetail(call: Call) {
  const detail = detailFor(call.site!, String(call.query.id), praiserOf(call))
  return detail ? { status: '200', ...detail } : { status: '404', msg: '内容不存在' }
}

/** Articles lie in the folder of the day on which they were created. */
function showPublished({ site, params: { year, month, day, id } }: Call) {
  const detail = publishedDetail(site!, id!)
  return detail?.createtime.startsWith(`${year}-${month}-${day} `) ? detail : undefined
}

const countReads = ({ form }: Call) => ({
  status: '200',
  list: String(form.contentIds)
    .split(',')
    .map((pair) => {
      const id = pair.split('_')[0]!
      return { id, readCount: countPraises(id) * 17, praiseCount: countPraises(id) }
    }),
})

/** The page to which an entry leads that has none at the media centre. */
function showSpecial({ site, params }: Call) {
  const content = site && findArticle(site, params.id!)
  if (!content) return
  const { title, mCoverImg } = content.record.data
  return webPage(plain(title), content.write(content.story.lead), mCoverImg)
}

/** How many entries a carousel has. */
const SLIDES = 5

/** The channels that publish one; those of the community only publish for that. */
const WITH_SLIDES =
  'toutiao wenlv tiyu xiangcun topic_channel cyq_paipai lvyou LY_cclb LY_hxlb LY_glyj LY_cw sbgc wm_yaowen'.split(
    ' ',
  )

/** The latest contents with a large picture. Channels without a carousel publish an empty one. */
function showCarousel({ site, params }: Call) {
  const alias = params.alias === 'wenmingshijian' ? 'wm_yaowen' : params.alias!
  const rows = site && rowsOf(site, alias)
  if (!rows) return
  const isShown = WITH_SLIDES.includes(alias)
  const shown = rows.filter(({ isTop, data }) => !isTop && data.mListpattern === 10)
  return {
    list: (isShown ? shown.slice(0, SLIDES) : []).map(({ data, ...row }, at) => ({
      ...row,
      data: { ...data, mCarouselImg_s: data.mCoverImg, showTitle: at === 3 ? 0 : 1 },
    })),
  }
}

const listContents = needs(`channelId ${PAGE}`, paged(rowsOfChannel))

/** In a browser the civilisation practice has a signature that never changes. */
const isOfPractice = ({ query }: Call) =>
  query.signature === settings.VITE_PRACTICE_CONTENT_SIGNATURE

const CONTENT = '/contentapi/api/content'
const CARD = '/contentapi/api/styleCard'
const TOPIC = '/contentapi/api/topic'
const showCard = signedWith(
  `styleCardId channelId ${PAGE}`,
  paged(({ site, query }) => contentsOfCard(site!, query.styleCardId)),
)

/** What a media centre has published, and the searches in it. */
export default {
  'GET /json/carousel/:alias.carouseljson': showCarousel,
  'GET /json/content/:year/:month/:day/:id.detailjson': showPublished,
  'GET /json/topic/:year/:month/:day/:id/:file'({ site, params }) {
    const { year, month, day, id, file } = params
    return publishedTopic(site!, `${year}/${month}/${day}`, id!, file!)
  },
  'GET /special/:id.html': showSpecial,
  'GET static/special/journey.html': ({ query }) =>
    query.title
      ? webPage(String(query.title), '由合作单位的网页提供。')
      : webPage('春运回家路', '一列火车，一张车票，一扇亮着灯的窗。互动长卷，向下滑动。'),

  [`GET ${CONTENT}/getContentList`]: (call) =>
    (isOfPractice(call) ? listContents : signed(listContents))(call),
  [`GET ${CONTENT}/getContentDetail`]: signedWith('id contentType', showDetail),
  [`GET ${CARD}/getStyleCardContentList`]: showCard,
  [`GET ${CARD}/getTopicInfo`]: showCard,
  [`GET ${TOPIC}/getTopicContents`]: signedWith(
    `topicId ${PAGE}`,
    paged(({ site, query }) => rowsOfTopic(site!, query.topicId)),
  ),
  [`GET ${TOPIC}/getTopicChannelContentList`]: signedWith(
    `groupId ${PAGE}`,
    paged(({ site, query }) => rowsOfGroup(site!, query.groupId)),
  ),
  [`POST ${CONTENT}/getChannelAllContents`]: signedWith(
    `channelId channelCode ${PAGE}`,
    search(rowsOfChannel),
  ),
  [`POST ${CONTENT}/search/v3`]: signedWith(
    `channelId channelCode keyword searchType ${PAGE}`,
    search(({ site }) => everythingOf(site!)),
  ),
  [`POST ${CONTENT}/getAudioListBySort`]: signedWith(
    'audioId channelId channelCode',
    ({ site, form }) => ({ status: '200', list: playlistOf(site!, String(form.audioId)) }),
  ),
  'POST /auxiliaryapi/api/read/getStatisticsCountBatch': signedWith('contentIds', countReads),
  'POST /recommendapi/recommend/contents': signed(paged(({ site }) => rowsOf(site!, 'toutiao'))),
} satisfies Family
