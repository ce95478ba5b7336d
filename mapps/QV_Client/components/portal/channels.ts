import { computed, ref, watch } from 'vue'
import { useLoad } from 'kit/loading/useLoad'
import { usePageQuery } from 'kit/pages'
import { getLiveList } from '#api/portal'
import { telling, withIds } from './answers'
import type { PortalKind } from './kinds'

/** The live channels and the current one: at first the one that the page's address names. */
export function useChannels({ type }: PortalKind) {
  const { data, state, refresh } = useLoad(async () => {
    const [answer] = await telling(getLiveList({ type }), '频道加载失败')
    return answer && withIds(answer)
  })
  const channels = computed(() => data.value ?? [])

  /** Of the current one. */
  const place = ref(0)
  const named = usePageQuery()('channelId').trim()
  watch(state, () => {
    place.value = Math.max(
      channels.value.findIndex(({ id }) => `${id}` === named),
      0,
    )
  })

  return {
    state,
    load: refresh,
    channels,
    place,
    channel: computed(() => channels.value[place.value]),
  }
}

export type Channels = ReturnType<typeof useChannels>
