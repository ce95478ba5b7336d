import { listOf } from 'kit/api/responses'
import { miniAppUrl } from 'kit/host/links'
import { getChannelNewsList, getProgramVodList } from '#api/news'
import { qv } from '#host'
import { openChannel, openNews } from '#links'

/** Something to watch, from whichever channel. */
interface Entry {
  id: string
  title: string
  cover?: string
  open: () => unknown
}

interface Channel {
  name: string
  /** Its newest entries; nothing when they can't be had. */
  load: () => Promise<Entry[] | undefined>
  /** Opens all of it. */
  open: () => unknown
}

const MOST = 10

/** The programme in which the departments answer. */
const {
  id: programId,
  code,
  programName,
} = JSON.parse(import.meta.env.VITE_INQUIRY_PROGRAMME) as {
  id: string
  code: string
  programName: string
}

/** The one that helps people, and the code of its channel. */
const assistance = JSON.parse(import.meta.env.VITE_INQUIRY_ASSISTANCE) as {
  name: string
  code: string
}

/** The programme has a page in the news client. */
const openProgramme = (query: Record<string, string>) =>
  qv.openWindow({
    url: miniAppUrl('QV_Client', '/pages/rownel-tv/detail', query, { hideTopView: 1 }),
  })

const programme: Channel = {
  name: programName,
  async load() {
    const episodes = await listOf(getProgramVodList(programId))
    return episodes?.map(({ id, title, coverImg_s: cover, programId, period }) => ({
      id,
      title,
      cover,
      open: () => openProgramme({ id, programId, period, code, programName: title }),
    }))
  },
  open: () => openProgramme({ programId, code, programName }),
}

const newsChannel = (name: string, alias: string): Channel => ({
  name,
  async load() {
    const news = await listOf(getChannelNewsList({ code: alias }))
    return news?.slice(0, MOST).map((record) => ({
      id: record.id,
      title: record.data.shorttitle || record.data.title,
      cover: record.data.mCoverImg_s,
      open: () => openNews(record),
    }))
  },
  open: () => openChannel(alias),
})

/** What the home page shows side by side, one at a time. */
export const channels = [
  programme,
  newsChannel(assistance.name, assistance.code),
  newsChannel('问政溯川', 'wzrownel'),
  newsChannel('主播说民生', 'zbsms'),
]
