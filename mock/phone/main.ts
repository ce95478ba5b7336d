import './missing'
import './main.css' // first: the screens' styles build on it
import { idOf } from '../accounts'
import { readAccounts } from './accounts'
import { openAddress } from './addresses'
import { statusBarHeight } from './agent'
import { hear, spoiled } from './calls'
import { make } from './dom'
import { hearEscape, keys } from './keys'
import { entries } from './log'
import { postComment, publishComments } from './methods/comments'
import { lendProgram } from './miniProgram'
import { callNumbers } from './numbers'
import { enter, lookAway, raise, reloadPages, type Page } from './pages'
import { androidBridge, partner, partnerBridge } from './partner'
import { KEYS } from './screen'
import { goHome, stack } from './screens'
import { desk } from './screens/desk'
import { home } from './screens/home'
import { bindOwnNumber } from './screens/ownNumber'
import { statusBar } from './screens/status'
import { change, edition, onChange, readAddress, state, themeColor, type State } from './state'

/** What pages, journeys and the browser's console reach of the phone. */
const phone = {
  /** Makes a page one of the host app's; the page calls it before its own scripts run. */
  enter(page: Page) {
    enter(page, hear)
    hearEscape(page)
    callNumbers(page)
    page.appJSBridge = partnerBridge(page)
    if (state.app === 'weChat' || state.app === 'alipay') lendProgram(page, state.app)
    if (state.system === 'android') page.jsInterface = androidBridge(page)
  },
  /** Asks what a page asks that runs in the app of another maker. */
  partner,
  /** What the pages asked for, oldest first. */
  get calls() {
    return entries.filter(({ kind }) => kind === 'call')
  },
  /** What stands in the log as a fault. */
  get faults() {
    return entries.filter(({ isFault }) => isFault)
  },
  /** Opens a module link, an inner module or a web address in a new window. */
  open: openAddress,
  goHome,
  /**
   * Logs somebody in, or in place of who was; nobody is logged in without a name. It is the name with
   * which the account began, whatever its owner has made of it.
   */
  logIn(name = '') {
    lookAway()
    change({ user: idOf(name) })
  },
  logOut: () => phone.logIn(),
  /** Opens the screen in which whoever is logged in binds their number. */
  bindPhone: bindOwnNumber,
  /**
   * Silences the host app with `true`; `false` lets it answer again, also what was asked meanwhile.
   * With `'first'` each page gets an answer only to what it asks for the second time. The address
   * says the same from the start: `silent=1`, `silent=first`.
   */
  silence: (silent: State['silent']) => change({ silent }),
  /** Has the host app answer a question with this, whatever it knows; without an answer as it should. */
  spoil(action: string, answer?: unknown) {
    if (answer === undefined) spoiled.delete(action)
    else spoiled.set(action, answer)
  },
  /**
   * Loses the phone's position with `false`, as `located=0` in the address: it is 0/0 then. With
   * `'away'` the phone is some 700 m from home, with `true` there again. With `'denied'` pages that ask
   * get no answer.
   */
  locate: (isLocated: State['isLocated']) => change({ isLocated }),
  /** The reader comments on a content in the host app's own page, or replies there to a comment. */
  comment: postComment,
  publishComments,
  /** The editors let new portraits and names pass. */
  approveProfiles: () =>
    fetch(`${edition().subDomain}/native/approve`, { method: 'POST' }).then(readAccounts),
  /** Raises an event of the host app in every page that listens. */
  raise: (event: string, parameters?: object) => raise(event, parameters),
}
export type Phone = typeof phone

function draw() {
  document.title = edition().name
  document.body.dataset.system = state.system
  document.body.style.setProperty('--theme', themeColor())
  document.body.style.setProperty('--status-bar', `${statusBarHeight()}px`)
  document.body.style.setProperty('--keys', `${KEYS}px`)
}

/** The media centre's servers, told by the phone how to misbehave. */
const misbehave = (kind: State['trouble']) =>
  fetch(`${edition().subDomain}/trouble`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ list: kind ? [{ path: '', kind }] : [] }),
  })

Object.assign(window, { phone })
const opened = readAddress()
onChange((part) => {
  draw()
  // What the pages were told at their start is old.
  if (['site', 'system', 'app', 'version'].some((name) => name in part)) reloadPages()
  if ('site' in part) void readAccounts()
  if (part.trouble !== undefined) void misbehave(part.trouble)
  if ('theme' in part)
    raise('changeTheme', { code: part.theme ? 'own' : 'hs', color: themeColor() })
})
draw()
void readAccounts()
addEventListener('focus', () => {
  readAccounts()
}) // somebody may have been busy in another tab
if (state.trouble) void misbehave(state.trouble) // the servers may have started anew

stack.append(home())
const phoneScreen = make('div', { className: 'phone' }, stack, statusBar())
document.body.append(make('div', { className: 'device' }, phoneScreen, keys()), desk)
if (opened) {
  history.replaceState(null, '', `/?open=${encodeURIComponent(opened)}`) // the rest is remembered
  void openAddress(opened)
} else history.replaceState(null, '', '/')
