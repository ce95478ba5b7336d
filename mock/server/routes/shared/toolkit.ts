import { RawResponse, type Routes } from '../../server.ts'

/**
 * A simple version of the script that adds the button “open the app” to web pages. Here, the button opens the
 * edition's website instead of the app.
 */
const SCRIPT = `
window.qvMediaToolkit = {
  init({ siteInfo }) { this.site = siteInfo || {} },
  createGuideBar() {
    const button = document.createElement('a')
    button.className = 'qv-guide-bar'
    button.href = this.site.domain || '/'
    button.textContent = '打开' + (this.site.name || '客户端')
    button.style.cssText = 'position: fixed; z-index: 1; right: 12px; bottom: 96px; padding: 8px 16px;'
      + 'border-radius: 20px; background: rgba(31, 35, 41, 0.8); color: #fff; font-size: 13px'
    // Hide the button while a popup is open, because the button would cover the popup.
    const style = document.createElement('style')
    style.textContent = '.van-overflow-hidden .qv-guide-bar { display: none }'
    document.body.append(style, button)
  },
  wx: { async config() {}, setShareInfo(info) { this.shared = info } },
}`

export default {
  'GET media/js/velmor-sdk/velmor-media-toolkit.js': () =>
    new RawResponse(SCRIPT, 'text/javascript'),
} satisfies Routes
