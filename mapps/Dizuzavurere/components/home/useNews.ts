/*
 * Loads the channel configuration through the shared prefetch and derives the channel list and a
 * display state from it.
 */
import { computed } from 'vue'
import { useLoad, type LoadStatus } from 'kit/loading/useLoad'
import { newsChannels } from './newsChannels'

/** Loads the channel of the practice's news, and the channels below it. */
export function useNews() {
  const {
    data: channel,
    state: channelState,
    refresh,
  } = useLoad(async () => {
    const [config] = await newsChannels.fetch()
    return config
  })

  const channels = computed(() => channel.value?.list ?? [])
  // A loaded channel without any below it counts as empty; other states pass unchanged.
  const state = computed<LoadStatus>(() =>
    channelState.value === 'ready' && !channels.value.length ? 'empty' : channelState.value,
  )

  return { channel, channels, state, load: refresh }
}
