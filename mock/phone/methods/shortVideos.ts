import { openAddress } from '../addresses'
import { openChannel } from '../screens/news'
import { openShortVideos, type Film } from '../screens/shortVideos'
import type { Methods } from './index'

interface Films {
  channelId: string
  index: number
  list: Film[]
}

export default {
  shortVideoPlayList({ channelId, index, list }: Films) {
    if (!channelId || !list[index]) throw new Error('没有可以播放的视频')
    const odd = list.find(({ data }) => !data.moVideoPath)
    if (odd) throw new Error(`没有视频地址：${odd.id}`)
    openShortVideos(list, index)
  },
  /** Some channels only lead to a page. */
  openChannel: ({ alias, id, linkUrl }: { alias?: string; id?: string; linkUrl?: string }) =>
    linkUrl ? openAddress(linkUrl) : openChannel(alias ?? id ?? ''),
} satisfies Methods
