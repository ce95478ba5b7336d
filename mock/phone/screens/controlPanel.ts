/*
 * Builds the side panel in which a tester changes the phone's settings and reads the log. Choosing
 * a radio button writes one field of the shared state, and the callbacks registered with
 * `onStateChange` bring buttons, labels and the review link in line with that state. The log takes
 * the opposite path: an entry passed to the `onLogChange` callback becomes a row, or replaces the
 * row it already had. All of this is built once, when the module loads.
 */
import { accounts, newcomer } from '../../accounts'
import { createElement } from '../dom'
import { createIcon } from '../icons'
import { logEntries, onLogChange, type LogEntry } from '../log'
import { hidePagesBriefly } from '../pages'
import { editions, getEdition, onStateChange, state, updateState, type State } from '../state'
import './controlPanel.css'

/**
 * The fields of the state that a radio group may change. A group for another field doesn't compile
 * until its name is added here.
 */
type Setting =
  | 'siteId'
  | 'userId'
  | 'system'
  | 'hostApp'
  | 'hostVersion'
  | 'isInStoreReview'
  | 'customThemeColor'
  | 'location'
  | 'silent'
  | 'serverFault'

/**
 * Creates radio buttons that change a setting of the phone.
 *
 * @param options values with their labels. A label that can change is a function.
 */
function createRadioGroup<Key extends Setting>(
  title: string,
  key: Key,
  options: [value: State[Key], label: string | (() => string)][],
) {
  // Each value stays in a closure instead of the input's `value` attribute, which would turn it
  // into a string. So `false`, `true` and `'first'` remain distinct for `silent`.
  const labels = options.map(([value, label]) => {
    const text = createElement('span')
    // The shared name makes the browser treat the inputs as one group, in which checking one
    // unchecks the others.
    const input = createElement('input', { type: 'radio', name: key })
    // The browser fires `change` when the user picks a button, not when a script sets `checked`,
    // so `update` can't trigger another state change.
    input.onchange = () => {
      hidePagesBriefly()
      updateState({ [key]: value })
    }
    function update() {
      input.checked = state[key] === value
      text.textContent = typeof label === 'string' ? label : label()
    }
    onStateChange(update)
    // Sets the check mark and the label for the present state, without waiting for the first
    // change.
    update()
    return createElement('label', {}, input, text)
  })
  return createElement('fieldset', {}, createElement('legend', {}, title), ...labels)
}

/** Creates a link to the server's page where content of users is approved or rejected. */
function createReviewLink() {
  const link = createElement('a', { target: '_blank' }, '审核市民写的内容')
  // The address depends on the chosen edition, so it is computed again after state changes.
  function updateUrl() {
    link.href = `${getEdition().serverUrl}/review/`
  }
  onStateChange(updateUrl)
  updateUrl()
  return createElement('p', {}, link)
}

/**
 * Account labels are functions because a username can change while the panel exists. They fall
 * back to the name from the accounts list if the state lacks the account or its username is empty.
 */
const createSettings = () =>
  createElement(
    'section',
    { className: 'settings' },
    createElement('h2', {}, '设置'),
    createReviewLink(),
    createRadioGroup('账号', 'userId', [
      ...[...accounts, newcomer].map(({ id, name }): [string, () => string] => [
        id,
        () => state.accounts.find((account) => account.id === id)?.username || name,
      ]),
      ['', '未登录'],
    ]),
    createRadioGroup(
      '客户端',
      'siteId',
      editions.map(({ siteId, name }) => [siteId, name]),
    ),
    createRadioGroup('手机', 'system', [
      ['iphone', 'iPhone'],
      ['ipad', 'iPad'],
      ['android', 'Android'],
    ]),
    createRadioGroup('应用', 'hostApp', [
      ['host', '客户端'],
      ['sister', '姊妹客户端（没有桥）'],
      ['weChat', '微信小程序的网页'],
      ['alipay', '支付宝小程序的网页'],
    ]),
    createRadioGroup('客户端版本', 'hostVersion', [
      ['5.2.0', '5.2.0'],
      ['2.0.1', '2.0.1'],
      ['2.0.0', '2.0.0'],
    ]),
    createRadioGroup('应用商店', 'isInStoreReview', [
      [false, '已上架'],
      [true, '正在审核'],
    ]),
    createRadioGroup('主题色', 'customThemeColor', [
      ['', '客户端自己的'],
      ['#E02717', '红'],
      ['#1F7A4D', '绿'],
      ['#1D5ABE', '蓝'],
    ]),
    createRadioGroup('定位', 'location', [
      ['home', '知道在哪里'],
      ['away', '离开了 700 米'],
      ['unknown', '没有位置'],
      ['denied', '不允许定位'],
    ]),
    createRadioGroup('客户端的回答', 'silent', [
      [false, '正常'],
      ['first', '第二次才答'],
      [true, '沉默'],
    ]),
    createRadioGroup('媒体中心的服务器', 'serverFault', [
      ['', '正常'],
      ['late', '很慢'],
      ['fail', '出错'],
      ['nonsense', '答非所问'],
      ['nulls', '列表有空项'],
      ['silent', '没有回答'],
      ['lost', '办了但丢了回答'],
    ]),
  )

