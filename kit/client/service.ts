import { getUserAgentValue, isInHost } from '../env'
import { ask, type BridgeUserInfo, type QvBridge } from '../host'
import { once } from '../once'
import { ClientSignCipher, type CipherSettings } from './cipher'
import { signParams, type ClientState } from './sign'

export interface ClientOptions {
  qv: QvBridge
  clientSign: CipherSettings
  /** Lets the host show its login when the state is first filled. */
  goLogin?: boolean
  /** Where the user's id comes from: the bridge unless told otherwise. */
  userFrom?: 'bridge' | 'userAgent'
  /** Asks for the user again whenever the state is used. */
  rereadUser?: boolean
}

/** Settles with the work, or without it after three seconds: the host may never answer. */
export const inTime = (work: Promise<unknown>) =>
  Promise.race([work, new Promise((resolve) => setTimeout(resolve, 3000))])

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

  /** Settles when everything is known, however long the host takes. */
  static async stateInit() {
    await Promise.all([this.loadSite(), this.loadUser()])
  }

  /** The state, once the site is known. A user whom the host is slow to name follows later. */
  static async useState(): Promise<ClientState> {
    const again = this.initStatus && this.initOptions.rereadUser
    await Promise.all([this.loadSite(), again ? inTime(this.readUser()) : this.awaitUser()])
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

  private static loadSite = once(async () => {
    const { qv, clientSign } = this.initOptions
    if (isInHost()) {
      this.state.siteId = getUserAgentValue('currentSiteId')
      this.state.statusBarHeight = Number(getUserAgentValue('statusBarHeight')) || 0
      this.state.clientSign = await ClientSignCipher.getClientSign(qv, clientSign)
      this.state.siteId ||= this.state.clientSign.siteId ?? ''
    }
    this.initStatus = true
  })

  private static loadUser = once(() => this.readUser(this.initOptions.goLogin))

  private static awaitUser = once(() => inTime(this.loadUser()))

  private static async readUser(goLogin = false) {
    if (!isInHost()) return
    const { qv, userFrom } = this.initOptions
    if (userFrom === 'userAgent') return this.setUserId(getUserAgentValue('userId'))
    const answer = await ask<BridgeUserInfo>((success) =>
      qv.getUserInfo({ goLogin, success }),
    ).catch(() => undefined)
    this.setUserId(answer?.info?.id)
  }
}
