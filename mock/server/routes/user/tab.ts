/*
 * Supplies the contents of a personal tab (sections, entries, town news, task slides, hot words
 * and permissions) along with default portraits, a check of planning rights, saving of interests
 * and a few plain pages. Most handlers look up data by the site of the call and keep no state of
 * their own. A handler that returns `undefined` passes the request on to the next matching route,
 * and the status is 404 if none answers.
 */
import { picture } from '../../data/common.ts'
import { rowsOf } from '../../data/lists.ts'
import { beginningOf } from '../../data/members.ts'
import { findItem, hotWordsOf, permissions, sectionOf } from '../../data/tab.ts'
import { webPage } from '../../html.ts'
import { personal, signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'
import { signed } from '../../signature.ts'

/**
 * Applied after the filter, so pinned rows and rows with another pattern don't take up places.
 */
const SLIDES = 4

/** Tasks that readers are invited to; one has no small picture. */
const showTasks = ({ site }: Call) => ({
  list: rowsOf(site!, 'toutiao')!
    .filter(({ isTop, data }) => !isTop && data.mListpattern === 10)
    .slice(0, SLIDES)
    .map(({ data, ...row }, at) => ({
      ...row,
      data: {
        ...data,
        mCarouselImg: data.mCoverImg,
        mCarouselImg_s: at === 1 ? '' : data.mCoverImg,
      },
    })),
})

/**
 * Exactly one digit may follow, so `xiangzhen3` matches but `xiangzhen12` doesn't.
 */
const TOWN = /^xiangzhen(\d)$/
/**
 * The digit shifts the window over one shared list: `xiangzhen3` gets the rows at indexes 3 to 22,
 * so neighbouring towns overlap in all but one row at each end.
 */
const NEWS = 20

/** The news of a town's own channel. */
function listTown({ site, params }: Call) {
  // For another alias, `town` is `undefined` and so is the result. Town 0 still works, because the
  // text "0" is truthy.
  const [, town] = TOWN.exec(params.alias!) ?? []
  const list = town && rowsOf(site!, 'xiangcun')!.slice(Number(town), Number(town) + NEWS)
  return list ? { list, total: list.length } : undefined
}

/**
 * Nine portraits, three for each of three kinds, built once when the module loads.
 */
const portraits = ['woman', 'man', 'elder'].flatMap((who) =>
  [1, 2, 3].map((at) => ({ imgUrl: picture(`portrait/${who}`, `default${at}`, 200, 200) })),
)

/** Keeps interests that the page names as the service wants them. */
function keepInterests({ json }: Call) {
  const { tag, runType, appId } = json
  // The length is tested separately because `every` is true for an empty list.
  const isList = Array.isArray(tag) && tag.length > 0 && tag.every((one) => typeof one === 'string')
  if (!isList || runType !== 'test' || !appId) return new Refusal('参数不完整')
  return { status: 200, msg: 'success' }
}

/** The host app's personal tab: what operators put there, and who may see which part of it. */
export default {
  'GET /json/channel/:alias.channeljson': ({ site, params }) => sectionOf(site!, params.alias!),
  'GET /json/channel/:alias/list.json': listTown,
  'GET /app/channel/:channel': ({ site, params }) => findItem(site!, params.channel!),
  'GET /json/carousel/xc_user_task.carouseljson': showTasks,
  'GET /json/hot/hotWords.json': ({ site }) => hotWordsOf(site!),
  ...Object.fromEntries(
    Object.entries(permissions).map(([path, people]) => [`GET ${path}`, () => people]),
  ),

  'POST /configapi/api/config/site/user/default-portrait': ({ site, json, query }) =>
    json.siteId === site!.siteId && query.siteId === site!.siteId
      ? { status: '200', list: portraits }
      : new Refusal('站点不符'),
  /** Whether somebody may plan is told by a text. */
  'POST /planningapi/table/checkMenu': signedWith(
    'userId',
    personal(({ json }) => ({
      status: '200',
      msg: beginningOf(String(json.userId), [1, 0, 0]) ? 'true' : 'false',
    })),
  ),
  'GET www/licences/audiovisual.pdf': () =>
    webPage('信息网络传播视听节目许可证', '许可证号：113520088'),
  'GET filings/': () => webPage('备案信息查询', '伊ICP备19004127号-3A'),
  'GET media/h5/chbt/index.html': () => webPage('策划报题', '本周选题会的议程和分工。'),
  'POST */recommendapi/recommend/saveUserTags': signed(keepInterests),
} satisfies Family
