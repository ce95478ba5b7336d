import { computed, onMounted, onUnmounted, ref, type Ref } from 'vue'
import { closeOnBack } from './pageHooks'

/**
 * Calls the first of the methods that exists in `target`: older web views have other names for the same method.
 * Ignores errors, because the browser may refuse full screen.
 *
 * @returns whether `target` has one of the methods
 */
function callFirst(target: unknown, ...methodNames: string[]) {
  const methods = target as Record<string, (() => unknown) | undefined> | null
  const name = methodNames.find((methodName) => methods?.[methodName])
  if (name) new Promise((resolve) => resolve(methods![name]!())).catch(() => {})
  return !!name
}

/** Returns the element that fills the whole screen, if any. */
export const getFullscreenElement = () =>
  document.fullscreenElement ??
  (document as { webkitFullscreenElement?: Element }).webkitFullscreenElement

/**
 * Shows a container in full screen. iPhones allow that only for videos, so they show only the video in it.
 * The back button leaves full screen.
 *
 * @returns `isFullScreen`, a ref, and `toggleFullScreen`
 */
export function useFullScreen(
  container: Readonly<Ref<HTMLElement | null>>,
  video: Readonly<Ref<HTMLMediaElement | null>>,
) {
  const isFullScreen = ref(false)

  function updateState() {
    const element = getFullscreenElement()
    isFullScreen.value = !!element && (element === container.value || element === video.value)
  }

  /** Called when an iPhone shows the video in its own player, which `getFullscreenElement` doesn't return. */
  function handleVideoFullScreen() {
    isFullScreen.value = true
  }

  function leaveFullScreen() {
    if (getFullscreenElement()) callFirst(document, 'exitFullscreen', 'webkitExitFullscreen')
    else callFirst(video.value, 'webkitExitFullscreen')
  }

  closeOnBack(computed({ get: () => isFullScreen.value, set: leaveFullScreen }), {
    isFullScreen: true,
  })

  onMounted(() => {
    const videoElement = video.value
    for (const name of ['fullscreenchange', 'webkitfullscreenchange']) {
      document.addEventListener(name, updateState)
    }
    videoElement?.addEventListener('webkitbeginfullscreen', handleVideoFullScreen)
    videoElement?.addEventListener('webkitendfullscreen', updateState)
    onUnmounted(() => {
      for (const name of ['fullscreenchange', 'webkitfullscreenchange']) {
        document.removeEventListener(name, updateState)
      }
    })
  })

  return {
    isFullScreen,
    toggleFullScreen() {
      if (isFullScreen.value) {
        leaveFullScreen()
      } else if (!callFirst(container.value, 'requestFullscreen', 'webkitRequestFullscreen')) {
        callFirst(video.value, 'webkitEnterFullscreen') // iPhones show only videos in full screen
      }
    },
  }
}
