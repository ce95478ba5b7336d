/*
 * Runs useLiveForm and perform against a faked HTTP client that gives pairs of answer and error.
 * An operation named in failures gets the error, any other its entry in answers or an empty
 * object. The tests mostly compare which calls went out and with which id, since a lost answer
 * must not lead to a second live.
 */
import { beforeEach, expect, test, vi, type MockInstance } from 'vitest'
import { effectScope } from 'vue'
import { router } from '#router'
import { DELETE, perform } from './liveActions'
import { readLive, useLiveForm } from './liveForm'

const post = vi.hoisted(() => vi.fn())
vi.mock('#http', () => ({ apiClient: { post, get: vi.fn() } }))

let back: MockInstance
/** What the server answers to each operation; by default it does what it is asked. */
let answers: Record<string, object>
/** Why it does not; without a status nobody knows whether it did. */
let failures: Record<string, object>
const asked = () => post.mock.calls.map(([path, { id }]) => `${path.split('/').pop()} ${id}`)

beforeEach(() => {
  answers = { saveLive: { obj: { id: 7 } } }
  failures = {}
  back = vi.spyOn(router, 'back').mockImplementation(() => {})
  post.mockReset().mockImplementation(async (path: string) => {
    const name = path.split('/').pop()!
    // Failures win over answers, so a test can break an operation and mend it again by deleting
    // the entry.
    return name in failures ? [undefined, failures[name]] : [answers[name] ?? {}, undefined]
  })
})

const open = (detail = '') => effectScope().run(() => useLiveForm(readLive(detail)))!

test.each([{ status: 500, msg: '拒绝' }, {}])(
  'a live that was saved and not started, by the failure %j, is not saved again',
  async (failure) => {
    const { start } = open()
    failures.startLive = failure
    await start()
    expect(document.querySelector('.loading-overlay')).toBeNull()
    expect(document.querySelector('.toast')!.textContent).toMatch(/拒绝|网络不给力/)
    expect(back).not.toHaveBeenCalled()

    delete failures.startLive
    await start()
    // Looking a live up adds list reads in between; they are dropped so that the calls which
    // change something can be compared.
    const changes = asked().filter((call) => !call.startsWith('getLiveList'))
    expect(changes).toEqual(['saveLive ', 'startLive 7', 'updateLiveGeneralInfo 7', 'startLive 7'])
    expect(back).toHaveBeenCalledOnce()
  },
)

test('a new live whose answer was lost is looked for, and changed instead of doubled', async () => {
  const { form, save } = open()
  form.title = '灯会'
  failures.saveLive = {}
  // With the list failing too, findLive gives undefined: whether the live exists stays open, and
  // the form keeps its empty id.
  failures.getLiveList = {}
  await save()
  expect(back).not.toHaveBeenCalled()

  delete failures.getLiveList
  answers.getLiveList = { list: [{ id: 9, title: '灯会', startTime: form.startTime }] }
  // The lookup compares with the title last sent, not with the one now in the form, so live 9 is
  // still found; the update then brings the new title.
  form.title = '新春灯会'
  await save()
  const changes = asked().filter((call) => !call.startsWith('getLiveList'))
  expect(changes).toEqual(['saveLive ', 'updateLiveGeneralInfo 9'])
  expect(post.mock.lastCall![1].title).toBe('新春灯会')
  expect(back).toHaveBeenCalledOnce()
})

test('a live that its list has further down is not taken for deleted', async () => {
  post.mockImplementation(async (path: string, { pageNum, pageSize }) => {
    // Everything but the list fails without a status, so the outcome has to be read from the list.
    if (!path.endsWith('getLiveList')) return [undefined, {}]
    // Full pages with ids built from the page number: page 3 starts at 3000, so 3001 is its second
    // row, and the total ends the list before 4001.
    const list = Array.from({ length: pageSize }, (_, place) => ({ id: pageNum * 1000 + place }))
    return [{ list, total: 3 * pageSize }, undefined]
  })
  expect(await perform(DELETE, 3001)).toBe(false)
  // Found in neither the unpublished nor the published list, the live is null, which counts as
  // deleted.
  expect(await perform(DELETE, 4001)).toBe(true)
})

test('what was asked for by the kind before is sent, and not insisted on', () => {
  const live = { id: 3, type: 3, title: '100%', startTime: '2027-01-31 08:05:07', linkUrl: ' ' }
  const { form, errorMessages, isComplete, save } = open(
    JSON.stringify({ ...live, coverImg: null }),
  )
  expect(isComplete()).toBe(false)
  // The null cover was skipped on opening and stayed empty, and the link of one space is trimmed
  // to nothing.
  expect(Object.keys(errorMessages.value)).toEqual(['coverImg', 'columnId', 'linkUrl'])
  Object.assign(form, { type: 1, coverImg: '/root/a.jpg', columnId: 70, linkUrl: 'gone' })
  expect(isComplete()).toBe(true)
  save()
  expect(post.mock.calls[0]![1]).toEqual({
    ...live,
    type: 1,
    coverImg: '/root/a.jpg',
    columnId: 70,
    linkUrl: 'gone',
    liveState: 1,
  })
})

test.each(['', 'no JSON', 'null', '[]'])('opened with %j it creates a live', (detail) => {
  expect(open(detail)).toMatchObject({ isNew: true, form: { id: '', type: 1, liveState: 1 } })
})
