import { expect, test } from 'vitest'
import type { LiveItem } from '#api/live'
import { useLives } from './lives'

type Answer = { list?: LiveItem[]; total?: number }

const live = (id: number) => ({ id }) as LiveItem

test('a block keeps its lives until newer ones come, whatever comes late or fails', async () => {
  const answers: ((answer?: Answer) => void)[] = []
  const block = useLives(
    () => new Promise((done) => answers.push((it) => done(it ? [it, undefined] : [undefined, {}]))),
  )
  const loads = [block.load(), block.load()]
  answers[1]!({ list: [live(2)], total: 20 })
  answers[0]!({ list: [live(1)] })
  await Promise.all(loads)
  expect(block).toMatchObject({ lives: [live(2)], total: 20 })

  const failed = block.load()
  answers[2]!()
  await failed
  expect(block.lives).toEqual([live(2)])
})
