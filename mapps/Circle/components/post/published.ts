import { listOf } from 'kit/api/responses'
import { waitBriefly } from 'kit/host'
import { toPage, type PageLoader } from 'kit/lists/usePaging'
import { onPageShow } from 'kit/pages'
import { user } from 'kit/user'
import { getUserCityContentList, type Post, type PostForm } from '#api/posts'
import { getReaderStorage, setReaderStorage } from '#components/profile/readerStorage'

/** What tells a new post from others, and where it belongs. */
interface Sent extends Pick<PostForm, 'fileIds' | 'plateId' | 'topicList' | 'activityId'> {
  at: number
}

/** Kept on the phone: lists often stand in another window than the one in which people write. */
const KEPT = 'city_published'
const DAY = 24 * 60 * 60_000

/** What the reader published lately, the latest first. */
const findSent = () =>
  (getReaderStorage<Sent[]>(KEPT) || []).filter(({ at }) => at > Date.now() - 3 * DAY)

/** The reader has published something. */
export function notePublished({ fileIds, plateId, topicList, activityId }: PostForm) {
  const sent = { fileIds, plateId, topicList, activityId, at: Date.now() }
  setReaderStorage(KEPT, [sent, ...findSent()].slice(0, 10))
}

const PENDING = 1

/** Those of the reader's new posts that nobody else sees yet. */
async function findWaiting(belongs: (sent: Sent) => boolean) {
  const fileIds = findSent()
    .filter(belongs)
    .flatMap((sent) => sent.fileIds.split(','))
  if (!fileIds.length) return []
  const userId = user.value.id!
  const own = await listOf(getUserCityContentList({ pageNum: 1, pageSize: 20, userId, state: '' }))
  if (!own || userId !== user.value.id) return []
  return own.filter(
    ({ state, files }) => state === PENDING && files?.some(({ id = '' }) => fileIds.includes(id)),
  )
}

/**
 * For a list into which people publish. When they come back from there it begins again, with what they
 * wrote in front of all while it waits for review: nobody takes it for lost and publishes it again.
 *
 * @param belongs whether the list is the place for a post
 */
export function usePublished(
  refresh: () => unknown,
  belongs: (sent: Sent) => boolean = () => true,
) {
  let seen = Date.now()
  onPageShow(() => {
    const at = findSent()[0]?.at ?? 0
    if (at <= seen) return
    seen = at
    refresh()
  })

  return (load: PageLoader<Post>): PageLoader<Post> =>
    async (number, size) => {
      if (number > 1) return load(number, size)
      let waiting: Post[] = []
      const finding = findWaiting(belongs).then((found) => {
        waiting = found
      })
      const [page] = await Promise.all([load(number, size), waitBriefly(finding)])
      if (!page) return
      const { rows, hasMore } = toPage(page, size)
      return { rows: [...waiting, ...rows], hasMore }
    }
}
