import {
  promisify,
  withHostTimeout,
  retryIfSilent,
  waitBriefly,
  type BridgeUserInfo,
  type QvBridge,
} from '../host'
import { getUserAgentValue, isInHost } from '../host/env'
import { once } from '../utils/once'
import { ClientSignCipher, type CipherSettings } from './cipher'
import { signParams, type ClientState } from './signParams'

export interface ClientOptions {
  qv: QvBridge
  clientSign: CipherSettings
  /** Whether the host shows its login page to a guest when the state is loaded. */
  goLogin?: boolean
  /**
   * Which site id is used if the user agent and the client sign contain different ones. The one in the client
   * sign may be valid only for a single module. By default `userAgent`.
   */
  siteIdSource?: 'userAgent' | 'clientSign'
  /** Where the user id comes from. By default the bridge. With `page`, the page calls `setUserId`. */
  userIdSource?: 'bridge' | 'userAgent' | 'page'
  /** Asks the host for the user again on each call of `useState`, unless `awaitUser` is `false`. */
  refreshUser?: boolean
}

/** Gets the site id, the user and the client sign from the host app, and signs requests with them. */
export class VelmorClient {
  /** Whether the site id and the client sign have loaded. The user may still be missing. */
  static initStatus = false
  static initOptions: ClientOptions
  static state: ClientState = {
    siteId: '',
    userId: '',
    statusBarHeight: 0,
    clientSign: { sign: '', subDomain: '' },
  }

  constructor() {
    throw new Error('VelmorClient 类不允许实例化')
  }

  static init(options: ClientOptions) {
    this.initOptions = options
  }

  /**
   * Loads the state. Waits at most 3 s for the user; the user id may be added later. Rejects if the host
   * doesn't answer; the next call tries again.
   */
  static async stateInit() {
    const siteLoaded = this.loadSite()
    this.userSettled ??= this.readFirstUser()
    await Promise.all([siteLoaded, this.userSettled])
  }

  /**
   * Returns the state after it has loaded. The object is updated when the user changes.
   *
   * @param options.awaitUser pass `false` if the user id isn't needed, to get the state without waiting for
   * the user
   */
  static async useState({ awaitUser = true } = {}): Promise<ClientState> {
    if (awaitUser && this.initOptions.refreshUser) void this.readUser()
    await (awaitUser ? this.stateInit() : this.loadSite())
    return this.state
  }

  /** Adds the user id, the site id, the time and the signature to the parameters of a request. */
  static async getSignRequestParams(params: object = {}) {
    await this.stateInit()
    return signParams(params, this.state)
  }

  /** Sets the user id for signed requests. Call it whenever another user logs in or the user logs out. */
  static setUserId(id = '') {
    this.state.userId = id
  }

  /**
   * Asks the host app for the logged-in user. Requests signed in the meantime wait for it, at most 3 s.
   * Returns `undefined` outside the host, or if a newer call was answered first.
   *
   * @param goLogin whether the host shows its login page to a guest
   */
  static readUser(goLogin = false): Promise<BridgeUserInfo | undefined> {
    const user = this.requestUser(goLogin)
    this.userSettled = waitBriefly(user)
    return user
  }

  static isApp(): boolean {
    return this.initOptions.qv.isApp()
  }

  /** Opens the login page of the host app. */
  static goLogin(params: object = {}) {
    this.initOptions.qv.goLogin(params)
  }

  /** Returns '' for a guest, or if the state can't be loaded. */
  static async getCurrentUserId(): Promise<string> {
    return this.useState().then(
      ({ userId }) => userId,
      () => '',
    )
  }

  static async isLoggedIn(): Promise<boolean> {
    return Boolean(await this.getCurrentUserId())
  }

  /**
   * Opens the login page for a guest in the host app. Returns whether the user is logged in. Outside the
   * host app it returns `allowNonApp`.
   */
  static async ensureAppLogin({ allowNonApp = true, loginParams = {} } = {}): Promise<boolean> {
    if (!this.isApp()) return allowNonApp
    if (await this.isLoggedIn()) return true
    this.goLogin(loginParams)
    return false
  }

  private static resolveSite: () => void
  private static siteResolved = new Promise<void>((resolve) => {
    this.resolveSite = resolve
  })

  private static attemptCount = 0

  /**
   * Loads the site id and the client sign. If the host doesn't answer in time, the promise rejects and the
   * next call tries again. A late answer to an earlier attempt also completes the current one.
   */
  private static loadSite = once(async () => {
    if (this.initStatus) return
    // If the host didn't answer an earlier attempt, it may have ignored the request for the user as well.
    // Clearing this makes `stateInit` send that request again.
    if (this.attemptCount > 0) this.userSettled = undefined
    this.attemptCount++
    await withHostTimeout(Promise.race([this.readSite(), this.siteResolved]))
  })

  private static async readSite() {
    const { qv, clientSign, siteIdSource } = this.initOptions
    if (isInHost()) {
      this.state.statusBarHeight = Number(getUserAgentValue('statusBarHeight')) || 0
      const sign = await ClientSignCipher.getClientSign(qv, clientSign)
      const ids = [getUserAgentValue('currentSiteId'), sign.siteId ?? '']
      if (siteIdSource === 'clientSign') ids.reverse()
      this.state.siteId = ids[0] || ids[1]!
      this.state.clientSign = sign
    }
    this.initStatus = true
    this.resolveSite()
  }

  /** Resolves when the host has returned the user, or after 3 s. */
  private static userSettled?: Promise<unknown>

  private static async readFirstUser() {
    const { goLogin, userIdSource = 'bridge' } = this.initOptions
    if (userIdSource === 'bridge') await waitBriefly(this.requestUser(goLogin))
    else if (userIdSource === 'userAgent' && isInHost()) this.setUserId(getUserAgentValue('userId'))
  }

  /** Called with each user that the host returns, unless a newer request was answered first. */
  static onUserRead?: (user: BridgeUserInfo) => void

  private static requestCount = 0
  private static lastAnsweredRequest = 0

  private static async requestUser(goLogin = false) {
    if (!isInHost()) return
    this.requestCount++
    const requestNumber = this.requestCount
    const { qv } = this.initOptions
    const getUserInfo = () =>
      promisify<BridgeUserInfo>((success) => qv.getUserInfo({ goLogin, success }))
    // A login may take long, so don't repeat the request if there is no answer yet.
    const user = await (goLogin ? getUserInfo() : retryIfSilent(getUserInfo))
    if (requestNumber < this.lastAnsweredRequest) return
    this.lastAnsweredRequest = requestNumber
    this.setUserId(user.info?.id)
    this.onUserRead?.(user)
    return user
  }
}
