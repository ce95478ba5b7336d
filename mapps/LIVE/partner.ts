import type { QvCloudBridge } from 'kit/cloud'
import type { AppConfig, LoginOptions } from 'kit/cloud/partner'
import { promisify, withHostTimeout } from 'kit/host'
import { cacheTimestamp } from 'kit/http'
import { VelmorClient } from 'kit/signing'
import { setUser } from 'kit/user'
import { once } from 'kit/utils/once'
import { globalData, isInApp } from '#globalData'

type PartnerUser = Parameters<NonNullable<LoginOptions['complete']>>[0]

/** What the edition tells of its app, which names itself: a link may come from anywhere. */
const askAppConfig = once(async (): Promise<AppConfig> => {
  const { siteId } = await withHostTimeout(VelmorClient.useState({ awaitUser: false }))
  const { domain } = globalData
  const address = `${domain}/json/config/${encodeURIComponent(siteId)}/appConfig.json`
  const answer = await fetch(`${address}?t=${cacheTimestamp(10)}`)
  if (!answer.ok) throw new Error(`配置请求失败：${answer.status}`)
  return answer.json()
})

/** The bridge to the app of another maker in which the room runs; nothing where it runs elsewhere. */
export const initKvSdk = once(async (): Promise<QvCloudBridge | undefined> => {
  const { aloneDeploy, outLink } = globalData
  if (!isInApp() || !aloneDeploy || outLink) return
  const json = await askAppConfig()
  if (json.isOutSdk !== 1) return
  const { createCloudBridge } = await import('kit/cloud')
  const bridge = createCloudBridge()
  if (!(await bridge.loadOutSdk({ json }))) throw new Error('SDK 加载失败')
  globalData.thirdApp = true // from now on others count on the bridge
  return bridge
})

/**
 * Takes over the user of that app, or logs out if it has none any more. It asks guests to log in, unless
 * `goLogin` is false.
 */
export async function freeLogin(goLogin = true) {
  const bridge = await initKvSdk()
  if (!bridge) return
  const json = await askAppConfig()
  const found = await promisify<PartnerUser>((complete) =>
    bridge.freeLogin({ json, goLogin, complete }),
  )
  const { userId: id, username: name, headimg: avatar, phone, token = '' } = found ?? {}
  globalData.thirdToken = token
  setUser(id ? { id, name, avatar, phone } : {})
}
