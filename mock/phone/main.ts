import './polyfills'
import './main.css' // before the styles of the screens, which override it
import { accountIdOf } from '../accounts'
import { loadAccounts } from './accounts'
import { darken } from './darken'
import { createElement } from './dom'
import { openLink } from './links'
import { logEntries } from './log'
import { handleMessage, responseDelays, responseOverrides } from './messages'
import { postComment, publishComments } from './methods/comments'
import { addMiniProgramApi } from './miniProgramApi'
import { createNavigationKeys, goBackOnEscape } from './navigationKeys'
import { hidePagesBriefly, reloadPages, sendEvent, setUpPage, type Page } from './pages'
import { callPartnerApp, createAndroidBridge, createPartnerBridge } from './partnerApp'
import { interceptPhoneLinks } from './phoneLinks'
import { goHome, screenStack } from './screens'
import { controlPanel } from './screens/controlPanel'
import { createHomeScreen } from './screens/home'
import { openPhoneBinding } from './screens/phoneBinding'
import { createStatusBar } from './screens/statusBar'
import { KEYS_HEIGHT } from './screenSize'
import {
  applyUrlParameters,
  getEdition,
  getThemeColor,
  onStateChange,
  state,
  updateState,
  type State,
} from './state'
import { getStatusBarHeight } from './userAgent'

/** `window.phone`: controls the mock phone from its pages, e2e tests and the browser's console. */
const phone = {
  /** Connects a page to the host app. `bridge.ts` calls it before the page's own scripts run. */
  setUpPage(page: Page) {
    setUpPage(page, handleMessage)
    goBackOnEscape(page)
    interceptPhoneLinks(page)
    page.appJSBridge = createPartnerBridge(page)
    if (state.hostApp === 'weChat' || state.hostApp === 'alipay') {
      addMiniProgramApi(page, state.hostApp)
    }
    if (state.system === 'android') page.jsInterface = createAndroidBridge(page)
  },
  callPartnerApp,
  /** The method calls of all pages, oldest first. */
  get calls() {
    return logEntries.filter(({ kind }) => kind === 'call')
  },
  /** Invalid messages, and calls that failed. */
  get errors() {
    return logEntries.filter(({ isError }) => isError)
  },
  open: openLink,
  goHome,
  /** Logs in as the user whose original name is `name`, such as `林晓雨`. Without a name, logs the user out. */
  logIn(name = '') {
    hidePagesBriefly()
    updateState({ userId: accountIdOf(name) })
  },
  logOut: () => phone.logIn(),
  /** Opens the screen where the user adds a phone number to the account. */
  bindPhone: openPhoneBinding,
  /**
   * Makes the host app stop responding, see `State.silent`. After `false` it also responds to the calls that
   * it has received in the meantime.
   */
  setSilent: (silent: State['silent']) => updateState({ silent }),
  /** Replaces the response of a method. Without `response` the method works normally again. */
  overrideResponse(action: string, response?: unknown) {
    if (response === undefined) responseOverrides.delete(action)
    else responseOverrides.set(action, response)
  },
  /** Delays the responses of a method, such as `getUserInfo`. */
  delayResponse: (action: string, milliseconds: number) => responseDelays.set(action, milliseconds),
  setLocation: (location: State['location']) => updateState({ location }),
  postComment,
  publishComments,
  /** Approves the new portraits and names of all users. */
  approveProfiles: () =>
    fetch(`${getEdition().serverUrl}/native/approve`, { method: 'POST' }).then(loadAccounts),
  /** Sends an event of the host app to all pages that listen to it. */
  sendEvent: (name: string, parameters?: object) => sendEvent(name, parameters),
}
export type Phone = typeof phone

function applyState() {
  document.title = getEdition().name
  document.body.dataset.system = state.system
  document.body.style.setProperty('--theme', darken(getThemeColor()))
  document.body.style.setProperty('--status-bar', `${getStatusBarHeight()}px`)
  document.body.style.setProperty('--keys', `${KEYS_HEIGHT}px`)
}

/** Makes the mock server simulate a fault for all requests. `''` ends the simulation. */
const setServerFault = (kind: State['serverFault']) =>
  fetch(`${getEdition().serverUrl}/faults`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ list: kind ? [{ path: '', kind }] : [] }),
  })

/** Settings that pages read only while they load. A change of one of them reloads all pages. */
const SETTINGS_READ_ON_LOAD: (keyof State)[] = ['siteId', 'system', 'hostApp', 'hostVersion']

Object.assign(window, { phone })
const startLink = applyUrlParameters()
onStateChange((changes) => {
  applyState()
  if (SETTINGS_READ_ON_LOAD.some((name) => name in changes)) reloadPages()
  if ('siteId' in changes) void loadAccounts()
  if (changes.serverFault !== undefined) void setServerFault(changes.serverFault)
  if ('customThemeColor' in changes) {
    const code = changes.customThemeColor ? 'own' : 'hs'
    sendEvent('changeTheme', { code, color: getThemeColor() })
  }
})
applyState()
void loadAccounts()
addEventListener('focus', () => {
  void loadAccounts() // the user may have changed the profile in another tab
})
if (state.serverFault) void setServerFault(state.serverFault) // the server may have been restarted

screenStack.append(createHomeScreen())
const phoneScreen = createElement('div', { className: 'phone' }, screenStack, createStatusBar())
const device = createElement('div', { className: 'device' }, phoneScreen, createNavigationKeys())
document.body.append(device, controlPanel)
if (startLink) {
  // `applyUrlParameters` has saved the other parameters. Remove them from the URL, so that a reload doesn't
  // apply them again.
  history.replaceState(null, '', `/?open=${encodeURIComponent(startLink)}`)
  void openLink(startLink)
} else {
  history.replaceState(null, '', '/')
}
