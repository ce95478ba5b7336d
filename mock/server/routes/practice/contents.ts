/*
 * Serves two kinds of content: shows and plans, which are records of the same type, and news
 * articles from the channels of an edition. Handlers for shows and plans are built by functions
 * that take the array to work on, so both kinds share the code for lists, details and likes.
 * Articles all come from `findContents`, which merges, deduplicates and sorts them before the
 * routes filter, cut or paginate the result. Only shows can be added, and likes and new shows
 * change the shared arrays directly.
 */
import type { Edition } from '../../../editions.ts'
import { listItemsOf, type ListItem } from '../../data/channelLists.ts'
import { findChannel } from '../../data/channels.ts'
import {
  hashId,
  matchesKeywords,
  minutesAgo,
  paginate,
  sortNewestFirst,
} from '../../data/common.ts'
import { APPROVED, PENDING } from '../../data/practice/activities.ts'
import { isInArea, practiceEdition, publicPageUrl } from '../../data/practice/areas.ts'
import { plans, setLiked, shows, toShowResponse, type Show } from '../../data/practice/contents.ts'
import { canManage, volunteers } from '../../data/practice/people.ts'
import {
  handleListWithHasNext,
  pickTexts,
  requirePracticeFields,
  success,
  withSuccess,
} from '../../data/practice/responses.ts'
import { findImages } from '../../data/practice/uploads.ts'
import { userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'
import { requireSignature } from '../../signature.ts'

const LIST_FIELDS = 'lesseeId cLesseeId userId'

/**
 * The array is captured when the routes are created but filtered on every request. Records must
 * therefore be added to the same array, as `addShow` does, to appear in later lists.
 */
const listShows = (records: Show[]) =>
  handleListWithHasNext(LIST_FIELDS, (request) =>
    records
      .filter(({ state, lesseeId }) => {
        return state === APPROVED && isInArea(request.query.cLesseeId, lesseeId)
      })
      .filter(({ title }) => matchesKeywords(title, request.query.keyword))
      .map((show) => toShowResponse(userIdOf(request), show)),
  )

/**
 * Has no filter by state, unlike `listShows`, so publishers also see their shows that still wait
 * for approval.
 */
const listOwnShows = handleListWithHasNext(LIST_FIELDS, (request) => {
  // The ids come separated by commas: 'a,b' selects the shows of both publishers. Without `objIds`
  // the result is a list with one empty string, which matches no publisher that has an id.
  const publisherIds = String(request.query.objIds ?? '').split(',')
  return shows
    .filter(({ objId }) => publisherIds.includes(objId))
    .map((show) => toShowResponse(userIdOf(request), show))
})

/**
 * The id is read from `showId` for plans as well. An unknown id gives a success without data.
 */
const showDetail = (records: Show[]) =>
  requirePracticeFields('showId planId userId', (request) => {
    const show = records.find(({ id }) => id === request.query.showId)
    return show ? withSuccess(toShowResponse(userIdOf(request), show)) : success
  })

/**
 * Creates a handler that adds or removes the user's like for a show or plan. The response contains the new
 * number of likes, but only for shows.
 */
const changeLike = (records: Show[], isLiked: boolean) =>
  requirePracticeFields('showId planId userId lesseeId', (request) => {
    const show = records.find(({ id }) => id === request.form.showId)
    if (!show) return new Rejection('内容不存在')
    if (!userIdOf(request)) return new Rejection('请先登录')
    // `setLiked` changes the record's likes and returns the number that is sent for shows.
    const praiseCount = setLiked(show, userIdOf(request), isLiked)
    // Recognises shows by the identity of the array. A filtered copy of `shows` would be handled
    // like plans, and the count would be missing.
    return records === shows ? { ...success, praiseCount } : success
  })

/** Publishes a show, which is a report by a team or organisation. Shows by organisations aren't reviewed. */
function addShow(request: MockRequest) {
  const { form } = request
  const fileList = findImages(form.pics)
  // The user must be allowed to manage the publisher named in `objId`. This and the image check
  // come before the insertion, so a refused request leaves no trace.
  if (!canManage(request, form.objId)) return new Rejection('无权以该主体发布')
  if (!fileList) return new Rejection('图片不存在')
  // Uses the length before the insertion, so each added show hashes a different number. The id is
  // needed three times: in the record, in its URL and in the response.
  const id = hashId(`practice/show/${shows.length}`)
  // Puts the show first, so lists that keep the order of the array start with it.
  shows.unshift({
    ...pickTexts(request, 'title', 'content', 'objId', 'objName', 'lesseeId', 'userPortrait'),
    id,
    createTime: minutesAgo(0),
    url: publicPageUrl('show-detail', `id=${id}`),
    fileList,
    likerIds: new Set<string>(),
    state: form.objType === '1' ? APPROVED : PENDING,
  })
  return { ...success, id, msg: '提交成功' }
}

/** Adds the URL of an article's web page, unless the article has one already. */
const withUrl = ({ subdomain }: Edition, item: ListItem): ListItem => ({
  ...item,
  data: { url: `https://${subdomain}.velmor.example/special/${item.id}.html`, ...item.data },
})

/**
 * Returns the items of a channel, the latest first. If the channel has no items, returns those of its child
 * channels.
 */
function findContents(edition: Edition, alias: string): ListItem[] {
  // An alias without a list counts as an empty channel, which makes the search continue with its
  // children.
  const ownItems = listItemsOf(edition, alias) ?? []
  const childAliases = findChannel(edition, alias)?.children ?? []
  // Child channels are used only if the channel has no items of its own; the two are never mixed.
  // The search goes down one level, so channels below the children don't contribute.
  const items = ownItems.length
    ? ownItems
    : childAliases.flatMap((childAlias) => listItemsOf(edition, childAlias) ?? [])
  // An article can be in several child channels. The Map keeps one entry for each id, so an
  // article listed in two of them appears once.
  const uniqueItems = new Map(items.map((item) => [item.id, withUrl(edition, item)]))
  // Sorting has to follow the merge, because the lists of the child channels are simply joined one
  // after the other.
  return sortNewestFirst([...uniqueItems.values()], ({ data }) => data.publishTime)
}

/** Values of `contentType` for shared articles. The mini-app doesn't show articles of the last type. */
const SHARED_TYPES = [1, 2, 11, 7]

/** Lists articles that volunteers have shared. */
const listSharedArticles = handleListWithHasNext('isParty userId', () =>
  [...findContents(practiceEdition, 'lh'), ...findContents(practiceEdition, 'shizheng')].map(
    ({ data }, index) => ({
      contentId: data.id,
      contentType: SHARED_TYPES[index % SHARED_TYPES.length]!,
      title: data.title,
      createTime: data.publishTime,
      mCoverImg: data.mCoverImg,
      mListpattern: index % 5 ? 1 : 4,
      volunteerName: index % 3 === 2 ? '' : volunteers[index % 30]!.userName,
      source: index % 3 === 2 ? data.sourceName : '',
    }),
  ),
)

const searchChannel = requireSignature(({ edition, query }) => {
  const alias = String(query.channelCode)
  // Separates an unknown channel, which is an error, from a known one without matches, which gives
  // an empty page.
  if (!findChannel(edition!, alias)) return new Rejection('频道不存在')
  const items = findContents(edition!, alias).filter(({ data }) =>
    matchesKeywords(data.title, query.keyword),
  )
  // Paginates after the search, so pages contain matching articles only and have no gaps.
  return { status: '200', ...paginate(items, query) }
})

/** Reports and plans of teams and organisations, and the news of the civilisation practice. */
export default {
  'GET practice/cpcapi/show/getShowList': listShows(shows),
  'GET practice/cpcapi/show/search': listShows(shows),
  'GET practice/cpcapi/show/getMyShowList': listOwnShows,
  'GET practice/cpcapi/activity/plan/getPlanList': listShows(plans),

  'GET practice/cpcapi/show/getShowInfo': showDetail(shows),
  'GET practice/cpcapi/activity/plan/getPlanInfo': showDetail(plans),
  'POST practice/cpcapi/show/addShow': requirePracticeFields(
    'title content userName operatorId objId objName objType lesseeId',
    addShow,
  ),
  'POST practice/cpcapi/statistics/show/addPraise': changeLike(shows, true),
  'POST practice/cpcapi/statistics/show/delPraise': changeLike(shows, false),
  'POST practice/cpcapi/statistics/activityPlan/addPraise': changeLike(plans, true),
  'POST practice/cpcapi/statistics/activityPlan/delPraise': changeLike(plans, false),

  'GET practice/cpcapi/share/queryShareContent': listSharedArticles,

  'GET /json/practice/:alias/list.json'({ edition, params }) {
    // A channel can limit how many articles its list has. Without a channel or a limit of its own,
    // the number is 40.
    const { publishedCount = 40 } = findChannel(edition!, params.alias!) ?? {}
    // The items are already sorted, so the cut keeps the latest ones. With 55 articles and the
    // default limit, the 15 oldest are left out.
    return { list: findContents(edition!, params.alias!).slice(0, publishedCount) }
  },
  'GET /json/practice/headlines.json': ({ edition }) => ({
    list: [{ data: { channelCode: 'lh', list: findContents(edition!, 'lh').slice(0, 5) } }],
  }),
  'GET /contentapi/api/content/getContentListByCode': searchChannel,
  'GET /contentapi/api/content/getChannelAllContents': searchChannel,
} satisfies Routes
