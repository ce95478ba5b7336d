/** Invisible: WeChat lets people through where they tap it. */
const areaOf = (height: number) => `<div style="height: ${height}px; opacity: 0">打开APP</div>`

interface LaunchOptions {
  /** Of what it covers, in pixels. */
  height?: number
  /** Nothing opens before a tap. Otherwise it is tried once by itself. */
  waits?: boolean
}

/**
 * WeChat's own way into an app: an element that opens it.
 *
 * @param failed runs when WeChat finds no such app on the phone
 */
export function createLaunchTag(
  appId: string,
  link: string,
  failed: () => void,
  { height = 20, waits = false }: LaunchOptions = {},
) {
  const tag = document.createElement('wx-open-launch-app')
  tag.className = 'launch-btn'
  tag.setAttribute('appid', appId)
  tag.setAttribute('extinfo', link)
  const area = document.createElement('template')
  area.setAttribute('type', 'text/wxtag-template')
  area.innerHTML = areaOf(height)
  tag.append(area)

  const hear = (event: Event) => {
    const { errMsg } = Object((event as CustomEvent).detail)
    if (errMsg === 'launch:fail') failed()
  }
  const ready = import('#weChat').then(({ weChatReady }) => weChatReady())
  ready.then(
    () => {
      tag.addEventListener('WeixinOpenTagsError', hear)
      tag.addEventListener('error', hear)
      if (!waits) tag.click()
    },
    () => {}, // there is still the button
  )
  return tag
}
