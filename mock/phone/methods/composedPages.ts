import { openPlaceholder } from '../screens/placeholder'
import { getEdition, state } from '../state'
import type { HostMethods } from './index'

interface Destination {
  latitude: number
  longitude: number
  coordType: number
}

/** Methods of the host app that the mini-app `decoration_h5` calls. */
export default {
  goMapNavigation({ latitude, longitude, coordType }: Destination) {
    if (![latitude, longitude, coordType].every(Number.isFinite)) throw new Error('坐标不是数字')
    openPlaceholder('地图导航', `${latitude}, ${longitude}`)
  },
  /** Returns the data with which a page logs the user in to the shops, or `{}` for a guest. */
  async cloudGetToken({ appkey, ryredirect }: { appkey: string; ryredirect: string }) {
    if (!/^[0-9a-f]{32}$/.test(appkey)) throw new Error('appkey 无效')
    if (!/^https?:/.test(ryredirect)) throw new Error('ryredirect 不是网址')
    if (!state.userId) return {}
    const response = await fetch(`${getEdition().serverUrl}/native/shopLogin/${state.userId}`)
    return response.json()
  },
  selectRivoldPage: () => openPlaceholder('选择首页', ''),
} satisfies HostMethods
