import { expect, test } from 'vitest'
import { createApp, effectScope, h } from 'vue'
import { provideRetryPolicy, useLoad } from './useLoad'

/** A server whose answers come when the test wants them. */
function start<Data>() {
  const answers: { give: (data?: Data | null) => void; fail: () => void }[] = []
  const ask = () =>
    new Promise<Data | null | undefined>((give, fail) => answers.push({ give, fail }))
  return { answers, ...effectScope().run(() => useLoad(ask))! }
}
const settled = () => new Promise((later) => setTimeout(later))

test.each([
  [{ id: 1 }, 'ready'],
  [[], 'empty'],
  [null, 'empty'],
  [undefined, 'failed'],
])('the answer %o leaves the page %s', async (answer, expected) => {
  const { answers, state } = start()
  expect(state.value).toBe('loading')
  answers[0]!.give(answer)
  await settled()
  expect(state.value).toBe(expected)
})

test('another try counts beside the first, and a failure only when no other is under way', async () => {
  const { answers, data, state, refresh } = start<string>()
  refresh()
  answers[1]!.fail()
  await settled()
  expect(state.value).toBe('loading')
  answers[0]!.give('at last')
  await settled()
  expect([state.value, data.value]).toEqual(['ready', 'at last'])

  refresh()
  answers[2]!.fail()
  await settled()
  expect([state.value, data.value]).toEqual(['ready', 'at last'])
})

test('an answer to the former question is dropped', async () => {
  const { answers, data, state, reload } = start<string>()
  reload()
  answers[0]!.give('old')
  await settled()
  expect([state.value, data.value]).toEqual(['loading', undefined])
  answers[1]!.give('new')
  await settled()
  expect(data.value).toBe('new')
})

test('what gets no answer asks again where something above lets it, until that gives it up', async () => {
  const answers = [{ isNetworkError: true }, { status: 500 }, { isNetworkError: true }, {}]
  const ask = async () => {
    const answer = answers.shift()!
    if (Object.keys(answer).length) throw answer
    return answer
  }
  let isHopeless = false
  let load!: ReturnType<typeof useLoad<object>>
  const Part = {
    setup: () => {
      load = useLoad(ask)
    },
    render: () => '',
  }
  const app = createApp({
    setup() {
      provideRetryPolicy(() => settled().then(() => !isHopeless))
      return () => h(Part)
    },
  })
  app.mount(document.createElement('div'))
  await settled()
  expect(load.state.value).toBe('loading')
  await settled()
  await settled()
  expect(load.state.value, 'refused').toBe('failed')

  isHopeless = true
  await load.refresh()
  expect(load.state.value, 'given up').toBe('failed')
  await load.refresh()
  expect(load.state.value).toBe('ready')
  app.unmount()
})
