import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, effectScope } from 'vue'
import { confirm } from '../overlays/confirm'
import { toast } from '../ui/toast'
import { setUser } from '../user'
import { hasRecentRow, errorResult } from './deliver'
import { useSubmission, type Submission } from './useSubmission'

vi.mock('../ui/toast', () => ({ toast: vi.fn() }))
vi.mock('../overlays/confirm', () => ({ confirm: vi.fn(async () => true) }))

const said = () => vi.mocked(toast).mock.lastCall![0]
const LOST: [undefined, object] = [undefined, new Error('No answer from the server')]

type Form = Submission<unknown, { id: string }>

beforeEach(() => {
  setUser({ id: 'a' })
  vi.mocked(confirm).mockClear()
})

function start(given: Partial<Form>, identify = async () => ({ id: 'a' })) {
  const send = vi.fn<Form['send']>(async () => [{}, undefined])
  const wasReceived = vi.fn<NonNullable<Form['wasReceived']>>(async () => false)
  const submission = {
    send,
    wasReceived,
    successMessage: '报名成功',
    errorMessage: '报名失败',
    ...given,
  }
  const page = effectScope()
  const { isSubmitting, submit } = createApp({}).runWithContext(() =>
    page.run(() => useSubmission({ getSender: identify }))!,
  )
  return {
    page,
    send,
    wasReceived,
    isBusy: isSubmitting,
    submit: (change: Partial<Form> = {}) => submit({ ...submission, ...change }),
  }
}

test('one tap at a time, until the page shows what came of it', async () => {
  let show!: () => void
  const reload = () =>
    new Promise<void>((shown) => {
      show = shown
    })
  const { send, isBusy, submit } = start({ onSettled: reload })
  const first = submit()
  await vi.waitFor(() => expect(said()).toBe('报名成功'))
  expect(await submit()).toBe(false)
  expect(send.mock.calls).toEqual([[{ id: 'a' }]])
  show()
  expect(await first).toBe(true)
  expect(isBusy.value).toBe(false)
})

test.each([
  ['报名成功', [{}, undefined]],
  ['报名失败', LOST],
] as [string, Awaited<ReturnType<Form['send']>>][])(
  'who has left the page hears "%s", too, and is led nowhere',
  async (words, result) => {
    const reload = vi.fn()
    const { page, send, submit } = start({ onSettled: reload, leaveOnSuccess: true })
    send.mockResolvedValue(result)
    const sent = submit()
    page.stop()
    await sent
    expect(said()).toBe(words)
    expect(reload).not.toHaveBeenCalled()
  },
)

test('a refusal is told in its own words and leaves nothing to look for', async () => {
  const { wasReceived, send, submit } = start({})
  send.mockResolvedValue(errorResult('招募人数已达上限'))
  await submit()
  expect(said()).toBe('招募人数已达上限')
  await submit()
  expect(wasReceived).not.toHaveBeenCalled()
})

test('after a lost answer it is looked for before it is sent again', async () => {
  const { send, wasReceived, submit } = start({})
  send.mockResolvedValue(LOST)
  wasReceived.mockResolvedValueOnce(undefined)
  await submit()
  expect(said()).toBe('报名失败')
  wasReceived.mockResolvedValueOnce(undefined)
  await submit()
  expect(said()).toBe('报名失败')
  wasReceived.mockResolvedValueOnce(true)
  await submit()
  expect(said()).toBe('报名成功')
  expect(send).toHaveBeenCalledOnce()
})

test('where nothing can tell whether it arrived, people decide on a second copy', async () => {
  const { send, submit } = start({ wasReceived: undefined, warnBeforeRetry: true })
  send.mockResolvedValueOnce(LOST)
  await submit()
  expect(said()).toBe('没有收到答复，可能已经提交成功')
  vi.mocked(confirm).mockResolvedValueOnce(false)
  expect(await submit()).toBe(false)
  expect(send).toHaveBeenCalledOnce()
  expect(await submit({ contentKey: 'other words' })).toBe(true)
  expect(confirm, 'only about the same').toHaveBeenCalledOnce()
  expect(await submit()).toBe(true)
  expect(send).toHaveBeenCalledTimes(3)
})

test('a server that answers with an error has answered; it may have taken it all the same', async () => {
  const { send, submit } = start({ wasReceived: undefined, warnBeforeRetry: true })
  send.mockResolvedValueOnce([undefined, { response: { status: 500, data: '' } }])
  await submit()
  expect(said()).toBe('报名失败')
  vi.mocked(confirm).mockResolvedValueOnce(false)
  expect(await submit()).toBe(false)
  expect(send).toHaveBeenCalledOnce()
})

test('nothing is sent for somebody else than who tapped', async () => {
  const { send, submit } = start({})
  const sent = submit()
  setUser({ id: 'b' })
  await sent
  expect(send).not.toHaveBeenCalled()
  expect(said()).toBe('登录账号已切换，请重新操作')
})

test('a guest who only now logs in is no other; who does not log in is told nothing', async () => {
  setUser({})
  const loggedIn = start({}, async () => {
    setUser({ id: 'c' })
    return { id: 'c' }
  })
  expect(await loggedIn.submit()).toBe(true)

  setUser({})
  vi.mocked(toast).mockClear()
  const guest = start({}, async () => undefined as never)
  expect(await guest.submit()).toBe(false)
  expect(toast).not.toHaveBeenCalled()
})

test('only what is as new as the tap counts as sent by it', async () => {
  const since = new Date(2027, 0, 5, 8, 0).getTime()
  const list = (createTime: string) =>
    Promise.resolve<[object, undefined]>([{ list: [{ title: '修灯', createTime }] }, undefined])
  const isIt = ({ title }: { title?: string }) => title === '修灯'
  expect(await hasRecentRow(list('2027-01-05 08:00:03'), isIt, since)).toBe(true)
  expect(await hasRecentRow(list('2027-01-04 08:00:03'), isIt, since)).toBe(false)
  expect(await hasRecentRow(Promise.resolve(LOST), isIt, since)).toBeUndefined()
})
