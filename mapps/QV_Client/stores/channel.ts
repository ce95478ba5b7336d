import { defineStore } from 'pinia'
import { getChannelInfo } from '#api/channel'

export const useChannelStore = defineStore('channel', () => ({
  getChannelListByAlias: (code: string) => getChannelInfo({ code }),
}))
