import { reactive } from 'vue'

/**
 * Known aspect ratios of images (width divided by height), by URL. Used to give images the right height
 * before they have loaded, e.g. when a list row is rendered again.
 */
export const aspectRatios = reactive(new Map<string, number>())

/** Stores the aspect ratio of an image, if the browser knows its size by now. */
export function storeAspectRatio(src: string, { naturalWidth, naturalHeight }: HTMLImageElement) {
  if (naturalWidth && naturalHeight) aspectRatios.set(src, naturalWidth / naturalHeight)
}

const CHECK_INTERVAL = 50
const TIMEOUT = 2000

/**
 * Stores the aspect ratio of an image before the image is shown. Browsers know the ratio after the first
 * bytes, but have no event for that, so this function checks it regularly. Also resolves if the image can't
 * be loaded, or after 2 s.
 */
export const loadAspectRatio = (src: string) =>
  new Promise<void>((resolve) => {
    if (aspectRatios.has(src)) {
      resolve()
      return
    }
    const image = new Image()
    image.referrerPolicy = 'no-referrer' // as in `LazyImage`
    image.src = src
    const startTime = Date.now()
    const timer = setInterval(() => {
      const hasFailed = image.complete && !image.naturalWidth
      if (!image.naturalWidth && !hasFailed && Date.now() - startTime <= TIMEOUT) return
      clearInterval(timer)
      storeAspectRatio(src, image)
      resolve()
    }, CHECK_INTERVAL)
  })
