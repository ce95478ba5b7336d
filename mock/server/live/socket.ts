import { createHash } from 'node:crypto'
import type { IncomingMessage, Server } from 'node:http'
import type { Duplex } from 'node:stream'
import { WebSocketServer, type WebSocket } from 'ws'
import { withNulls } from '../nullFields.ts'
import type { Message, Room } from './room.ts'
import { findRoom } from './rooms.ts'

/** Somebody in a room, from the moment in which the room has let them in. */
interface Guest {
  socket: WebSocket
  room: Room
  userId: string
  isManager: boolean
  say: (text: string) => void
}

/**
 * How the rooms' socket misbehaves: it lets nobody in, answers nothing from now on though it stays
 * open, or greets people and then never accepts who they say they are.
 */
type LineFault = 'refuse' | 'silent' | 'unaccepted'

const guests = new Set<Guest>()
const sockets = new Set<WebSocket>()
let fault: LineFault | undefined

export function misbehave(how?: LineFault) {
  fault = how
}

/** Cuts the connections, of one room or all: the phone has lost its network. */
export function drop(room?: Room) {
  if (!room) return sockets.forEach((socket) => socket.terminate())
  for (const guest of guests) if (guest.room === room) guest.socket.terminate()
}

/** Who hears something that isn't for everybody: those who run the room, all others, or one by his id. */
export type Audience = 'managers' | 'viewers' | (string & {})

const isMeant = ({ isManager, userId }: Guest, to?: Audience) =>
  !to || to === userId || to === (isManager ? 'managers' : 'viewers')

/** Says something in a room. Who isn't connected misses it. */
export function say(room: Room, text: string, to?: Audience) {
  for (const guest of guests) {
    if (guest.room === room && isMeant(guest, to)) guest.say(text)
  }
}

export const countGuests = (room: Room) => [...guests].filter((guest) => guest.room === room).length

const md5 = (text: string) => createHash('md5').update(text).digest('hex')

/** What somebody says of themselves, signed with nothing but its own values. */
interface Introduction {
  roomId: string
  appId: string
  userId?: string
  userType: 'manager' | 'user' | 'visitor'
  userName?: string
  lastCommentDate: number | ''
  lastReportDate: number | ''
  userJoinReminder: number
  sign: string
}

function read(text: string): Introduction | undefined {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

export function signatureOf({ sign: _, ...record }: Record<string, unknown>) {
  const texts = Object.values(record).map((value) => String(value ?? ''))
  const digest = md5(texts.sort().join(''))
  return record.userType === 'manager' ? md5(`${record.userId ?? ''}${digest}`) : digest
}

const COMMENT_STREAM = ['comment', 'estoppel', 'activity', 'announcement']

/** What was sent since the last message that the page knows; a page that knows none begins now. */
const missedBy = ({ lastCommentDate, lastReportDate }: Introduction, { sent }: Room) =>
  sent.filter(({ msgType, ts }) => {
    const known = msgType === 'report' ? lastReportDate : lastCommentDate
    return [...COMMENT_STREAM, 'report'].includes(msgType) && known !== '' && ts > Number(known)
  })

/** Introductions that were turned away, and other things that no page should send. */
export const complaints: string[] = []

/** For so long somebody may say nothing at all. */
const PATIENCE = 90_000

/** As real rooms write what they say. Broken messages stay as they are. */
function asSent(text: string) {
  try {
    return JSON.stringify(withNulls(JSON.parse(text)))
  } catch {
    return text
  }
}

interface Entrance {
  /** Turns an address into the one under which this machine plays it. */
  localize: (text: string) => string
  onEnter: (room: Room, who: Introduction) => void
}

function welcome(socket: WebSocket, { localize, onEnter }: Entrance) {
  let guest: Guest | undefined
  let isGreeted = false
  const answer = (text: string) => fault === 'silent' || socket.send(localize(asSent(text)))
  const leave = () => socket.close(1000)
  let patience = setTimeout(leave, PATIENCE)

  function turnAway(reason: string, text = '') {
    complaints.push(`${reason} ${text}`.trim())
    socket.close(1008, reason)
  }

  function introduce(text: string) {
    const who = read(text)
    const room = findRoom(who?.roomId)
    if (!who || !room) return turnAway('No such room', text)
    if (who.sign !== signatureOf({ ...who })) return turnAway('Wrong signature', text)
    if (!who.appId) return turnAway('No appId', text)
    if (fault) return
    const { userId = '', userType } = who
    guest = { socket, room, userId, isManager: userType === 'manager', say: answer }
    guests.add(guest)
    answer(JSON.stringify({ msgType: 'success' }))
    missedBy(who, room).forEach((message: Message) => answer(JSON.stringify(message)))
    onEnter(room, who)
  }

  socket.on('message', (data) => {
    const text = String(data)
    clearTimeout(patience)
    patience = setTimeout(leave, PATIENCE)
    if (text === 'ping') {
      isGreeted = true
      answer('pong')
    } else if (guest && text === 'keepalive') answer('ok')
    else if (guest || !isGreeted) turnAway('Unexpected', text)
    else introduce(text)
  })
  socket.on('close', () => {
    clearTimeout(patience)
    sockets.delete(socket)
    if (guest) guests.delete(guest)
  })
  sockets.add(socket)
}

/**
 * Opens the socket of the live rooms beside whatever else listens on the port: the development
 * server, too, talks to its pages over one.
 */
export function openSocket(server: Server, entrance: Entrance) {
  const line = new WebSocketServer({ noServer: true })
  server.on('upgrade', (request: IncomingMessage, stream: Duplex, head: Buffer) => {
    if (request.url !== '/ws') return
    if (fault === 'refuse') return stream.end('HTTP/1.1 503 Service Unavailable\r\n\r\n')
    line.handleUpgrade(request, stream, head, (socket) => welcome(socket, entrance))
  })
}
