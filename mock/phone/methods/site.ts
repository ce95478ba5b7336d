import { edition, state } from '../state'
import type { Methods } from './index'

/** The edition that the host app is. */
export default {
  getClientSign() {
    const { cs, subDomain, siteId } = edition()
    return { cs, subDomain, siteId: state.partner || siteId }
  },
  async getSiteJson() {
    const { subDomain } = edition()
    const published = await fetch(`${subDomain}/json/config/site.sitejson`, {
      signal: AbortSignal.timeout(5000), // it holds one of the browser's few connections
    })
    return { data: { ...(await published.json()), platformDomain: new URL(subDomain).host } }
  },
  getCloudInfo() {
    const { cloudAppId, cloudAppKey, subDomain, marketHost } = edition()
    return { cloudAppId, cloudAppKey, cloudBaseUrl: subDomain, O2OBaseUrl: marketHost }
  },
  appStoreChecking: () => ({ isChecking: state.isReviewed }),
} satisfies Methods
