import { computed, shallowRef, watch } from 'vue'
import { listOf } from 'kit/answer'
import { useLoad, type Loading } from 'kit/load'
import type { ChannelArticle } from '#api/news'
import { loadSlides } from '#components/news/slides'
import { newsChannels } from './newsChannels'

/** What the practice publishes: channels, and the slides that its own channel names. */
export function useNews() {
  const {
    data: channel,
    state: asked,
    load,
  } = useLoad(async () => {
    const [config] = await newsChannels.take()
    return config
  })

  const channels = computed(() => channel.value?.list ?? [])
  const state = computed<Loading>(() =>
    asked.value === 'ready' && !channels.value.length ? 'empty' : asked.value,
  )

  const slides = shallowRef<ChannelArticle[]>([])
  watch(asked, async (is) => {
    if (is === 'loading') return
    const path = channel.value?.carouselJsonPath
    slides.value = (path && (await listOf(loadSlides(path)))) || []
  })

  return { channel, channels, state, slides, load }
}
