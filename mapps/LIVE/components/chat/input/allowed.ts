import { tell } from '#events'
import { isInApp } from '#globalData'
import { liveStore } from '#liveStore'
import type { LiveGlobalConfig } from '#records'
import { commentsInWeChat } from '#room/weChatLogin'

/** Whether viewers may do it: the platform allows it in all lives, and the producer in this one. */
export const isAllowed = (what: keyof LiveGlobalConfig) =>
  liveStore.globalConfig[what] === 1 && liveStore.liveConfigData[what] === 1

/** Whether one can comment where the room runs. Who can't is invited into the app. */
export const canComment = () => isInApp() || commentsInWeChat()

/** Has the viewer speak, or show a picture. */
export const startComment = (comment: 'voiceComment' | 'imageComment') =>
  tell(canComment() ? comment : 'openApp')
