/*
 * Checks a film's address and size, then lays a box with its poster and URL over the page's frame.
 */
import { make } from '../dom'
import { icon } from '../icons'
import { frameOf, type Page } from '../pages'
import { screenOf } from '../screens'
import './film.css'

export interface Film {
  url: string
  poster: string
  x: number
  y: number
  w: number
  h: number
  isLive: boolean
}

/** Shows the host app's own player over a place in a page; it plays what no page can. */
export function showFilm({ url, poster, x, y, w, h }: Film, page: Page) {
  if (!/^\w+:\/\//.test(url)) throw new Error(`不能播放的地址：${url}`)
  // Negated this way, the check also rejects `NaN` and missing sizes, which `w <= 0` would let
  // through.
  if (!(w > 0 && h > 0)) throw new Error('播放器没有大小')
  const frame = frameOf(page)
  const screen = screenOf(frame)
  // Keeps a repeated call from stacking films on one screen.
  screen.querySelector('.host-film')?.remove()
  const film = make(
    'div',
    { className: 'host-film' },
    icon('play'),
    '客户端播放器',
    make('small', {}, url),
  )
  // Page coordinates are shifted by the frame's offset: `offsetTop` 80 and `y` 20 give 100px.
  Object.assign(film.style, {
    left: `${frame.offsetLeft + x}px`,
    top: `${frame.offsetTop + y}px`,
    width: `${w}px`,
    height: `${h}px`,
    backgroundImage: poster && `url("${poster}")`,
  })
  screen.append(film)
}
