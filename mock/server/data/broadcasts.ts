import type { Edition } from '../../editions.ts'
import { createDice } from '../images/pen.ts'
import { contentsOf } from './archive.ts'
import { byTime, isFound, minutesAgo, picture } from './common.ts'
import { perName } from './memory.ts'
import {
  channelsOf,
  episodesOf,
  findByCode,
  programmes,
  recordingOf,
  type Programme,
} from './radio.ts'

/** The programmes with a tab on the page of the evening news, by their codes. */
const TABS = ['cctv_live', 'city_live', 'morning_news', 'weekly_talk', 'mw_live', 'obn_news']

export const tabsOf = (site: Edition) =>
  TABS.map((alias) => {
    const programme = findByCode(alias)!
    const { cover, cover_s, programName: name } = programme
    const { shareUrl } = episodesOf(programme, site)[0]!
    return {
      id: programme.id,
      alias,
      name,
      shareUrl,
      coverImg: cover,
      coverImg_s: cover_s,
    }
  })

const HALF_HOUR = 30

/** When the news of today begins: a minute after somebody first asks, and anew for who comes hours later. */
const beginnings = perName(() => ({ at: 0 }))

function minutesSinceBeginning(site: Edition, code: string) {
  const beginning = beginnings(site, code)
  const since = () => (Date.now() - beginning.at) / 60_000
  if (since() > 4 * HALF_HOUR) beginning.at = Date.now() + 60_000
  return since()
}

/** How long ago the broadcast of today began, in minutes: one is about to, one is on air, the others are over. */
function ageToday(site: Edition, code: string) {
  if (code === 'cctv_live') return minutesSinceBeginning(site, code)
  return code === 'city_live' ? 10 : 90
}

function timesOf(site: Edition, code: string, period: string) {
  if (period !== minutesAgo(0).slice(0, 10)) {
    return { startTime: `${period} 19:00:00`, endTime: `${period} 19:30:00` }
  }
  const age = ageToday(site, code)
  return { startTime: minutesAgo(age), endTime: minutesAgo(age - HALF_HOUR) }
}

const episodeOn = (site: Edition, programme: Programme, period: unknown) =>
  episodesOf(programme, site).find((episode) => episode.period === period)

/** A programme on one day; nothing when it wasn't broadcast then. */
export function broadcastOf(site: Edition, code: unknown, period: unknown) {
  const programme = findByCode(code)
  const episode = programme && episodeOn(site, programme, period)
  if (!episode) return
  const { id, programName, channelId, scene } = programme
  const channel = channelsOf(site).find((one) => one.id === channelId)!
  return {
    id,
    programName,
    code,
    programVodNewsVo: {
      ...episode,
      ...timesOf(site, programme.code, episode.period),
      title: `${programName} ${episode.period}`,
      coverImg: picture(scene, `e${episode.id}`, 960, 540),
      liveUrl: channel.url,
    },
  }
}

/** The days of a year on which a programme has episodes, by month; also the months without any. */
export function monthsOf(site: Edition, code: unknown, year: unknown) {
  const programme = findByCode(code)
  const days = programme
    ? episodesOf(programme, site)
        .map(({ period }) => period)
        .reverse()
    : []
  return Array.from({ length: 12 }, (_, month) => {
    const periodMonth = `${year}-${String(month + 1).padStart(2, '0')}`
    // The service spells it so.
    return { periodMonth, preiods: days.filter((day) => day.startsWith(periodMonth)) }
  })
}

/** The reports of a day, cut out of the broadcast. Not every one tells from which programme it is. */
export function clipsOf(site: Edition, programme: Programme, period: unknown) {
  if (!programme.isNews || !episodeOn(site, programme, period)) return []
  const { id: programId, type } = programme
  const dice = createDice(`${site.siteId}/${programId}/${period}`)
  const reports = contentsOf(site, 'minsheng')
  const first = Math.floor(dice.between(0, reports.length - 16))
  return reports.slice(first, first + dice.between(5, 16)).map(({ story, write }, at) => {
    const id = Number(`${programId}${String(period).replaceAll('-', '')}${at + 10}`)
    const cover = picture(story.cover, `clip${id}`, 480, 270)
    return {
      id,
      period,
      title: write(story.title),
      path: recordingOf(type, id),
      coverImg: cover,
      coverImg_s: cover,
      mCoverImg_s: cover,
      ...(at % 3 !== 2 && { programId }),
    }
  })
}

interface Search {
  keyword?: unknown
  /** Without one, all programmes of a kind are searched. */
  code?: unknown
  channelType?: unknown
  /** The first and last day; some pages give them as a date, others as a time. */
  startDate?: string
  startTime?: string
  endDate?: string
  endTime?: string
}

/** Episodes whose title holds the words, which it then marks; the latest first. */
export function searchEpisodes(site: Edition, { keyword, code, channelType, ...days }: Search) {
  const words = String(keyword ?? '').trim()
  const first = (days.startDate || days.startTime || '').slice(0, 10)
  const last = (days.endDate || days.endTime || '9').slice(0, 10)
  const found = programmes
    .filter((one) => (code ? one.code === code : !channelType || one.type === Number(channelType)))
    .flatMap((programme) => episodesOf(programme, site))
    .filter(({ title, period }) => isFound(title, words) && first <= period && period <= last)
    .map(({ title, ...episode }) => ({
      ...episode,
      title: words ? title.replaceAll(words, () => `<em>${words}</em>`) : title,
    }))
  return byTime(found, ({ createtime }) => createtime)
}
