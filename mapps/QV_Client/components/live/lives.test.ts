/*
 * Holds back each answer of a block's loads, so that the test decides in which order they arrive
 * and which one fails.
 */
import { effectScope } from 'vue'
import { expect, test } from 'vitest'
import type { LiveItem } from '#api/live'
import { useLives } from './lives'

type Answer = { list?: LiveItem[]; total?: number }

const live = (id: number) => ({ id }) as LiveItem

test('a block keeps its lives until newer ones come, whatever comes late or fails', async () => {
  const answers: ((answer?: Answer) => void)[] = []
  const ask = () =>
    new Promise<never>((done) =>
      answers.push((it) => done((it ? [it, undefined] : [undefined, {}]) as never)),
    )
  const block = effectScope().run(() => useLives(ask))!
  const firstLoad = block.load()
  answers[0]!({ list: [live(1)] })
  await firstLoad
  // The answer had no total, so the number of lives, 1, stands in.
  expect(block).toMatchObject({ lives: [live(1)], total: 1 })

  const loads = [block.load(), block.load()]
  // The later load is answered first; live 2 then comes too late to replace live 3.
  answers[2]!({ list: [live(3)], total: 20 })
  answers[1]!({ list: [live(2)] })
  await Promise.all(loads)
  expect(block).toMatchObject({ lives: [live(3)], total: 20 })

  const failed = block.load()
  answers[3]!()
  await failed
  expect(block.lives).toEqual([live(3)])
})
