import { createElement } from '../dom'
import { addToHistory } from '../history'
import { createScreen, openScreen } from '../screens'
import { getEdition, saveItem, state } from '../state'
import './player.css'

/** A live channel or an episode, as the server describes it for the player. */
interface Playable {
  /** Missing for a live channel. */
  id?: string
  title: string
  about: string
  cover: string
  /** URL of a short video or audio file that plays in a loop in place of the whole episode. */
  path: string
  /** Duration in milliseconds. Missing for a live channel. */
  length?: number
  /** Further fields for the entry in the listening history. Only radio episodes have an entry. */
  radio?: { programId: number; createtime: string }
}

const STORAGE_KEY = 'played'

/** Returns the last playback position in each episode, in milliseconds by episode id. */
export const getPlaybackProgress = () =>
  (state.storage[STORAGE_KEY] ?? {}) as Record<string, number>

const formatTime = (ms: number) =>
  [ms / 60_000, (ms / 1000) % 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':')

/**
 * Creates a slider that shows, changes and saves the position in an episode. Call `addSecond` every second
 * while the episode plays.
 */
function createProgressBar(episodeId: string, length: number) {
  const slider = createElement('input', {
    type: 'range',
    max: String(length),
    step: '1000',
    title: '进度',
  })
  const text = createElement('span')
  function setPosition(newPosition: number) {
    const position = Math.min(newPosition, length)
    slider.value = String(position)
    text.textContent = `${formatTime(position)} / ${formatTime(length)}`
    saveItem(STORAGE_KEY, { ...getPlaybackProgress(), [episodeId]: position })
  }
  slider.oninput = () => setPosition(Number(slider.value))
  setPosition(getPlaybackProgress()[episodeId] ?? 0)
  return {
    element: createElement('label', {}, slider, text),
    addSecond: () => setPosition(Number(slider.value) + 1000),
  }
}

/**
 * Opens the host app's own player for a live channel, an episode, or the latest episode of a programme.
 * Throws if there is nothing with this id.
 */
export async function openPlayer(kind: 'live' | 'episode' | 'programme', id: string) {
  const response = await fetch(`${getEdition().serverUrl}/player/${kind}/${encodeURIComponent(id)}`)
  if (!response.ok) throw new Error(`没有可以播放的内容：${kind} ${id}`)
  const playable: Playable = await response.json()
  const { id: episodeId, title, about, cover, path, length, radio } = playable

  const progressBar = episodeId && length ? createProgressBar(episodeId, length) : undefined
  const video = createElement('video', {
    src: path,
    poster: cover,
    loop: true,
    autoplay: true,
    playsInline: true,
  })
  let isPlaying = true
  const playButton = createElement('button', { className: 'primary' }, '暂停')
  playButton.onclick = () => {
    isPlaying = !isPlaying
    playButton.textContent = isPlaying ? '暂停' : '播放'
    if (isPlaying) void video.play()
    else video.pause()
  }
  const timer = setInterval(() => {
    if (isPlaying) progressBar?.addSecond()
  }, 1000)

  function saveToHistory() {
    if (!episodeId || !radio) return
    const progress = getPlaybackProgress()[episodeId]
    const entry = { id: episodeId, title, coverImg: cover, length, progress, ...radio }
    addToHistory('radioHistory', entry)
  }
  saveToHistory()

  const screen = createScreen(
    { title: '正在播放' },
    createElement(
      'div',
      { className: 'player' },
      video,
      createElement('h2', {}, title),
      createElement('p', {}, about),
      ...(progressBar ? [progressBar.element] : []),
      playButton,
    ),
  )
  screen.addEventListener('close', () => {
    clearInterval(timer)
    saveToHistory()
  })
  openScreen(screen)
}
