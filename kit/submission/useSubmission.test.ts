/*
 * Submits a form through `useSubmission` and checks what is sent, what `submit` returns and which
 * toast comes last. `createForm` supplies a request that succeeds and a server that denies having
 * received earlier attempts; each test replaces what it needs. The later tests go through the real
 * `deliver` and `checkList`, where the ids loaded before the first attempt decide whether a row
 * counts as new.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, effectScope } from 'vue'
import type { ResultPair } from '../http'
import { confirm } from '../overlays/confirm'
import { toast } from '../ui/toast'
import { setUser } from '../user'
import { checkList, errorResult } from './deliver'
import { useSubmission, type Submission } from './useSubmission'

vi.mock('../ui/toast', () => ({ toast: vi.fn() }))
// Users agree by default; a test that needs a refusal overrides the answer for one call.
vi.mock('../overlays/confirm', () => ({ confirm: vi.fn(async () => true) }))

const lastToast = () => vi.mocked(toast).mock.lastCall![0]
const LOST_RESPONSE: [undefined, object] = [undefined, new Error('No response from the server')]

type TestSubmission = Submission<unknown, { id: string }>

beforeEach(() => {
  setUser({ id: 'a' })
  // Clears the calls but keeps the default answer. Calls of `toast` aren't cleared here, so a test
  // that expects none has to do that itself.
  vi.mocked(confirm).mockClear()
})

/** Creates a page with a form. The returned `submit` can override options for a single attempt. */
function createForm(options: Partial<TestSubmission> = {}, getSender = async () => ({ id: 'a' })) {
  const send = vi.fn<TestSubmission['send']>(async () => [{}, undefined])
  const wasReceived = vi.fn<NonNullable<TestSubmission['wasReceived']>>(async () => false)
  const submission = {
    send,
    wasReceived,
    successMessage: '报名成功',
    errorMessage: '报名失败',
    ...options,
  }
  // The scope plays the part of the page: stopping it means that the user has left. The app
  // context lets `inject` work outside a component.
  const page = effectScope()
  const { isSubmitting, submit } = createApp({}).runWithContext(() =>
    page.run(() => useSubmission({ getSender }))!,
  )
  return {
    page,
    send,
    wasReceived,
    isSubmitting,
    submit: (changes: Partial<TestSubmission> = {}) => submit({ ...submission, ...changes }),
  }
}

test('further taps are ignored until the page has loaded the result', async () => {
  let finishLoading!: () => void
  const onSettled = () =>
    new Promise<void>((resolve) => {
      finishLoading = resolve
    })
  const { send, isSubmitting, submit } = createForm({ onSettled })
  const firstTap = submit()
  await vi.waitFor(() => expect(lastToast()).toBe('报名成功'))
  // The first attempt still waits for `onSettled`, although its toast has been shown, so this one
  // returns false at once instead of queuing.
  expect(await submit()).toBe(false)
  expect(send.mock.calls).toEqual([[{ id: 'a' }]])
  finishLoading()
  expect(await firstTap).toBe(true)
  expect(isSubmitting.value).toBe(false)
})

test.each([
  ['报名成功', [{}, undefined]],
  ['报名失败', LOST_RESPONSE],
] as [string, Awaited<ReturnType<TestSubmission['send']>>][])(
  'users who have left the page still see "%s", and nothing else happens',
  async (message, result) => {
    const onSettled = vi.fn()
    const { page, send, submit } = createForm({ onSettled, leaveOnSuccess: true })
    send.mockResolvedValue(result)
    const submitted = submit()
    page.stop()
    await submitted
    expect(lastToast()).toBe(message)
    expect(onSettled).not.toHaveBeenCalled()
  },
)

test("a rejection shows the server's message; a retry is sent without asking for the first attempt", async () => {
  const { wasReceived, send, submit } = createForm()
  // `errorResult` sets a `status`, so `deliver` doesn't remember the request as possibly received.
  // The second attempt therefore has nothing to ask about.
  send.mockResolvedValue(errorResult('招募人数已达上限'))
  await submit()
  expect(lastToast()).toBe('招募人数已达上限')
  await submit()
  expect(wasReceived).not.toHaveBeenCalled()
})

test('after a lost response the server is asked for the first attempt before a retry', async () => {
  const { send, wasReceived, submit } = createForm()
  send.mockResolvedValue(LOST_RESPONSE)
  // The first attempt sends, loses the response and can't find out more. The second asks before
  // sending and, getting undefined again, sends nothing. The third hears true and succeeds, so one
  // request serves all three attempts.
  wasReceived.mockResolvedValueOnce(undefined)
  await submit()
  expect(lastToast()).toBe('报名失败')
  wasReceived.mockResolvedValueOnce(undefined)
  await submit()
  expect(lastToast()).toBe('报名失败')
  wasReceived.mockResolvedValueOnce(true)
  await submit()
  expect(lastToast()).toBe('报名成功')
  expect(send).toHaveBeenCalledOnce()
})

