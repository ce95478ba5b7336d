import { MINUTE, type RedPacket } from '../room.ts'
import { CARD, createRedPacket, RAIN } from '../sampleOffers.ts'
import { broadcast, disconnectClients } from '../socket.ts'
import type { RoomControl } from './roomControl.ts'

/** Actions that simulate faults in a room. */
export const createFaultActions = (
  { room, send, nextId }: RoomControl,
  addComment: () => void,
) => ({
  disconnectClients: () => disconnectClients(room),
  /** Sends invalid JSON, unknown message types and messages with missing or invalid fields. */
  sendInvalidMessages() {
    const texts = ['', '{', 'null', '[]', '42', '{}', '<html>502 Bad Gateway</html>']
    texts.forEach((text) => broadcast(room, text))
    send('weather', 1)
    send('live', 99)
    send('activity', 0, { delFlag: 1, extendData: '{"activityId":' })
    send('activity', 1, { type: 9, extendData: 'null' })
    send('comment', 0, { msgId: nextId(), content: null })
    // Remove the five messages above, so that clients which reconnect later don't get them.
    room.sentMessages = room.sentMessages.slice(0, -5)
  },
  /**
   * Sends many messages at once, as after an interruption of the network. The first two are red packets from
   * five minutes ago, the others are new comments.
   */
  sendBacklog(commentCount = 100) {
    const createTime = Date.now() - 5 * MINUTE
    const toMessage = (redPacket: RedPacket) =>
      JSON.stringify({ msgType: 'activity', operate: 6, data: redPacket, ts: createTime })
    broadcast(room, toMessage(createRedPacket(RAIN, 0, { createTime })))
    broadcast(room, toMessage(createRedPacket(CARD, 0, { createTime })))
    for (let added = 0; added < commentCount; added++) addComment()
  },
})
