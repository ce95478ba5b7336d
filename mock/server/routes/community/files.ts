import { picture } from '../../data/common.ts'
import { mediaAccountsOf } from '../../data/mediaAccounts.ts'
import { people } from '../../data/people.ts'
import { programmes, TV } from '../../data/radio.ts'
import type { Family } from '../../server.ts'

const DAY = 24 * 3_600_000

/** Shown, and withdrawn by the editors. */
const SHOWN = 1
const WITHDRAWN = 0

type Slide = [scene: string, linkUrl: string, more?: { status?: number; begins?: number }]

/** A page of the community in a window of its own. */
const page = (route: string) =>
  `MediaConvergenceVelmor-Circle#/pages/${route}?hideTopView=1&showstatusbar=0`

/** Slides of the community's start page; each is shown for four days, `begins` days from now. */
const slides = (list: Slide[]) => () => ({
  list: list.map(([scene, linkUrl, { status = SHOWN, begins = -1 } = {}], at) => ({
    pic: picture(scene, `slide${at}`, 600, 800),
    linkUrl,
    status,
    beginTime: Date.now() + begins * DAY,
    endTime: Date.now() + (begins + 4) * DAY,
  })),
})

const JOURNEY = 'https://static.velmor.example/special/journey.html'

/** Reporters, then others who write: ten, of whom some have no picture. */
const writersOf: Family[string] = ({ site }) => {
  const inGroup = (code: string) =>
    mediaAccountsOf(site!).filter(({ groupCode }) => groupCode === code)
  const writers = ['reporter', 'life', 'village'].flatMap(inGroup).slice(0, 10)
  return { mediaList: writers.map(({ id, name, logo }) => ({ id, name, logo })) }
}

const recommended = programmes.filter(({ type }) => type === TV).slice(0, 4)

/** What editors publish for the community's start page. */
export default {
  'GET /json/city/carousel_1.json': slides([
    ['city/river', page('circleList/circleList')],
    ['food/skewers', page('topicRank/topicRank'), { begins: -10 }],
    ['landscape/fields', JOURNEY],
    ['product/lamp', JOURNEY, { status: WITHDRAWN }],
  ]),
  'GET /json/city/carousel_2.json': slides([
    ['landscape/terraces', page('activeList/activeList')],
    ['product/bouquet', JOURNEY, { begins: 2 }],
    ['landscape/lake', JOURNEY],
  ]),
  'GET /json/city/userPostRank.json': () => ({
    list: people
      .slice(3, 10)
      .map(({ id, name, portrait }) => ({ id, userId: id, username: name, headimg: portrait })),
  }),
  'GET /json/media/group/jzh.json': writersOf,
  'GET /json/media/broadcast/broadcast.json': () => ({
    mediaList: recommended.map(({ id, channelId, programName, cover_s }) => ({
      id,
      channelId,
      name: programName,
      logo: cover_s,
    })),
  }),
} satisfies Family
