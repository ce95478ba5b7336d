/*
 * Runs one toggle on a reactive record to show that a double tap sends once and where the new
 * count comes from.
 */
import { expect, test, vi } from 'vitest'
import { effectScope, reactive } from 'vue'
import { setUser } from 'kit/user'
import { useToggle } from '#useToggle'

vi.mock('kit/toast', () => ({ toast: vi.fn() }))

test('two taps are one praise, counted by the answer or by one', async () => {
  setUser({ id: 'a' })
  const love = reactive({ isPraise: 0, praiseNum: 7 })
  const send = vi.fn(async () => [{}, undefined] as [{ praiseCount?: number }, undefined])
  const praise = {
    name: () => 'praise love 1',
    mark: () => love.isPraise,
    count: () => love.praiseNum,
    note: (isPraise: 0 | 1, praiseNum: number) => Object.assign(love, { isPraise, praiseNum }),
    send,
    failure: () => '点赞失败',
  }
  const { does, toggle } = effectScope().run(() => useToggle(praise))!
  // The first call notes its name as being sent before it awaits, so the second returns at once.
  // The empty answer makes 7 into 8; later the answer's 30 wins over 8 - 1 = 7.
  await Promise.all([toggle(), toggle()])
  expect(send.mock.calls).toEqual([[true]])
  expect([does.value, love.praiseNum]).toEqual([true, 8])

  send.mockResolvedValue([{ praiseCount: 30 }, undefined])
  await toggle()
  expect([does.value, love.praiseNum]).toEqual([false, 30])
})
