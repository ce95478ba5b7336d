import { computed } from 'vue'
import { isInHost } from 'kit/host/env'
import { globalData, isInApp } from '#globalData'
import { liveStore } from '#liveStore'

/** Whether viewers can say who they are: there is somebody to ask, or a way into the app. */
export const canTakePart = computed(() => {
  if (isInApp()) return isInHost() || globalData.thirdApp
  const isClosed = liveStore.siteInfoData?.expandInfo?.closeLiveH5Guide === 1
  return !isClosed && !globalData.preview.isPreview
})
