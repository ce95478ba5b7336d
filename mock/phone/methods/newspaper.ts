import { sendEvent, type Page } from '../pages'
import type { HostMethods } from './index'

interface Article {
  id: string
  title: string
  content: string
}

/** The article that is being read aloud, and the page that started it. */
let currentReading: { id: string; page: Page; endTimer: number } | undefined

const PLAYING = 0
const STOPPED = 1

function sendStatus(page: Page, broadcastStatus: number) {
  if (!page.closed) sendEvent('onNewspaperStatusChange', { broadcastStatus }, [page])
}

function stopReading() {
  if (!currentReading) return
  clearTimeout(currentReading.endTimer)
  sendStatus(currentReading.page, STOPPED)
  currentReading = undefined
}

/** Simulated time for reading one character. A real voice is slower. */
const CHARACTER_MS = 100

export default {
  /**
   * Reads an article aloud instead of any other. If this article is already being read, the call stops the
   * reading. The mock host makes no sound.
   */
  readNewsByVoice({ id, title, content }: Article, page: Page) {
    if (!id || !title || !content) throw new Error('没有可以朗读的文章')
    const isSameArticle = currentReading?.id === id
    stopReading()
    if (isSameArticle) return
    const endTimer = window.setTimeout(stopReading, content.length * CHARACTER_MS)
    currentReading = { id, page, endTimer }
    sendStatus(page, PLAYING)
  },
} satisfies HostMethods
