import { editions, findEdition } from '../../../editions.ts'
import { newsClipsOf } from '../../data/broadcasts.ts'
import { paginate } from '../../data/common.ts'
import {
  categoriesOf,
  episodesOf,
  findEpisode,
  findProgramme,
  findProgrammeByCode,
  liveChannelsOf,
  programmes,
  RADIO,
  radioPageLists,
  TV,
} from '../../data/radio.ts'
import { audioFieldsOf, videoFieldsOf } from '../../data/sampleMedia.ts'
import { escapeHtml } from '../../html.ts'
import {
  RawResponse,
  Rejection,
  type Handler,
  type MockRequest,
  type Routes,
} from '../../server.ts'
import { requireSignature } from '../../signature.ts'
import siteFiles from '../shared/site.ts'

/** Returns the parameters of a request. Some mini-apps send them with GET, others as a form with POST. */
const parametersOf = ({ query, form }: MockRequest) => ({ ...query, ...form })

const programmeNotFound = new Rejection('节目不存在')

/** Lists programmes, optionally only those of a type, channel or category. */
function listProgrammes(request: MockRequest) {
  const parameters = parametersOf(request)
  const matches = programmes.filter((programme) =>
    (['type', 'channelId', 'categoryId'] as const).every(
      (field) => !parameters[field] || String(programme[field]) === parameters[field],
    ),
  )
  return { status: '200', ...paginate(matches, parameters) }
}

/** Lists the episodes of a programme, optionally only those of a date or period. */
function listEpisodes(request: MockRequest) {
  const { programId, sort, period, startTime, endTime, ...pageFields } = parametersOf(request)
  const programme = findProgramme(programId)
  if (!programme) return programmeNotFound
  const episodes = episodesOf(programme, request.edition!).filter(
    (episode) =>
      (!period || episode.period === period) &&
      (!startTime || episode.period >= String(startTime).slice(0, 10)) &&
      (!endTime || episode.period <= String(endTime).slice(0, 10)),
  )
  const isOldestFirst = sort === '1'
  return { status: '200', ...paginate(isOldestFirst ? episodes.reverse() : episodes, pageFields) }
}

/** Methods of the radio API by name. */
const methods: Record<string, Handler> = {
  getLiveList: (request) => ({
    status: '200',
    list: liveChannelsOf(request.edition!, parametersOf(request).type),
  }),
  getLiveChannelInfo(request) {
    const { channelId } = parametersOf(request)
    const channel = liveChannelsOf(request.edition!).find(({ id }) => String(id) === channelId)
    return channel ? { status: '200', ...channel } : new Rejection('频道不存在')
  },
  getCategoryChoiceProgramList: (request) => ({
    status: '200',
    list: categoriesOf(parametersOf(request).type),
  }),
  getChoiceProgramListByCategoryId: listProgrammes,
  getUncategoryChoiceProgramList: listProgrammes,
  getChannelProgramList: listProgrammes,
  getProgramVodList: listEpisodes,
  /** Lists the news clips of a programme's episode. */
  getCameoList(request) {
    const { programId, period, ...pageFields } = parametersOf(request)
    const programme = findProgramme(programId)
    if (!programme) return programmeNotFound
    const clips = newsClipsOf(request.edition!, programme, period)
    return { status: '200', ...paginate(clips, pageFields) }
  },
  getCompleteProgramVodList(request) {
    const { programCode, ...pageFields } = parametersOf(request)
    const programme = findProgrammeByCode(programCode)
    if (!programme) return programmeNotFound
    return { status: '200', ...paginate(episodesOf(programme, request.edition!), pageFields) }
  },
  /** Lists the latest episode of each programme of a type. */
  getFeaturedPrograms(request) {
    const { type, ...pageFields } = parametersOf(request)
    const episodes = programmes
      .filter((programme) => String(programme.type) === type)
      .map((programme) => episodesOf(programme, request.edition!)[0]!)
    return { status: '200', ...paginate(episodes, pageFields) }
  },
  /** Returns the record of a programme. The response has no `status` unless the programme is missing. */
  getProgramDetail: (request) =>
    findProgramme(parametersOf(request).programId) ?? { status: '404', msg: '节目不存在' },
}

