import { make } from '../dom'
import { show, titled } from '../screens'
import './video.css'

interface Video {
  url: string
  cover?: string
  title?: string
}

/** The host app's own player for a single film, in a window of its own. */
export function openVideo({ url, cover = '', title = '' }: Video) {
  if (!/^https?:/.test(url)) throw new Error(`不能播放的地址：${url}`)
  const video = make('video', {
    className: 'single-video',
    src: url,
    poster: cover,
    controls: true,
    autoplay: true,
    playsInline: true,
  })
  show(titled({ title }, video))
}
