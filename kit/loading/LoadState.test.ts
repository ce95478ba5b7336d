import { createApp, h } from 'vue'
import { expect, test } from 'vitest'
import { listOf, createPageLoader } from '../api/responses'
import { createHttp, keepErrorListener, type HttpError } from '../http'
import PagedList from '../lists/PagedList.vue'
import LoadState from './LoadState.vue'
import { useLoad } from './useLoad'

/** What people read where a list should stand whose request fails like that. */
async function read(failure: HttpError, isPaged: boolean) {
  const fail = () => Promise.reject(failure)
  const http = createHttp({ timeout: 1000, interceptors: [fail] })
  async function list() {
    await undefined // such as for a key
    return http.get<{ list: object[] }>('/list')
  }
  const app = createApp({
    setup() {
      if (isPaged) return () => h(PagedList, { load: createPageLoader(list) })
      const { state } = useLoad(async () => {
        const goOn = keepErrorListener()
        await undefined // such as for who reads
        return goOn(() => listOf(list()))
      })
      return () => h(LoadState, { state: state.value })
    },
  })
  const root = document.createElement('div')
  app.mount(root)
  await new Promise((later) => setTimeout(later))
  const said = root.querySelector('p')?.textContent
  app.unmount()
  return said
}

test.each<[string, HttpError]>([
  ['内容已下线', { status: '500', msg: '内容已下线' }],
  ['加载失败，请稍后重试', { status: 500 }],
  ['加载失败，请稍后重试', { response: { status: 502, data: '' } }],
  ['加载失败，请检查网络', { message: 'No answer from the server' }],
])('"%s" stands where %o kept something from loading', async (said, failure) => {
  expect(await read(failure, true)).toBe(said)
  expect(await read(failure, false)).toBe(said)
})
