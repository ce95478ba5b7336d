import { computed, shallowRef, watch } from 'vue'
import { listOf } from 'kit/api/responses'
import { useLoad, type LoadStatus } from 'kit/loading/useLoad'
import type { ChannelArticle } from '#api/news'
import { loadSlides } from '#components/news/slides'
import { newsChannels } from './newsChannels'

/** What the practice publishes: channels, and the slides that its own channel names. */
export function useNews() {
  const {
    data: channel,
    state: asked,
    refresh,
  } = useLoad(async () => {
    const [config] = await newsChannels.fetch()
    return config
  })

  const channels = computed(() => channel.value?.list ?? [])
  const state = computed<LoadStatus>(() =>
    asked.value === 'ready' && !channels.value.length ? 'empty' : asked.value,
  )

  const slides = shallowRef<ChannelArticle[]>([])
  watch(asked, async (is) => {
    if (is === 'loading') return
    const path = channel.value?.carouselJsonPath
    slides.value = (path && (await listOf(loadSlides(path)))) || []
  })

  return { channel, channels, state, slides, load: refresh }
}
