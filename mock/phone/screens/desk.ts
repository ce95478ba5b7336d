/*
 * Builds a panel of settings and a journal of what pages asked for. A chosen radio button changes
 * one field of the shared state, and the `draw` callbacks registered with `onChange` make the
 * controls show that state. Log entries arrive through `onLog` and are drawn as rows, one for each
 * entry object. Opening and closing only toggle a class and move the focus, so the rows and
 * settings persist while the panel is closed.
 */
import { accounts, newcomer } from '../../accounts'
import { make } from '../dom'
import { icon } from '../icons'
import { entries, onLog, type Entry } from '../log'
import { lookAway } from '../pages'
import { change, edition, editions, onChange, state, type State } from '../state'
import './desk.css'

/**
 * The state fields offered as radio buttons. Judging by its labels, `isReviewed` is true while the
 * store's review is still going on, not once it is done.
 */
type Choice =
  | 'site'
  | 'user'
  | 'system'
  | 'app'
  | 'version'
  | 'isReviewed'
  | 'theme'
  | 'isLocated'
  | 'silent'
  | 'trouble'

/** One of several values, chosen at once. What it is called may change. */
function choice<Key extends Choice>(
  title: string,
  key: Key,
  values: [State[Key], string | (() => string)][],
) {
  // `Key` ties the values to the type of the chosen field, so a value that the field can't hold is
  // a compile error.
  const options = values.map(([value, text]) => {
    const name = make('span')
    const input = make('input', { type: 'radio', name: key })
    // Only a choice by the user fires this event. Setting `checked` in `draw` doesn't, so the two
    // can't call each other in a loop.
    input.onchange = () => {
      lookAway()
      change({ [key]: value })
    }
    function draw() {
      // The comparison must be strict, since some fields mix booleans and strings. If `isLocated`
      // is `'away'`, only that button is checked, although the value is truthy like `true`.
      input.checked = state[key] === value
      name.textContent = typeof text === 'string' ? text : text()
    }
    onChange(draw)
    draw()
    return make('label', {}, input, name)
  })
  return make('fieldset', {}, make('legend', {}, title), ...options)
}

/** Where what people write in the apps is reviewed. */
function review() {
  const link = make('a', { target: '_blank' }, '审核市民写的内容')
  // Runs again after state changes, because another edition can have another server address.
  function draw() {
    link.href = `${edition().subDomain}/review/`
  }
  onChange(draw)
  draw()
  return make('p', {}, link)
}

/**
 * The empty string is a value of its own here: no user for `user`, the app's own colour for
 * `theme`, and normal operation for `trouble`.
 */
const settings = () =>
  make(
    'section',
    { className: 'settings' },
    make('h2', {}, '设置'),
    review(),
    choice('账号', 'user', [
      ...[...accounts, newcomer].map(({ id, name }): [string, () => string] => [
        id,
        () => state.accounts.find((one) => one.id === id)?.username || name,
      ]),
      ['', '未登录'],
    ]),
    choice(
      '客户端',
      'site',
      editions.map(({ siteId, name }) => [siteId, name]),
    ),
    choice('手机', 'system', [
      ['iphone', 'iPhone'],
      ['ipad', 'iPad'],
      ['android', 'Android'],
    ]),
    choice('应用', 'app', [
      ['host', '客户端'],
      ['sister', '姊妹客户端（没有桥）'],
      ['weChat', '微信小程序的网页'],
      ['alipay', '支付宝小程序的网页'],
    ]),
    choice('客户端版本', 'version', [
      ['5.2.0', '5.2.0'],
      ['2.0.1', '2.0.1'],
      ['2.0.0', '2.0.0'],
    ]),
    choice('应用商店', 'isReviewed', [
      [false, '已上架'],
      [true, '正在审核'],
    ]),
    choice('主题色', 'theme', [
      ['', '客户端自己的'],
      ['#E02717', '红'],
      ['#1F7A4D', '绿'],
      ['#1D5ABE', '蓝'],
    ]),
    choice('定位', 'isLocated', [
      [true, '知道在哪里'],
      ['away', '离开了 700 米'],
      [false, '没有位置'],
      ['denied', '不允许定位'],
    ]),
    choice('客户端的回答', 'silent', [
      [false, '正常'],
      ['first', '第二次才答'],
      [true, '沉默'],
    ]),
    choice('媒体中心的服务器', 'trouble', [
      ['', '正常'],
      ['late', '很慢'],
      ['fail', '出错'],
      ['nonsense', '答非所问'],
      ['nulls', '列表有空项'],
      ['silent', '没有回答'],
      ['lost', '办了但丢了回答'],
    ]),
  )

