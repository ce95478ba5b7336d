import { createApp, h } from 'vue'
import { expect, test } from 'vitest'
import { listOf, createPageLoader } from '../api/responses'
import { createHttp, keepErrorListener, type HttpError } from '../http'
import PagedList from '../lists/PagedList.vue'
import LoadState from './LoadState.vue'
import { useLoad } from './useLoad'

/** Returns the text that is shown instead of a list if its request fails with `error`. */
async function getErrorText(error: HttpError, isPaged: boolean) {
  const fail = () => Promise.reject(error)
  const http = createHttp({ timeout: 1000, interceptors: [fail] })
  async function getList() {
    await undefined // like an interceptor that waits for a key
    return http.get<{ list: object[] }>('/list')
  }
  const app = createApp({
    setup() {
      if (isPaged) return () => h(PagedList, { load: createPageLoader(getList) })
      const { state } = useLoad(async () => {
        const continueLoad = keepErrorListener()
        await undefined // like a page that waits for the user
        return continueLoad(() => listOf(getList()))
      })
      return () => h(LoadState, { state: state.value })
    },
  })
  const root = document.createElement('div')
  app.mount(root)
  await new Promise((resolve) => setTimeout(resolve))
  const text = root.querySelector('p')?.textContent
  app.unmount()
  return text
}

test.each<[string, HttpError]>([
  ['内容已下线', { status: '500', msg: '内容已下线' }],
  ['加载失败，请稍后重试', { status: 500 }],
  ['加载失败，请稍后重试', { response: { status: 502, data: '' } }],
  ['加载失败，请检查网络', { message: 'No answer from the server' }],
])('"%s" is shown if a request fails with %o', async (text, error) => {
  expect(await getErrorText(error, true)).toBe(text)
  expect(await getErrorText(error, false)).toBe(text)
})
