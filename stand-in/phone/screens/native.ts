import { make } from '../dom'
import { icon } from '../icons'
import { show, titled } from '../screens'

/** Stands for a page that the host app brings itself, and says what it was given. */
export const openNative = (title: string, given: string) =>
  show(
    titled(
      { title },
      make(
        'div',
        { className: 'empty' },
        icon('app'),
        make('p', {}, '这里打开的是客户端自带的页面'),
        make('code', {}, given),
      ),
    ),
  )
