import { accounts } from '../../../accounts.ts'
import { roomUrl } from '../../data/liveStreams.ts'
import { platformTokens } from '../../data/tokens.ts'
import { renderDesk, renderRoomList } from '../../live/deskPages.ts'
import { getDesk } from '../../live/producer/desk.ts'
import { findRoom } from '../../live/rooms.ts'
import { RawResponse, type MockRequest, type Routes } from '../../server.ts'

const toHtmlResponse = (html: string) => new RawResponse(html, 'text/html')

/** Returns the host of the mock phone: `localhost` without a subdomain, on the same port. */
const phoneHostOf = ({ headers }: MockRequest) => headers.host!.replace(/^.*\./, '')

function showDesk(request: MockRequest) {
  const { edition, params } = request
  const room = findRoom(params.liveId)
  if (!room || !edition) return
  const token = platformTokens.issue({ edition, userId: accounts[0]!.id })
  const moderatorUrl = `${roomUrl(edition, room.id)}&mbktToken=${encodeURIComponent(token)}`
  return toHtmlResponse(renderDesk(room, edition, phoneHostOf(request), moderatorUrl))
}

/** Calls the desk's method `action` with the arguments in the request. */
function runAction({ params: { liveId, action }, json }: MockRequest) {
  const desk = findRoom(liveId) && getDesk(liveId!)
  if (!desk || !Object.hasOwn(desk, action!)) return
  const method = desk[action as keyof typeof desk] as unknown
  if (typeof method !== 'function') return
  method(...(json.args as unknown[]))
  return { status: 200 }
}

/** Pages from which a developer controls the live rooms. */
export default {
  'GET /desk/': (request) =>
    request.edition && toHtmlResponse(renderRoomList(request.edition, phoneHostOf(request))),
  'GET /desk/:liveId': showDesk,
  'POST /desk/:liveId/:action': runAction,
} satisfies Routes
