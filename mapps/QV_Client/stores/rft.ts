import { defineStore } from 'pinia'
import {
  getChannelProgramList,
  getFeaturedPrograms,
  getProgramList,
  getProgramVodList,
  getRftChannelLiveInfo,
  getRftLiveList,
} from '#api/radioAndTv'

export const useRftStore = defineStore('rft', () => ({
  getRftLiveList,
  getProgramList,
  getRftChannelLiveInfo,
  getChannelProgramList,
  getProgramVodList,
  getFeaturedPrograms,
}))
