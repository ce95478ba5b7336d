/*
 * Plays a list of videos as slides in one scrolling strip. An observer starts and pauses them as
 * they scroll in and out of view, so scrolling is the only playback control. The `close` event of
 * the screen ends the observation and the playback.
 */
import { createElement } from '../dom'
import { createIcon } from '../icons'
import { closeScreen, openScreen } from '../screens'
import { sourceOf, titleOf, type NewsRecord } from './article'
import './shortVideos.css'

export interface ShortVideo extends NewsRecord {
  data: NewsRecord['data'] & { moVideoPath: string }
}

/** Opens the host app's player for short videos. Each fills the screen, and only the visible one plays. */
export function openShortVideos(shortVideos: ShortVideo[], startIndex: number) {
  // With `preload: 'none'`, a long list doesn't load every file up front. Browsers let muted
  // videos start without a tap, which the observer relies on.
  const videos = shortVideos.map(({ data }) =>
    createElement('video', {
      src: data.moVideoPath,
      poster: data.mCoverImg_s ?? '',
      preload: 'none',
      loop: true,
      muted: true,
      playsInline: true,
    }),
  )
  const slides = shortVideos.map((shortVideo, index) =>
    createElement(
      'div',
      {},
      videos[index]!,
      createElement('h2', {}, titleOf(shortVideo)),
      createElement('p', {}, sourceOf(shortVideo)),
    ),
  )
  const strip = createElement('div', { className: 'strip' }, ...slides)
  const closeButton = createElement(
    'button',
    { className: 'close-button', title: '关闭' },
    createIcon('close'),
  )
  const screen = createElement(
    'section',
    { className: 'screen bare short-videos' },
    strip,
    closeButton,
  )

  // Reports a video when its visible share of the strip crosses 60%. The first report follows soon
  // after `observe`, so the start video needs no `play` call of its own.
  const visibilityObserver = new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting } of entries) {
        const video = target as HTMLVideoElement
        if (isIntersecting) {
          video.play().catch(() => {}) // fails if the user scrolls on before it starts
        } else {
          video.pause()
        }
      }
    },
    { root: strip, threshold: 0.6 },
  )
  videos.forEach((video) => visibilityObserver.observe(video))
  screen.addEventListener('close', () => {
    // Disconnected before the pause, so that no later report starts a video again.
    visibilityObserver.disconnect()
    videos.forEach((video) => video.pause())
  })
  closeButton.onclick = () => closeScreen(screen)
  openScreen(screen)
  // Needs the strip's layout, since `clientHeight` is 0 outside the document. With a height of
  // 800, index 2 scrolls to 1600.
  strip.scrollTop = startIndex * strip.clientHeight
}
