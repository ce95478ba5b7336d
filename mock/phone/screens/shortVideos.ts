import { make } from '../dom'
import { icon } from '../icons'
import { close, show } from '../screens'
import { aboutOf, titleOf, type NewsRecord } from './article'
import './shortVideos.css'

export interface Film extends NewsRecord {
  data: NewsRecord['data'] & { moVideoPath: string }
}

/** The host app's upright player: one film a screen, the next below. Only the one in view plays. */
export function openShortVideos(films: Film[], first: number) {
  const videos = films.map(({ data }) =>
    make('video', {
      src: data.moVideoPath,
      poster: data.mCoverImg_s ?? '',
      preload: 'none',
      loop: true,
      muted: true,
      playsInline: true,
    }),
  )
  const pages = films.map((film, at) =>
    make('div', {}, videos[at]!, make('h2', {}, titleOf(film)), make('p', {}, aboutOf(film))),
  )
  const strip = make('div', { className: 'strip' }, ...pages)
  const leave = make('button', { className: 'close-button', title: '关闭' }, icon('close'))
  const screen = make('section', { className: 'screen bare short-videos' }, strip, leave)

  const watcher = new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting } of entries) {
        const video = target as HTMLVideoElement
        if (isIntersecting)
          video.play().catch(() => {}) // was passed before it began
        else video.pause()
      }
    },
    { root: strip, threshold: 0.6 },
  )
  videos.forEach((video) => watcher.observe(video))
  screen.addEventListener('close', () => {
    watcher.disconnect()
    videos.forEach((video) => video.pause())
  })
  leave.onclick = () => close(screen)
  show(screen)
  strip.scrollTop = first * strip.clientHeight
}
