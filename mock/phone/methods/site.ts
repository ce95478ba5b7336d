import { getEdition, state } from '../state'
import type { HostMethods } from './index'

/** Methods that return data about the edition of the host app. */
export default {
  getClientSign() {
    const { cs, serverUrl, siteId } = getEdition()
    return { cs, subDomain: serverUrl, siteId: state.partnerSiteId || siteId }
  },
  async getSiteJson() {
    const { serverUrl } = getEdition()
    const response = await fetch(`${serverUrl}/json/config/site.sitejson`, {
      // Browsers allow only a few connections to a server at a time. Without a time limit, each request to a
      // server that doesn't respond would occupy one of them.
      signal: AbortSignal.timeout(5000),
    })
    return { data: { ...(await response.json()), platformDomain: new URL(serverUrl).host } }
  },
  getCloudInfo() {
    const { cloudAppId, cloudAppKey, serverUrl, marketUrl } = getEdition()
    return { cloudAppId, cloudAppKey, cloudBaseUrl: serverUrl, O2OBaseUrl: marketUrl }
  },
  appStoreChecking: () => ({ isChecking: state.isInStoreReview }),
} satisfies HostMethods
