import { waitBriefly } from 'kit/host'
import { toPlainText } from 'kit/html/markup'
import { addVisitCount } from '#api/room'
import { qv } from '#host'
import { getFileData } from '#http'
import type { LiveConfig, LiveDetail } from '#records'

/** The type of a live whose page lies somewhere else. */
export const ELSEWHERE = 3

/** Gives the phone's window the frame that pages of the web have. */
function frameWindow() {
  qv.hideNativeNavigation({ isShow: true })
  qv.execCustomMethod('preferredStatusBarStyle', { statusBarStyle: 1 })
  qv.execCustomMethod('showShareButton', { isShow: true })
  qv.execCustomMethod('setWebViewBackgroundColor', { backgroundColor: '#ffffff' })
}

/** Goes to the live's own page in place of the room. Never settles: this page is over. */
export async function leaveFor({ id, linkUrl, staticData, ...live }: LiveDetail) {
  const title = toPlainText(live.title)
  document.title = title
  frameWindow()
  let config: LiveConfig | undefined
  const askConfig = getFileData<LiveConfig>(staticData.LIVE_CONFIG)
  await waitBriefly(
    Promise.all([
      askConfig.then((known) => {
        config = known
      }),
      addVisitCount(id),
    ]),
  )

  const { shareDescription = '', shareImg = '' } = config ?? {}
  const card = { title, desc: shareDescription, link: linkUrl!, imgUrl: shareImg }
  qv.updateAppMessageShareData(card)
  location.replace(linkUrl!)
  return new Promise<never>(() => {})
}
