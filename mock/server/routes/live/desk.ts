import { accounts } from '../../../accounts.ts'
import { roomAddress } from '../../data/lives.ts'
import { platformTokens } from '../../data/tokens.ts'
import { listRooms, showDesk } from '../../live/page.ts'
import { deskOf } from '../../live/producer.ts'
import { findRoom } from '../../live/rooms.ts'
import { Reply, type Call, type Family } from '../../server.ts'

const asPage = (text: string) => new Reply(text, 'text/html')

/** The phone lies on the same port, without a name before `localhost`. */
const phoneOf = ({ headers }: Call) => headers.host!.replace(/^.*\./, '')

function show(call: Call) {
  const room = findRoom(call.params.live)
  if (!room || !call.site) return
  const token = platformTokens.give({ site: call.site, userId: accounts[0]!.id })
  const address = `${roomAddress(call.site, room.id)}&mbktToken=${encodeURIComponent(token)}`
  return asPage(showDesk(room, call.site, phoneOf(call), address))
}

function act({ params: { live, action }, json }: Call) {
  const desk = findRoom(live) && deskOf(live!)
  if (!desk || !Object.hasOwn(desk, action!)) return
  const run = desk[action as keyof typeof desk] as unknown
  if (typeof run !== 'function') return
  run(...(json.given as unknown[]))
  return { status: 200 }
}

/** Desks from which the live rooms are run by hand. */
export default {
  'GET /desk/': (call) => call.site && asPage(listRooms(call.site, phoneOf(call))),
  'GET /desk/:live': show,
  'POST /desk/:live/:action': act,
} satisfies Family
