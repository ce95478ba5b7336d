import { raise, type Page } from '../pages'
import type { Methods } from './index'

interface Article {
  id: string
  title: string
  content: string
}

/** What the phone is reading, and the page that asked for it. */
let read: { id: string; page: Page; end: number } | undefined

const READING = 0
const STOPPED = 1
const tell = (page: Page, broadcastStatus: number) =>
  page.closed || raise('onNewspaperStatusChange', { broadcastStatus }, [page])

function stop() {
  if (!read) return
  clearTimeout(read.end)
  tell(read.page, STOPPED)
  read = undefined
}

/** Time for a sign, in milliseconds; a real voice takes longer. */
const PACE = 100

export default {
  /** Reads one article at a time, without a sound; asked for the same again it stops. */
  readNewsByVoice({ id, title, content }: Article, page: Page) {
    if (!id || !title || !content) throw new Error('没有可以朗读的文章')
    const isSame = read?.id === id
    stop()
    if (isSame) return
    read = { id, page, end: window.setTimeout(stop, content.length * PACE) }
    tell(page, READING)
  },
} satisfies Methods
