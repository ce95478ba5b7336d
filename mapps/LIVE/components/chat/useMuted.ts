import { computed, reactive, ref, watch } from 'vue'
import { onChatMessage } from '#channel/messages'
import { liveStore } from '#liveStore'
import { viewerId } from '#viewerId'

const MUTED = 0
const UNMUTED = 1
const ALL_MUTED = 2

/** Whether the viewer, whoever that is by now, may say nothing. */
export function useMuted() {
  const isRoomMuted = ref(false)
  /** Whom the producer has muted, or let speak again, since they last decided it for all. */
  const people = reactive(new Map<string, boolean>())

  function decideForAll(isMuted: boolean) {
    people.clear()
    isRoomMuted.value = isMuted
  }
  watch(
    () => liveStore.liveConfigData.mutedState,
    (state) => state === 1 && decideForAll(true),
    { immediate: true },
  )
  onChatMessage(({ msgType, operate, data }) => {
    if (msgType !== 'estoppel') return
    const { receiveUserId = '' } = data as { receiveUserId?: string }
    if (operate === MUTED || operate === UNMUTED) people.set(receiveUserId, operate === MUTED)
    else decideForAll(operate === ALL_MUTED)
  })

  return computed(() => people.get(viewerId.value || 'nobody') ?? isRoomMuted.value)
}
