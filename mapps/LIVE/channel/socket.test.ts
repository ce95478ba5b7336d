/*
 * Runs the channel of socket.ts against a fake WebSocket and fake timers, so that handshake,
 * heartbeat and reconnecting can be stepped through by hand. connect() loads the module anew and
 * opens the first Line; line() is the newest one, through which a test plays the server, and the
 * length of Line.all counts the attempts. leave must run after each test, since sockets of earlier
 * pages still listen to the same window.
 */
import { createHash } from 'node:crypto'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

/** A server's end of the line. */
class Line {
  static all: Line[] = []
  sent: string[] = []
  onopen?: () => void
  onmessage?: (event: { data: string }) => void
  onclose?: () => void
  close = vi.fn()

  constructor() {
    Line.all.push(this)
  }
  send(text: string) {
    this.sent.push(text)
  }
  say(...texts: string[]) {
    texts.forEach((data) => this.onmessage?.({ data }))
  }
  accept() {
    this.onopen!()
    this.say('pong', '{"msgType":"success"}')
  }
}
const line = () => Line.all.at(-1)!
/**
 * The first text sent is the 'ping' of onopen, the second the record that answers 'pong', so
 * accept() must have run before.
 */
const introduction = () => JSON.parse(line().sent[1]!)

let heard: string[]
let leave: () => void

/** A fresh page, which has connected. */
async function connect() {
  // The module keeps its instance and the latest dates in static fields: without a reset the next
  // test would get the old socket and its old callback.
  vi.resetModules()
  const { LiveSocket } = await import('./socket')
  heard = []
  const socket = LiveSocket.getInstance(({ msgType }) => heard.push(msgType))
  socket.connect()
  leave = () => socket.close()
  return LiveSocket
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('WebSocket', Line)
  Line.all = []
})
afterEach(() => {
  leave()
  vi.useRealTimers()
})

test('a visitor signs all that he tells, and only messages are passed on', async () => {
  const LiveSocket = await connect()
  LiveSocket.setLastCommentDate(12)
  LiveSocket.setLastCommentDate(3) // from a backlog
  line().accept()
  line().say('ok', 'nonsense', 'null', '[]', '42', '{}', '{"msgType":"comment"}')
  expect(heard).toEqual(['comment'])

  const { sign, ...record } = introduction()
  expect(record).toMatchObject({ userType: 'visitor', lastCommentDate: 12, userJoinReminder: 0 })
  expect(record).not.toHaveProperty('userId')
  // Undefined values are missing from the JSON, so they must not enter the hash either.
  const values = Object.values(record).map(String).sort().join('')
  expect(sign).toBe(createHash('md5').update(values).digest('hex'))
})

test('one attempt at a time, each bounded', async () => {
  await connect()
  // The heartbeats at 10 s and 20 s find no answer; the second gives the line up, and the next
  // opens 3 s later, at 23 s.
  vi.advanceTimersByTime(19_000) // it neither opens nor fails
  expect(Line.all).toHaveLength(1)
  vi.advanceTimersByTime(5000)
  expect(Line.all).toHaveLength(2)
  expect(Line.all[0]!.close).toHaveBeenCalled()
  line().onclose!()
  vi.advanceTimersByTime(2900)
  expect(Line.all).toHaveLength(2)
  vi.advanceTimersByTime(100)
  expect(Line.all).toHaveLength(3)
})

test('a line that falls silent is given up, one that answers is kept', async () => {
  await connect()
  line().accept()
  for (let at = 0; at < 6; at++) {
    vi.advanceTimersByTime(10_000)
    expect(line().sent.at(-1)).toBe('keepalive')
    line().say('ok')
  }
  expect(Line.all).toHaveLength(1)
  vi.advanceTimersByTime(23_000)
  expect(Line.all).toHaveLength(2)
})

test('after long trouble it tries more rarely, and at once when the phone is online again', async () => {
  await connect()
  // The count starts at 1 and exceeds 100 only at the last of these losses, which therefore waits
  // 60 s instead of 3.
  for (let at = 0; at < 101; at++) {
    line().onclose!()
    vi.advanceTimersByTime(3000)
  }
  const tries = Line.all.length
  vi.advanceTimersByTime(3000)
  expect(Line.all).toHaveLength(tries)
  window.dispatchEvent(new Event('online'))
  expect(Line.all).toHaveLength(tries + 1)
})

test('who logs in midway is introduced anew', async () => {
  await connect()
  line().accept()
  const { setUser } = await import('kit/user')
  setUser({ id: '7', name: '林晓雨' })
  await Promise.resolve()
  expect(Line.all).toHaveLength(2)
  line().accept()
  expect(introduction()).toMatchObject({ userType: 'user', userId: '7', userName: '林晓雨' })
})

test('a closed room stays closed', async () => {
  await connect()
  line().accept()
  leave()
  line().onclose?.()
  window.dispatchEvent(new Event('online'))
  vi.advanceTimersByTime(100_000)
  expect(Line.all).toHaveLength(1)
})
