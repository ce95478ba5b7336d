/*
 * Handles pages' calls about articles, data they store and media accounts they follow. The history
 * and follow modules do most of the work; stored data goes straight into `state.storage`.
 */
import { loadFollow, saveFollow } from '../follows'
import { addReadRecord, addToHistory, clearReadRecords, loadReadRecords } from '../history'
import { openArticle, type NewsRecord } from '../screens/article'
import { saveItem, state } from '../state'
import type { HostMethods } from './index'

/** Methods for news, the reading history and media accounts. */
export default {
  openNewsDetail({ data }: { data: NewsRecord }) {
    if (!data.id || !data.data) throw new Error('data 不是一条新闻记录')
    // Not awaited, so the article opens at once. The history entry is added only after the read
    // record has succeeded.
    void addReadRecord(data).then(() => addToHistory('newsHistory', data))
    openArticle(data)
  },
  getUserReadRecord: async () => ({
    data: (await loadReadRecords()).map((record) => JSON.stringify(record)),
  }),
  deleteUserReadRecord: clearReadRecords,

  async getDataByApp({ key }: { key: string }) {
    if (key === 'newsHistory') await loadReadRecords() // fills an empty history
    // The prefix keeps pages' keys apart from the mock's own: `comments` becomes `app comments`,
    // not the list of pending comments.
    return { data: state.storage[`app ${key}`] }
  },
  saveDataByApp: ({ key, data }: { key: string; data: string }) => saveItem(`app ${key}`, data),

  getSubscribeState: ({ mediaId }: { mediaId: string }) => loadFollow(mediaId),
  updateSubscribeState({ mediaId, isSubscribe }: { mediaId: string; isSubscribe: number }) {
    if (![0, 1].includes(isSubscribe)) throw new Error('isSubscribe 不是 0 或 1')
    return saveFollow(mediaId, isSubscribe)
  },
} satisfies HostMethods
