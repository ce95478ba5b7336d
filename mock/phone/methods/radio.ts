import { getPlaybackProgress, openPlayer } from '../screens/player'
import type { HostMethods } from './index'

/** A live channel or a programme, as pages get it from the server. */
interface Programme {
  type: number
  isLiving?: number
  channelId: string | number
  id?: string | number
  programName?: string
}

export default {
  getPlaybackProgress,
  openProgramDetail({ type, isLiving, channelId, id, programName }: Programme) {
    if (id && programName) return openPlayer('programme', String(id))
    if (type !== 2 || isLiving !== 1) throw new Error('不是广播直播，也不是节目')
    return openPlayer('live', String(channelId))
  },
} satisfies HostMethods
