import { expect, test } from 'vitest'
import type { LiveItem } from '#api/live'
import { livesBy, useLives } from './lives'

type Answer = { status: number; list?: LiveItem[]; total?: number }

const live = (id: number) => ({ id }) as LiveItem

test('a block keeps its lives until newer ones come, whatever comes late or fails', async () => {
  const answers: ((answer: Answer) => void)[] = []
  const block = useLives(() => new Promise((done) => answers.push((it) => done([it, undefined]))))
  const loads = [block.load(), block.load()]
  answers[1]!({ status: 200, list: [live(2)], total: 20 })
  answers[0]!({ status: 200, list: [live(1)] })
  await Promise.all(loads)
  expect(block).toMatchObject({ lives: [live(2)], total: 20 })

  const failed = block.load()
  answers[2]!({ status: 500 })
  await failed
  expect(block.lives).toEqual([live(2)])
})

test.each([
  [200, [live(1)]],
  ['200', undefined],
  [500, undefined],
])('an answer of status %o gives %o', async (status, rows) => {
  const answer = { status: status as number, list: [live(1)] }
  expect(await livesBy(async () => [answer, undefined])(1, 10)).toEqual(rows)
})
