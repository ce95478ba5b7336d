// Loads images again that have failed, because the network may have been down: after some seconds, and when the
// phone is online again. This includes images in HTML from servers. `LazyImage` does the same by itself.

const FIRST_RETRY_DELAY = 5000
/** Milliseconds until the next retry of each image that has failed. The delay grows with each attempt. */
const retryDelays = new WeakMap<HTMLImageElement, number>()

const isLazyImage = (image: Element) => !!image.closest('.lazy-image')

function retry(image: HTMLImageElement) {
  const hasFailed = image.isConnected && image.complete && !image.naturalWidth
  const src = image.getAttribute('src')
  if (hasFailed && src) image.setAttribute('src', src) // loads it again
}

function handleError({ target }: Event) {
  if (!(target instanceof HTMLImageElement) || isLazyImage(target)) return
  const delay = retryDelays.get(target) ?? FIRST_RETRY_DELAY
  retryDelays.set(target, delay * 2)
  setTimeout(retry, delay, target)
}

function retryAll() {
  for (const image of document.images) {
    if (retryDelays.has(image)) retry(image)
  }
}

document.addEventListener('error', handleError, true) // this event doesn't bubble
window.addEventListener('online', retryAll)
