// @vitest-environment node
import { once } from 'node:events'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import type { Message, Scene } from './room.ts'
import { getRoomFile } from './roomFiles.ts'
import { signatureOf } from './socket.ts'
import { startLiveRooms } from './startLiveRooms.ts'

/**
 * One server and one set of rooms serve the whole run, so comments, hidden scenes and other room
 * changes made by one test are still there in the next.
 */
const server = createServer()
let rooms: ReturnType<typeof startLiveRooms>
beforeAll(async () => {
  // Port 0 lets the system pick a free port, which `connect` reads back from `server.address()`.
  // The 80 passed below only goes into rewritten URLs.
  server.listen(0, '127.0.0.1')
  await once(server, 'listening')
  rooms = startLiveRooms(server, 80)
})
// The fault is module state in `socket.ts`, so without this reset a `refuse` would make the logins
// of later tests fail.
afterEach(() => {
  rooms.setSocketFault()
  rooms.disconnectClients()
})
afterAll(() => {
  rooms.close()
  server.close()
})

const LIVE_ID = 4013

/**
 * The empty dates keep earlier tests' comments and reports from being replayed at login.
 */
const guestLogin = {
  roomId: `${LIVE_ID}`,
  appId: 'f3a1',
  userType: 'visitor',
  userJoinReminder: 0,
  lastCommentDate: '' as number | '',
  lastReportDate: '' as number | '',
}

/** Connects and logs in like a page. Records the received texts, and the close code or error message. */
function connect(login: object = guestLogin, sign = signatureOf({ ...login })) {
  const { port } = server.address() as AddressInfo
  const socket = new WebSocket(`ws://127.0.0.1:${port}/ws`)
  const texts: string[] = []
  // Skips the plain replies `pong` and `ok`, which aren't JSON.
  const getMessages = (): Message[] =>
    texts.filter((text) => text[0] === '{').map((text) => JSON.parse(text))
  const client = { socket, texts, getMessages, closeReason: undefined as unknown }
  socket.on('open', () => socket.send('ping'))
  socket.on('message', (data) => {
    texts.push(String(data))
    // The first text is the `pong`. A login sent before the ping would be rejected as unexpected.
    if (texts.length === 1) socket.send(JSON.stringify({ ...login, sign }))
  })
  socket.on('error', (error) => {
    client.closeReason = error.message
  })
  socket.on('close', (code) => {
    // A failed handshake emits `error` and then `close`, so `??=` keeps the error message instead
    // of overwriting it with the close code.
    client.closeReason ??= code
  })
  return client
}

/** Connects and waits until the login has succeeded. */
async function joinRoom(login?: object) {
  const client = connect(login)
  await vi.waitFor(() => expect(client.getMessages()[0]).toEqual({ msgType: 'success' }))
  return client
}

test('a guest can log in and keep the connection alive', async () => {
  const client = await joinRoom()
  expect(client.texts[0]).toBe('pong')
  client.socket.send('keepalive')
  await vi.waitFor(() => expect(client.texts).toContain('ok'))
})

// An `undefined` signature makes `connect` compute the right one, so the last case fails only
// because of its room.
test.each([
  ['a wrong signature', guestLogin, 'f'.repeat(32)],
  [
    'a moderator with the signature of a viewer',
    { ...guestLogin, userType: 'manager' },
    signatureOf(guestLogin),
  ],
  ['an unknown live stream', { ...guestLogin, roomId: '1' }, undefined],
])('rejects a login with %s', async (_, login, sign) => {
  const client = connect(login, sign)
  await vi.waitFor(() => expect(client.closeReason).toBe(1008))
  expect(client.texts).toEqual(['pong'])
})

// Values are sorted as strings, with null and undefined as empty text: 'abc', 3 and 12 become
// '12', '3', 'abc'. A moderator's digest is hashed again with the user id in front.
test.each([
  [
    'is the MD5 hash of the sorted values: 123abc',
    { a: 'abc', b: 3, c: 12, d: null, e: undefined },
    'a906449d5769fa7361d7ecc6aa3f6d28',
  ],
  [
    'of a moderator also contains the user id: 3manageru1',
    { userType: 'manager', userId: 'u1', b: 3 },
    '3d55148e5ea656560f5940def02f9cb3',
  ],
])('the signature %s', (_, login, sign) => expect(signatureOf(login)).toBe(sign))

test('a client that reconnects gets the comments and reports that it missed, and no others', async () => {
  const desk = rooms.getDesk(LIVE_ID)
  const firstClient = await joinRoom()
  const receivedComment = desk.addComment('<p>听到了</p>')
  await vi.waitFor(() => expect(firstClient.texts.at(-1)).toContain(receivedComment.msgId))
  const lastCommentDate = firstClient.getMessages().at(-1)!.ts
  desk.disconnectClients()
  const missedComment = desk.addComment('<p>没听到</p>')
  desk.writeReport('也没听到')

  const client = await joinRoom({ ...guestLogin, lastCommentDate, lastReportDate: lastCommentDate })
  // The report was written after the missed comment, so once it has arrived, the replay is far
  // enough along for both checks below. The received comment stays out because its time must be
  // greater than `lastCommentDate`, not equal.
  await vi.waitFor(() => expect(client.texts.join()).toContain('也没听到'))
  expect(client.texts.join()).toContain(missedComment.msgId)
  expect(client.texts.join()).not.toContain(receivedComment.msgId)
})

test('hiding a scene changes the published file and sends a message', async () => {
  const desk = rooms.getDesk(LIVE_ID)
  const client = await joinRoom()
  desk.hideScene(2)
  const { data } = getRoomFile(desk.room, 'liveScene') as { data: Scene[] }
  // Scene numbers start at 1, so scene 2 is at index 1 and has the id 40132.
  expect(data[1]).toMatchObject({ id: `${LIVE_ID}2`, displayState: 0 })
  await vi.waitFor(() =>
    expect(client.getMessages().at(-1)).toMatchObject({
      msgType: 'live',
      operate: 13,
      data: { sceneId: `${LIVE_ID}2`, displayState: 0 },
    }),
  )
})

test('viewers receive a comment only after a moderator has approved it', async () => {
  const desk = rooms.getDesk(LIVE_ID)
  const viewer = await joinRoom()
  const moderator = await joinRoom({ ...guestLogin, userType: 'manager' })
  const { msgId } = desk.addComment({ content: '<p>请审核</p>', status: 1 })
  // Waiting for the moderator's copy first shows that the comment has gone out, which gives the
  // viewer check below its meaning.
  await vi.waitFor(() => expect(moderator.texts.join()).toContain(msgId))
  expect(viewer.texts.join()).not.toContain(msgId)
  desk.approveComment(msgId)
  await vi.waitFor(() => expect(viewer.texts.join()).toContain(msgId))
})

test('the socket can stay silent or refuse connections', async () => {
  const client = await joinRoom()
  rooms.setSocketFault('silent')
  // The fault is read at each send, so it also silences connections that are already open.
  client.socket.send('keepalive')
  // This client gets no `pong`, so it never sends its login, yet its connection opens.
  const silentClient = connect()
  rooms.getDesk(LIVE_ID).pauseVideo()
  await vi.waitFor(() => expect(silentClient.socket.readyState).toBe(WebSocket.OPEN))
  expect(client.texts).not.toContain('ok')
  expect(client.closeReason).toBeUndefined()
  rooms.setSocketFault('refuse')
  const refusedClient = connect()
  await vi.waitFor(() => expect(refusedClient.closeReason).toContain('503'))
})
