import { createElement } from '../dom'
import { createEmptyState, createScreen, openScreen } from '../screens'

/** Titles for modules that have no readable name. */
const TITLES: Record<string, string> = { '模块 ZAVuzedodOdezoro': '个人信息下载' }

/** Opens a screen in place of a native page that the mock host doesn't have. It shows the `details`. */
export const openPlaceholder = (title: string, details: string) =>
  openScreen(
    createScreen(
      { title: TITLES[title] ?? title },
      createEmptyState('app', '这里打开的是客户端自带的页面', createElement('code', {}, details)),
    ),
  )
