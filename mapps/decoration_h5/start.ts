import { loadScript } from 'kit/host/loadScript'
import { parseRoute } from 'kit/pages/route'
import { loginExchange } from '#api/login'
import { getEnvType } from '#environment'
import { followReader } from '#reader'
import { getSiteInfo } from '#site'

/** Through which a page talks to the mini program around it, in their order. */
const scripts = {
  xcx: [import.meta.env.VITE_WECHAT_SCRIPT],
  zfb: [import.meta.env.VITE_ALIPAY_WEB_VIEW_SCRIPT, import.meta.env.VITE_ALIPAY_SCRIPT],
  other: [],
}

/** All that the page waits for sets out at once, before its code is here. */
export function start() {
  // What needs them finds out itself that they are missing.
  for (const script of scripts[getEnvType()]) loadScript(script).catch(() => {})
  const { ticket, openId } = parseRoute(location.hash.slice(1)).query
  followReader(ticket && openId ? loginExchange(ticket, openId) : undefined)
  getSiteInfo().catch(() => {}) // who needs it asks again
}
