import { watch } from 'vue'
import { getCookie } from 'kit/cloud/cookies'
import { hashValues, md5 } from 'kit/crypto/md5'
import { SdkLogger } from 'kit/host'
import { isAppVisible } from 'kit/pages'
import { user } from 'kit/user'
import { tryParseJson } from 'kit/utils/json'
import { tell } from '#events'
import { globalData, isInWeChat } from '#globalData'
import { liveStore } from '#liveStore'
import type { LiveMessage } from './messages'

const SECOND = 1000

type Handler = (message: LiveMessage) => void

/** Where the channel goes on after a gap: the time of the last message, or nothing yet. */
type Mark = number | ''

const later = (mark: Mark, time: number): Mark => (time > Number(mark) ? time : mark)

/** The room's one channel from the server. It comes back by itself whenever it is lost. */
export class LiveSocket {
  private static instance?: LiveSocket
  private static lastCommentDate: Mark = ''
  private static lastReportDate: Mark = ''

  private wsTask?: WebSocket
  /** The page wants to hear: it has connected, and not closed the channel since. */
  private isWanted = false
  /** The server knows who listens. */
  private isAccepted = false
  private hasListened = false
  /** Seconds between signs of life. */
  private heartbeatInterval = 10
  private heartbeatTimer?: number
  /** Signs of life that were due since the server last said something. */
  private silence = 0
  private heardAt = 0
  /** Seconds until another try, and how many tries keep to them: then the server gets more time. */
  private reconnectWaitTime = 3
  private maxReconnectCount = 100
  private reconnectCount = 1
  private reconnectTimer?: number

  static getInstance(callback: Handler) {
    return (this.instance ??= new LiveSocket(callback))
  }

  static setLastCommentDate(time: number) {
    this.lastCommentDate = later(this.lastCommentDate, time)
  }

  static setLastReportDate(time: number) {
    this.lastReportDate = later(this.lastReportDate, time)
  }

  private constructor(private callback: Handler) {
    watch(isAppVisible, (shown) => shown && this.wake())
    window.addEventListener('online', () => this.restart())
    // The server asks only once who listens.
    watch([() => user.value.id, () => globalData.admin], () => this.restart())
  }

  connect() {
    this.isWanted = true
    if (this.wsTask) return
    clearTimeout(this.reconnectTimer)
    const task = new WebSocket(globalData.wsUrl)
    this.wsTask = task
    this.isAccepted = false
    this.silence = 0
    this.heardAt = Date.now()
    task.onopen = () => this.send('ping')
    task.onmessage = ({ data }) => this.receive(String(data))
    task.onclose = () => this.reconnect()
    const interval = this.heartbeatInterval * SECOND
    this.heartbeatTimer = window.setInterval(() => this.heartbeatCheck(), interval)
  }

  /** Ends the channel for good. */
  close() {
    this.isWanted = false
    this.leave()
  }

  private receive(text: string) {
    this.silence = 0
    this.heardAt = Date.now()
    if (text === 'ok') return
    if (text === 'pong') return this.authenticate()
    const message = tryParseJson<LiveMessage>(text)
    if (message?.msgType === 'success') {
      this.isAccepted = true
      this.reconnectCount = 1
      tell('connected', { isAgain: this.hasListened })
      this.hasListened = true
    } else if (typeof message?.msgType === 'string') {
      SdkLogger.print('ws接收消息', `${message.msgType} ${message.operate}`)
      this.callback({ ...message, data: message.data ?? {} })
    }
  }

  private authenticate() {
    const { liveId, deviceId, admin } = globalData
    const { id, name, avatar, phone } = user.value
    const viewer = id ? 'user' : 'visitor'
    const record = {
      roomId: liveId,
      appId: deviceId,
      userId: id,
      userType: admin ? 'manager' : viewer,
      userName: name,
      userHeadImg: avatar,
      userPhone: phone,
      lastCommentDate: LiveSocket.lastCommentDate,
      lastReportDate: LiveSocket.lastReportDate,
      userJoinReminder: liveStore.liveConfigData.userJoinReminder ?? 0,
      wxToken: (isInWeChat() && getCookie('wxToken')) || undefined,
    }
    const sign = hashValues(Object.values(record))
    this.send(JSON.stringify({ ...record, sign: admin ? md5(`${id ?? ''}${sign}`) : sign }))
  }

  /** A lost network may never tell that the line is dead: twice no answer, and it is. */
  private heartbeatCheck() {
    this.silence++
    if (this.silence > 1) this.reconnect()
    else if (this.isAccepted) this.send('keepalive')
  }

  private reconnect() {
    this.leave()
    const isHopeless = this.reconnectCount > this.maxReconnectCount
    const wait = isHopeless ? 60 : this.reconnectWaitTime
    SdkLogger.print('ws开始重连', String(this.reconnectCount))
    this.reconnectTimer = window.setTimeout(() => {
      this.reconnectCount++
      this.connect()
    }, wait * SECOND)
  }

  /** The phone may have slept so long that nobody is at the other end any more. */
  private wake() {
    const silence = Date.now() - this.heardAt
    if (!this.wsTask || silence > 2 * this.heartbeatInterval * SECOND) this.restart()
  }

  private restart() {
    if (!this.isWanted) return
    this.reconnectCount = 1
    this.leave()
    this.connect()
  }

  /** Forgets the connection at once: its end may take minutes to arrive, and must change nothing then. */
  private leave() {
    clearInterval(this.heartbeatTimer)
    clearTimeout(this.reconnectTimer)
    const task = this.wsTask
    if (!task) return
    this.wsTask = undefined
    task.onopen = task.onmessage = task.onclose = null
    task.close(1000)
  }

  private send(text: string) {
    this.wsTask?.send(text)
  }
}
