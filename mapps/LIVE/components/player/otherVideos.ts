import { computed, onScopeDispose, shallowReactive, watch } from 'vue'
import { usePage } from 'kit/pages'
import { stopVoice } from '#components/chat/entry/voices'

const watchedVideos = shallowReactive(new Set<object>())

/** Whether the viewer watches another video in the room, such as that of a comment. */
export const isOtherVideoWatched = computed(() => watchedVideos.size > 0)

/** Pauses the live stream while the viewer watches another video. Afterwards it continues if it was playing. */
export function pauseLiveWhile(isVideoWatched: () => boolean) {
  const { isVisible } = usePage()
  function update() {
    if (isVideoWatched()) {
      stopVoice()
      watchedVideos.add(isVideoWatched)
    } else if (isVisible.value) {
      watchedVideos.delete(isVideoWatched) // on a hidden page, the video may only be interrupted
    }
  }
  // Runs at once (`sync`), because a player that starts also pauses the live stream. That must not count as a
  // pause by the viewer.
  watch(isVideoWatched, update, { flush: 'sync' })
  watch(isVisible, update, { flush: 'post' }) // after the video has resumed, if it does
  onScopeDispose(() => watchedVideos.delete(isVideoWatched))
}
