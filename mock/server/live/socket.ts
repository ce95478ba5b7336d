import { createHash } from 'node:crypto'
import type { IncomingMessage, Server } from 'node:http'
import type { Duplex } from 'node:stream'
import { WebSocketServer, type WebSocket } from 'ws'
import { withNulls } from '../nullFields.ts'
import type { Message, Room } from './room.ts'
import { findRoom } from './rooms.ts'

/** A connection that has logged in to a room. */
interface Client {
  socket: WebSocket
  room: Room
  userId: string
  isModerator: boolean
  send: (text: string) => void
}

/**
 * Simulated fault of the web socket. `refuse`: rejects new connections. `silent`: connections stay
 * open, but nothing is sent. `ignoreLogin`: responds to `ping`, but never to a login.
 */
type SocketFault = 'refuse' | 'silent' | 'ignoreLogin'

const clients = new Set<Client>()
const sockets = new Set<WebSocket>()
let currentFault: SocketFault | undefined

/** Simulates a fault in all rooms. A call without `fault` ends the simulation. */
export function setSocketFault(fault?: SocketFault) {
  currentFault = fault
}

/** Cuts the connections of a room, or all of them, as if the network had failed. */
export function disconnectClients(room?: Room) {
  if (!room) {
    sockets.forEach((socket) => socket.terminate())
    return
  }
  for (const client of clients) {
    if (client.room === room) client.socket.terminate()
  }
}

/**
 * Recipients of a message that isn't for everybody: `moderators`, `viewers` (everybody else), or a user id.
 */
export type Audience = 'moderators' | 'viewers' | (string & {})

const isInAudience = ({ isModerator, userId }: Client, audience?: Audience) =>
  !audience || audience === userId || audience === (isModerator ? 'moderators' : 'viewers')

/** Sends a text to the clients of a room. */
export function broadcast(room: Room, text: string, audience?: Audience) {
  for (const client of clients) {
    if (client.room === room && isInAudience(client, audience)) client.send(text)
  }
}

export const countClients = (room: Room) =>
  [...clients].filter((client) => client.room === room).length

const md5 = (text: string) => createHash('md5').update(text).digest('hex')

/** The message with which a page joins a room. */
interface Login {
  roomId: string
  appId: string
  userId?: string
  userType: 'manager' | 'user' | 'visitor'
  userName?: string
  /** Time of the newest chat message that the page has; empty if it has none. */
  lastCommentDate: number | ''
  /** Time of the newest report that the page has; empty if it has none. */
  lastReportDate: number | ''
  /** 1: everybody in the room gets a message that the user has entered. */
  userJoinReminder: number
  sign: string
}

/** Parses a login message. Returns `undefined` if it isn't valid JSON. */
function parseLogin(text: string): Login | undefined {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

/** Returns the signature that a login must have. It contains no secret, only the login's own values. */
export function signatureOf({ sign: _, ...fields }: Record<string, unknown>) {
  const values = Object.values(fields).map((value) => String(value ?? ''))
  const digest = md5(values.sort().join(''))
  return fields.userType === 'manager' ? md5(`${fields.userId ?? ''}${digest}`) : digest
}

/** Message types of the chat. */
const CHAT_TYPES = ['comment', 'estoppel', 'activity', 'announcement']

/**
 * Returns the chat messages and reports that a reconnecting page has missed. If its `lastCommentDate` is
 * empty, it gets no chat messages. If its `lastReportDate` is empty, it gets no reports.
 */
const findMissedMessages = ({ lastCommentDate, lastReportDate }: Login, { sentMessages }: Room) =>
  sentMessages.filter(({ msgType, ts }) => {
    const lastTime = msgType === 'report' ? lastReportDate : lastCommentDate
    return [...CHAT_TYPES, 'report'].includes(msgType) && lastTime !== '' && ts > Number(lastTime)
  })

/** Invalid logins and unexpected messages from pages, each with the reason for its rejection. */
export const rejectedMessages: string[] = []

/** Milliseconds after which a connection is closed if the page sends nothing. */
const IDLE_TIMEOUT = 90_000

/** Sets some empty fields to `null`, as the real server does. Returns invalid JSON unchanged. */
function addNulls(text: string) {
  try {
    return JSON.stringify(withNulls(JSON.parse(text)))
  } catch {
    return text
  }
}

interface SocketOptions {
  /** Replaces the public URLs in a message with those of this mock server. */
  toLocalUrls: (text: string) => string
  /** Called after a successful login. */
  onJoin: (room: Room, login: Login) => void
}

/**
 * Handles a connection. The page sends `ping`, gets `pong` and logs in. From then on it receives the
 * room's messages, and only sends `keepalive`.
 */
function handleConnection(socket: WebSocket, { toLocalUrls, onJoin }: SocketOptions) {
  let client: Client | undefined
  let hasPinged = false
  const closeIdle = () => socket.close(1000)
  let idleTimer = setTimeout(closeIdle, IDLE_TIMEOUT)

  function send(text: string) {
    if (currentFault !== 'silent') socket.send(toLocalUrls(addNulls(text)))
  }

  function reject(reason: string, text: string) {
    rejectedMessages.push(`${reason} ${text}`.trim())
    socket.close(1008, reason)
  }

  function logIn(text: string) {
    const login = parseLogin(text)
    const room = findRoom(login?.roomId)
    if (!login || !room) return reject('No such room', text)
    if (login.sign !== signatureOf({ ...login })) return reject('Wrong signature', text)
    if (!login.appId) return reject('No appId', text)
    if (currentFault) return
    const { userId = '', userType } = login
    client = { socket, room, userId, isModerator: userType === 'manager', send }
    clients.add(client)
    send(JSON.stringify({ msgType: 'success' }))
    findMissedMessages(login, room).forEach((message: Message) => send(JSON.stringify(message)))
    onJoin(room, login)
  }

  socket.on('message', (data) => {
    const text = String(data)
    clearTimeout(idleTimer)
    idleTimer = setTimeout(closeIdle, IDLE_TIMEOUT)
    if (text === 'ping') {
      hasPinged = true
      send('pong')
    } else if (client && text === 'keepalive') {
      send('ok')
    } else if (client || !hasPinged) {
      reject('Unexpected', text)
    } else {
      logIn(text)
    }
  })
  socket.on('close', () => {
    clearTimeout(idleTimer)
    sockets.delete(socket)
    if (client) clients.delete(client)
  })
  sockets.add(socket)
}

/**
 * Accepts web socket connections to `/ws`. Leaves other paths alone, because the development server
 * uses a web socket on the same port.
 */
export function startSocketServer(server: Server, options: SocketOptions) {
  const socketServer = new WebSocketServer({ noServer: true })
  server.on('upgrade', (request: IncomingMessage, stream: Duplex, head: Buffer) => {
    if (request.url !== '/ws') return
    if (currentFault === 'refuse') {
      stream.end('HTTP/1.1 503 Service Unavailable\r\n\r\n')
      return
    }
    socketServer.handleUpgrade(request, stream, head, (socket) => handleConnection(socket, options))
  })
}
