import type { Edition } from '../../../editions.ts'
import { channelIdOf } from '../channels.ts'
import { rowsOf } from '../lists.ts'
import { bare, headed, homeOf, special, type Blocks } from './blocks.ts'

const channel = (site: Edition, alias: string, title: string, sourceTitle = title) => ({
  title,
  sourceTitle,
  sourceId: channelIdOf(site, alias),
  contentType: 1,
  alias,
})

/** News of channels, and news that an operator chose. */
export const newsBlocks = (site: Edition) => {
  const news = rowsOf(site, 'minsheng')!.filter(({ data }) => data.mCoverImg_s)
  const recommended = news.slice(0, 3).map(({ data }, at) => ({
    coverImg: data.mCoverImg_s,
    sourceTitle: data.title,
    channelName: '民生',
    publishTime: [data.publishTime, Date.parse(data.publishTime.replace(' ', 'T')), '刚刚'][at],
    url: `${homeOf(site)}/special/${data.id}.html`,
  }))
  return {
    chosen: {
      type: 6,
      code: 601,
      dataList: recommended,
      displayType: 2,
      ...headed('今日推荐'),
    },
    chosenBare: { type: 6, code: 601, dataList: recommended.slice(0, 1), displayType: 1, ...bare },
    headlines: { type: 6, code: 602, alias: 'ss_xw', ...headed('快讯') },
    headlinesOfNone: { type: 6, code: 602, ...headed('快讯') },
    channels: {
      type: 6,
      code: '603',
      displayType: 1,
      ...headed('频道'),
      dataList: [
        channel(site, 'shizheng', '时政'),
        channel(site, 'wenlianjb', '曝光台'),
        { title: '专题页', contentType: 2, url: special },
        channel(site, 'xiaoshipin', '小视频', '竖视频·小视频'),
        channel(site, 'wenlv', '文旅'),
      ],
    },
    news: {
      type: 6,
      code: 604,
      alias: 'wenlv',
      totalNum: 6,
      ...headed('文旅'),
      sourceInfo: channelIdOf(site, 'wenlv'),
      sourceTitle: '文旅',
    },
    unknown: { type: 6, code: 605, ...headed('新组件') },
  } satisfies Blocks
}
