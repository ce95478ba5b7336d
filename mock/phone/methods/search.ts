import { frameOf } from '../pages'
import { screenOf } from '../screens'
import type { Methods } from './index'

/** What the search view asks of the search screen around it. */
export default {
  webViewHeight({ height }: { height: number }, page) {
    const frame = frameOf(page)
    if (!frame.closest('.grows')) throw new Error('这个窗口的高度不由页面决定')
    if (!Number.isInteger(height)) throw new Error('height 不是整数')
    frame.style.height = `${height}px`
  },
  changeTab({ tabName, tabIndex }: { tabName: string; tabIndex: number }, page) {
    const tabs = screenOf(frameOf(page)).querySelectorAll<HTMLElement>('.results .tab')
    if (tabs[tabIndex]?.textContent !== tabName) throw new Error('没有这个标签')
    tabs[tabIndex].click()
  },
} satisfies Methods