const formatJson = (value: unknown) => JSON.stringify(value, null, 2)

/**
 * Builds a row from what the entry holds at this moment. If the entry gets its response later, it
 * needs a new row, which `createLog` puts in place of the old one.
 */
function createLogRow(entry: LogEntry) {
  const { kind, page, action, parameters, time, response, note, isError } = entry
  const hasParameters = Object.keys(parameters).length > 0
  // The summary prefers the note to the parameters and shortens the page: `news/list?id=3` becomes
  // `news`. Only an `undefined` response is left out, so `null` and `false` are shown.
  return createElement(
    'details',
    { className: isError ? 'error' : kind },
    createElement(
      'summary',
      {},
      createElement('time', {}, time),
      createElement('b', {}, kind === 'event' ? `← ${action}` : action || '无效消息'),
      createElement('span', {}, page.split(/[/#?]/)[0]!),
      createElement('code', {}, note || (hasParameters ? JSON.stringify(parameters) : '')),
    ),
    createElement('small', {}, page),
    ...(hasParameters ? [createElement('pre', {}, formatJson(parameters))] : []),
    ...(response === undefined
      ? []
      : [createElement('p', {}, '回答'), createElement('pre', {}, formatJson(response))]),
    ...(note ? [createElement('p', {}, note)] : []),
  )
}

/** Creates the list of messages between the pages and the host, newest last. */
function createLog() {
  const rows = new Map<LogEntry, HTMLElement>()
  const list = createElement('div', { className: 'log-rows' })
  const clearButton = createElement('button', {}, '清空')
  clearButton.onclick = () => {
    // The array is shared with the log module, so it is emptied in place. The map must be cleared
    // too: otherwise a later change to an old entry would replace a row that is no longer in the
    // list, and nothing would appear.
    logEntries.length = 0
    rows.clear()
    list.replaceChildren()
  }
  onLogChange((entry) => {
    // Measured before the row is added, because the row makes the list higher. With a content
    // height of 1000 and a visible height of 400, a scroll position of 600 counts as the end, but
    // 590 doesn't.
    const isScrolledToEnd = list.scrollTop + list.clientHeight > list.scrollHeight - 8
    const oldRow = rows.get(entry)
    const row = createLogRow(entry)
    rows.set(entry, row)
    if (oldRow) oldRow.replaceWith(row)
    else list.append(row)
    if (isScrolledToEnd) list.scrollTop = list.scrollHeight
  })
  return createElement(
    'section',
    { className: 'log' },
    createElement('h2', {}, '页面的请求', clearButton),
    list,
  )
}

const closeButton = createElement(
  'button',
  { className: 'bar-button', title: '关闭' },
  createIcon('close'),
)

/** Settings and log. In a wide window they are beside the phone, otherwise they open over it. */
export const controlPanel = createElement(
  'aside',
  { className: 'control-panel' },
  closeButton,
  createSettings(),
  createLog(),
)

export const isControlPanelOpen = () => controlPanel.classList.contains('open')

/** The element that had the focus before the panel opened. */
let previousFocus: Element | null = null

export function openControlPanel() {
  // Must be read before the close button takes the focus.
  previousFocus = document.activeElement
  controlPanel.classList.add('open')
  closeButton.focus()
}

export function closeControlPanel() {
  controlPanel.classList.remove('open')
  if (previousFocus instanceof HTMLElement) previousFocus.focus()
}
closeButton.onclick = closeControlPanel
