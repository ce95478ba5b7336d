import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { builtApps, liveApps } from './appFiles.ts'
import { editions, showcase } from './editions.ts'
import { createPhone } from './phoneServer.ts'
import { openRooms } from './server/live/open.ts'
import { FIRST } from './server/live/schedule.ts'
import { playStaff } from './server/review/staff.ts'
import { loadFamilies } from './server/routes.ts'
import { createCentre } from './server/server.ts'
import { textMessages } from './textMessages.ts'

export interface StandIns {
  /** Address of the phone's home screen. */
  phone: string
  /** Address of a page that leads a plain browser to the mini-apps. */
  web: string
  port: number
  centre: ReturnType<typeof createCentre>
  /** The live rooms, each with its producer's desk. */
  rooms: ReturnType<typeof openRooms>
  close: () => Promise<void>
}

/** An address within a mini-app's folder: in the phone, or as the media centre publishes it. */
const APP = /^\/(?:mapps|h5|statics)\/([\w-]+)\/?(.*)$/

/** Folders of the mini-apps that are published under another name. */
const FOLDERS: Record<string, string> = {
  broadcast: 'BROADCAST',
  circle: 'Circle',
  inquiry: 'Inquiry',
  newspaper: 'QV_Client',
  'qvmm-find-h5': 'Inquiry',
  'qvmm-live-h5': 'LIVE',
}

/** What pages ask of the place that they come from when they were opened as pages of the web. */
const WEB_CALLS = /^\/(json|applet|miniapp|\w+api|mediaApi|captcha)\//

/**
 * Plays the world around the mini-apps on one port: `localhost` is the phone, every name under
 * `.localhost` a host of the media centre, with an origin of its own.
 *
 * @param options.apps `built` serves `dist/`, `live` the sources
 * @param options.port 0 takes any free one
 */
export async function serve({ apps = 'built' as 'built' | 'live', port = 0 } = {}) {
  const server = createServer()
  await new Promise<void>((ready, failed) => {
    server.once('error', failed)
    server.listen(port, '127.0.0.1', ready)
  })
  const taken = (server.address() as AddressInfo).port
  const files = apps === 'live' ? liveApps(taken, server) : builtApps(taken)
  const centre = createCentre(taken, await loadFamilies())
  const plainest = { phone: editions[0]!, web: editions[0]! } // with which journeys begin
  const start = apps === 'live' ? showcase : plainest
  const phone = createPhone(taken, start.phone, apps === 'live')
  const rooms = openRooms(server, taken)
  if (apps === 'live') rooms.of(FIRST).talk()
  const staff = apps === 'live' ? playStaff(() => centre.calls.map(({ site }) => site)) : undefined

  server.on('request', async (request, response) => {
    try {
      const { hostname, pathname } = new URL(`http://${request.headers.host}${request.url}`)
      const isPhone = hostname === 'localhost' || hostname === '127.0.0.1'
      const [, name = '', path = ''] = APP.exec(pathname) ?? []
      const app = FOLDERS[name] ?? name
      const head = textMessages + (isPhone ? phone.head() : '')
      if (app && (await files.serve(request, response, app, path, head))) return
      if (isPhone && !WEB_CALLS.test(pathname)) await phone.answer(request, response)
      else
        await centre.answer(request, response, isPhone ? `${start.phone.host}.localhost` : hostname)
    } catch (error) {
      console.error(error)
      if (!response.headersSent) response.writeHead(500)
      response.end()
    }
  })

  return {
    phone: `http://localhost:${taken}/`,
    web: `http://${start.web.host}.localhost:${taken}/`,
    port: taken,
    centre,
    rooms,
    async close() {
      clearInterval(staff)
      rooms.close()
      await files.close()
      server.closeAllConnections()
      await new Promise((closed) => server.close(closed))
    },
  } satisfies StandIns
}
