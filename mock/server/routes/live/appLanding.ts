import { editionOf, editions } from '../../../editions.ts'
import { webPage } from '../../html.ts'
import { logo } from '../../images/icon.ts'
import { Reply, type Call, type Family } from '../../server.ts'

/** Opens a page in the app. Who tries it without a phone reads what the app would show. */
const openApp = ({ params: { siteId }, query: { redirect_url: address } }: Call) =>
  address &&
  webPage(`正在打开${editionOf(siteId)?.name ?? '客户端'}`, `客户端会显示这个页面：${address}`)

/** Pages that lead from a browser into the apps. */
export default {
  'GET open/:siteId': openApp,
  'GET */open': openApp,
  'GET */dunmere': openApp,
  'GET media/image/component/icon-share-logo.png': () => {
    const { name, color } = editions.find(({ host }) => host === 'iskard')!
    return new Reply(logo(name, color).trim(), 'image/svg+xml')
  },
} satisfies Family
