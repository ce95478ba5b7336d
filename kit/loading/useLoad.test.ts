/*
 * Drives `useLoad` through promises that the tests settle by hand. `requests` keeps them in the
 * order they were started, and index 0 belongs to the load that `useLoad` starts by itself. The
 * last test mounts real components instead, since the retry policy reaches a load only by
 * injection.
 */
import { expect, test } from 'vitest'
import { createApp, effectScope, h } from 'vue'
import { provideRetryPolicy, useLoad } from './useLoad'

/** Runs `useLoad` with requests that the test resolves or rejects. */
function startLoad<Data>() {
  const requests: { resolve: (data?: Data | null) => void; reject: () => void }[] = []
  const fetchData = () =>
    new Promise<Data | null | undefined>((resolve, reject) => requests.push({ resolve, reject }))
  return { requests, ...effectScope().run(() => useLoad(fetchData))! }
}
/**
 * A timer fires after the queued promise callbacks, so `refresh` has dealt with a settled request
 * by then.
 */
const nextTask = () => new Promise((resolve) => setTimeout(resolve))

test.each([
  [{ id: 1 }, 'ready'],
  [[], 'empty'],
  [null, 'empty'],
  [undefined, 'failed'],
])('after the response %o the state is %s', async (response, expected) => {
  const { requests, state } = startLoad()
  expect(state.value).toBe('loading')
  requests[0]!.resolve(response)
  await nextTask()
  expect(state.value).toBe(expected)
})

test('the first successful request counts, and an error only if no other request is pending', async () => {
  const { requests, data, state, refresh } = startLoad<string>()
  refresh()
  requests[1]!.reject()
  await nextTask()
  expect(state.value).toBe('loading')
  // This is request 1 and `shownRequest` is still 0, so the older request may fill in the data
  // after the newer one failed.
  requests[0]!.resolve('at last')
  await nextTask()
  expect([state.value, data.value]).toEqual(['ready', 'at last'])

  refresh()
  requests[2]!.reject()
  await nextTask()
  expect([state.value, data.value]).toEqual(['ready', 'at last'])
})

test('a response to a request from before `reload` is ignored', async () => {
  const { requests, data, state, reload } = startLoad<string>()
  reload()
  requests[0]!.resolve('old')
  await nextTask()
  expect([state.value, data.value]).toEqual(['loading', undefined])
  requests[1]!.resolve('new')
  await nextTask()
  expect(data.value).toBe('new')
})

test('a request without a response is repeated while the retry policy of a parent allows it', async () => {
  // The first load takes two of these: the network error is repeated, but the 500 is an answer and
  // ends it. Each `refresh` below takes one more; the empty object is returned, not thrown.
  const responses = [{ isNetworkError: true }, { status: 500 }, { isNetworkError: true }, {}]
  const fetchData = async () => {
    const response = responses.shift()!
    if (Object.keys(response).length) throw response
    return response
  }
  let canRetry = true
  let load!: ReturnType<typeof useLoad<object>>
  const Child = {
    setup: () => {
      load = useLoad(fetchData)
    },
    render: () => '',
  }
  const app = createApp({
    setup() {
      provideRetryPolicy(() => nextTask().then(() => canRetry))
      return () => h(Child)
    },
  })
  app.mount(document.createElement('div'))
  // This timer is set before the policy's, which starts only after the first attempt was rejected,
  // so the policy is still waiting when the state is read.
  await nextTask()
  expect(load.state.value).toBe('loading')
  await nextTask()
  await nextTask()
  expect(load.state.value, 'rejected by the server').toBe('failed')

  canRetry = false
  await load.refresh()
  expect(load.state.value, 'retry not allowed').toBe('failed')
  await load.refresh()
  expect(load.state.value).toBe('ready')
  app.unmount()
})
