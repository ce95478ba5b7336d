import type { Edition } from '../../../editions.ts'
import { channelIdOf } from '../channels.ts'
import { toViewed, publishedLives } from '../lives.ts'
import { headed, padded, type Blocks } from './blocks.ts'

const from = (site: Edition, alias: string, name: string) => ({
  dataConfig: { source: { id: channelIdOf(site, alias), alias, name } },
})

/** Films and lives, in strips. */
export const filmBlocks = (site: Edition) =>
  ({
    films: {
      type: 5,
      code: 501,
      videoType: 1,
      isLoop: 1,
      ...headed('看视频'),
      ...from(site, 'shipin', '视频'),
      ...padded,
    },
    clips: {
      type: 5,
      code: 501,
      videoType: 2,
      isLoop: 1,
      ...headed('小视频'),
      ...from(site, 'xiaoshipin', '小视频'),
    },
    /** The channel's list is JSON as a text, with articles and a film without a cover among the films. */
    clipsAsText: {
      type: 5,
      code: 501,
      videoType: 2,
      isLoop: 0,
      ...headed('随手拍'),
      ...from(site, 'composed_text', '随手拍'),
    },
    lives: {
      type: 5,
      code: 502,
      ...headed('正在直播'),
      dataConfig: { sourceType: '1', source: { id: 70, siteId: site.siteId } },
    },
    livesFromFile: {
      type: 5,
      code: 502,
      ...headed('直播预告'),
      jsonUrl: '/json/composer/lives.json',
      dataConfig: { sourceType: 3 },
    },
    /** One live, not a list of them. */
    live: {
      type: 5,
      code: 502,
      ...headed('今晚看点'),
      dataConfig: { sourceType: 2 },
      data: toViewed(site, publishedLives(site)[0]!),
    },
  }) satisfies Blocks
