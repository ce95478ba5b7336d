import { computed, ref, type Ref } from 'vue'
import { closeOnBack } from 'kit/pages'
import { useFullScreen } from 'kit/pages/useFullScreen'
import { globalData, isInApp } from '#globalData'

/** Many hosts let no page take the whole screen: there the picture lies over all else, and lies down itself. */
function useOwnScreen() {
  const isFullScreen = ref(false)
  closeOnBack(isFullScreen)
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
