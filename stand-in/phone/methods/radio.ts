/*
 * Passes the player's progress on to pages and opens the player for live radio, with the channel
 * id turned into text.
 */
import { getPlayed, openPlayer } from '../screens/player'
import type { Methods } from '.'

interface LiveProgramme {
  type: number
  isLiving: number
  channelId: string | number
}

export default {
  getPlaybackProgress: getPlayed,
  openProgramDetail({ type, isLiving, channelId }: LiveProgramme) {
    if (type !== 2 || isLiving !== 1) throw new Error('不是广播直播')
    return openPlayer('live', String(channelId))
  },
} satisfies Methods
