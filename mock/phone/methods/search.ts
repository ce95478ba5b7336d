import { frameOf } from '../pages'
import { screenOf } from '../screens'
import type { HostMethods } from './index'

/** Methods for the results of `zorSearch`, which the host shows in its own search screen. */
export default {
  /** Sets the height of the page's frame, so that the screen scrolls instead of the page. */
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
} satisfies HostMethods
