import { settings } from '../../../settings.ts'
import { RawResponse, type MockRequest, type Routes } from '../../server.ts'

/** Site id of the edition whose live rooms run in a partner's app instead of the host app. */
const PARTNER_SITE_ID = settings.VITE_MEDIA_ID_KELWYN

/** Functions of the partner's script. Pages call them instead of those of the host app. */
const FUNCTIONS = ['freeLogin', 'openNewPage', 'pageReturn', 'share']

/**
 * Returns whether a site uses a partner's app. If so, also returns the URL of the partner's script and the
 * names of its functions.
 */
function showAppConfig({ params: { siteId } }: MockRequest) {
  if (siteId !== PARTNER_SITE_ID) return { isOutSdk: 0 }
  const sdkUrl = 'https://static.velmor.example/js/partner-app.js'
  const functionNames = Object.fromEntries(FUNCTIONS.map((name) => [name, name]))
  return {
    isOutSdk: 1,
    sdkType: 'other',
    appThirdSdkConfig: { jsInfo: JSON.stringify({ sdkUrl, ...functionNames }) },
  }
}

/** The partner's script. It calls the mock phone, which is in one of the parent windows. */
const SCRIPT = `{
  let phoneWindow = window
  while (!phoneWindow.phone && phoneWindow !== phoneWindow.parent) phoneWindow = phoneWindow.parent
  const call = (action, parameters) =>
    phoneWindow.phone.callPartnerApp(action, parameters, window)
  window.outSdk = {
    freeLogin: (json, goLogin, complete) => call('freeLogin', { goLogin }).then(complete),
    openNewPage: ({ data }) => call('openNewPage', data),
    pageReturn: () => call('pageReturn'),
    share: (card) => call('share', card),
  }
}`

export default {
  'GET */json/config/:siteId/appConfig.json': showAppConfig,
  'GET static/js/partner-app.js': () => new RawResponse(SCRIPT, 'text/javascript'),
} satisfies Routes
