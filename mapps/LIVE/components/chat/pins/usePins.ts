import { computed, ref } from 'vue'
import { onChatMessage, PINNED } from '#channel/messages'
import { isNotIn, type ChatEntry } from '#components/chat/entries'

/** The comments that the producer has pinned, the latest first. */
export function usePins(read: () => Promise<ChatEntry[] | undefined>) {
  const pins = ref<ChatEntry[]>([])
  /** Viewers put the bar away; another pin brings it back. */
  const isOpen = ref(false)
  const pinned = computed(() => pins.value[0])
  /** What the channel told of needs no file, which may be older. */
  const told = new Set<string>()

  onChatMessage(({ msgType, operate, data }) => {
    if (msgType !== 'comment' || !operate) return
    told.add(data.msgId)
    const others = pins.value.filter(({ msgId }) => msgId !== data.msgId)
    if (operate !== PINNED && others.length === pins.value.length) return
    pins.value = operate === PINNED ? [data, ...others] : others
    isOpen.value = pins.value.length > 0
  })

  /** Adds those that were pinned before. */
  async function load() {
    const found = await read()
    if (!found) return
    const before = found.filter((entry) => isNotIn(pins.value)(entry) && !told.has(entry.msgId))
    pins.value = [...pins.value, ...before]
    if (before.length) isOpen.value = true
    return found
  }

  return { pins, pinned, isOpen, load }
}
