import type { Family } from '../centre.ts'
import { idOf } from './records/common.ts'

/** What each media centre publishes about itself. */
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
      topNewsInfo: { defaultChannel: { defaultCode: 'ss_xw', defaultId: idOf(`${siteId}/ss_xw`) } },
    }
  },
} satisfies Family
