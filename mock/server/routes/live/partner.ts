import { settings } from '../../../settings.ts'
import { Reply, type Call, type Family } from '../../server.ts'

/** The edition whose app another maker built. */
const PARTNER = settings.VITE_MEDIA_ID_KELWYN

/** What pages do through that maker's script, where they would ask the host app otherwise. */
const ACTIONS = ['freeLogin', 'openNewPage', 'pageReturn', 'share']

function tellApp({ params: { site } }: Call) {
  if (site !== PARTNER) return { isOutSdk: 0 }
  const sdkUrl = 'https://static.velmor.example/js/partner-app.js'
  const actions = Object.fromEntries(ACTIONS.map((name) => [name, name]))
  return {
    isOutSdk: 1,
    sdkType: 'other',
    appThirdSdkConfig: { jsInfo: JSON.stringify({ sdkUrl, ...actions }) },
  }
}

/** That script. It finds the played phone around the page, which stands for the partner's app. */
const SCRIPT = `{
  let around = window
  while (!around.phone && around !== around.parent) around = around.parent
  const ask = (action, parameters) => around.phone.partner(action, parameters, window)
  window.outSdk = {
    freeLogin: (json, goLogin, complete) => ask('freeLogin', { goLogin }).then(complete),
    openNewPage: ({ data }) => ask('openNewPage', data),
    pageReturn: () => ask('pageReturn'),
    share: (card) => ask('share', card),
  }
}`

/** Which app each edition's live rooms run in, and a partner's own script. */
export default {
  'GET */json/config/:site/appConfig.json': tellApp,
  'GET static/js/partner-app.js': () => new Reply(SCRIPT, 'text/javascript'),
} satisfies Family
