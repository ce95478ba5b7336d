import { shallowReactive, type Ref } from 'vue'
import { waitBriefly } from 'kit/host'
import { keepErrorListener } from 'kit/http'
import { toastError } from 'kit/http/errorMessages'
import type { PageLoader } from 'kit/lists/usePaging'
import { originalLength } from 'kit/utils/json'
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
  /** Rows may be gone on the server alone: an answer was lost, or an article no longer collected. */
  let isDoubtful = false
  let removals: Promise<unknown> = Promise.resolve()

  /**
   * On the server all that follows a removed row moves up, across the pages: the next page is the one
   * with the first row that isn't here yet. In doubt that is sought from the last row that is.
   */
  const load: PageLoader<CollectionItem> = async (page, size) => {
    const before = removals
    const goOn = keepErrorListener()
    await waitBriefly(before)
    const known = page === 1 ? [] : rows.value.map(({ id }) => id)
    let isJoined = !known.length || !isDoubtful
    for (let number = Math.floor(known.length / size) + 1; ; number++) {
      const [answer] = await goOn(() => list(number, size))
      if (removals !== before) return load(page, size)
      if (!answer) return undefined
      const { list: found = [] } = answer
      const fresh = found.filter(({ id }) => !known.includes(id))
      const more = originalLength(found) >= size
      if (!isJoined && fresh.length === found.length && number > 1) {
        number -= 2
        continue
      }
      isJoined = true
      if (fresh.length || !more) return { rows: fresh, hasMore: more }
    }
  }

  async function drop(item: CollectionItem) {
    const [, error] = await cancel(item)
    if (!error) {
      rows.value = rows.value.filter(({ id }) => id !== item.id)
    } else {
      isDoubtful = true
      toastError(error)
    }
    leaving.delete(item.id)
  }

  function remove(item: CollectionItem) {
    if (leaving.has(item.id)) return
    leaving.add(item.id)
    removals = Promise.all([removals, drop(item)])
  }

  return {
    load,
    remove,
    leaving,
    doubt: () => {
      isDoubtful = true
    },
  }
}
