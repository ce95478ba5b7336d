import type { Family } from '../centre.ts'
import { channelIdOf } from './records/channels.ts'

/** The channel with which home pages begin. */
const FIRST = 'toutiao'

/** What each media centre publishes about itself, and how it lays out the host app. */
export default {
  'GET /json/config/site.sitejson': ({ site }) => {
    const { siteId, name, place, host, apiSign } = site!
    return {
      id: siteId,
      name,
      description: `${name}，${place}人的新闻与生活服务平台。看本地新闻，办身边小事。`,
      logo: `https://static.velmor.example/pictures/logo/${host}.svg`,
      domain: `https://${host}.velmor.example`,
      apiSign,
      topNewsInfo: {
        defaultChannel: { defaultCode: FIRST, defaultId: channelIdOf(site!, FIRST) },
      },
      // "0" hides how often a content was read.
      appStyle: { a4: host === 'orbeln' ? '0' : '1' },
    }
  },

  // Called before anybody could sign.
  'POST /configapi/api/config/appTpl/getClienttplData': ({ site }) => ({
    status: '200',
    obj: { siteId: site!.siteId, subjectColor: site!.color, homeStyle: 1 },
  }),
} satisfies Family