/** Returns the public web page of a channel or episode, for people without the host app. */
function getWebPage({ query }: MockRequest) {
  const edition = findEdition(query.siteId) ?? editions[0]!
  const episode = findEpisode(query.vodId, edition)
  const channel = liveChannelsOf(edition).find(({ id }) => String(id) === query.channelId)
  const title = episode?.title ?? channel?.channelName
  const imageUrl = (episode ?? channel)?.coverImg
  const audioUrl = episode?.path ?? (channel && audioFieldsOf(`channel${channel.id}`).moVideoPath)
  return new RawResponse(
    `<!doctype html>
<html lang="zh-CN">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>${escapeHtml(title ?? '广播')}</title>
  <style>
    body { margin: 0; padding: 48px 24px; font: 15px/1.6 sans-serif; text-align: center }
    img { width: 240px; height: 240px; border-radius: 12px; object-fit: cover }
    h1 { font-size: 18px }
    audio { width: 100% }
  </style>
  ${imageUrl ? `<img src="${imageUrl}" alt="">` : ''}
  <h1>${escapeHtml(title ?? '邻台的节目在它自己的网页里')}</h1>
  ${audioUrl ? `<audio src="${audioUrl}" controls autoplay></audio>` : ''}
</html>
`,
    'text/html',
  )
}

/** Mock of an external script for sharing. `createGuide` shows a bar with the name of the edition. */
const SHARE_SCRIPT = `window.allMediaTool = {
  createGuide: function (options) {
    var bar = document.createElement('a')
    bar.id = 'all-media-guide'
    bar.textContent = options.siteInfoData.name + '　' + options.btnName
    bar.style.cssText = 'position:fixed;z-index:9;right:16px;bottom:24px;left:16px;padding:12px;' +
      'border-radius:24px;background:#1f2329;color:#fff;font-size:14px;text-align:center'
    document.body.append(bar)
  },
  weixin: { initShare: function (card) { this.card = card } },
}`

/**
 * Returns the data with which the mock host's player plays a live channel, an episode, or the latest episode
 * of a programme.
 */
function getPlayable({ edition, params: { kind, id } }: MockRequest) {
  if (kind === 'live') {
    const channel = liveChannelsOf(edition!).find((candidate) => String(candidate.id) === id)
    if (!channel) return
    const { type, channelName: title, coverImg: cover } = channel
    const { moVideoPath: path } =
      type === TV ? videoFieldsOf('city/river') : audioFieldsOf(`channel${id}`)
    return { title, about: '正在直播', cover, path }
  }
  const requestedProgramme = kind === 'programme' && findProgramme(id)
  const episodeId = requestedProgramme ? episodesOf(requestedProgramme, edition!)[0]!.id : id
  const episode = findEpisode(episodeId, edition!)
  if (!episode) return
  const { programme, title, length, programId, createtime } = episode
  return {
    id: String(episode.id),
    title,
    length,
    about: programme.programName,
    cover: programme.cover,
    path: programme.type === TV ? videoFieldsOf(programme.scene).moVideoPath : episode.path,
    ...(programme.type === RADIO && { radio: { programId, createtime } }),
  }
}

/**
 * Radio and TV: channels, programmes and episodes, the lists of the radio home page, and public web
 * pages.
 */
export default {
  ...Object.fromEntries(
    Object.entries(methods).flatMap(([name, handler]) => [
      [`GET /rftapi/api/rft/${name}`, requireSignature(handler)],
      [`POST /rftapi/api/rft/${name}`, requireSignature(handler)],
    ]),
  ),
  'GET /json/carousel/broadcast.carouseljson': ({ edition }) => ({
    list: radioPageLists.carousel(edition!),
  }),
  'GET /json/carousel/tgb_zb.carouseljson': ({ edition }) => ({
    list: radioPageLists.liveProgrammes(edition!),
  }),
  'GET /json/channel/tgb_zb/list.json': ({ edition }) => ({
    list: radioPageLists.talkShows(edition!),
  }),
  'GET /player/:kind/:id': getPlayable,

  'GET www/json/config/:siteId/site.sitejson'(request) {
    const edition = findEdition(request.params.siteId)
    return edition && siteFiles['GET /json/config/site.sitejson']({ ...request, edition })
  },
  'GET www/html/rft/:page.html': getWebPage,
  'GET static/js/all-media-tool.js': () => new RawResponse(SHARE_SCRIPT, 'text/javascript'),
} satisfies Routes
