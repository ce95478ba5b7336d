import { editions, findEdition } from '../../../editions.ts'
import { createWebPage } from '../../html.ts'
import { drawAppLogo } from '../../images/icons.ts'
import { RawResponse, type MockRequest, type Routes } from '../../server.ts'

/**
 * Simulates a link that opens a page in the host app: returns a web page with the name of the app and the
 * URL.
 */
const openApp = ({ params: { siteId }, query: { redirect_url: url } }: MockRequest) =>
  url &&
  createWebPage(`正在打开${findEdition(siteId)?.name ?? '客户端'}`, `客户端会显示这个页面：${url}`)

/** URLs that open a host app from a browser. */
export default {
  'GET open/:siteId': openApp,
  'GET */open': openApp,
  'GET */dunmere': openApp,
  'GET media/image/component/icon-share-logo.png': () => {
    const { name, color } = editions.find(({ subdomain }) => subdomain === 'iskard')!
    return new RawResponse(drawAppLogo(name, color).trim(), 'image/svg+xml')
  },
} satisfies Routes
