import { computed } from 'vue'
import { useLoad } from 'kit/load'
import { fetchCarouselJson } from '#channels'
import { openNewsItem } from '#links'

/** The picture behind an edition's top: a carousel's first slide, which a tap opens. */
export function useBackdrop(alias: string) {
  const { data: slide } = useLoad(async () => {
    if (!alias) return null
    const { list } = await fetchCarouselJson(alias)
    return list?.[0]
  })
  /** For a `TopFrame`. */
  return computed(() => ({
    picture: slide.value?.data?.mCarouselImg,
    label: slide.value?.data?.title,
    onOpen: () => openNewsItem(slide.value ?? undefined),
  }))
}