const json = (value: unknown) => JSON.stringify(value, null, 2)

function row(entry: Entry) {
  // Within this function, `window` is the entry's text that names the page, and hides the
  // browser's global object.
  const { kind, window, action, parameters, time, answer, remark, isFault } = entry
  // Empty if there are no parameters, so that it serves both as the summary's text and as the
  // condition for the block below.
  const given = Object.keys(parameters).length ? JSON.stringify(parameters) : ''
  return make(
    'details',
    { className: isFault ? 'fault' : kind },
    make(
      'summary',
      {},
      make('time', {}, time),
      make('b', {}, kind === 'event' ? `← ${action}` : action || '无效消息'),
      make('span', {}, window.split(/[/#?]/)[0]!),
      make('code', {}, remark || given),
    ),
    make('small', {}, window),
    ...(given ? [make('pre', {}, json(parameters))] : []),
    ...(answer === undefined ? [] : [make('p', {}, '回答'), make('pre', {}, json(answer))]),
    ...(remark ? [make('p', {}, remark)] : []),
  )
}

/** What the pages asked for, newest last. */
function journal() {
  // The keys are the entry objects themselves. An entry reported again finds its row only if it is
  // the same object; a copy would get a second row.
  const rows = new Map<Entry, HTMLElement>()
  const list = make('div', { className: 'rows' })
  const clear = make('button', {}, '清空')
  clear.onclick = () => {
    // Setting the length empties the array for the log module too, and an imported name couldn't
    // be assigned a new array. Without clearing the map as well, an old entry that changes later
    // would update a detached row.
    entries.length = 0
    rows.clear()
    list.replaceChildren()
  }
  onLog((entry) => {
    // Must come before the row is added, which would increase `scrollHeight`. The 8 pixels of
    // tolerance let a position just short of the end count as the end.
    const isAtEnd = list.scrollTop + list.clientHeight > list.scrollHeight - 8
    const before = rows.get(entry)
    const now = row(entry)
    rows.set(entry, now)
    if (before) before.replaceWith(now)
    else list.append(now)
    // Follows new rows only if the reader was at the end, so that someone reading older rows isn't
    // moved away from them.
    if (isAtEnd) list.scrollTop = list.scrollHeight
  })
  return make('section', { className: 'journal' }, make('h2', {}, '页面的请求', clear), list)
}

const leave = make('button', { className: 'bar-button', title: '关闭' }, icon('close'))

/** Settings and log: beside the phone, or over it where the window is narrow. */
export const desk = make('aside', { className: 'desk' }, leave, settings(), journal())

export const isDeskOpen = () => desk.classList.contains('open')

let opener: Element | null = null

export function openDesk() {
  // Remembers the focused element before `leave` takes the focus, so that `closeDesk` can give it
  // back.
  opener = document.activeElement
  desk.classList.add('open')
  leave.focus()
}

export function closeDesk() {
  desk.classList.remove('open')
  // The check covers `null`, the value before the first opening, and elements that aren't HTML,
  // such as SVG.
  if (opener instanceof HTMLElement) opener.focus()
}
leave.onclick = closeDesk
