import { computed, ref, type Ref } from 'vue'
import { closeOnBack } from 'kit/pages'
import { useFullScreen } from 'kit/pages/useFullScreen'
import { globalData, isInApp } from '#globalData'

/**
 * Full screen for hosts whose web views have none: the video covers the room, turned by 90° on a phone that is
 * held upright. As in browsers, full screen ends when an overlay opens.
 */
function useOwnScreen() {
  const isFullScreen = ref(false)
  closeOnBack(isFullScreen, { isFullScreen: true })
  return {
    isFullScreen,
    toggleFullScreen: () => {
      isFullScreen.value = !isFullScreen.value
    },
  }
}

export function useWholeScreen(box: Readonly<Ref<HTMLElement | null>>) {
  const isOwn = isInApp() && !globalData.ways.hasFullScreen
  const video = computed(() => box.value?.querySelector('video') ?? null)
  return { isOwn, ...(isOwn ? useOwnScreen() : useFullScreen(box, video)) }
}
