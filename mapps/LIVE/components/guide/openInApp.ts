import { isIos, isWeChat } from 'kit/host/env'
import { isWebUrl } from 'kit/host/links'
import { globalData } from '#globalData'
import type { SiteInfo } from '#records'
import { appLink, hasLanding, landing } from './editions'

const agentHolds = (mark: RegExp) => mark.test(navigator.userAgent)

export const isAndroidWeChat = () => isWeChat() && agentHolds(/Android|Linux/)

export const go = (address = '') => isWebUrl(address) && location.assign(address)

export const download = (site: SiteInfo) => go(globalData.appDownloadUrl || site.downloadUrl)

/** Milliseconds that the phone takes at most to bring an app to the front. */
const TAKEOVER = 2000

/**
 * Has the app show `address`, which is encoded. People who don't have the app get to the page where
 * they find it. Gives false in WeChat, which lets no page open apps: they have to leave it first.
 */
export function openInApp(site: SiteInfo, address: string) {
  if (isIos() && hasLanding) {
    if (agentHolds(/QQ/)) download(site)
    else go(landing + address)
    return true
  }
  if (isWeChat()) return false
  location.assign(appLink + address)
  setTimeout(() => document.hidden || download(site), TAKEOVER)
  return true
}
