import { buildRoute } from 'kit/frame/windows'
import { appAddress } from '#links/appAddress'

/** Address of the composed page that lists all activities of a channel. */
export function allActivities(channelId: string, api: string) {
  // What lies in the phone's storage has no host.
  const app = location.host ? appAddress() : `${import.meta.env.VITE_DECORATION_PAGES_OBN}#`
  const code = import.meta.env.VITE_DECORATION_EVENTS_PAGE
  return app + buildRoute('/', { code, hideTopView: 1, channelId, api, hideCloseButton: 1 })
}
