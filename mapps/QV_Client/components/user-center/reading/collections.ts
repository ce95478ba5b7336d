import { shallowReactive, type Ref } from 'vue'
import { toast } from 'kit/toast'
import type { PageLoader } from 'kit/widgets/paging'
import { outcome } from '#api/answer'
import type { NewsRecord } from '#api/news'
import {
  cancelCollect,
  cancelMediaCollect,
  getMyCollectMediaNews,
  getMyCollectNews,
  type CollectionItem,
} from '#api/user'

const newsrooms = {
  list: getMyCollectNews,
  cancel: ({ id, contentType }: CollectionItem) => cancelCollect(id, contentType),
  toRecord: (item: CollectionItem) =>
    ({
      id: item.id,
      contentType: item.contentType,
      data: { ...item, ...item.data, title: titleOf(item) },
    }) as unknown as NewsRecord,
}
const mediaAccounts: typeof newsrooms = {
  list: getMyCollectMediaNews,
  cancel: ({ id, data }) => cancelMediaCollect(id, data?.mediaId ?? ''),
  toRecord: (item) => item as NewsRecord,
}

/** In the order of their tabs. */
export const sources = [newsrooms, mediaAccounts]
export type CollectionSource = typeof newsrooms

export const titleOf = ({ title, data }: CollectionItem) => title || data?.title
export const timeOf = ({ publishTime, data }: CollectionItem) => publishTime || data?.publishTime

/** Collected contents, of which the reader removes some while more are loaded. */
export function useCollections(rows: Ref<CollectionItem[]>, { list, cancel }: CollectionSource) {
  const leaving = shallowReactive(new Set<string>())
  let removals: Promise<unknown> = Promise.resolve()

  /**
   * On the server all that follows a removed row moves up, across the pages: the next page is the one
   * with the first row that isn't here yet.
   */
  const load: PageLoader<CollectionItem> = async (page, size) => {
    const before = removals
    await before
    const known = page === 1 ? [] : rows.value.map(({ id }) => id)
    for (let number = Math.floor(known.length / size) + 1; ; number++) {
      const [answer] = await list(number, size)
      if (removals !== before) return load(page, size)
      if (!answer?.list) return undefined
      const fresh = answer.list.filter(({ id }) => !known.includes(id))
      const more = answer.list.length >= size
      if (fresh.length || !more) return { rows: fresh, more }
    }
  }

  async function drop(item: CollectionItem) {
    const { done, msg } = await outcome(cancel(item))
    if (done) rows.value = rows.value.filter(({ id }) => id !== item.id)
    else toast(msg || '操作失败，请稍后再试')
    leaving.delete(item.id)
  }

  function remove(item: CollectionItem) {
    if (leaving.has(item.id)) return
    leaving.add(item.id)
    removals = Promise.all([removals, drop(item)])
  }

  return { load, remove, leaving }
}
