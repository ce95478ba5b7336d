import { computed } from 'vue'
import { listOf } from 'kit/api/responses'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import { fetchCarouselJson } from '#api/channels'
import { openNewsItem } from '#links/opening'

/** The picture behind a variant's top: a carousel's first slide, which a tap opens. */
export function useBackdrop(alias: string) {
  const { data: slide } = retryInBackground(
    useLoad(async () => {
      const slides = alias ? await listOf(fetchCarouselJson(alias)) : []
      return slides && (slides[0] ?? null)
    }),
  )
  /** For a `TopFrame`. */
  return computed(() => ({
    picture: slide.value?.data?.mCarouselImg,
    label: slide.value?.data?.title,
    onOpen: () => openNewsItem(slide.value ?? undefined),
  }))
}
