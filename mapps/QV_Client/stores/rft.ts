/*
 * Offers the requests for radio and television programmes through a shared store, keeping no
 * answers.
 */
import {
  getChannelProgramList,
  getFeaturedPrograms,
  getProgramList,
  getProgramVodList,
  getRftChannelLiveInfo,
  getRftLiveList,
} from '#api/radioAndTv'
import { defineStore } from '#stores/defineStore'

export const useRftStore = defineStore('rft', () => ({
  getRftLiveList,
  getProgramList,
  getRftChannelLiveInfo,
  getChannelProgramList,
  getProgramVodList,
  getFeaturedPrograms,
}))
