import { openNative } from '../screens/native'
import { edition, state } from '../state'
import type { Methods } from './index'

interface Goal {
  latitude: number
  longitude: number
  coordType: number
}

/** What composed pages ask of the host app. */
export default {
  goMapNavigation({ latitude, longitude, coordType }: Goal) {
    if (![latitude, longitude, coordType].every(Number.isFinite)) throw new Error('坐标不是数字')
    openNative('地图导航', `${latitude}, ${longitude}`)
  },
  /** The reader's login at the shops; of nobody there is none. */
  async cloudGetToken({ appkey, ryredirect }: { appkey: string; ryredirect: string }) {
    if (!/^[0-9a-f]{32}$/.test(appkey)) throw new Error('appkey 无效')
    if (!/^https?:/.test(ryredirect)) throw new Error('ryredirect 不是网址')
    if (!state.user) return {}
    const answer = await fetch(`${edition().subDomain}/native/shopLogin/${state.user}`)
    return answer.json()
  },
  selectRivoldPage: () => openNative('选择首页', ''),
} satisfies Methods
