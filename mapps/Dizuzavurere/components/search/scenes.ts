/*
 * Turns the scene word of an address into a function that draws the matching results. The caller
 * looks the function up with findScene and hands it the keyword, a reader for the address and a
 * text for an empty result. Feeds that depend on the area or the reader are drawn in the slot of a
 * wrapping component, unless the address already says enough. Several words share one function.
 */
import { h, type VNode } from 'vue'
import { NEWS } from '#api/news'
import ActivityFeed from '#components/activity/ActivityFeed.vue'
import ForArea from '#components/area/ForArea.vue'
import BaseFeed from '#components/base/BaseFeed.vue'
import AwaitIdentity from '#components/identity/AwaitIdentity.vue'
import ForIdentity from '#components/identity/ForIdentity.vue'
import ArticleFeed from '#components/news/ArticleFeed.vue'
import OrderServiceFeed from '#components/order/catalogue/OrderServiceFeed.vue'
import ShowList from '#components/show/ShowList.vue'
import SnapshotFeed from '#components/snapshot/SnapshotFeed.vue'
import { asksForStars } from '#components/station/stations'
import StationsByLevel from '#components/station/StationsByLevel.vue'
import TeamFeed from '#components/team/TeamFeed.vue'
import VolunteerList from '#components/volunteer/VolunteerList.vue'
import WishFeed from '#components/wish/WishFeed.vue'
import { own } from '#identity'
import { normalizeActivityListMode } from '#modes'

interface Search {
  keyword: string
  /** Reads the page's address, which also says to what the search is narrowed. */
  query: (name: string) => string
  emptyText: string
}

/**
 * The feed is made inside the slot function, so it comes into being only when ForArea renders its
 * slot, with the id passed there.
 */
const inArea = (draw: (lesseeId: string) => VNode) =>
  h(ForArea, null, { default: ({ lesseeId }: { lesseeId: string }) => draw(lesseeId) })

const articles = ({ keyword, emptyText }: Search) =>
  h(ArticleFeed, { channelCode: NEWS, keyword, emptyText })

const volunteers = ({ keyword, query, emptyText }: Search) =>
  inArea((cLesseeId) =>
    h(VolunteerList, { cLesseeId, volunteerType: query('volunteerType'), keyword, emptyText }),
  )

const teams = ({ keyword, query, emptyText }: Search) =>
  inArea((cLesseeId) =>
    h(TeamFeed, { cLesseeId, groupType: query('groupType'), keyword, emptyText }),
  )

/**
 * The two modes about the reader's own activities go through ForIdentity and pass an empty
 * lesseeId. The others take the area from the address, or from ForArea when the address has none.
 */
function activities({ keyword, query }: Search) {
  const mode = normalizeActivityListMode(query('mode'))
  const draw = (lesseeId: string) =>
    h(ActivityFeed, { mode, lesseeId, categoryId: query('categoryId'), keyword })
  if (mode === 'my_recruit' || mode === 'my_join') {
    return h(ForIdentity, { loginFor: '查看我的活动' }, { default: () => draw('') })
  }
  return query('lesseeId') ? draw(query('lesseeId')) : inArea(draw)
}

const snapshots = ({ keyword }: Search) => h(SnapshotFeed, { keyword, inAll: true })

function shows({ keyword, query }: Search) {
  const draw = (lesseeId: string) =>
    h(ShowList, { lesseeId, keyword, mode: 'search', hideLocation: true, embedded: true })
  // An area under either name keeps ForArea out, and ShowList then gets an empty lesseeId.
  return query('lesseeId') || query('cLesseeId') ? draw('') : inArea(draw)
}

const wishes = ({ keyword, emptyText }: Search) =>
  inArea((cLesseeId) => h(WishFeed, { cLesseeId, keyword, emptyText, inSearch: true }))

function services({ keyword, query, emptyText }: Search) {
  // Puts the parameter's name together: 'First' reads regionFirstCode.
  const region = (level: string) => query(`region${level}Code`)
  const draw = (isParty: 1 | 2) =>
    h(OrderServiceFeed, {
      keyword,
      serviceType: query('serviceType'),
      isParty,
      regionFirstCode: region('First'),
      regionSecondCode: region('Second'),
      regionThirdCode: region('Third'),
      regionLevel: Number(query('regionLevel')) || 0,
      emptyText,
    })
  // The address goes before the reader's own flag: '1' gives 1, and any other value that isn't
  // empty gives 2.
  if (query('isParty')) return draw(query('isParty') === '1' ? 1 : 2)
  // The flag is read inside the slot and not here, so that it is taken when AwaitIdentity draws
  // its content.
  return h(AwaitIdentity, null, { default: () => draw(own.value.isParty) })
}

const bases = ({ keyword, emptyText }: Search) =>
  inArea((cLesseeId) => h(BaseFeed, { cLesseeId, keyword, emptyText }))

/** The stations of a level, unless the address names another. */
const stations =
  (usual: number) =>
  ({ keyword, query, emptyText }: Search) => {
    // A missing level becomes 0 and a word becomes NaN, and both give way to the usual one. So
    // practice-site shows level 3, but level 2 when the address has level=2.
    const level = Number(query('level')) || usual
    return inArea((cLesseeId) =>
      h(StationsByLevel, { cLesseeId, level, isStarred: asksForStars(query), keyword, emptyText }),
    )
  }

/** What a search finds, by the words that addresses have for it. */
const SCENES: Partial<Record<string, (search: Search) => VNode>> = {
  'home-article': articles,
  home: articles,
  headline: articles,
  volunteer: volunteers,
  'volunteer-group': teams,
  'volunteer-activity': activities,
  wish: wishes,
  'order-service': services,
  order: services,
  'practice-base': bases,
  'practice-center': stations(1),
  'practice-office': stations(2),
  'practice-site': stations(3),
  'practice-point': stations(4),
  'practice-station': stations(2),
  'square-shot': snapshots,
  wenmingpai: snapshots,
  'square-show': shows,
  'civilization-show': shows,
  show: shows,
  'action-show': shows,
}

/** Draws what a search finds; nothing for what can't be searched for. */
export const findScene = (scene: string) => SCENES[scene.trim().toLowerCase()]
