import { formatTime } from 'kit/format'
import type { ResultPair } from 'kit/http'
import { user } from 'kit/user'
import type { ListAnswer, PageQuery } from '#api/answer'

const DAY = 24 * 60 * 60_000

interface Written {
  title: string
  content: string
  /** The topic of an advice. */
  activityId?: string
}

interface Calls<Sent> {
  save: (written: Sent) => Promise<ResultPair<unknown>>
  /** Lists what the writer has sent, the newest first. */
  listOwn: (page: PageQuery) => Promise<ResultPair<ListAnswer<Written & { submitTime: string }>>>
}

/** Sends what somebody wrote so that there is never a second copy of it; gives why that failed. */
export function createSender<Sent extends Written>({ save, listOwn }: Calls<Sent>) {
  /** Whether one may have been saved: the answer was lost. */
  let isUncertain = false

  /** Looks among the writer's own of late for one in the same words. */
  async function findSaved({ title, content, activityId }: Sent) {
    if (!isUncertain || !user.value.id) return { isSaved: false }
    const [answer, error] = await listOwn({ pageNum: 1, pageSize: 10 })
    const yesterday = formatTime(Date.now() - DAY, 'YYYY-MM-DD')
    const isSaved = !!answer?.results?.some(
      (own) =>
        own.title === title &&
        own.content === content &&
        own.activityId === activityId &&
        own.submitTime >= yesterday,
    )
    return { isSaved, error }
  }

  return async (written: Sent) => {
    const former = await findSaved(written)
    if (former.isSaved || former.error) return former.error
    const [, error] = await save(written)
    if (!error || error.status !== undefined) return error
    isUncertain = true
    return (await findSaved(written)).isSaved ? undefined : error
  }
}
