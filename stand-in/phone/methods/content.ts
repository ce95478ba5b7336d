/*
 * Answers a page's calls about news, reading records, stored values and follows. Opening an
 * article first writes it to two lists in the kept state, then shows the screen; the other methods
 * read or change that state, or hand over to the follow list.
 */
import { follow } from '../follows'
import { remember } from '../history'
import { openArticle, type NewsRecord } from '../screens/article'
import { keep, state } from '../state'
import type { Methods } from '.'

const READ = 'read'

/** What the host app shows of the news, and what it remembers of the reader. */
export default {
  openNewsDetail({ data }: { data: NewsRecord }) {
    if (!data.id || !data.data) throw new Error('data 不是一条新闻记录')
    const read = { ...data, data: { ...data.data, readTime: String(Date.now()) } }
    const before = (state.kept[READ] as NewsRecord[]) ?? []
    // The new record goes first and an older one with the same id is dropped, so rereading moves
    // an article up instead of listing it twice.
    keep(READ, [read, ...before.filter(({ id }) => id !== data.id)].slice(0, 100))
    remember('newsHistory', data)
    openArticle(data)
  },
  getUserReadRecord: () => ({
    data: ((state.kept[READ] as NewsRecord[]) ?? []).map((record) => JSON.stringify(record)),
  }),
  deleteUserReadRecord: () => keep(READ, []),

  // Shares the "app " prefix with `remember`, so the key "newsHistory" returns that list as JSON
  // text.
  getDataByApp: ({ key }: { key: string }) => ({ data: state.kept[`app ${key}`] }),
  saveDataByApp: ({ key, data }: { key: string; data: string }) => keep(`app ${key}`, data),

  getSubscribeState: ({ mediaId }: { mediaId: string }) => follow({ mediaId }),
  updateSubscribeState({ mediaId, isSubscribe }: { mediaId: string; isSubscribe: number }) {
    if (![0, 1].includes(isSubscribe)) throw new Error('isSubscribe 不是 0 或 1')
    return follow({ mediaId, isSubscribe })
  },
} satisfies Methods
