/*
 * Mounts the component over a spied API whose goods answers are held back, so that a test can
 * settle them in whatever order it needs. Each held search joins a list in the order of asking,
 * and a test answers it by its index. New keywords reach the component through a ref, and a
 * repeated search through the listener that it registers with the phone.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import * as api from '#api/search'
import { qma } from '#host'
import Synthesis from './Synthesis.vue'

type Answer = Awaited<ReturnType<typeof api.findGoodsByGroupId>>

const found = (goodsName: string): Answer => [{ status: 200, list: [{ goodsName }] }, undefined]
const failed: Answer = [undefined, { message: 'HTTP 500' }]

/** What the server is asked for, each with the way to answer it. */
let questions: { keywords: string; answer: (answer: Answer) => Promise<void> }[]
let reload: () => void

beforeEach(() => {
  questions = []
  vi.spyOn(api, 'getServiceListByName').mockResolvedValue([{ status: '200' }, undefined])
  vi.spyOn(api, 'findGoodsByGroupId').mockImplementation(
    ({ goodsName, goodsOperateType }) =>
      new Promise((done) => {
        // This kind of goods fails at once and isn't listed, so the indexes in questions count
        // only searches for the other kind.
        if (goodsOperateType === 0) return done([undefined, { status: '500' }])
        const answer = async (answer: Answer) => {
          done(answer)
          // A timer runs after the pending promise callbacks and the rendering they queue, so the
          // page is up to date once answer resolves.
          await new Promise((later) => setTimeout(later))
        }
        questions.push({ keywords: goodsName, answer })
      }),
  )
  vi.spyOn(qma.qv, 'addEventListener').mockImplementation((_name, run) => {
    reload = run as () => void
  })
})

function open(first: string) {
  const keywords = ref(first)
  const onUpdateHeight = vi.fn()
  const element = document.createElement('div')
  createApp(() => h(Synthesis, { keywords: keywords.value, onUpdateHeight })).mount(element)
  return {
    shown: () => element.querySelector('.online-container')?.textContent ?? '',
    type: (text: string) => {
      keywords.value = text
      return nextTick()
    },
    onUpdateHeight,
  }
}

test('an answer for keywords that have since changed is dropped', async () => {
  const view = open('茶')
  await view.type('茶叶')
  const [old, latest] = questions
  await latest!.answer(found('龙井茶叶'))
  // The older search is answered last: without a check of its keywords it would replace the newer
  // result.
  await old!.answer(found('茶杯'))
  expect(view.shown()).toContain('龙井茶叶')
  expect(view.shown()).not.toContain('茶杯')
})

test('a failure keeps what was found for the same keywords, and nothing else', async () => {
  const view = open('茶')
  await questions[0]!.answer(found('茶杯'))

  // Asks again for the same keywords, which makes question 1; the typing further down makes
  // question 2.
  reload()
  await questions[1]!.answer(failed)
  expect(view.shown()).toContain('茶杯')

  await view.type('酒')
  await questions[2]!.answer(failed)
  expect(view.shown()).toBe('')
})

test('each answer reports a new height, a failed one too', async () => {
  const view = open('茶')
  await questions[0]!.answer(failed)
  // Three answers count: the services, the goods that fail at once, and the goods answered here.
  expect(view.onUpdateHeight).toHaveBeenCalledTimes(3)
})
