import type { Edition } from '../../editions.ts'
import { createRandom } from '../random.ts'
import { contentsOfChannel } from './channelContents.ts'
import { imageUrl, matchesKeywords, minutesAgo, sortNewestFirst } from './common.ts'
import { oncePerKey } from './oncePerEdition.ts'
import {
  episodesOf,
  findProgrammeByCode,
  liveChannelsOf,
  programmes,
  recordingUrl,
  type Programme,
} from './radio.ts'

/** Codes of the programmes that have a tab on the page of the evening news. */
const TABS = ['cctv_live', 'city_live', 'morning_news', 'weekly_talk', 'mw_live', 'obn_news']

/** Returns the tabs of the evening news page. */
export const programmeTabs = (edition: Edition) =>
  TABS.map((alias) => {
    const programme = findProgrammeByCode(alias)!
    const { cover, cover_s, programName: name } = programme
    const { shareUrl } = episodesOf(programme, edition)[0]!
    return {
      id: programme.id,
      alias,
      name,
      shareUrl,
      coverImg: cover,
      coverImg_s: cover_s,
    }
  })

/** Length of a broadcast, in minutes. */
const BROADCAST_LENGTH = 30

const startTimes = oncePerKey(() => ({ time: 0 }))

/**
 * Returns how many minutes ago a broadcast started. On the first call, that is -1: the broadcast starts a
 * minute later, so that testers can watch it start. Two hours after the start, the next call begins again
 * with -1.
 */
function minutesSinceStart(edition: Edition, code: string) {
  const start = startTimes(edition, code)
  const minutesSince = () => (Date.now() - start.time) / 60_000
  if (minutesSince() > 4 * BROADCAST_LENGTH) start.time = Date.now() + 60_000
  return minutesSince()
}

/**
 * Returns how many minutes ago today's broadcast of a programme started. `cctv_live` starts a minute after the
 * first request, `city_live` is on air, and all other broadcasts are over.
 */
function ageOfTodaysBroadcast(edition: Edition, code: string) {
  if (code === 'cctv_live') return minutesSinceStart(edition, code)
  return code === 'city_live' ? 10 : 90
}

function broadcastTimes(edition: Edition, code: string, date: string) {
  if (date !== minutesAgo(0).slice(0, 10)) {
    return { startTime: `${date} 19:00:00`, endTime: `${date} 19:30:00` }
  }
  const age = ageOfTodaysBroadcast(edition, code)
  return { startTime: minutesAgo(age), endTime: minutesAgo(age - BROADCAST_LENGTH) }
}

const findEpisodeByDate = (edition: Edition, programme: Programme, date: unknown) =>
  episodesOf(programme, edition).find(({ period }) => period === date)

/** Returns a programme with its episode of a certain day, or `undefined` if there is no such episode. */
export function findBroadcast(edition: Edition, code: unknown, date: unknown) {
  const programme = findProgrammeByCode(code)
  const episode = programme && findEpisodeByDate(edition, programme, date)
  if (!episode) return
  const { id, programName, channelId, scene } = programme
  const channel = liveChannelsOf(edition).find((candidate) => candidate.id === channelId)!
  return {
    id,
    programName,
    code,
    programVodNewsVo: {
      ...episode,
      ...broadcastTimes(edition, programme.code, episode.period),
      title: `${programName} ${episode.period}`,
      coverImg: imageUrl(scene, `e${episode.id}`, 960, 540),
      liveUrl: channel.url,
    },
  }
}

/** Returns the dates of a programme's episodes in a year, grouped by month. */
export function broadcastDaysByMonth(edition: Edition, code: unknown, year: unknown) {
  const programme = findProgrammeByCode(code)
  const episodes = programme ? episodesOf(programme, edition) : []
  const dates = episodes.map(({ period }) => period).reverse()
  return Array.from({ length: 12 }, (_, month) => {
    const periodMonth = `${year}-${String(month + 1).padStart(2, '0')}`
    // The API misspells "periods".
    return { periodMonth, preiods: dates.filter((date) => date.startsWith(periodMonth)) }
  })
}

/** Returns one clip for each report in an episode of a news programme. Every third clip has no `programId`. */
export function newsClipsOf(edition: Edition, programme: Programme, date: unknown) {
  if (!programme.isNews || !findEpisodeByDate(edition, programme, date)) return []
  const { id: programId, type } = programme
  const random = createRandom(`${edition.siteId}/${programId}/${date}`)
  const contents = contentsOfChannel(edition, 'minsheng')
  const firstIndex = Math.floor(random.between(0, contents.length - 16))
  return contents
    .slice(firstIndex, firstIndex + random.between(5, 16))
    .map(({ story, render }, index) => {
      const id = Number(`${programId}${String(date).replaceAll('-', '')}${index + 10}`)
      const coverUrl = imageUrl(story.cover, `clip${id}`, 480, 270)
      return {
        id,
        period: date,
        title: render(story.title),
        path: recordingUrl(type, id),
        coverImg: coverUrl,
        coverImg_s: coverUrl,
        mCoverImg_s: coverUrl,
        ...(index % 3 !== 2 && { programId }),
      }
    })
}

interface EpisodeSearch {
  keyword?: unknown
  /** Code of a programme. If empty, all programmes of `channelType` are searched. */
  code?: unknown
  /** Type of the programmes. If empty, all types are searched. */
  channelType?: unknown
  /**
   * First and last day of the episodes. Some pages send `startDate` and `endDate`, and others send
   * `startTime` and `endTime`.
   */
  startDate?: string
  startTime?: string
  endDate?: string
  endTime?: string
}

/**
 * Returns the episodes whose title contains the keyword, newest first. In the titles, the keyword is
 * highlighted with `<em>`.
 */
export function searchEpisodes(edition: Edition, search: EpisodeSearch) {
  const { code, channelType } = search
  const keyword = String(search.keyword ?? '').trim()
  const firstDate = (search.startDate || search.startTime || '').slice(0, 10)
  const lastDate = (search.endDate || search.endTime || '9').slice(0, 10)
  const episodes = programmes
    .filter((programme) =>
      code ? programme.code === code : !channelType || programme.type === Number(channelType),
    )
    .flatMap((programme) => episodesOf(programme, edition))
    .filter(({ title, period }) => {
      return matchesKeywords(title, keyword) && firstDate <= period && period <= lastDate
    })
    .map(({ title, ...episode }) => ({
      ...episode,
      title: keyword ? title.replaceAll(keyword, () => `<em>${keyword}</em>`) : title,
    }))
  return sortNewestFirst(episodes, ({ createtime }) => createtime)
}