test("if the server can't be asked, users confirm that they want to send the same again", async () => {
  const { send, submit } = createForm({ wasReceived: undefined, warnBeforeRetry: true })
  send.mockResolvedValueOnce(LOST_RESPONSE)
  await submit()
  expect(lastToast()).toBe('没有收到答复，可能已经提交成功')
  vi.mocked(confirm).mockResolvedValueOnce(false)
  expect(await submit()).toBe(false)
  expect(send).toHaveBeenCalledOnce()
  // The doubt belongs to the content that was sent, so other content goes out without a question.
  // Its success doesn't settle the first one, which goes out again below as the third request.
  expect(await submit({ contentKey: 'other text' })).toBe(true)
  expect(confirm, 'not asked about other content').toHaveBeenCalledOnce()
  expect(await submit()).toBe(true)
  expect(send).toHaveBeenCalledTimes(3)
})

test('after an HTTP error users confirm a retry, too, as the request may have been processed', async () => {
  const { send, submit } = createForm({ wasReceived: undefined, warnBeforeRetry: true })
  // The server did answer here, so the toast is the plain failure message, but the repeat still
  // needs a confirmation.
  send.mockResolvedValueOnce([undefined, { response: { status: 500, data: '' } }])
  await submit()
  expect(lastToast()).toBe('报名失败')
  vi.mocked(confirm).mockResolvedValueOnce(false)
  expect(await submit()).toBe(false)
  expect(send).toHaveBeenCalledOnce()
})

test('nothing is sent if another user has logged in since the tap', async () => {
  const { send, submit } = createForm()
  const submitted = submit()
  // Runs before the pending submission continues, so the user at the time of sending is no longer
  // the one who tapped.
  setUser({ id: 'b' })
  await submitted
  expect(send).not.toHaveBeenCalled()
  expect(lastToast()).toBe('登录账号已切换，请重新操作')
})

test("guests can submit after logging in; if they don't log in, nothing is shown", async () => {
  setUser({})
  const logIn = async () => {
    setUser({ id: 'c' })
    return { id: 'c' }
  }
  expect(await createForm({}, logIn).submit()).toBe(true)

  setUser({})
  // Removes the success toast of the first guest, which would otherwise fail the last check.
  vi.mocked(toast).mockClear()
  const cancelLogin = async () => undefined as never
  expect(await createForm({}, cancelLogin).submit()).toBe(false)
  expect(toast).not.toHaveBeenCalled()
})

test('an equal record from before does not count as received; a new one does, and is not sent again', async () => {
  const rows = [{ id: 1, title: '修灯' }]
  const { send, submit } = createForm({
    wasReceived: undefined,
    listCheck: () =>
      checkList(
        async () => [{ list: [...rows] }, undefined],
        ({ title }) => title === '修灯',
      ),
  })
  send.mockResolvedValueOnce(LOST_RESPONSE)
  expect(await submit()).toBe(false)
  // The row is added although the response is lost. The ids from before the first attempt, [1],
  // are kept for the retry: row 1 never counts, while row 2 is new and matches, so the second
  // attempt succeeds.
  send.mockImplementationOnce(async () => {
    rows.unshift({ id: 2, title: '修灯' })
    return LOST_RESPONSE
  })
  expect(await submit()).toBe(true)
  expect(send).toHaveBeenCalledTimes(2)
})

test.each<[string, ResultPair<object>, number]>([
  [
    'a response without a list means that nothing has arrived, so a retry is sent',
    [{}, undefined],
    2,
  ],
  ['if the list fails to load, a retry is not sent', LOST_RESPONSE, 1],
])('%s', async (_, laterResponse, sendCount) => {
  const fetchList = vi.fn(async () => laterResponse)
  // Answers the load before the first attempt; later loads get the response of the case. Without a
  // list there are no rows, so `hasNewMatch` gives false and the retry goes out. A failed load
  // gives undefined, which holds the retry back.
  fetchList.mockResolvedValueOnce([{}, undefined])
  const { send, submit } = createForm({
    wasReceived: undefined,
    listCheck: () => checkList(fetchList, () => true),
  })
  send.mockResolvedValueOnce(LOST_RESPONSE)
  await submit()
  await submit()
  expect(send).toHaveBeenCalledTimes(sendCount)
})

test('attempts without a network are not sent, and an equal record from before does not count as received', async () => {
  const fetchList = vi.fn(async (): Promise<ResultPair<object>> => [
    { list: [{ id: 1 }] },
    undefined,
  ])
  const { send, submit } = createForm({
    wasReceived: undefined,
    listCheck: () => checkList(fetchList, () => true),
  })
  for (const _ of [1, 2]) {
    fetchList.mockResolvedValueOnce([undefined, { isNetworkError: true }])
    expect(await submit()).toBe(false)
    expect(lastToast()).toBe('报名失败')
  }
  // `deliver` stops before `send` and remembers nothing. Had it stored these attempts with no ids,
  // row 1 would look new and the next attempt would succeed without being sent.
  expect(send).not.toHaveBeenCalled()
  expect(await submit()).toBe(true)
  expect(send).toHaveBeenCalledOnce()
})

test.each<[string, () => Promise<ResultPair<object>>]>([
  ['is broken', async () => [undefined, { status: 500 }]],
  ['is silent', () => new Promise(() => {})],
])(
  'if only the list %s, the first attempt is sent nevertheless, without a long delay',
  async (_, fetchList) => {
    const { send, submit } = createForm({
      wasReceived: undefined,
      listCheck: () => checkList(fetchList, () => true),
    })
    // A status of 500 isn't a network error, so it doesn't stop the request. For the list that
    // never answers, `MAX_WAIT` ends the wait after 1000 ms.
    expect(await submit()).toBe(true)
    expect(send).toHaveBeenCalledOnce()
  },
)
