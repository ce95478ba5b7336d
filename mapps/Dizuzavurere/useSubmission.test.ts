/*
 * Checks how a submission deals with double taps, refusals, lost answers and a change of user.
 * `start` wires `useSubmission` to spies for sending and looking up, and each test steers what
 * these answer. The outcome is read from the latest toast, and the number of sendings from the
 * spy. The last test checks by itself how a published record is recognised.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, effectScope } from 'vue'
import { toast } from 'kit/toast'
import { setUser } from 'kit/user'
import { fetchCpcUserInfo } from '#api/user'
import { isPublished, refuse, useSubmission, type Submission } from '#useSubmission'

vi.mock('#api/user', () => ({ fetchCpcUserInfo: vi.fn() }))
vi.mock('kit/toast', () => ({ toast: vi.fn() }))
vi.mocked(fetchCpcUserInfo).mockResolvedValue([{ vt: { id: 'v' } }, undefined])

const logIn = (id: string) => setUser({ id, info: { id, phoneNum: `phone of ${id}` } })
const said = () => vi.mocked(toast).mock.lastCall![0]
const LOST: [undefined, object] = [undefined, new Error('No answer from the server')]

beforeEach(() => logIn('a'))

function start(given: Partial<Submission>) {
  const send = vi.fn<Submission['send']>(async () => [{}, undefined])
  const isTaken = vi.fn<NonNullable<Submission['isTaken']>>(async () => false)
  const submission = { send, isTaken, news: '报名成功', failure: '报名失败', ...given }
  // `runWithContext` lets `inject` work outside a component, and the scope takes in the computed
  // values and watchers made inside.
  const { isBusy, submit } = createApp({}).runWithContext(() =>
    effectScope().run(() => useSubmission())!,
  )
  return { send, isTaken, isBusy, submit: () => submit(submission) }
}

test('one tap at a time, until the page shows what came of it', async () => {
  // Set once `reload` is called. Until the test calls it, the first submission stays pending.
  let show!: () => void
  const reload = () => new Promise<void>((shown) => (show = shown))
  const { send, isBusy, submit } = start({ reload })
  const first = submit()
  // The toast comes before the reload has ended, so the second tap falls into that gap and must
  // not send.
  await vi.waitFor(() => expect(said()).toBe('报名成功'))
  await submit()
  expect(send).toHaveBeenCalledOnce()
  expect(send.mock.calls[0]![0]).toMatchObject({ userId: 'a', volunteerId: 'v' })
  show()
  await first
  expect(isBusy.value).toBe(false)
})

test('a refusal is told in its own words and leaves nothing to look for', async () => {
  const { isTaken, send, submit } = start({})
  send.mockResolvedValue(refuse('招募人数已达上限'))
  await submit()
  expect(said()).toBe('招募人数已达上限')
  await submit()
  expect(isTaken).not.toHaveBeenCalled()
})

test('after a lost answer it is looked for before it is sent again', async () => {
  const { send, isTaken, submit } = start({})
  send.mockResolvedValue(LOST)
  // Here `undefined` is a lookup that can't tell either. The submission then counts as failed but
  // may have arrived, so the next tap has to look again and not send. Three taps use up undefined,
  // undefined and true, with one sending in all.
  isTaken.mockResolvedValueOnce(undefined)
  await submit()
  expect(said()).toBe('报名失败')
  isTaken.mockResolvedValueOnce(undefined)
  await submit()
  expect(said()).toBe('报名失败')
  isTaken.mockResolvedValueOnce(true)
  await submit()
  expect(said()).toBe('报名成功')
  expect(send).toHaveBeenCalledOnce()
})

test('nothing is sent for somebody else than who tapped', async () => {
  const { send, submit } = start({})
  const sent = submit()
  // The user changes while the submission is still finding out who sends, as nothing has been
  // awaited since the tap.
  logIn('b')
  await sent
  expect(send).not.toHaveBeenCalled()
  expect(said()).toBe('登录账号已切换，请重新操作')
})

test('only what is as new as the tap counts as published by it', async () => {
  // 8:00:00 on 5 January. A record made 3 seconds later counts, one with the same title from the
  // day before doesn't, and a list that can't be had gives undefined instead of false.
  const since = new Date(2027, 0, 5, 8, 0).getTime()
  const list = (createTime: string) =>
    Promise.resolve<[object, undefined]>([{ list: [{ title: '修灯', createTime }] }, undefined])
  expect(await isPublished(list('2027-01-05 08:00:03'), '修灯', since)).toBe(true)
  expect(await isPublished(list('2027-01-04 08:00:03'), '修灯', since)).toBe(false)
  expect(await isPublished(Promise.resolve(LOST), '修灯', since)).toBeUndefined()
})
