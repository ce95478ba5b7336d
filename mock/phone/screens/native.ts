import { make } from '../dom'
import { empty, show, titled } from '../screens'

/** Modules of the host app that are known by their code names only. */
const TITLES: Record<string, string> = { '模块 ZAVuzedodOdezoro': '个人信息下载' }

/** Stands for a page that the host app brings itself, and says what it was given. */
export const openNative = (title: string, given: string) =>
  show(
    titled(
      { title: TITLES[title] ?? title },
      empty('app', '这里打开的是客户端自带的页面', make('code', {}, given)),
    ),
  )
