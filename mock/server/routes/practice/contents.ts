import type { Edition } from '../../../editions.ts'
import { channelOf, shelfOf } from '../../data/channels.ts'
import { byTime, idOf, isFound, minutesAgo, pageOf } from '../../data/common.ts'
import { rowsOf, type Row } from '../../data/lists.ts'
import { APPROVED, WAITING } from '../../data/practice/activities.ts'
import { done, pagedBriefly, practised, recordOf, textsOf } from '../../data/practice/answers.ts'
import { city, isIn, publicPage } from '../../data/practice/areas.ts'
import { plans, praise, showFor, shows, type Show } from '../../data/practice/contents.ts'
import { decidesFor, isNamed, volunteers } from '../../data/practice/people.ts'
import { picturesOf } from '../../data/practice/uploads.ts'
import { readerOf } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'
import { signed } from '../../signature.ts'

const NEEDS = 'lesseeId cLesseeId userId'

const listShows = (all: Show[]) =>
  pagedBriefly(NEEDS, (call) =>
    all
      .filter(({ state, lesseeId }) => {
        return state === APPROVED && isIn(call.query.cLesseeId, lesseeId)
      })
      .filter(({ title }) => isNamed(title, call.query.keyword))
      .map((show) => showFor(readerOf(call), show)),
  )

const listOwnShows = pagedBriefly(NEEDS, (call) => {
  const ids = String(call.query.objIds ?? '').split(',')
  return shows
    .filter(({ objId }) => ids.includes(objId))
    .map((show) => showFor(readerOf(call), show))
})

const showOne = (all: Show[]) =>
  practised('showId planId userId', (call) => {
    const show = all.find(({ id }) => id === call.query.showId)
    return show ? recordOf(showFor(readerOf(call), show)) : done
  })

/** Only shows say how many praise them now. */
const praising = (all: Show[], does: boolean) =>
  practised('showId planId userId lesseeId', (call) => {
    const show = all.find(({ id }) => id === call.form.showId)
    if (!show || !readerOf(call)) return new Refusal(show ? '请先登录' : '内容不存在')
    const praiseCount = praise(show, readerOf(call), does)
    return all === shows ? { ...done, praiseCount } : done
  })

/** Whoever speaks for an organisation needs no review. */
function addShow(call: Call) {
  const { form } = call
  const fileList = picturesOf(form.pics)
  if (!decidesFor(call, form.objId)) return new Refusal('无权以该主体发布')
  if (!fileList) return new Refusal('图片不存在')
  const id = idOf(`practice/show/${shows.length}`)
  const show = {
    ...textsOf(call, 'title', 'content', 'objId', 'objName', 'lesseeId', 'userPortrait'),
    id,
    createTime: minutesAgo(0),
    url: publicPage('show-detail', `id=${id}`),
    fileList,
    praisers: new Set<string>(),
    state: form.objType === '1' ? APPROVED : WAITING,
  }
  shows.unshift(show)
  return { ...done, id: show.id, msg: '提交成功' }
}

/** On the web an article has a page of its own. */
const withAddress = ({ host }: Edition, row: Row): Row => ({
  ...row,
  data: { url: `https://${host}.velmor.example/special/${row.id}.html`, ...row.data },
})

/** The contents of a channel; those of its children for one that only gathers them. */
function contentsOf(site: Edition, alias: string): Row[] {
  const own = rowsOf(site, alias) ?? []
  const children = shelfOf(site, alias)?.children ?? []
  const rows = own.length ? own : children.flatMap((child) => rowsOf(site, child) ?? [])
  const unique = new Map(rows.map((row) => [row.id, withAddress(site, row)]))
  return byTime([...unique.values()], ({ data }) => data.publishTime)
}

/** What volunteers share are news, also such that the practice can't show. */
const TYPES = [1, 2, 11, 7]

const listShared = pagedBriefly('isParty userId', () =>
  [...contentsOf(city, 'lh'), ...contentsOf(city, 'shizheng')].map(({ data }, at) => ({
    contentId: data.id,
    contentType: TYPES[at % TYPES.length]!,
    title: data.title,
    createTime: data.publishTime,
    mCoverImg: data.mCoverImg,
    mListpattern: at % 5 ? 1 : 4,
    volunteerName: at % 3 === 2 ? '' : volunteers[at % 30]!.userName,
    source: at % 3 === 2 ? data.sourceName : '',
  })),
)

const search = signed(({ site, query }) => {
  const alias = String(query.channelCode)
  if (!channelOf(site!, alias)) return new Refusal('频道不存在')
  const rows = contentsOf(site!, alias).filter(({ data }) => isFound(data.title, query.keyword))
  return { status: '200', ...pageOf(rows, query) }
})

/** What the civilisation practice shows: reports, plans, and its news. */
export default {
  'GET practice/cpcapi/show/getShowList': listShows(shows),
  'GET practice/cpcapi/show/search': listShows(shows),
  'GET practice/cpcapi/show/getMyShowList': listOwnShows,
  'GET practice/cpcapi/activity/plan/getPlanList': listShows(plans),

  'GET practice/cpcapi/show/getShowInfo': showOne(shows),
  'GET practice/cpcapi/activity/plan/getPlanInfo': showOne(plans),
  'POST practice/cpcapi/show/addShow': practised(
    'title content userName operatorId objId objName objType lesseeId',
    addShow,
  ),
  'POST practice/cpcapi/statistics/show/addPraise': praising(shows, true),
  'POST practice/cpcapi/statistics/show/delPraise': praising(shows, false),
  'POST practice/cpcapi/statistics/activityPlan/addPraise': praising(plans, true),
  'POST practice/cpcapi/statistics/activityPlan/delPraise': praising(plans, false),

  'GET practice/cpcapi/share/queryShareContent': listShared,

  'GET /json/practice/:alias/list.json'({ site, params }) {
    const { published = 40 } = shelfOf(site!, params.alias!) ?? {}
    return { list: contentsOf(site!, params.alias!).slice(0, published) }
  },
  'GET /json/practice/headlines.json': ({ site }) => ({
    list: [{ data: { channelCode: 'lh', list: contentsOf(site!, 'lh').slice(0, 5) } }],
  }),
  'GET /contentapi/api/content/getContentListByCode': search,
  'GET /contentapi/api/content/getChannelAllContents': search,
} satisfies Family
