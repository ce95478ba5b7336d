import { newId, type Config, type Room, type Switch } from '../room.ts'
import { say, type Audience } from '../socket.ts'

/** How much of what was sent somebody who was away can still hear. */
const REMEMBERED = 500

export const on = (isOn: boolean): Switch => (isOn ? 1 : 0)

/** What every part of a desk works with. */
export function createControl(room: Room) {
  let written = 0

  /** Sends any message, as it is; nothing of the room changes. */
  function send(msgType: string, operate: number, data: object = {}, to?: Audience) {
    const ts = Math.max(Date.now(), (room.sent.at(-1)?.ts ?? 0) + 1)
    const message = { msgType, operate, data, ts }
    if (!to || to === 'viewers') room.sent.splice(0, room.sent.push(message) - REMEMBERED)
    say(room, JSON.stringify(message), to)
    return message
  }

  return {
    room,
    send,
    /** A number that no other entry of the room has. */
    next: () => ++written,
    nextId: () => newId(room, 'entry', ++written),
    setSwitch(name: keyof Config, isOn: boolean, msgType: string, operate: number) {
      Object.assign(room.config, { [name]: on(isOn) })
      send(msgType, operate, { [name]: on(isOn) })
    },
  }
}

export type Control = ReturnType<typeof createControl>
