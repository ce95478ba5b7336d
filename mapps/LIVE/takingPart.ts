import { computed } from 'vue'
import { isInHost } from 'kit/env'
import { globalData, LiveEnv } from '#globalData'
import { liveStore } from '#liveStore'

export const isOutside = globalData.env !== LiveEnv.CLIENT

/** Whether viewers can say who they are: there is somebody to ask, or a way into the app. */
export const canTakePart = computed(() => {
  if (!isOutside) return (isInHost() || globalData.thirdApp) && !globalData.outLink
  const isClosed = liveStore.siteInfoData?.expandInfo?.closeLiveH5Guide === 1
  return !isClosed && !globalData.preview.isPreview
})
