/** Message that asks other frames and windows to pause. Also the name of the channel between windows. */
const PAUSE_MESSAGE = 'silence'

/** Pause functions of registered players, by their media element. */
const players = new Map<EventTarget, () => void>()

/**
 * Registers a player that must be paused through its own function instead of `media.pause()`.
 *
 * @param pause called when something else starts to play with sound, even if the player is still waiting for
 * its source
 * @returns function that removes the player
 */
export function registerPlayer(media: HTMLMediaElement, pause: () => void) {
  players.set(media, pause)
  return () => {
    players.delete(media)
  }
}

/** Pauses everything on this page that has sound, except one element. */
function pauseAllExcept(playingMedia?: EventTarget | null) {
  for (const media of document.querySelectorAll<HTMLMediaElement>('video, audio')) {
    if (media === playingMedia || media.muted) continue
    const pause = players.get(media)
    if (pause) pause()
    else media.pause()
  }
}

/** Channel to the other windows of the host app. Old iPhones have no `BroadcastChannel`. */
const otherWindows = 'BroadcastChannel' in window ? new BroadcastChannel(PAUSE_MESSAGE) : undefined

/**
 * Makes sure that only one video or audio is heard at a time, including those in articles, in frames and
 * in other windows. Runs when an element starts to play or is unmuted.
 */
function pauseOthers({ target }: Event) {
  const { muted, paused } = target as HTMLMediaElement
  if (muted || paused) return
  pauseAllExcept(target)
  const childFrames = Array.from({ length: window.length }, (_, index) => window[index]!)
  for (const frame of [window.parent, ...childFrames]) {
    if (frame !== window) frame.postMessage(PAUSE_MESSAGE, '*')
  }
  otherWindows?.postMessage(PAUSE_MESSAGE)
}

for (const eventName of ['play', 'volumechange']) {
  document.addEventListener(eventName, pauseOthers, true) // these events don't bubble
}

window.addEventListener('message', ({ data, origin }) => {
  if (data === PAUSE_MESSAGE && origin === window.origin) pauseAllExcept()
})

const pauseAll = () => pauseAllExcept()

/**
 * Pauses this page's sound when something starts to play in another window. Call it only on pages that
 * play in the background: browsers don't keep a page with such a listener in the back/forward cache.
 */
export const pauseForOtherWindows = () => otherWindows?.addEventListener('message', pauseAll)
