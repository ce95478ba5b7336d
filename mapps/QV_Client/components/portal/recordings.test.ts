/*
 * Checks how loadRecordings joins a day's episodes and clips, and what it says when either call
 * fails. Both calls and the toast are mocked: a test sets the answers, loads a page of two
 * entries, then looks at the result and the messages.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { toast } from 'kit/ui/toast'
import { getCameoList, getProgramVodList } from '#api/portal'
import type { ProgrammeVod } from '#api/radioAndTv'
import { TV } from './kinds'
import { loadRecordings } from './recordings'

vi.mock('#api/portal')
vi.mock('kit/ui/toast')
// Calls are counted across tests otherwise, and an earlier message would break the checks that no
// toast appeared.
beforeEach(() => {
  vi.clearAllMocks()
})

const vods = (...ids: number[]) => ids.map((id) => ({ id }) as ProgrammeVod)
const query = { pageNum: 1, pageSize: 2, programId: '7', period: '2027-01-31' }
const load = (isAwaited = () => true) => loadRecordings(query, TV, isAwaited)

test('episodes come before clips, each once, and a full page of either promises more', async () => {
  // Entry 1 comes back as a clip too and is dropped there. The episodes fill one of two places but
  // the clips fill both, so hasMore is true.
  vi.mocked(getProgramVodList).mockResolvedValue([{ status: '200', list: vods(1) }, undefined])
  vi.mocked(getCameoList).mockResolvedValue([{ status: '200', list: vods(1, 2) }, undefined])
  const page = await load()
  expect(page).toMatchObject({ rows: [{ id: '1' }, { id: '2' }], hasMore: true })
})

test('what fails is told and left out; nothing at all is a failure', async () => {
  vi.mocked(getProgramVodList).mockResolvedValue([undefined, { status: '500', msg: '维护中' }])
  vi.mocked(getCameoList).mockResolvedValueOnce([{ status: '200', list: vods(2) }, undefined])
  expect(await load()).toMatchObject({ rows: [{ id: '2' }] })
  expect(toast).toHaveBeenLastCalledWith('维护中')

  vi.mocked(getCameoList).mockResolvedValueOnce([undefined, new Error()])
  expect(await load()).toBeUndefined()
  expect(toast).toHaveBeenLastCalledWith('加载列表失败')
})

test('a day whose clips are refused has none, which is no failure', async () => {
  vi.mocked(getProgramVodList).mockResolvedValue([{ list: [] }, undefined])
  // This refusal has to count as an empty list of clips, unlike the plain error above, which makes
  // the page undefined.
  vi.mocked(getCameoList).mockResolvedValueOnce([undefined, { status: '404', msg: '暂无数据' }])
  expect(await load()).toMatchObject({ rows: [], hasMore: false })
  expect(toast).not.toHaveBeenCalled()
})

test('a day that was left says nothing more', async () => {
  vi.mocked(getProgramVodList).mockResolvedValue([undefined, new Error()])
  await load(() => false)
  expect(toast).not.toHaveBeenCalled()
  // The wait is already over after the first call, so the second one isn't made.
  expect(getCameoList).not.toHaveBeenCalled()
})
