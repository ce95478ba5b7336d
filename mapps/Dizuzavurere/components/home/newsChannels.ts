import { ahead } from 'kit/http/prefetch'
import { loadChannelConfigByCode } from '#api/news'

/** The channels of the home page, which may set out before its code is there. */
export const newsChannels = ahead(loadChannelConfigByCode)
