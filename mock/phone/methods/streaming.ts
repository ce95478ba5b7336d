/*
 * Checks a page's request to stream, then shows the accepted settings on a placeholder screen.
 */
import { openPlaceholder } from '../screens/placeholder'
import type { HostMethods } from './index'

const RESOLUTIONS: Record<string, string> = { lp_sd: '标清', lp_hd: '高清', lp_ud: '超清' }
const ORIENTATIONS: Record<number, string> = { 1: '横屏', 2: '竖屏' }

interface StreamOptions {
  pushStreamUrl: string
  resolution: string
  liveStyle: number
}

export default {
  /** Starts a live stream with the phone's camera. The mock host only checks the parameters. */
  livePush({ pushStreamUrl, resolution, liveStyle }: StreamOptions) {
    if (!/^rtmps?:\/\/[^/\s]+\/\S+$/.test(pushStreamUrl)) {
      throw new Error(`不是 RTMP 推流地址：${pushStreamUrl}`)
    }
    const resolutionName = RESOLUTIONS[resolution]
    const orientation = ORIENTATIONS[liveStyle]
    // A `liveStyle` of 3, for example, has no name above and ends here.
    if (!resolutionName || !orientation) throw new Error('不认识的分辨率或录制方式')
    openPlaceholder('正在推流', `${resolutionName} · ${orientation}\n${pushStreamUrl}`)
  },
} satisfies HostMethods
