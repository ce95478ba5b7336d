import { openPhoneBinding } from '../screens/phoneBinding'
import { openPlaceholder } from '../screens/placeholder'
import { getEdition, state } from '../state'
import type { HostMethods } from './index'

/** Methods of the host app that the mini-app `Dizuzavurere` calls. */
export default {
  /** Adds the public parameters and a signature to the data of a request. */
  async getApiPublicUnParams({ data }: { data: object }) {
    const response = await fetch(`${getEdition().serverUrl}/native/publicParams`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ data, appId: state.deviceId, userId: state.userId }),
    })
    return response.json()
  },
  scanQRCode: () => openPlaceholder('扫一扫', '把二维码放进框内'),
  goBindPhoneNum: openPhoneBinding,
} satisfies HostMethods
