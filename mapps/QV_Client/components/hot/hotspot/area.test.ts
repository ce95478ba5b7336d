/*
 * Takes useArea through two unanswered requests and one late answer. The first locate is silent
 * and only sets hasFailed; the tapped one also shows the toast.
 */
import { expect, test, vi } from 'vitest'
import { mockHost } from 'kit/host/mockHost'
import { toast } from 'kit/ui/toast'
import { useArea } from './area'

vi.mock('kit/ui/toast')

test('only who asked is told of a silent phone; when it answers at last, the area shows', async () => {
  vi.useFakeTimers()
  const { messages, sendToPage } = mockHost()
  const { area, isLocating, hasFailed, locate } = useArea()
  locate()
  await vi.advanceTimersByTimeAsync(3000)
  expect([isLocating.value, hasFailed.value]).toEqual([false, true])
  expect(toast).not.toHaveBeenCalled()

  locate(true)
  expect(isLocating.value).toBe(true)
  await vi.advanceTimersByTimeAsync(3000)
  expect(toast).toHaveBeenCalledExactlyOnceWith('定位失败')

  // The last message belongs to the second request. Answering its callback after the wait has
  // ended must still fill area.
  const { callbackActionName } = messages.at(-1) as { callbackActionName: string }
  sendToPage(callbackActionName, { latitude: 26.1, longitude: 119.3, area: '云上县' })
  vi.useRealTimers()
  await vi.waitFor(() => expect(area.value).toBe('云上县'))
})
