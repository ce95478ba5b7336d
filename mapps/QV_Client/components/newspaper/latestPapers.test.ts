/*
 * Follows the selection through three papers whose front pages are answered by hand, each under
 * its paper's code. The first paper is selected from the start, so its request is already waiting
 * when the second is chosen.
 */
import { expect, test, vi } from 'vitest'
import { useNewspaperStore } from '#stores/newspaper'
import { useLatestPapers } from './latestPapers'

const settled = () => new Promise((later) => setTimeout(later))

test('front pages are kept for who comes back, and shown for none but their own paper', async () => {
  const answers: Record<string, (title?: string) => void> = {}
  const getPeriodInfo = vi.fn(
    (code: string) =>
      new Promise((done) => {
        answers[code] = (title) =>
          done([{ editionList: title ? [{ articleList: [{ id: title, title }] }] : [] }])
      }),
  )
  const list = ['a', 'b', 'c'].map((code) => ({ code, periodTime: '2027-01-01' }))
  Object.assign(useNewspaperStore(), {
    getLastPaperPeriod: async () => [{ status: '200', list }],
    getPeriodInfo,
  })
  const { current, headlines } = useLatestPapers()
  const shown = () => headlines.value.map(({ title }) => title).join()
  await settled()

  current.value = 1
  await settled()
  answers.b!('of b')
  await settled()
  expect(shown()).toBe('of b')
  // This answer is kept under index 0, where its load began, although paper b is selected by now.
  answers.a!('of a') // late
  await settled()
  expect(shown()).toBe('of b')

  current.value = 0
  await settled()
  expect(shown()).toBe('of a')
  // One call each for a and b: going back to a took the kept headlines.
  expect(getPeriodInfo).toHaveBeenCalledTimes(2)

  current.value = 2
  await settled()
  answers.c!()
  await settled()
  expect(shown()).toBe('of a')
})
