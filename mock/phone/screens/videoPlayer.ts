/*
 * Plays one video with the browser's own controls in a titled screen.
 */
import { createElement } from '../dom'
import { createScreen, openScreen } from '../screens'
import './videoPlayer.css'

interface Video {
  url: string
  cover?: string
  title?: string
}

/** Opens the host app's own player for a single video. */
export function openVideoPlayer({ url, cover = '', title = '' }: Video) {
  // Throws before any screen opens. A relative path such as `/film.mp4` is rejected too.
  if (!/^https?:/.test(url)) throw new Error(`不能播放的地址：${url}`)
  const video = createElement('video', {
    className: 'single-video',
    src: url,
    poster: cover,
    controls: true,
    autoplay: true,
    playsInline: true,
  })
  openScreen(createScreen({ title }, video))
}
