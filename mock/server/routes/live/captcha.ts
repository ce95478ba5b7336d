import { idOf } from '../../data/common.ts'
import { solved } from '../../live/purses.ts'
import { Reply, type Call, type Family } from '../../server.ts'

/** How far, in hundredths of the picture's width, the piece may lie beside its gap. */
const TOLERANCE = 3

/** Where the gaps are, by the ids of the challenges that nobody has solved yet. */
const gaps = new Map<string, number>()
let given = 0

/** The page that asks names itself, as one that runs scripts does. */
const isScript = ({ headers }: Call) => headers['x-requested-with'] === 'XMLHttpRequest'

function challenge(call: Call) {
  if (!isScript(call) || call.query.type !== 'SLIDER') return { code: 400, msg: '参数错误' }
  const id = idOf(`captcha/${++given}`)
  const gap = 40 + ((given * 17) % 45)
  gaps.set(id, gap)
  return { code: 200, data: { id, gap } }
}

function check(call: Call) {
  const { id, x } = call.json
  const gap = gaps.get(String(id))
  gaps.delete(String(id))
  const isRight = isScript(call) && gap !== undefined && Math.abs(Number(x) - gap) <= TOLERANCE
  if (!isRight) return { code: 4001, msg: '验证失败，请重试' }
  const captchaSid = idOf(`solved/${id}`)
  solved.add(captchaSid)
  return { code: 200, data: { captchaSid } }
}

/**
 * The captcha service's own script. `createCaptcha` gives a captcha that draws itself into `host` once
 * it is started, asks `challenge` and `check` by itself, and tells how it went.
 */
const SCRIPT = `
window.createCaptcha = function (options) {
  var host = document.querySelector(options.host)
  var captcha = { headers: {}, start: start, reload: start, remove: remove }
  var id

  function ask(address, method, body, then) {
    var request = new XMLHttpRequest()
    request.open(method, address)
    for (var name in captcha.headers) request.setRequestHeader(name, captcha.headers[name])
    if (body) request.setRequestHeader('content-type', 'application/json')
    request.onload = function () { then(JSON.parse(request.responseText)) }
    request.onerror = function () { options.onFailed(captcha) }
    request.send(body && JSON.stringify(body))
  }

  function remove() { host.textContent = '' }

  function start() {
    ask(options.challenge, 'GET', null, function (answer) {
      if (answer.code !== 200) return options.onFailed(captcha)
      id = answer.data.id
      draw(answer.data.gap)
    })
  }

  function draw(gap) {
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
    var knob = find('knob'), piece = find('piece'), wide = find('picture').clientWidth
    find('gap').style.left = gap + '%'
    find('refresh').onclick = function () { options.onRefresh(captcha) }
    find('close').onclick = function () { options.onClose(captcha) }
    var from = null, x = 0
    var move = function (event) {
      if (from === null) return
      x = Math.max(0, Math.min(wide - 40, (event.touches ? event.touches[0] : event).clientX - from))
      knob.style.left = x + 'px'
      piece.style.left = x + 20 + 'px'
    }
    var drop = function () {
      if (from === null) return
      from = null
      ask(options.check, 'POST', { id: id, x: ((x + 20) / wide) * 100 }, function (answer) {
        if (answer.code === 200) options.onPassed(answer, captcha)
        else options.onFailed(captcha)
      })
    }
    var take = function (event) { from = (event.touches ? event.touches[0] : event).clientX }
    var isTouch = 'ontouchstart' in window
    knob.addEventListener(isTouch ? 'touchstart' : 'mousedown', take)
    document.addEventListener(isTouch ? 'touchmove' : 'mousemove', move)
    document.addEventListener(isTouch ? 'touchend' : 'mouseup', drop)
  }
  return captcha
}`

/** The slider that tells people from programs, before a red packet opens. */
export default {
  'GET */captcha/gen': challenge,
  'POST */captcha/check': check,
  'GET */h5/tac/captcha.js': () => new Reply(SCRIPT, 'text/javascript'),
} satisfies Family
