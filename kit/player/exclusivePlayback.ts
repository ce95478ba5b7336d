/** Players with a state of their own, by the element that plays for them. */
const players = new Map<EventTarget, () => void>()

/** Has a player hear of it, as of the viewer's own pause, when another one starts. */
export function silencedBy(media: HTMLMediaElement, pause: () => void) {
  players.set(media, pause)
  return () => {
    players.delete(media)
  }
}

function silence(heard?: EventTarget | null) {
  for (const media of document.querySelectorAll<HTMLMediaElement>('video, audio')) {
    if (media === heard || media.muted) continue
    const pause = players.get(media) ?? (() => media.pause())
    pause() // also one that still waits for what it is to play
  }
}

const SILENCE = 'silence'

/** One player is heard at a time, those in the markup of articles and in frames among them. */
function silenceOthers({ target }: Event) {
  const { muted, paused } = target as HTMLMediaElement
  if (muted || paused) return
  silence(target)
  const frames = Array.from({ length: window.length }, (_, at) => window[at]!)
  for (const frame of [window.parent, ...frames]) {
    if (frame !== window) frame.postMessage(SILENCE, '*')
  }
  windows?.postMessage(SILENCE)
}

window.addEventListener('message', ({ data, origin }) => {
  if (data === SILENCE && origin === window.origin) silence()
})

/** The phone's other windows. Older iPhones don't reach them. */
const windows = 'BroadcastChannel' in window ? new BroadcastChannel(SILENCE) : undefined
const silenceAll = () => silence()

/**
 * For windows in which sound plays on while they are covered: films elsewhere silence it. The others don't
 * listen, since browsers keep no page for the way back that does.
 */
export const hearWindows = () => windows?.addEventListener('message', silenceAll)

for (const name of ['play', 'volumechange']) {
  document.addEventListener(name, silenceOthers, true) // they don't bubble
}
