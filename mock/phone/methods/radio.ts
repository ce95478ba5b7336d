import { getPlayed, openPlayer } from '../screens/player'
import type { Methods } from './index'

/** What is on air on a channel, or a programme as the media centre lists it. */
interface Programme {
  type: number
  isLiving?: number
  channelId: string | number
  id?: string | number
  programName?: string
}

export default {
  getPlaybackProgress: getPlayed,
  openProgramDetail({ type, isLiving, channelId, id, programName }: Programme) {
    if (id && programName) return openPlayer('programme', String(id))
    if (type !== 2 || isLiving !== 1) throw new Error('不是广播直播，也不是节目')
    return openPlayer('live', String(channelId))
  },
} satisfies Methods
