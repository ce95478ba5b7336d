import { smsCode } from './accounts.ts'

/**
 * Script tag that shows the SMS code at the top of a page as soon as the page has requested one. The mocks
 * send no real messages.
 */
export const smsPopupScript = `<script>{
  const { open } = XMLHttpRequest.prototype
  const showCode = ({ target: request }) => {
    if (!/"status":"?200/.test(request.responseText)) return
    const popup = document.createElement('div')
    popup.textContent = '短信：您的验证码是 ${smsCode}'
    popup.style.cssText = 'position: fixed; z-index: 99999; top: 12px; left: 12px; right: 12px; padding: 14px 16px;'
      + 'border-radius: 14px; background: #fff; color: #1f2329; font: 15px/1.5 sans-serif; pointer-events: none;'
      + 'box-shadow: 0 4px 20px rgba(0, 0, 0, 0.25)'
    document.body.append(popup)
    setTimeout(() => popup.remove(), 6000)
  }
  XMLHttpRequest.prototype.open = function (method, url, ...options) {
    if (/\\/sendSmsCode/.test(url)) this.addEventListener('load', showCode)
    return open.call(this, method, url, ...(options.length ? options : [true]))
  }
}</script>`
