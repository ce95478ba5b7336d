/*
 * Drives useLiveForm through its saving, starting and checking against a faked HTTP client, so the
 * calls that reach the server can be compared in order. The fake looks up its reply in answers by
 * the last part of the path. Both are set anew before each test, along with a spy that keeps the
 * router from leaving.
 */
import { beforeEach, expect, test, vi, type MockInstance } from 'vitest'
import { effectScope } from 'vue'
import { router } from '#router'
import { readLive, useLiveForm } from './liveForm'

const post = vi.hoisted(() => vi.fn())
vi.mock('#http', () => ({ apiClient: { post, get: vi.fn() } }))

let back: MockInstance
/** What the server answers to each operation; by default it does what it is asked. */
let answers: Record<string, object | undefined>
/**
 * Gives each call as its operation and id; a live not yet saved has an empty id, hence 'saveLive '
 * with a trailing space.
 */
const asked = () => post.mock.calls.map(([path, { id }]) => `${path.split('/').pop()} ${id}`)

beforeEach(() => {
  answers = { saveLive: { status: 200, obj: { id: 7 } } }
  back = vi.spyOn(router, 'back').mockImplementation(() => {})
  post.mockReset().mockImplementation(async (path: string) => {
    const name = path.split('/').pop()!
    // Uses in, not ??, so that an operation set to undefined really gets no answer.
    return [name in answers ? answers[name] : { status: 200 }, undefined]
  })
})

/**
 * The form calls onScopeDispose, which needs a scope; this one is never stopped, so leaving still
 * reaches router.back.
 */
const open = (detail = '') => effectScope().run(() => useLiveForm(readLive(detail)))!

test.each([{ status: 500, msg: '拒绝' }, undefined])(
  'a live that was saved and not started, by the answer %j, is not saved again',
  async (refusal) => {
    const { start } = open()
    answers.startLive = refusal
    await start()
    expect(document.querySelector('.busy')).toBeNull()
    expect(document.querySelector('.toast')!.textContent).toMatch(/拒绝|开始直播失败/)
    expect(back).not.toHaveBeenCalled()

    delete answers.startLive
    await start()
    // The first try stored id 7 in the form, so the second updates that live before starting it.
    expect(asked()).toEqual(['saveLive ', 'startLive 7', 'updateLiveGeneralInfo 7', 'startLive 7'])
    expect(back).toHaveBeenCalledOnce()
  },
)

test('what was asked for by the kind before is sent, and not insisted on', () => {
  const live = { id: 3, type: 3, title: '100%', startTime: '2027-01-31 08:05:07', linkUrl: ' ' }
  const { form, messages, isComplete, save } = open(JSON.stringify({ ...live, coverImg: null }))
  expect(isComplete()).toBe(false)
  expect(Object.keys(messages.value)).toEqual(['coverImg', 'columnId', 'linkUrl'])
  Object.assign(form, { type: 1, coverImg: '/root/a.jpg', columnId: 70, linkUrl: 'gone' })
  expect(isComplete()).toBe(true)
  // Not awaited: the request has to be out by the time the next line reads it.
  save()
  expect(post.mock.calls[0]![1]).toEqual({
    ...live,
    ...{ type: 1, coverImg: '/root/a.jpg', columnId: 70, linkUrl: 'gone', liveState: 1 },
  })
})

test.each(['', 'no JSON', 'null', '[]'])('opened with %j it creates a live', (detail) => {
  expect(open(detail)).toMatchObject({ isNew: true, form: { id: '', type: 1, liveState: 1 } })
})
