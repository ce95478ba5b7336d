import { reactive } from 'vue'

/** Width by height of pictures that were seen: rows that come back into a list are as high as before. */
export const ratios = reactive(new Map<string, number>())

export function keepRatio(src: string, { naturalWidth, naturalHeight }: HTMLImageElement) {
  if (naturalWidth && naturalHeight) ratios.set(src, naturalWidth / naturalHeight)
}

const PAUSE = 50
const PATIENCE = 2000

/**
 * Finds out how high a picture will be. A browser knows it from the first bytes, long before the
 * picture is there, but doesn't tell by itself.
 */
export const findRatio = (src: string) =>
  new Promise<void>((known) => {
    if (ratios.has(src)) return known()
    const picture = new Image()
    picture.referrerPolicy = 'no-referrer' // as it will be asked for when it is shown
    picture.src = src
    const since = Date.now()
    const timer = setInterval(() => {
      const isOver = (picture.complete && !picture.naturalWidth) || Date.now() - since > PATIENCE
      if (!picture.naturalWidth && !isOver) return
      clearInterval(timer)
      keepRatio(src, picture)
      known()
    }, PAUSE)
  })
