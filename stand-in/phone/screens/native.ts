import { make } from '../dom'
import { empty, show, titled } from '../screens'

/** Stands for a page that the host app brings itself, and says what it was given. */
export const openNative = (title: string, given: string) =>
  show(titled({ title }, empty('app', '这里打开的是客户端自带的页面', make('code', {}, given))))
