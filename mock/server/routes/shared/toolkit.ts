import { Reply, type Family } from '../../server.ts'

/** A neighbour's script, of which only this much is played: a button that invites to the host app. */
const TOOLKIT = `
window.qvMediaToolkit = {
  init({ siteInfo }) { this.site = siteInfo || {} },
  createGuideBar() {
    const bar = document.createElement('a')
    bar.className = 'qv-guide-bar'
    bar.href = this.site.domain || '/'
    bar.textContent = '打开' + (this.site.name || '客户端')
    bar.style.cssText = 'position: fixed; z-index: 1; right: 12px; bottom: 96px; padding: 8px 16px;'
      + 'border-radius: 20px; background: rgba(31, 35, 41, 0.8); color: #fff; font-size: 13px'
    // Popups lie within their page, below whatever stands beside it: while one is open the button goes.
    const style = document.createElement('style')
    style.textContent = '.van-overflow-hidden .qv-guide-bar { display: none }'
    document.body.append(style, bar)
  },
  wx: { async config() {}, setShareInfo(info) { this.shared = info } },
}`

export default {
  'GET media/js/velmor-sdk/velmor-media-toolkit.js': () => new Reply(TOOLKIT, 'text/javascript'),
} satisfies Family
