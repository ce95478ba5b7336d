import { onScopeDispose, watch } from 'vue'
import { onPageShow } from 'kit/pages'
import { tellFailure } from 'kit/failures'
import { isDone } from '#api/answer'
import { addPraise, delPraise, getUserFollowLikeList, type Praised } from '#api/city'
import { requireUser, user } from '#reader'

/** Posts whose praise is on its way, and the moment at which others were last praised. */
const sending = new Set<string>()
const praisedAt = new Map<string, number>()
let moment = 0

/** What is shown now: the same post may stand in several lists. */
const lists = new Set<() => Praised[] | undefined>()

function mark(record: Praised, isPraised: boolean, adjustCount = true) {
  if (!!record.isPraised === isPraised) return
  record.isPraised = isPraised
  if (adjustCount) {
    record.praiseCount = Math.max(0, (Number(record.praiseCount) || 0) + (isPraised ? 1 : -1))
  }
}

function copiesOf(record: Praised) {
  const shown = [...lists].flatMap((getList) => getList() ?? [])
  return [record, ...shown.filter(({ id }) => String(id) === String(record.id))]
}

/** The posts that the reader has praised; nothing when the server doesn't tell, or somebody else reads now. */
async function findPraised() {
  const reader = user.value.id
  const [answer, error] = await getUserFollowLikeList()
  if (error) console.error('usePraiseSync: 点赞状态刷新失败', error)
  if (!isDone(answer) || reader !== user.value.id) return
  return new Set((answer.praiseContentList ?? []).map(String))
}

/** Praises a post or takes that back. It shows at once; what the server refuses is undone. */
export async function togglePraise(record: Praised) {
  const id = String(record.id ?? '')
  if (!id || sending.has(id)) return
  sending.add(id)
  try {
    const wasGuest = !user.value.id
    if (!(await requireUser())) return
    // What a guest was shown knows of no earlier praise.
    if (wasGuest && (await findPraised())?.has(id)) {
      return copiesOf(record).forEach((one) => mark(one, true, false))
    }
    const wanted = !record.isPraised
    const all = copiesOf(record).filter((one) => !!one.isPraised !== wanted)
    all.forEach((one) => mark(one, wanted))
    const [answer, error] = await (wanted ? addPraise : delPraise)(id)
    praisedAt.set(id, ++moment)
    if (isDone(answer)) return
    all.forEach((one) => mark(one, !wanted))
    tellFailure(error ?? answer)
  } finally {
    sending.delete(id)
  }
}

/**
 * Marks what the reader has praised.
 *
 * @param adjustCount whether the counts are older than the marks
 */
export async function refreshPraise(records: Praised[], { adjustCount = true } = {}) {
  if (!records.length) return
  const shown = [...records]
  const asked = moment
  const praised = await findPraised()
  if (!praised) return
  for (const record of shown) {
    const id = String(record.id ?? '')
    // What the reader did meanwhile is newer than this answer.
    if (sending.has(id) || (praisedAt.get(id) ?? 0) > asked) continue
    mark(record, praised.has(id), adjustCount)
  }
}

interface PraiseSync {
  getList: () => Praised[] | undefined
  /** Whether no refresh is wanted now. */
  shouldSkip?: () => boolean
}

/**
 * Keeps a list's marks in step with praises made elsewhere: each time that the page is found again, and
 * whenever asked.
 */
export function usePraiseSync({ getList, shouldSkip }: PraiseSync) {
  let running: Promise<void> | undefined
  let again = false

  /** Posts that came while marks were under way need marks of their own. */
  async function refreshUserPraiseState(options?: { adjustCount?: boolean }): Promise<void> {
    if (shouldSkip?.()) return
    if (running) {
      again = true
      return running
    }
    running = refreshPraise(getList() ?? [], options)
    await running
    running = undefined
    if (!again) return
    again = false
    await refreshUserPraiseState({ adjustCount: false })
  }

  lists.add(getList)
  onScopeDispose(() => lists.delete(getList))
  onPageShow(refreshUserPraiseState)
  // The counts hold what somebody else had praised before.
  watch(
    () => user.value.id,
    () => refreshUserPraiseState({ adjustCount: false }),
  )
  return { refreshUserPraiseState }
}
