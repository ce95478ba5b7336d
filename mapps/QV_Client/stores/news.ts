/*
 * Offers the news requests through a shared store that keeps none of the answers. Most go through
 * unchanged; two take their values by position and name them for the API.
 */
import {
  getAudioList,
  getChannelAllContent,
  getChannelNewsList,
  getChannelNewsSwiperList,
  getNewsDetail,
  getStyleCardContent,
  getTopicChildChannelNewsList,
  getTopicNewsList,
  requestNewsStatistics,
  searchAllContentV3,
} from '#api/news'
import { defineStore } from '#stores/defineStore'

export const useNewsStore = defineStore('news', () => ({
  // The order matters, as `alias` and `id` are both strings: the first is sent as `channelCode`,
  // the second as `channelId`.
  getNewsList: (pageNum: number, pageSize: number, alias: string, id: string) =>
    getChannelNewsList({ channelCode: alias, channelId: id, pageNum, pageSize }),
  getCarouselList: getChannelNewsSwiperList,
  getNewsDetailInfo: getNewsDetail,
  getTopicNewsList: (pageNum: number, pageSize: number, topicId: string, date: string) =>
    getTopicNewsList({ topicId, pageNum, pageSize, date }),
  getStyleCardContent,
  getChannelAllContent,
  getAudioList,
  searchAllContentV3,
  getTopicChildChannelNewsList,
  requestNewsStatistics,
}))
