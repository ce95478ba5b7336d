import { createId, type Flag, type LiveConfig, type Room } from '../room.ts'
import { broadcast, type Audience } from '../socket.ts'

/** Maximum number of messages that are kept for pages that reconnect. */
const MAX_SENT_MESSAGES = 500

export const toFlag = (isOn: boolean): Flag => (isOn ? 1 : 0)

/**
 * Creates functions for the actions of the producer's desk: they change a room and send messages to its
 * pages.
 */
export function createRoomControl(room: Room) {
  let lastNumber = 0

  /** Sends a message to everybody in the room, or only to `audience`. */
  function send(msgType: string, operate: number, data: object = {}, audience?: Audience) {
    const ts = Math.max(Date.now(), (room.sentMessages.at(-1)?.ts ?? 0) + 1)
    const message = { msgType, operate, data, ts }
    if (!audience || audience === 'viewers') {
      room.sentMessages.push(message)
      room.sentMessages.splice(0, room.sentMessages.length - MAX_SENT_MESSAGES)
    }
    broadcast(room, JSON.stringify(message), audience)
    return message
  }

  return {
    room,
    send,
    /** Returns a new number each time. */
    nextNumber: () => ++lastNumber,
    nextId: () => createId(room, 'entry', ++lastNumber),
    /** Turns a setting of the room on or off and announces it in a message. */
    setConfigFlag(name: keyof LiveConfig, isOn: boolean, msgType: string, operate: number) {
      Object.assign(room.config, { [name]: toFlag(isOn) })
      send(msgType, operate, { [name]: toFlag(isOn) })
    },
  }
}

export type RoomControl = ReturnType<typeof createRoomControl>
