/*
 * Offers the requests for media accounts through a shared store without data of its own, and picks
 * the hot list that suits the edition.
 */
import {
  getHotContentList,
  getHotContentListV2,
  getReporterNewsList,
  getStyleCardSubscribeList,
  getSubscribeGroupByCode,
  getSubscribeInfo,
  getSubscribeListByCode,
  getSubscribeNewsDetail,
  getSubscribeNewsList,
  getSubscribeRecommendList,
  getUserFollowList,
  searchSubscribeList,
} from '#api/subscribe'
import { defineStore } from '#stores/defineStore'
import { usesHotListV2 } from '#stores/editionChecks'

export const useSubscribeStore = defineStore('subscribe', () => ({
  getRecommendSubscribeList: getSubscribeRecommendList,
  getSubscribeGroup: getSubscribeGroupByCode,
  getSubscribeListByGroup: getSubscribeListByCode,
  // Waits for the site, which is loaded once and shared, before choosing. If that load fails,
  // `usesHotListV2` gives false and the first kind of list is asked for.
  getHotContentList: async (pageNum: number, pageSize: number) =>
    (await usesHotListV2())
      ? getHotContentListV2(pageNum, pageSize)
      : getHotContentList(pageNum, pageSize),
  getUserFollowList,
  getSubscribeInfo,
  getSubscribeNewsList,
  getSubscribeNewsDetail,
  searchSubscribeList,
  getStyleCardSubscribeList,
  getReporterNewsList,
}))
