import { createElement } from '../dom'
import { createIcon } from '../icons'
import { frameOf, type Page } from '../pages'
import { screenOf } from '../screens'
import './embeddedPlayer.css'

/** A video or stream, and the rectangle in the page where it is shown, in px. */
export interface EmbeddedVideo {
  url: string
  poster: string
  x: number
  y: number
  w: number
  h: number
  isLive: boolean
}

/**
 * Shows the host app's video player over a part of the page. Real hosts play formats there that web views
 * can't play. The mock host only shows the poster and the URL.
 */
export function showEmbeddedPlayer({ url, poster, x, y, w, h }: EmbeddedVideo, page: Page) {
  if (!/^\w+:\/\//.test(url)) throw new Error(`不能播放的地址：${url}`)
  if (!(w > 0 && h > 0)) throw new Error('播放器没有大小')
  const frame = frameOf(page)
  const screen = screenOf(frame)
  screen.querySelector('.embedded-player')?.remove()
  const player = createElement(
    'div',
    { className: 'embedded-player' },
    createIcon('play'),
    '客户端播放器',
    createElement('small', {}, url),
  )
  Object.assign(player.style, {
    left: `${frame.offsetLeft + x}px`,
    top: `${frame.offsetTop + y}px`,
    width: `${w}px`,
    height: `${h}px`,
    backgroundImage: poster && `url("${poster}")`,
  })
  screen.append(player)
}
