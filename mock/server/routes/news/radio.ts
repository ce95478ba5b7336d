import { editionOf, editions } from '../../../editions.ts'
import { clipsOf } from '../../data/broadcasts.ts'
import { pageOf } from '../../data/common.ts'
import {
  categoriesOf,
  channelsOf,
  episodesOf,
  findByCode,
  findEpisode,
  findProgramme,
  programmes,
  RADIO,
  radioFiles,
  TV,
} from '../../data/radio.ts'
import { filmOf, tuneOf } from '../../data/recordings.ts'
import { Refusal, Reply, type Call, type Family, type Handler } from '../../server.ts'
import { signed } from '../../signature.ts'
import siteFiles from '../shared/site.ts'

/** Radio calls come by GET or as a form, the same ones from different apps. */
const given = ({ query, form }: Call) => ({ ...query, ...form })
const found = (rows: unknown[]) => ({ status: '200', list: rows })

/** Programmes of a kind, of a channel or of a category, as far as the call names them. */
function listProgrammes(call: Call) {
  const asked = given(call)
  const rows = programmes.filter((programme) =>
    (['type', 'channelId', 'categoryId'] as const).every(
      (name) => !asked[name] || String(programme[name]) === asked[name],
    ),
  )
  return { status: '200', ...pageOf(rows, asked) }
}

function listEpisodes(call: Call) {
  const { programId, sort, period, startTime, endTime, ...asked } = given(call)
  const programme = findProgramme(programId)
  if (!programme) return new Refusal('节目不存在')
  const rows = episodesOf(programme, call.site!).filter(
    (episode) =>
      (!period || episode.period === period) &&
      (!startTime || episode.period >= String(startTime).slice(0, 10)) &&
      (!endTime || episode.period <= String(endTime).slice(0, 10)),
  )
  return { status: '200', ...pageOf(sort === '1' ? rows.reverse() : rows, asked) }
}

const calls: Record<string, Handler> = {
  getLiveList: (call) => found(channelsOf(call.site!, given(call).type)),
  getLiveChannelInfo(call) {
    const channel = channelsOf(call.site!).find(({ id }) => String(id) === given(call).channelId)
    return channel ? { status: '200', ...channel } : new Refusal('频道不存在')
  },
  getCategoryChoiceProgramList: (call) => found(categoriesOf(given(call).type)),
  getChoiceProgramListByCategoryId: listProgrammes,
  getUncategoryChoiceProgramList: listProgrammes,
  getChannelProgramList: listProgrammes,
  getProgramVodList: listEpisodes,
  /** The clips of a programme's day. */
  getCameoList(call) {
    const { programId, period, ...asked } = given(call)
    const programme = findProgramme(programId)
    if (!programme) return new Refusal('节目不存在')
    return { status: '200', ...pageOf(clipsOf(call.site!, programme, period), asked) }
  },
  getCompleteProgramVodList(call) {
    const { programCode, ...asked } = given(call)
    const programme = findByCode(programCode)
    if (!programme) return new Refusal('节目不存在')
    return { status: '200', ...pageOf(episodesOf(programme, call.site!), asked) }
  },
  /** The latest episode of every programme. */
  getFeaturedPrograms(call) {
    const { type, ...asked } = given(call)
    const rows = programmes
      .filter((programme) => String(programme.type) === type)
      .map((programme) => episodesOf(programme, call.site!)[0]!)
    return { status: '200', ...pageOf(rows, asked) }
  },
  /** The programme itself, without an envelope. */
  getProgramDetail: (call) =>
    findProgramme(given(call).programId) ?? { status: '404', msg: '节目不存在' },
}

const escape = (text: unknown) =>
  String(text ?? '').replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** The centre's web page of a channel or an episode, for people without the host app. */
function showPage({ query }: Call) {
  const site = editionOf(query.siteId) ?? editions[0]!
  const channel = channelsOf(site).find(({ id }) => String(id) === query.channelId)
  const shown = findEpisode(query.vodId, site) ?? channel
  const title = shown && ('title' in shown ? shown.title : shown.channelName)
  const sound = shown && ('path' in shown ? shown.path : tuneOf(`channel${shown.id}`).moVideoPath)
  return new Reply(
    `<!doctype html>
<html lang="zh-CN">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>${escape(title ?? '广播')}</title>
  <style>
    body { margin: 0; padding: 48px 24px; font: 15px/1.6 sans-serif; text-align: center }
    img { width: 240px; height: 240px; border-radius: 12px; object-fit: cover }
    h1 { font-size: 18px }
    audio { width: 100% }
  </style>
  ${shown ? `<img src="${shown.coverImg}" alt="">` : ''}
  <h1>${escape(title ?? '邻台的节目在它自己的网页里')}</h1>
  ${sound ? `<audio src="${sound}" controls autoplay></audio>` : ''}
</html>
`,
    'text/html',
  )
}

/** Plays the maker's share tool: its guide bar, and what it tells WeChat. */
const SHARE_TOOL = `window.allMediaTool = {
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

/** What the host app's own player asks, in its own way. */
function tellPlayer({ site, params: { kind, id } }: Call) {
  if (kind === 'live') {
    const channel = channelsOf(site!).find((one) => String(one.id) === id)
    if (!channel) return
    const { type, channelName: title, coverImg: cover } = channel
    const { moVideoPath: path } = type === TV ? filmOf('city/river') : tuneOf(`channel${id}`)
    return { title, about: '正在直播', cover, path }
  }
  const programme = kind === 'programme' && findProgramme(id)
  const episode = findEpisode(programme ? episodesOf(programme, site!)[0]!.id : id, site!)
  if (!episode) return
  const { programme: shown, title, length, programId, createtime } = episode
  return {
    id: String(episode.id),
    title,
    length,
    about: shown.programName,
    cover: shown.cover,
    path: shown.type === TV ? filmOf(shown.scene).moVideoPath : episode.path,
    ...(shown.type === RADIO && { radio: { programId, createtime } }),
  }
}

/** Radio and TV: programmes, what editors put on the radio's home page, and its web pages. */
export default {
  ...Object.fromEntries(
    Object.entries(calls).flatMap(([name, handler]) => [
      [`GET /rftapi/api/rft/${name}`, signed(handler)],
      [`POST /rftapi/api/rft/${name}`, signed(handler)],
    ]),
  ),
  'GET /json/carousel/broadcast.carouseljson': ({ site }) => ({ list: radioFiles.banner(site!) }),
  'GET /json/carousel/tgb_zb.carouseljson': ({ site }) => ({ list: radioFiles.onAir(site!) }),
  'GET /json/channel/tgb_zb/list.json': ({ site }) => ({ list: radioFiles.talks(site!) }),
  'GET /player/:kind/:id': tellPlayer,

  'GET www/json/config/:siteId/site.sitejson'(call) {
    const site = editionOf(call.params.siteId)
    return site && siteFiles['GET /json/config/site.sitejson']({ ...call, site })
  },
  'GET www/html/rft/:page.html': showPage,
  'GET static/js/all-media-tool.js': () => new Reply(SHARE_TOOL, 'text/javascript'),
} satisfies Family
