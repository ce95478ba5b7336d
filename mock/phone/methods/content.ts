import { follow } from '../follows'
import { forgetRead, readRecords, remember, rememberRead } from '../history'
import { openArticle, type NewsRecord } from '../screens/article'
import { keep, state } from '../state'
import type { Methods } from './index'

/** What the host app shows of the news, and what it remembers of the reader. */
export default {
  openNewsDetail({ data }: { data: NewsRecord }) {
    if (!data.id || !data.data) throw new Error('data 不是一条新闻记录')
    void rememberRead(data).then(() => remember('newsHistory', data))
    openArticle(data)
  },
  getUserReadRecord: async () => ({
    data: (await readRecords()).map((record) => JSON.stringify(record)),
  }),
  deleteUserReadRecord: forgetRead,

  async getDataByApp({ key }: { key: string }) {
    if (key === 'newsHistory') await readRecords() // that list begins with them
    return { data: state.kept[`app ${key}`] }
  },
  saveDataByApp: ({ key, data }: { key: string; data: string }) => keep(`app ${key}`, data),

  getSubscribeState: ({ mediaId }: { mediaId: string }) => follow({ mediaId }),
  updateSubscribeState({ mediaId, isSubscribe }: { mediaId: string; isSubscribe: number }) {
    if (![0, 1].includes(isSubscribe)) throw new Error('isSubscribe 不是 0 或 1')
    return follow({ mediaId, isSubscribe })
  },
} satisfies Methods
