import { CARD, packet, RAIN } from '../offers.ts'
import { MINUTE, type Packet } from '../room.ts'
import { drop, say } from '../socket.ts'
import type { Control } from './control.ts'

/** What goes wrong in a room. */
export const breakThings = ({ room, send, nextId }: Control, comment: () => void) => ({
  /** The network goes: everybody in the room loses the connection. */
  drop: () => drop(room),
  /** What no server should say: broken texts, unknown kinds, records without what they need. */
  talkNonsense() {
    const nonsense = ['', '{', 'null', '[]', '42', '{}', '<html>502 Bad Gateway</html>']
    nonsense.forEach((text) => say(room, text))
    send('weather', 1)
    send('live', 99)
    send('activity', 0, { delFlag: 1, extendData: '{"activityId":' })
    send('activity', 1, { type: 9, extendData: 'null' })
    send('comment', 0, { msgId: nextId(), content: null })
    room.sent = room.sent.slice(0, -5) // who comes later is spared
  },
  /** What piled up for minutes arrives at once: comments, and what is long over. */
  flood(count = 100) {
    const old = (data: Packet) => ({ msgType: 'activity', operate: 6, data, ts: data.createTime })
    const createTime = Date.now() - 5 * MINUTE
    say(room, JSON.stringify(old(packet(RAIN, 0, { createTime }))))
    say(room, JSON.stringify(old(packet(CARD, 0, { createTime }))))
    for (let at = 0; at < count; at++) comment()
  },
})
