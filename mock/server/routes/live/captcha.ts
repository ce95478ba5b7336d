import { hashId } from '../../data/common.ts'
import { solvedCaptchas } from '../../live/redPackets.ts'
import { RawResponse, type MockRequest, type Routes } from '../../server.ts'

/** Allowed distance between the puzzle piece and its gap, in percent of the image's width. */
const TOLERANCE = 3

/** Positions of the gaps in percent, by the id of the unsolved captcha. */
const gaps = new Map<string, number>()
let captchaCount = 0

/** The captcha service only accepts requests with this header. */
const isXhr = ({ headers }: MockRequest) => headers['x-requested-with'] === 'XMLHttpRequest'

function createCaptcha(request: MockRequest) {
  if (!isXhr(request) || request.query.type !== 'SLIDER') return { code: 400, msg: '参数错误' }
  const id = hashId(`captcha/${++captchaCount}`)
  const gap = 40 + ((captchaCount * 17) % 45)
  gaps.set(id, gap)
  return { code: 200, data: { id, gap } }
}

/** Checks the position `x` of the puzzle piece. Each captcha allows only one attempt. */
function checkCaptcha(request: MockRequest) {
  const { id, x } = request.json
  const gap = gaps.get(String(id))
  gaps.delete(String(id))
  const isSolved = isXhr(request) && gap !== undefined && Math.abs(Number(x) - gap) <= TOLERANCE
  if (!isSolved) return { code: 4001, msg: '验证失败，请重试' }
  const captchaSid = hashId(`solved/${id}`)
  solvedCaptchas.add(captchaSid)
  return { code: 200, data: { captchaSid } }
}

/**
 * Script of the captcha service. `createCaptcha(options)` returns a captcha. Its `start` method loads a
 * puzzle from `options.challenge` and renders it into the element `options.host`. After the user has
 * moved the piece, the solution is sent to `options.check`, and `onPassed` or `onFailed` is called.
 */
const SCRIPT = `
window.createCaptcha = function (options) {
  var host = document.querySelector(options.host)
  var captcha = { headers: {}, start: start, reload: start, remove: remove }
  var id

  function send(url, method, body, onResponse) {
    var request = new XMLHttpRequest()
    request.open(method, url)
    for (var name in captcha.headers) request.setRequestHeader(name, captcha.headers[name])
    if (body) request.setRequestHeader('content-type', 'application/json')
    request.onload = function () { onResponse(JSON.parse(request.responseText)) }
    request.onerror = function () { options.onFailed(captcha) }
    request.send(body && JSON.stringify(body))
  }

  function remove() { host.textContent = '' }

  function start() {
    send(options.challenge, 'GET', null, function (response) {
      if (response.code !== 200) return options.onFailed(captcha)
      id = response.data.id
      render(response.data.gap)
    })
  }

  function render(gap) {
    host.innerHTML = '<div class="captcha"><p>拖动滑块，补全图片</p><div class="captcha-picture">' +
      '<i class="captcha-gap"></i><i class="captcha-piece"></i></div>' +
      '<div class="captcha-track"><b class="captcha-knob">→</b></div>' +
      '<button class="captcha-refresh">换一张</button><button class="captcha-close">关闭</button></div>' +
      '<style>.captcha{width:300px;padding:12px;border-radius:8px;background:#fff;color:#1f2329;' +
      'font:14px/1.5 sans-serif;touch-action:none;user-select:none}.captcha p{margin:0 0 8px}' +
      '.captcha-picture{position:relative;height:120px;border-radius:4px;' +
      'background:linear-gradient(#7fb2d9,#cfe3c4 60%,#7fa36b)}' +
      '.captcha-gap,.captcha-piece{position:absolute;top:40px;width:40px;height:40px;margin-left:-20px;' +
      'border-radius:6px;background:rgba(0,0,0,.45)}.captcha-piece{left:20px;background:#f0b429}' +
      '.captcha-track{position:relative;height:40px;margin:12px 0;border-radius:20px;' +
      'background:rgba(34,152,255,.2);border:1px solid #2298ff}' +
      '.captcha-knob{position:absolute;left:0;top:0;width:40px;height:40px;border-radius:20px;' +
      'background:#2298ff;color:#fff;text-align:center;line-height:40px}' +
      '.captcha button{min-height:32px;border:0;background:none;color:#2298ff;font:inherit}</style>'
    var find = function (name) { return host.querySelector('.captcha-' + name) }
    var knob = find('knob'), piece = find('piece'), width = find('picture').clientWidth
    find('gap').style.left = gap + '%'
    find('refresh').onclick = function () { options.onRefresh(captcha) }
    find('close').onclick = function () { options.onClose(captcha) }
    var startX = null, x = 0
    var clientXOf = function (event) { return (event.touches ? event.touches[0] : event).clientX }
    var startDrag = function (event) { startX = clientXOf(event) }
    var drag = function (event) {
      if (startX === null) return
      x = Math.max(0, Math.min(width - 40, clientXOf(event) - startX))
      knob.style.left = x + 'px'
      piece.style.left = x + 20 + 'px'
    }
    var endDrag = function () {
      if (startX === null) return
      startX = null
      send(options.check, 'POST', { id: id, x: ((x + 20) / width) * 100 }, function (response) {
        if (response.code === 200) options.onPassed(response, captcha)
        else options.onFailed(captcha)
      })
    }
    var isTouch = 'ontouchstart' in window
    knob.addEventListener(isTouch ? 'touchstart' : 'mousedown', startDrag)
    document.addEventListener(isTouch ? 'touchmove' : 'mousemove', drag)
    document.addEventListener(isTouch ? 'touchend' : 'mouseup', endDrag)
  }
  return captcha
}`

/** Slider captcha that may be required to open a red packet. */
export default {
  'GET */captcha/gen': createCaptcha,
  'POST */captcha/check': checkCaptcha,
  'GET */h5/tac/captcha.js': () => new RawResponse(SCRIPT, 'text/javascript'),
} satisfies Routes
