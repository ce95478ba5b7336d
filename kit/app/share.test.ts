import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, nextTick, ref } from 'vue'
import { playHost, runIn } from '../host/mockHost'
import { inviteToApp, openInApp } from './openInApp'
import { share, useShareCard, type ShareCard } from './share'

const toast = vi.hoisted(() => vi.fn())
vi.mock('../ui/toast', () => ({ toast }))

const settled = () => new Promise((later) => setTimeout(later))

beforeEach(() => toast.mockReset())

test('nothing is shared that has no address', () => {
  const { messages } = playHost()
  share({ title: 'a', link: undefined })
  expect(messages).toEqual([])
  expect(toast).toHaveBeenCalledOnce()

  const card = { title: 'a', link: 'https://medran.velmor.example/a', imgUrl: '' }
  share(card)
  expect(messages).toMatchObject([{ actionName: 'qvShowShareMenu', parameters: card }])
})

test("WeChat's menu gets the latest card as soon as the toolkit stands, which may fail before", async () => {
  runIn('MicroMessenger')
  const scripts: HTMLScriptElement[] = []
  const append = vi.spyOn(document.body, 'append')
  append.mockImplementation((script) => {
    scripts.push(script as HTMLScriptElement)
  })
  const load = async (event: string) => {
    const invited = inviteToApp({ name: '云岭' })
    await settled()
    scripts.pop()!.dispatchEvent(new Event(event))
    await invited
  }
  await load('error')

  const card = ref<ShareCard>()
  const page = createApp({ setup: () => useShareCard(() => card.value), render: () => null })
  page.mount(document.createElement('div'))
  for (const title of ['first', 'second']) {
    card.value = { title, link: `https://medran.velmor.example/${title}` }
    await nextTick()
  }
  const tapped = vi.fn()
  const wx = { config: vi.fn(async () => {}), setShareInfo: vi.fn() }
  const createGuideBar = () => {
    const bar = Object.assign(document.createElement('a'), { className: 'qv-guide-bar' })
    bar.onclick = tapped
    document.body.appendChild(bar)
  }
  openInApp()
  window.qvMediaToolkit = { init: vi.fn(), createGuideBar, wx }
  await load('load')
  await settled()
  const link = 'https://medran.velmor.example/second'
  expect(wx.setShareInfo.mock.calls).toEqual([[{ title: 'second', desc: '', link, imgUrl: '' }]])
  openInApp()
  expect(tapped).toHaveBeenCalledOnce()
  page.unmount()
})
