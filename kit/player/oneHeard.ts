/** Players with a state of their own, by the element that plays for them. */
const players = new Map<EventTarget, () => void>()

/** Has a player hear of it, as of the viewer's own pause, when another one starts. */
export function silencedBy(media: HTMLMediaElement, pause: () => void) {
  players.set(media, pause)
  return () => void players.delete(media)
}

/** One player is heard at a time in a window, those in the markup of articles among them. */
function silenceOthers({ target }: Event) {
  const heard = target as HTMLMediaElement
  if (heard.muted || heard.paused) return
  for (const media of document.querySelectorAll<HTMLMediaElement>('video, audio')) {
    if (media === heard || media.muted) continue
    const pause = players.get(media) ?? (() => media.pause())
    pause() // also one that still waits for what it is to play
  }
}

for (const name of ['play', 'volumechange']) {
  document.addEventListener(name, silenceOthers, true) // they don't bubble
}
