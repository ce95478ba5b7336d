/*
 * Checks a page's request for a live broadcast and, if it is valid, opens a screen with the
 * quality, orientation and address.
 */
import { openNative } from '../screens/native'
import type { Methods } from './index'

const QUALITIES: Record<string, string> = { lp_sd: '标清', lp_hd: '高清', lp_ud: '超清' }
const STYLES: Record<number, string> = { 1: '横屏', 2: '竖屏' }

interface Push {
  pushStreamUrl: string
  resolution: string
  liveStyle: number
}

export default {
  /** Films with the phone and sends that to an address. */
  livePush({ pushStreamUrl, resolution, liveStyle }: Push) {
    if (!/^rtmps?:\/\/[^/\s]+\/\S+$/.test(pushStreamUrl)) {
      throw new Error(`不是 RTMP 推流地址：${pushStreamUrl}`)
    }
    const [quality, style] = [QUALITIES[resolution], STYLES[liveStyle]]
    if (!quality || !style) throw new Error('不认识的分辨率或录制方式')
    openNative('正在推流', `${quality} · ${style}\n${pushStreamUrl}`)
  },
} satisfies Methods
