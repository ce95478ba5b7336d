import { imageUrl } from '../../data/common.ts'
import { listItemsOf } from '../../data/channelLists.ts'
import { pickByAccount } from '../../data/users.ts'
import { findTabEntry, hotWordsOf, permissionFiles, findSection } from '../../data/personalTab.ts'
import { createWebPage } from '../../html.ts'
import { requireLogin, requireSignedFields } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'
import { requireSignature } from '../../signature.ts'

const SLIDE_COUNT = 4

/** Lists the slides of the carousel with tasks for users. The second slide has no small image. */
const listTaskSlides = ({ edition }: MockRequest) => ({
  list: listItemsOf(edition!, 'toutiao')!
    .filter(({ isTop, data }) => !isTop && data.mListpattern === 10)
    .slice(0, SLIDE_COUNT)
    .map(({ data, ...item }, index) => ({
      ...item,
      data: {
        ...data,
        mCarouselImg: data.mCoverImg,
        mCarouselImg_s: index === 1 ? '' : data.mCoverImg,
      },
    })),
})

const TOWN_ALIAS = /^xiangzhen(\d)$/
const NEWS_COUNT = 20

/** Lists the news in the channel of a town. */
function listTownNews({ edition, params }: MockRequest) {
  const [, town] = TOWN_ALIAS.exec(params.alias!) ?? []
  const list =
    town && listItemsOf(edition!, 'xiangcun')!.slice(Number(town), Number(town) + NEWS_COUNT)
  return list ? { list, total: list.length } : undefined
}

const defaultAvatars = ['woman', 'man', 'elder'].flatMap((person) =>
  [1, 2, 3].map((number) => ({
    imgUrl: imageUrl(`portrait/${person}`, `default${number}`, 200, 200),
  })),
)

/** Accepts the interests that a user has chosen, but doesn't store them. */
function saveInterests({ json }: MockRequest) {
  const { tag, runType, appId } = json
  const isTagList =
    Array.isArray(tag) && tag.length > 0 && tag.every((item) => typeof item === 'string')
  if (!isTagList || runType !== 'test' || !appId) return new Rejection('参数不完整')
  return { status: 200, msg: 'success' }
}

/** The host app's personal tab: its content, and the permissions of users. */
export default {
  'GET /json/channel/:alias.channeljson': ({ edition, params }) =>
    findSection(edition!, params.alias!),
  'GET /json/channel/:alias/list.json': listTownNews,
  'GET /app/channel/:channel': ({ edition, params }) => findTabEntry(edition!, params.channel!),
  'GET /json/carousel/xc_user_task.carouseljson': listTaskSlides,
  'GET /json/hot/hotWords.json': ({ edition }) => hotWordsOf(edition!),
  ...Object.fromEntries(
    Object.entries(permissionFiles).map(([path, content]) => [`GET ${path}`, () => content]),
  ),

  'POST /configapi/api/config/site/user/default-portrait': ({ edition, json, query }) =>
    json.siteId === edition!.siteId && query.siteId === edition!.siteId
      ? { status: '200', list: defaultAvatars }
      : new Rejection('站点不符'),
  /** Returns whether the user may open the page for planning news topics: `msg` is "true" or "false". */
  'POST /planningapi/table/checkMenu': requireSignedFields(
    'userId',
    requireLogin(({ json }) => ({
      status: '200',
      msg: pickByAccount(String(json.userId), [1, 0, 0]) ? 'true' : 'false',
    })),
  ),
  'GET www/licences/audiovisual.pdf': () =>
    createWebPage('信息网络传播视听节目许可证', '许可证号：113520088'),
  'GET filings/': () => createWebPage('备案信息查询', '伊ICP备19004127号-3A'),
  'GET media/h5/chbt/index.html': () => createWebPage('策划报题', '本周选题会的议程和分工。'),
  'POST */recommendapi/recommend/saveUserTags': requireSignature(saveInterests),
} satisfies Routes
