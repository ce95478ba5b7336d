import { withPrefetch } from 'kit/http/withPrefetch'
import { loadChannelConfigByCode } from '#api/news'

/** The channels of the home page, which may set out before its code is there. */
export const newsChannels = withPrefetch(loadChannelConfigByCode)
