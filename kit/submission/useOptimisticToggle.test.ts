import { beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { toast } from '../ui/toast'
import * as readers from '../user'
import { useOptimisticToggle, type ToggleOptions } from './useOptimisticToggle'

vi.mock('../ui/toast', () => ({ toast: vi.fn() }))

const LOST: [undefined, object] = [undefined, new Error('No answer from the server')]
type Told = { praiseCount?: number }

let id = 0
beforeEach(() => {
  readers.setUser({ id: 'a' })
  vi.useFakeTimers({ toFake: ['performance'] })
  id++
})
/** Long enough for a tap of its own. */
const later = () => vi.advanceTimersByTime(1000)

function praise(given: Partial<ToggleOptions<Told>> = {}) {
  const post = reactive({ isPraise: false, praiseCount: 7 })
  const send = vi.fn<ToggleOptions<Told>['save']>(async () => [{}, undefined])
  const mark = useOptimisticToggle<Told>({
    key: () => `praise ${id}`,
    isOn: () => post.isPraise,
    count: () => post.praiseCount,
    updateRecord: (isPraise, count, told) =>
      Object.assign(post, { isPraise, praiseCount: told?.praiseCount ?? count }),
    save: send,
    ...given,
  })
  return { ...mark, post, send }
}

test('a double tap is one praise; a tap of its own takes it back, also while the first is on its way', async () => {
  const { toggle, isOn, count: number, post, send } = praise()
  const first = toggle()
  await toggle()
  await first
  expect(send.mock.calls).toEqual([[true]])
  expect(post).toEqual({ isPraise: true, praiseCount: 8 })

  later()
  let answer!: (told: [Told, undefined]) => void
  send.mockReturnValueOnce(
    new Promise((told) => {
      answer = told
    }),
  )
  const back = toggle()
  await vi.waitFor(() => expect(send).toHaveBeenCalledTimes(2))
  later()
  await toggle()
  expect([isOn.value, number.value], 'shows what is wanted').toEqual([true, 8])
  answer([{}, undefined])
  await back
  expect(send.mock.calls.slice(1)).toEqual([[false], [true]])
  expect(post).toEqual({ isPraise: true, praiseCount: 8 })
})

test('what the server refuses is undone; the count is what it tells', async () => {
  const { toggle, post, send } = praise()
  send.mockResolvedValueOnce([undefined, { status: 500, msg: '内容已下线' }])
  await toggle()
  expect(toast).toHaveBeenCalledWith('内容已下线')
  expect(post).toEqual({ isPraise: false, praiseCount: 7 })
  later()
  send.mockResolvedValueOnce([{ praiseCount: 30 }, undefined])
  await toggle()
  expect(post).toEqual({ isPraise: true, praiseCount: 30 })
})

test.each([
  [true, { isPraise: true, praiseCount: 8 }],
  [undefined, { isPraise: false, praiseCount: 7 }],
])('a lost answer is looked up: %s', async (known, then) => {
  const { toggle, post, send } = praise({ fetchState: async () => known })
  send.mockResolvedValue(LOST)
  await toggle()
  expect(send).toHaveBeenCalledOnce()
  expect(post).toEqual(then)
})

test('what may have been done is looked up before it is sent again: that might take it back', async () => {
  const look = vi.fn<() => Promise<boolean | undefined>>(async () => undefined)
  const { toggle, post, send } = praise({ fetchState: look })
  send.mockResolvedValue(LOST)
  await toggle()
  look.mockResolvedValue(true)
  later()
  await toggle()
  expect(send).toHaveBeenCalledOnce()
  expect(post).toEqual({ isPraise: true, praiseCount: 8 })
})

test.each([
  ['had never praised it', false, [[true]], 8],
  ['had praised it before', true, [], 7],
])('the tap of a guest who logs in and %s goes on', async (_, before, sent, count) => {
  readers.setUser({})
  const enter = async () => readers.setUser({ id: 'b' }) ?? true
  const { toggle, post, send } = praise({ requireAccess: enter, fetchState: async () => before })
  await toggle()
  expect(send.mock.calls).toEqual(sent)
  expect(post).toEqual({ isPraise: true, praiseCount: count })
})

test('a record that was loaded anew meanwhile is told, too', async () => {
  const former = praise()
  const sent = former.toggle()
  const fresh = praise()
  await sent
  expect(fresh.post).toEqual({ isPraise: true, praiseCount: 8 })
})

test('the news is what came of the tap, also where its card has given way to another', async () => {
  const news = (does: boolean) => (does ? '点赞成功' : '取消点赞成功')
  const { toggle } = praise({ updateRecord: () => {}, successMessage: news })
  await toggle()
  expect(toast).toHaveBeenLastCalledWith('点赞成功')
})

test('cards of the same post count alike, also where one store tells which are praised', async () => {
  const praised = reactive(new Set<number>())
  const card = () => {
    const post = reactive({ praiseCount: 7 })
    const note: ToggleOptions<Told>['updateRecord'] = (_does, count) => {
      post.praiseCount = count
      praised.add(id)
    }
    return {
      ...praise({ isOn: () => praised.has(id), count: () => post.praiseCount, updateRecord: note }),
      post,
    }
  }
  const [one, other] = [card(), card()]
  await one.toggle()
  expect([one.count.value, other.count.value]).toEqual([8, 8])
  expect([one.post.praiseCount, other.post.praiseCount]).toEqual([8, 8])
})

test('records that are loaded anew need not be told: all that show the same agree, for this reader', async () => {
  const [list, page] = [praise({ updateRecord: undefined }), praise({ updateRecord: undefined })]
  await list.toggle()
  expect([page.isOn.value, page.count.value]).toEqual([true, 8])
  readers.setUser({ id: 'c' })
  expect(page.isOn.value).toBe(false)
})
