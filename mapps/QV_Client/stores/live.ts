/*
 * Offers the requests for live broadcasts through a shared store without data of its own.
 */
import {
  getLiveList,
  getLiveListByCode,
  getLiveListByColumnCode,
  getLiveListByColumnCode2,
  getLiveReviewList,
  getRecommendLiveList,
  getSlowLiveList,
  getUserBookingLive,
} from '#api/live'
import { defineStore } from '#stores/defineStore'

export const useLiveStore = defineStore('live', () => ({
  getLiveList,
  getSlowLiveList,
  // Passes no arguments on, whatever the caller hands over.
  getRecommendLiveList: () => getRecommendLiveList(),
  getLiveListByColumnCode,
  getLiveListByColumnCode2,
  getLiveReviewList,
  getLiveListByCode,
  getUserBookingLive,
}))
