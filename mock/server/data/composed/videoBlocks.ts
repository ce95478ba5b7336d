import type { Edition } from '../../../editions.ts'
import { channelIdOf } from '../channels.ts'
import { publishedLiveStreams, toViewerRecord } from '../liveStreams.ts'
import { createHeader, PADDING, type Blocks } from './blocks.ts'

/** Creates the settings for a block that shows the videos of a channel. */
const createChannelSettings = (edition: Edition, alias: string, name: string) => ({
  dataConfig: { source: { id: channelIdOf(edition, alias), alias, name } },
})

/** Creates the sample blocks with videos and live streams. */
export const videoBlocks = (edition: Edition) =>
  ({
    videos: {
      type: 5,
      code: 501,
      videoType: 1,
      isLoop: 1,
      ...createHeader('看视频'),
      ...createChannelSettings(edition, 'shipin', '视频'),
      ...PADDING,
    },
    shortVideos: {
      type: 5,
      code: 501,
      videoType: 2,
      isLoop: 0,
      ...createHeader('小视频'),
      ...createChannelSettings(edition, 'xiaoshipin', '小视频'),
    },
    /**
     * The channel's published file is a string that contains the list as JSON. Some items are articles, and
     * one video has no cover.
     */
    shortVideosAsText: {
      type: 5,
      code: 501,
      videoType: 2,
      isLoop: 1,
      ...createHeader('随手拍'),
      ...createChannelSettings(edition, 'composed_text', '随手拍'),
    },
    liveStreams: {
      type: 5,
      code: 502,
      ...createHeader('正在直播'),
      dataConfig: { sourceType: '1', source: { id: 70, siteId: edition.siteId } },
    },
    liveStreamsFromFile: {
      type: 5,
      code: 502,
      ...createHeader('直播预告'),
      jsonUrl: '/json/composer/lives.json',
      dataConfig: { sourceType: 3 },
    },
    /** `data` is a single live stream instead of a list. */
    liveStream: {
      type: 5,
      code: 502,
      ...createHeader('今晚看点'),
      dataConfig: { sourceType: 2 },
      data: toViewerRecord(edition, publishedLiveStreams(edition)[0]!),
    },
  }) satisfies Blocks
