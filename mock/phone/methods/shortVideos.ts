import { openLink } from '../links'
import { openChannel } from '../screens/news'
import { openShortVideos, type ShortVideo } from '../screens/shortVideos'
import type { HostMethods } from './index'

interface Playlist {
  channelId: string
  index: number
  list: ShortVideo[]
}

export default {
  shortVideoPlayList({ channelId, index, list }: Playlist) {
    if (!channelId || !list[index]) throw new Error('没有可以播放的视频')
    const invalidVideo = list.find(({ data }) => !data.moVideoPath)
    if (invalidVideo) throw new Error(`没有视频地址：${invalidVideo.id}`)
    openShortVideos(list, index)
  },
  /** Opens the news of a channel, or the `linkUrl` of the channel if there is one. */
  openChannel: ({ alias, id, linkUrl }: { alias?: string; id?: string; linkUrl?: string }) =>
    linkUrl ? openLink(linkUrl) : openChannel(alias ?? id ?? ''),
} satisfies HostMethods
