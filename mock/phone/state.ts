import { accountIdOf } from '../accounts'
import type { Account } from './accounts'

/** An edition of the host app. */
export interface Edition {
  siteId: string
  /** Subdomain of the server, such as `medran`. */
  subdomain: string
  name: string
  /** Theme colour. */
  color: string
  /** Encrypted secret with which mini-apps sign requests. */
  cs: string
  serverUrl: string
  marketUrl: string
  cloudAppId: string
  cloudAppKey: string
}

// `phoneServer.ts` inserts the values of these constants.
declare const EDITIONS: Edition[]
declare const APPS: string[]
declare const START: { siteId: string; userId: string }

export const editions = EDITIONS
/** Folder names of the mini-apps. */
export const apps = APPS

const initialState = {
  siteId: START.siteId,
  /** Id of the logged-in account, or ''. */
  userId: START.userId,
  /** All accounts of the edition, as last loaded. */
  accounts: [] as Account[],
  system: 'iphone' as 'iphone' | 'ipad' | 'android',
  /**
   * The app that opens the pages. `host` is the host app. `sister` is a similar app whose methods pages can't
   * call. `weChat` and `alipay` are mini programs with methods of their own.
   */
  hostApp: 'host' as 'host' | 'sister' | 'weChat' | 'alipay',
  /**
   * Site id that pages get if the mock phone plays the app of another company that opens mini-apps. Otherwise
   * ''.
   */
  partnerSiteId: '',
  hostVersion: '5.2.0',
  /** Version of the host's video player. */
  playerVersion: 7,
  /** Whether an app store is reviewing the host app. Mini-apps hide some features then. */
  isInStoreReview: false,
  /** The theme colour that the user has chosen, or '' for the edition's colour. */
  customThemeColor: '',
  /**
   * Whether the host runs the methods that pages call, but sends no response. `true`: for all calls, until
   * this setting changes. `first`: only for the first call of each method by a page.
   */
  silent: false as boolean | 'first',
  /**
   * Where the phone is. `away` is 700 m from home. If it is `unknown`, pages get the coordinates 0, 0. If
   * the user has `denied` access, they get no response.
   */
  location: 'home' as 'home' | 'away' | 'unknown' | 'denied',
  /** Fault that the mock server simulates for all requests. */
  serverFault: '' as '' | 'late' | 'fail' | 'nonsense' | 'nulls' | 'silent' | 'lost',
  deviceId: crypto.randomUUID().replace(/-/g, ''),
  /** Data that the host app has stored for itself and for pages. */
  storage: {} as Record<string, unknown>,
}
export type State = typeof initialState

const STORAGE_KEY = 'phone'

/** The state of the mock phone, which a reload keeps. Change it with `updateState`. */
export const state: State = {
  ...initialState,
  ...JSON.parse(localStorage.getItem(STORAGE_KEY) ?? '{}'),
}

const listeners: ((changes: Partial<State>) => void)[] = []

/** Calls `listener` after each change. */
export function onStateChange(listener: (changes: Partial<State>) => void) {
  listeners.push(listener)
}

/**
 * Changes and saves the state. A change of the edition also deletes everything in `storage`, because each
 * edition is an app of its own.
 */
export function updateState(changes: Partial<State>) {
  if (changes.siteId && changes.siteId !== state.siteId) {
    localStorage.clear()
    state.storage = {}
    state.customThemeColor = ''
  }
  Object.assign(state, changes)
  localStorage.setItem(STORAGE_KEY, JSON.stringify(state))
  listeners.forEach((listener) => listener(changes))
}

/** Stores a value under a key in `state.storage`. */
export const saveItem = (key: string, value: unknown) =>
  updateState({ storage: { ...state.storage, [key]: value } })

export const getEdition = () =>
  editions.find(({ siteId }) => siteId === state.siteId) ?? editions[0]!

export const getThemeColor = () => state.customThemeColor || getEdition().color

/** Values of the URL parameter `located`. Any other value means `home`. */
const LOCATIONS: Record<string, State['location']> = {
  0: 'unknown',
  away: 'away',
  denied: 'denied',
}

/**
 * Applies the parameters in the URL of the mock phone:
 *
 * - `open`: link to open, percent-encoded
 * - `site`: edition, by site id or subdomain (`lurmos`)
 * - `user`: original name of the account that is logged in, or empty for a guest
 * - `system`: `iphone`, `ipad` or `android`
 * - `app`: `sister`, `weChat` or `alipay` instead of the host app
 * - `partner`: site id that pages get, as in the app of another company
 * - `version`: version of the host app, such as `2.0.0`
 * - `review=1`: an app store is reviewing the host app
 * - `player`: version of the host's video player. Pages start the player differently up to version 6.
 * - `located`: `0` for an unknown location, `away` for 700 m from home, `denied` for no access
 * - `silent`: `1` if the host never responds, `first` if it only responds to repeated calls
 *
 * Saves all parameters except `open`, and returns the value of `open`. Throws if there is no such edition or
 * account.
 */
export function applyUrlParameters() {
  const query = new URLSearchParams(location.search)
  const site = query.get('site')
  const silent = query.get('silent')
  const located = query.get('located')
  const edition = editions.find(({ siteId, subdomain }) => site === siteId || site === subdomain)
  if (site && !edition) throw new Error(`No edition ${site}`)
  updateState({
    ...(edition && { siteId: edition.siteId }),
    ...(query.has('user') && { userId: accountIdOf(query.get('user')!) }),
    ...(query.has('app') && { hostApp: query.get('app') as State['hostApp'] }),
    partnerSiteId: query.get('partner') ?? '',
    ...(query.has('version') && { hostVersion: query.get('version')! }),
    ...(query.has('review') && { isInStoreReview: query.get('review') === '1' }),
    ...(query.has('player') && { playerVersion: Number(query.get('player')) }),
    ...(query.has('system') && { system: query.get('system') as State['system'] }),
    ...(located && { location: LOCATIONS[located] ?? 'home' }),
    ...(silent !== null && { silent: silent === 'first' ? silent : silent === '1' }),
  })
  return query.get('open')
}
