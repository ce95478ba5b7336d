import { smsCode } from './accounts.ts'

/**
 * Shows in the page what the text message says that it has just had sent: neither the played phone nor
 * a browser gets any.
 */
export const textMessages = `<script>{
  const { open } = XMLHttpRequest.prototype
  const show = ({ target }) => {
    if (!/"status":"?200/.test(target.responseText)) return
    const message = document.createElement('div')
    message.textContent = '短信：您的验证码是 ${smsCode}'
    message.style.cssText = 'position: fixed; z-index: 99999; top: 12px; left: 12px; right: 12px; padding: 14px 16px;'
      + 'border-radius: 14px; background: #fff; color: #1f2329; font: 15px/1.5 sans-serif; pointer-events: none;'
      + 'box-shadow: 0 4px 20px rgba(0, 0, 0, 0.25)'
    document.body.append(message)
    setTimeout(() => message.remove(), 6000)
  }
  XMLHttpRequest.prototype.open = function (method, address, ...more) {
    if (/\\/sendSmsCode/.test(address)) this.addEventListener('load', show)
    return open.call(this, method, address, ...(more.length ? more : [true]))
  }
}</script>`
