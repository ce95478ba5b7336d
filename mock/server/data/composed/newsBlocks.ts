/*
 * Builds the sample news blocks of one edition, all of type 6. Some name a channel by its alias,
 * while others carry their entries in `dataList`, taken from the edition's own channel list. The
 * result is a record checked with `satisfies`, so its exact keys stay known and a page can pick a
 * single block by name or take them all.
 */
import type { Edition } from '../../../editions.ts'
import { listItemsOf } from '../channelLists.ts'
import { channelIdOf } from '../channels.ts'
import { createHeader, editionUrl, NO_HEADER, SAMPLE_PAGE_URL, type Blocks } from './blocks.ts'

/**
 * `sourceTitle` repeats `title` unless a fourth argument is given, as for 小视频, whose entry shows
 * one name and its source another.
 */
const createChannelEntry = (
  edition: Edition,
  alias: string,
  title: string,
  sourceTitle = title,
) => ({
  title,
  sourceTitle,
  sourceId: channelIdOf(edition, alias),
  contentType: 1,
  alias,
})

/** Creates the sample blocks with news, either from channels or chosen by an operator. */
export const newsBlocks = (edition: Edition) => {
  // The `!` assumes that every edition has this channel; without the list, creating any news block
  // would throw. Items without a small cover are dropped first, so no chosen entry lacks a
  // picture.
  const news = listItemsOf(edition, 'minsheng')!.filter(({ data }) => data.mCoverImg_s)
  // `index` gives each entry another form of time: 0 keeps the text, 1 has milliseconds, 2 the
  // words 刚刚. A fourth entry would get `undefined`, so the slice and the array must grow together.
  // The space becomes `T` to make an ISO date for `Date.parse`.
  const chosenNews = news.slice(0, 3).map(({ data }, index) => ({
    coverImg: data.mCoverImg_s,
    sourceTitle: data.title,
    channelName: '民生',
    publishTime: [data.publishTime, Date.parse(data.publishTime.replace(' ', 'T')), '刚刚'][index],
    url: `${editionUrl(edition)}/special/${data.id}.html`,
  }))
  return {
    chosenNews: {
      type: 6,
      code: 601,
      dataList: chosenNews,
      displayType: 2,
      ...createHeader('今日推荐'),
    },
    chosenNewsWithoutHeader: {
      type: 6,
      code: 601,
      dataList: chosenNews.slice(0, 1),
      displayType: 1,
      ...NO_HEADER,
    },
    headlines: { type: 6, code: 602, alias: 'ss_xw', ...createHeader('快讯') },
    headlinesWithoutChannel: { type: 6, code: 602, ...createHeader('快讯') },
    channels: {
      type: 6,
      code: '603',
      displayType: 1,
      ...createHeader('频道'),
      dataList: [
        createChannelEntry(edition, 'shizheng', '时政'),
        createChannelEntry(edition, 'wenlianjb', '曝光台'),
        { title: '专题页', contentType: 2, url: SAMPLE_PAGE_URL },
        createChannelEntry(edition, 'xiaoshipin', '小视频', '竖视频·小视频'),
        createChannelEntry(edition, 'wenlv', '文旅'),
      ],
    },
    news: {
      type: 6,
      code: 604,
      alias: 'wenlv',
      totalNum: 6,
      ...createHeader('文旅'),
      sourceInfo: channelIdOf(edition, 'wenlv'),
      sourceTitle: '文旅',
    },
    unknownCode: { type: 6, code: 605, ...createHeader('新组件') },
  } satisfies Blocks
}
