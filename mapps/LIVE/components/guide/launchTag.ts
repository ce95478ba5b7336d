import { weChatReady } from '#weChat'

/** Invisible: WeChat lets people through where they tap it. */
const AREA = '<div style="height: 20px; opacity: 0">打开APP</div>'

/**
 * WeChat's own way into an app: an element that opens it. It is tried once by itself.
 *
 * @param failed runs when WeChat finds no such app on the phone
 */
export function createLaunchTag(appId: string, link: string, failed: () => void) {
  const tag = document.createElement('wx-open-launch-app')
  tag.className = 'launch-btn'
  tag.setAttribute('appid', appId)
  tag.setAttribute('extinfo', link)
  const area = document.createElement('template')
  area.setAttribute('type', 'text/wxtag-template')
  area.innerHTML = AREA
  tag.append(area)

  const hear = (event: Event) => {
    const { errMsg } = Object((event as CustomEvent).detail)
    if (errMsg === 'launch:fail') failed()
  }
  weChatReady().then(
    () => {
      tag.addEventListener('WeixinOpenTagsError', hear)
      tag.addEventListener('error', hear)
      tag.click()
    },
    () => {}, // there is still the button
  )
  return tag
}
