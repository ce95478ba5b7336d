/*
 * Looks up a channel, sending the given string as the `code` of the request.
 */
import { getChannelInfo } from '#api/channel'
import { defineStore } from '#stores/defineStore'

export const useChannelStore = defineStore('channel', () => ({
  getChannelListByAlias: (code: string) => getChannelInfo({ code }),
}))
