import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { toast } from 'kit/toast'
import { qv } from '#host'
import { useArea } from './area'

vi.mock('kit/toast')

type Answer = (answer: { area?: string }) => void

let answers: Answer[]
beforeEach(() => {
  vi.clearAllMocks()
  vi.useFakeTimers()
  answers = []
  vi.spyOn(qv, 'getLocation').mockImplementation((asked) => {
    answers.push(asked!.success as Answer)
  })
})
afterEach(() => void vi.useRealTimers())

const start = () => effectScope().run(useArea)!

test('an answer to the first question counts though a second was asked, and ends the attempt', () => {
  const { area, isLocating, hasFailed, locate } = start()
  locate()
  vi.advanceTimersByTime(2500)
  answers[0]!({ area: '云上县' })
  vi.advanceTimersByTime(10_000)
  expect(answers).toHaveLength(2)
  expect([area.value, isLocating.value, hasFailed.value]).toEqual(['云上县', false, false])
  expect(toast).not.toHaveBeenCalled()
})

test('three questions without an answer fail; another attempt may find the area', () => {
  const { area, isLocating, hasFailed, locate } = start()
  locate()
  locate()
  vi.advanceTimersByTime(6000)
  expect(answers).toHaveLength(3)
  expect([isLocating.value, hasFailed.value]).toEqual([false, true])
  expect(toast).toHaveBeenCalledExactlyOnceWith('定位失败')

  locate()
  answers[3]!({})
  expect([area.value, isLocating.value]).toEqual(['', false])
  locate()
  answers[4]!({ area: '云上县' })
  expect(area.value).toBe('云上县')
})
