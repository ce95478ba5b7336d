import { idOf } from '../accounts'
import type { Account } from './accounts'

/** What the host app knows of an edition, as the server hands it over. */
export interface Edition {
  siteId: string
  /** The edition's name at the media centre, such as `medran`. */
  host: string
  name: string
  color: string
  /** The client sign, enciphered. */
  cs: string
  subDomain: string
  marketHost: string
  cloudAppId: string
  cloudAppKey: string
}

// The server writes these into the script.
declare const EDITIONS: Edition[]
declare const APPS: string[]
declare const START: { site: string; user: string }
export const editions = EDITIONS
/** The mini-apps that exist, by the name of their folder. */
export const apps = APPS

/** What people chose, and what the pages asked the phone to keep. */
const start = {
  site: START.site,
  /** Id of the account that is logged in, or nothing. */
  user: START.user,
  /** The members of the media centre, as it last told. */
  accounts: [] as Account[],
  system: 'iphone' as 'iphone' | 'ipad' | 'android',
  /**
   * A sister of the host app shows web pages, too, but has no bridge for them; nor has the web view of
   * a mini program, which lends them its own pages.
   */
  app: 'host' as 'host' | 'sister' | 'weChat' | 'alipay',
  /** The site by which an app of another maker names itself, or nothing. */
  partner: '',
  /** Version of the host app, and of its own player. */
  version: '5.2.0',
  player: 7,
  /** Whether an app store is looking at the host app, which then hides some things. */
  isReviewed: false,
  /** The colour that the reader chose, or nothing for that of the edition. */
  theme: '',
  /** The host app does what it is asked, but answers nothing; or nothing that a page asks first. */
  silent: false as boolean | 'first',
  /**
   * Whether the phone knows where it is: at home, or too far away to sign in there. Where people deny it
   * that, pages get no answer.
   */
  isLocated: true as boolean | 'away' | 'denied',
  /** How the media centre's servers misbehave. */
  trouble: '' as '' | 'late' | 'fail' | 'nonsense' | 'nulls' | 'silent' | 'lost',
  device: crypto.randomUUID().replace(/-/g, ''),
  kept: {} as Record<string, unknown>,
}
export type State = typeof start

const PLACE = 'phone'
export const state: State = { ...start, ...JSON.parse(localStorage.getItem(PLACE) ?? '{}') }

const listeners: ((part: Partial<State>) => void)[] = []
export function onChange(run: (part: Partial<State>) => void) {
  listeners.push(run)
}

/** Chooses anew; a reload of the phone keeps it. */
export function change(part: Partial<State>) {
  if (part.site && part.site !== state.site) {
    // Another edition is another app: it knows nothing of what pages kept in this one.
    localStorage.clear()
    state.kept = {}
    state.theme = ''
  }
  Object.assign(state, part)
  localStorage.setItem(PLACE, JSON.stringify(state))
  listeners.forEach((run) => run(part))
}

/** Keeps something for the pages, under a name. */
export const keep = (name: string, value: unknown) =>
  change({ kept: { ...state.kept, [name]: value } })

export const edition = () => editions.find(({ siteId }) => siteId === state.site) ?? editions[0]!

export const themeColor = () => state.theme || edition().color

const PLACES: Record<string, State['isLocated']> = { 0: false, away: 'away', denied: 'denied' }

/**
 * The phone's own address may say how it is and what it shows:
 *
 * - `open`: a module link, an inner module or a web address, percent-encoded
 * - `site`: an edition, by site id or by its name at the media centre (`lurmos`)
 * - `user`: the first name of the account that is logged in; empty for nobody
 * - `system`: `iphone`, `ipad` or `android`
 * - `app=sister`: a sister of the host app, without a bridge
 * - `app=weChat`, `app=alipay`: the web view of a mini program
 * - `partner`: the phone is the app of another maker, which names itself by this site id
 * - `version=2.0.0`: an older host app
 * - `review=1`: an app store is looking at the host app
 * - `player=6`: an older host app, whose own player pages reach in another way
 * - `located=0`: the phone doesn't know where it is; `located=away`: it is some 700 m from home;
 *   `located=denied`: pages that ask for it get no answer
 * - `silent=1`: the host app answers nothing
 * - `silent=first`: it answers a page only what that asks for the second time
 *
 * All but `open` are remembered, as if chosen in the settings.
 */
export function readAddress() {
  const query = new URLSearchParams(location.search)
  const site = query.get('site')
  const silent = query.get('silent')
  const located = query.get('located')
  const chosen = editions.find((one) => site === one.siteId || site === one.host)
  if (site && !chosen) throw new Error(`No edition ${site}`)
  change({
    ...(chosen && { site: chosen.siteId }),
    ...(query.has('user') && { user: idOf(query.get('user')!) }),
    ...(query.has('app') && { app: query.get('app') as State['app'] }),
    partner: query.get('partner') ?? '',
    ...(query.has('version') && { version: query.get('version')! }),
    ...(query.has('review') && { isReviewed: query.get('review') === '1' }),
    ...(query.has('player') && { player: Number(query.get('player')) }),
    ...(query.has('system') && { system: query.get('system') as State['system'] }),
    ...(located && { isLocated: PLACES[located] ?? true }),
    ...(silent !== null && { silent: silent === 'first' ? silent : silent === '1' }),
  })
  return query.get('open')
}
