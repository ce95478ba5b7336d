import { imageUrl } from '../../data/common.ts'
import { mediaAccountsOf } from '../../data/mediaAccounts.ts'
import { people } from '../../data/people.ts'
import { programmes, TV } from '../../data/radio.ts'
import type { Routes } from '../../server.ts'

const MS_PER_DAY = 24 * 3_600_000

/** Values of a slide's `status`. Editors can take a slide offline. */
const ONLINE = 1
const OFFLINE = 0

/** A slide of a carousel. It is shown from `startDay` on: -1 is yesterday, 2 the day after tomorrow. */
type Slide = [image: string, linkUrl: string, more?: { status?: number; startDay?: number }]

/** Returns the URL of a page of the community. The host app opens this URL in a new window. */
const communityPageUrl = (route: string) =>
  `MediaConvergenceVelmor-Circle#/pages/${route}?hideTopView=1&showstatusbar=0`

/** Creates the handler for a JSON file with the slides of a carousel. Each slide is shown for four days. */
const createSlideFile = (slides: Slide[]) => () => ({
  list: slides.map(([image, linkUrl, { status = ONLINE, startDay = -1 } = {}], index) => ({
    pic: imageUrl(image, `slide${index}`, 600, 800),
    linkUrl,
    status,
    beginTime: Date.now() + startDay * MS_PER_DAY,
    endTime: Date.now() + (startDay + 4) * MS_PER_DAY,
  })),
})

const ARTICLE_URL = 'https://static.velmor.example/special/journey.html'

/** Returns ten media accounts: first reporters, then other authors. */
const listRecommendedAuthors: Routes[string] = ({ edition }) => {
  const authors = ['reporter', 'life', 'village'].flatMap((group) =>
    mediaAccountsOf(edition!).filter(({ groupCode }) => groupCode === group),
  )
  return { mediaList: authors.slice(0, 10).map(({ id, name, logo }) => ({ id, name, logo })) }
}

const recommendedProgrammes = programmes.filter(({ type }) => type === TV).slice(0, 4)

/** JSON files that editors publish for the community's start page. */
export default {
  'GET /json/city/carousel_1.json': createSlideFile([
    ['city/river', communityPageUrl('circleList/circleList')],
    ['food/skewers', communityPageUrl('topicRank/topicRank'), { startDay: -10 }],
    ['landscape/fields', ARTICLE_URL],
    ['product/lamp', ARTICLE_URL, { status: OFFLINE }],
  ]),
  'GET /json/city/carousel_2.json': createSlideFile([
    ['landscape/terraces', communityPageUrl('activeList/activeList')],
    ['product/bouquet', ARTICLE_URL, { startDay: 2 }],
    ['landscape/lake', ARTICLE_URL],
  ]),
  'GET /json/city/userPostRank.json': () => ({
    list: people
      .slice(3, 10)
      .map(({ id, name, portrait }) => ({ id, userId: id, username: name, headimg: portrait })),
  }),
  'GET /json/media/group/jzh.json': listRecommendedAuthors,
  'GET /json/media/broadcast/broadcast.json': () => ({
    mediaList: recommendedProgrammes.map(({ id, channelId, programName, cover_s }) => ({
      id,
      channelId,
      name: programName,
      logo: cover_s,
    })),
  }),
} satisfies Routes
