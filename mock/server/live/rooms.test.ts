// @vitest-environment node
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { once } from 'node:events'
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { fileOf } from './files.ts'
import { openRooms } from './open.ts'
import type { Message, Scene } from './room.ts'
import { signatureOf } from './socket.ts'

const server = createServer()
let rooms: ReturnType<typeof openRooms>
beforeAll(async () => {
  server.listen(0, '127.0.0.1')
  await once(server, 'listening')
  rooms = openRooms(server, 80)
})
afterEach(() => {
  rooms.trouble()
  rooms.drop()
})
afterAll(() => {
  rooms.close()
  server.close()
})

const LIVE = 4013

const visitor = {
  roomId: `${LIVE}`,
  appId: 'f3a1',
  userType: 'visitor',
  userJoinReminder: 0,
  lastCommentDate: '' as number | '',
  lastReportDate: '' as number | '',
}

/** Goes through the door as a page does. Gives what it hears, and why it was shown out if it was. */
function visit(who: object = visitor, sign = signatureOf({ ...who })) {
  // The cast holds because `beforeAll` waits until the server listens on a TCP port. Before that,
  // `address()` would return null.
  const { port } = server.address() as AddressInfo
  const socket = new WebSocket(`ws://127.0.0.1:${port}/ws`)
  const heard: string[] = []
  // Only texts that start with `{` are parsed, since `pong` and `ok` are not JSON and would make
  // `JSON.parse` throw.
  const messages = () => heard.filter((text) => text[0] === '{').map((text) => JSON.parse(text))
  const guest = { socket, heard, end: undefined as unknown, messages: messages as () => Message[] }
  socket.on('open', () => socket.send('ping'))
  socket.on('message', (data) => {
    heard.push(String(data))
    // The first text heard is the answer to `ping`. The signed record goes out only then, and only
    // once, because the length is 1 for just that text.
    if (heard.length === 1) socket.send(JSON.stringify({ ...who, sign }))
  })
  socket.on('error', (error) => {
    guest.end = error.message
  })
  socket.on('close', (code) => {
    // `ws` emits `close` after `error`, so `??=` keeps the error message. `end` is therefore a
    // string for a failed connection, a number for a closed one, and undefined while it lasts.
    guest.end ??= code
  })
  return guest
}

/**
 * Resolves only when the first JSON message is the success notice, so a test can act on the room
 * knowing that the guest is in it.
 */
const enter = async (who?: object) => {
  const guest = visit(who)
  await vi.waitFor(() => expect(guest.messages()[0]).toEqual({ msgType: 'success' }))
  return guest
}

test('a visitor is greeted, let in and kept', async () => {
  const guest = await enter()
  expect(guest.heard[0]).toBe('pong')
  guest.socket.send('keepalive')
  await vi.waitFor(() => expect(guest.heard).toContain('ok'))
})

test.each([
  ['a wrong signature', visitor, 'f'.repeat(32)],
  [
    'the digest of a viewer for a moderator',
    { ...visitor, userType: 'manager' },
    signatureOf(visitor),
  ],
  ['no such live', { ...visitor, roomId: '1' }, undefined],
])('%s is shown out', async (_, who, sign) => {
  // Passing `undefined` selects the default parameter, so the visitor to the missing live stream
  // carries a matching signature. That case therefore tests the room id alone.
  const guest = visit(who, sign)
  await vi.waitFor(() => expect(guest.end).toBe(1008))
  expect(guest.heard).toEqual(['pong'])
})

test.each([
  ['123abc', { a: 'abc', b: 3, c: 12, d: null, e: undefined }, 'a906449d5769fa7361d7ecc6aa3f6d28'],
  [
    '3manageru1, his id before it',
    { userType: 'manager', userId: 'u1', b: 3 },
    '3d55148e5ea656560f5940def02f9cb3',
  ],
])('the signature digests %s', (_, record, sign) => expect(signatureOf(record)).toBe(sign))

test('who was away hears what he missed, and nothing twice', async () => {
  const desk = rooms.of(LIVE)
  const first = await enter()
  const known = desk.comment('<p>听到了</p>')
  // The mark below is the `ts` of the last message heard, so the comment must have arrived before
  // it is read.
  await vi.waitFor(() => expect(first.heard.at(-1)).toContain(known.msgId))
  const lastCommentDate = first.messages().at(-1)!.ts
  desk.drop()
  const missed = desk.comment('<p>没听到</p>')
  desk.report('也没听到')

  // The mark stands for both comments and reports. `known` lies at the mark and `missed` after it,
  // so only `missed` may come back.
  const again = await enter({ ...visitor, lastCommentDate, lastReportDate: lastCommentDate })
  await vi.waitFor(() => expect(again.heard.join()).toContain('也没听到'))
  expect(again.heard.join()).toContain(missed.msgId)
  expect(again.heard.join()).not.toContain(known.msgId)
})

test('a venue that the producer hides is hidden in the file and on the socket', async () => {
  const desk = rooms.of(LIVE)
  const guest = await enter()
  desk.hideScene(2)
  // The file is read without waiting, so `hideScene` must have changed the room by the time it
  // returns. The socket message may arrive later and is polled.
  const { data } = fileOf(desk.room, 'liveScene') as { data: Scene[] }
  expect(data[1]).toMatchObject({ id: `${LIVE}2`, displayState: 0 })
  await vi.waitFor(() =>
    expect(guest.messages().at(-1)).toMatchObject({
      msgType: 'live',
      operate: 13,
      data: { sceneId: `${LIVE}2`, displayState: 0 },
    }),
  )
})

test('only a moderator hears of a comment that waits for approval', async () => {
  const desk = rooms.of(LIVE)
  const [viewer, moderator] = [await enter(), await enter({ ...visitor, userType: 'manager' })]
  const { msgId } = desk.comment({ content: '<p>请审核</p>', status: 1 })
  // Waiting for the moderator first gives meaning to the check on the viewer: the comment has gone
  // out by then, so its absence there is not mere delay.
  await vi.waitFor(() => expect(moderator.heard.join()).toContain(msgId))
  expect(viewer.heard.join()).not.toContain(msgId)
  desk.approve(msgId)
  await vi.waitFor(() => expect(viewer.heard.join()).toContain(msgId))
})

test('the line refuses, or falls silent though it stays open', async () => {
  const guest = await enter()
  rooms.trouble('silent')
  guest.socket.send('keepalive')
  // `visit` is used instead of `enter`, which would wait in vain for the success message while the
  // line is silent.
  const late = visit()
  rooms.of(LIVE).pause()
  await vi.waitFor(() => expect(late.socket.readyState).toBe(WebSocket.OPEN))
  expect(guest.heard).not.toContain('ok')
  expect(guest.end).toBeUndefined()
  rooms.trouble('refuse')
  const refused = visit()
  // A refused handshake never opens the socket. `ws` reports the HTTP status in an error message,
  // which is why `end` holds text here and not a close code.
  await vi.waitFor(() => expect(refused.end).toContain('503'))
})
