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
  /** Lets the host show its login when the state is first filled. */
  goLogin?: boolean
  /** Whose word on the site's id counts: the sign's may belong to a module alone. */
  siteFrom?: 'userAgent' | 'clientSign'
  /** Where the user's id comes from: the bridge unless told otherwise. The page tells by `setUserId`. */
  userFrom?: 'bridge' | 'userAgent' | 'page'
  /** Asks for the user again whenever the state is used. */
  rereadUser?: boolean
}

/** What the page knows through the host, and the signing of requests with it. */
export class VelmorClient {
  /** Whether the site is known. */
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
   * Settles when the site is known and the host has had its time to name the user, who may follow
   * later. Rejects when the host keeps silent; the next call asks it anew.
   */
  static async stateInit() {
    const site = this.loadSite()
    this.userTime ??= this.readFirstUser()
    await Promise.all([site, this.userTime])
  }

  /** The state as it is once `stateInit` has settled, or without `awaitUser` once the site is known. */
  static async useState({ awaitUser = true } = {}): Promise<ClientState> {
    if (awaitUser && this.initOptions.rereadUser) void this.readUser()
    await (awaitUser ? this.stateInit() : this.loadSite())
    return this.state
  }

  static async getSignRequestParams(params: object = {}) {
    await this.stateInit()
    return signParams(params, this.state)
  }

  /** To be told wherever the page learns who is logged in: signed requests carry this id. */
  static setUserId(id = '') {
    this.state.userId = id
  }

  /**
   * Asks the host who is logged in; what is signed meanwhile waits for it. Gives nothing when a later
   * question was answered first: this answer may name who was logged in before.
   */
  static readUser(goLogin = false): Promise<BridgeUserInfo | undefined> {
    const user = this.askUser(goLogin)
    this.userTime = waitBriefly(user)
    return user
  }

  static isApp(): boolean {
    return this.initOptions.qv.isApp()
  }

  /** Has the host show its login. */
  static goLogin(params: object = {}) {
    this.initOptions.qv.goLogin(params)
  }

  static async getCurrentUserId(): Promise<string> {
    return this.useState().then(
      ({ userId }) => userId,
      () => '',
    )
  }

  static async isLoggedIn(): Promise<boolean> {
    return Boolean(await this.getCurrentUserId())
  }

  /** Whether a person may go on; in the app, one who is not logged in is sent to the login. */
  static async ensureAppLogin({ allowNonApp = true, loginParams = {} } = {}): Promise<boolean> {
    if (!this.isApp()) return allowNonApp
    if (await this.isLoggedIn()) return true
    this.goLogin(loginParams)
    return false
  }

  private static tellSite: () => void
  private static siteTold = new Promise<void>((told) => {
    this.tellSite = told
  })

  private static tries = 0

  /** After a silence the next caller asks anew, and whichever question is answered first counts. */
  private static loadSite = once(async () => {
    if (this.initStatus) return
    if (this.tries++) this.userTime = undefined // a host that knew no site may have known no user
    await withHostTimeout(Promise.race([this.readSite(), this.siteTold]))
  })

  private static async readSite() {
    const { qv, clientSign, siteFrom } = this.initOptions
    if (isInHost()) {
      this.state.statusBarHeight = Number(getUserAgentValue('statusBarHeight')) || 0
      const sign = await ClientSignCipher.getClientSign(qv, clientSign)
      const ids = [getUserAgentValue('currentSiteId'), sign.siteId ?? '']
      if (siteFrom === 'clientSign') ids.reverse()
      this.state.siteId = ids[0] || ids[1]!
      this.state.clientSign = sign
    }
    this.initStatus = true
    this.tellSite()
  }

  /** Over when the host has named the user, or has had three seconds to. */
  private static userTime?: Promise<unknown>

  private static async readFirstUser() {
    const { goLogin, userFrom = 'bridge' } = this.initOptions
    if (userFrom === 'bridge') await waitBriefly(this.askUser(goLogin))
    else if (userFrom === 'userAgent' && isInHost()) this.setUserId(getUserAgentValue('userId'))
  }

  /** Hears whom the host names, whatever it was asked for. */
  static onNamed?: (user: BridgeUserInfo) => void

  private static questions = 0
  private static lastAnswered = 0

  private static async askUser(goLogin = false) {
    if (!isInHost()) return
    const question = ++this.questions
    const { qv } = this.initOptions
    const tell = () => promisify<BridgeUserInfo>((success) => qv.getUserInfo({ goLogin, success }))
    const user = await (goLogin ? tell() : retryIfSilent(tell)) // a login takes its time
    if (question < this.lastAnswered) return
    this.lastAnswered = question
    this.setUserId(user.info?.id)
    this.onNamed?.(user)
    return user
  }
}
