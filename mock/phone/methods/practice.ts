import { openNative } from '../screens/native'
import { bindOwnNumber } from '../screens/ownNumber'
import { edition, state } from '../state'
import type { Methods } from './index'

/** What the host app does for the civilisation practice. */
export default {
  /** Completes what a page asks of the platform, and signs it. */
  async getApiPublicUnParams({ data }: { data: object }) {
    const answer = await fetch(`${edition().subDomain}/native/publicParams`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ data, appId: state.device, userId: state.user }),
    })
    return answer.json()
  },
  scanQRCode: () => openNative('扫一扫', '把二维码放进框内'),
  goBindPhoneNum: bindOwnNumber,
} satisfies Methods
