import { watch } from 'vue'
import { listOf } from 'kit/api/responses'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import { loadSlides } from './slides'

/**
 * Loads the articles of a carousel.
 *
 * @param path returns where the list is published, or `undefined` while that isn't known
 */
export function useSlides(path: () => string | undefined) {
  const slides = retryInBackground(
    useLoad(async () => {
      const address = path()
      return address ? listOf(loadSlides(address)) : []
    }),
  )
  watch(path, slides.reload)
  return slides
}
