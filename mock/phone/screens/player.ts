import { make } from '../dom'
import { remember } from '../history'
import { show, titled } from '../screens'
import { edition, keep, state } from '../state'
import './player.css'

/** What the media centre tells the player; a live channel has neither id nor length. */
interface Playable {
  id?: string
  title: string
  about: string
  cover: string
  /** A film or a sound, far shorter than what it stands for: it begins again and again. */
  path: string
  /** In milliseconds. */
  length?: number
  /** What else the history tells of an episode that was heard. */
  radio?: { programId: number; createtime: string }
}

const PLAYED = 'played'

/** How far each episode was heard, in milliseconds. */
export const getPlayed = () => (state.kept[PLAYED] ?? {}) as Record<string, number>

const clock = (ms: number) =>
  [ms / 60_000, (ms / 1000) % 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':')

/** A bar that follows the playing and can be dragged. */
function progress(id: string, length: number) {
  const bar = make('input', { type: 'range', max: String(length), step: '1000', title: '进度' })
  const text = make('span')
  function move(to: number) {
    const position = Math.min(to, length)
    bar.value = String(position)
    text.textContent = `${clock(position)} / ${clock(length)}`
    keep(PLAYED, { ...getPlayed(), [id]: position })
  }
  bar.oninput = () => move(Number(bar.value))
  move(getPlayed()[id] ?? 0)
  return { row: make('label', {}, bar, text), tick: () => move(Number(bar.value) + 1000) }
}

/** The host app's own player for a live channel, an episode, or the latest one of a programme. */
export async function openPlayer(kind: 'live' | 'episode' | 'programme', id: string) {
  const answer = await fetch(`${edition().subDomain}/player/${kind}/${encodeURIComponent(id)}`)
  if (!answer.ok) throw new Error(`没有可以播放的内容：${kind} ${id}`)
  const playable: Playable = await answer.json()
  const { id: episode, title, about, cover, path, length, radio } = playable

  const running = episode && length ? progress(episode, length) : undefined
  const recording = make('video', {
    src: path,
    poster: cover,
    loop: true,
    autoplay: true,
    playsInline: true,
  })
  let isPlaying = true
  const button = make('button', { className: 'primary' }, '暂停')
  button.onclick = () => {
    isPlaying = !isPlaying
    button.textContent = isPlaying ? '暂停' : '播放'
    if (isPlaying) void recording.play()
    else recording.pause()
  }
  const timer = setInterval(() => isPlaying && running?.tick(), 1000)

  function record() {
    if (!episode || !radio) return
    const heard = getPlayed()[episode]
    const entry = { id: episode, title, coverImg: cover, length, progress: heard, ...radio }
    remember('radioHistory', entry)
  }
  record()

  const screen = titled(
    { title: '正在播放' },
    make(
      'div',
      { className: 'player' },
      recording,
      make('h2', {}, title),
      make('p', {}, about),
      ...(running ? [running.row] : []),
      button,
    ),
  )
  screen.addEventListener('close', () => {
    clearInterval(timer)
    record()
  })
  show(screen)
}
