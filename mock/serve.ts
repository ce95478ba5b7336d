import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { createBuiltAppServer, createDevAppServer } from './appServer.ts'
import { demoEditions, editions } from './editions.ts'
import { createPhoneServer } from './phoneServer.ts'
import { DEFAULT_LIVE_ID } from './server/live/sampleRooms.ts'
import { startLiveRooms } from './server/live/startLiveRooms.ts'
import { loadRoutes } from './server/loadRoutes.ts'
import { startAutoReview } from './server/review/autoReview.ts'
import { createMockServer } from './server/server.ts'
import { smsPopupScript } from './smsPopup.ts'

export interface Mocks {
  /** URL of the mock phone. */
  phoneUrl: string
  /** URL of a page with links to the mini-apps, for ordinary browsers. */
  webUrl: string
  port: number
  server: ReturnType<typeof createMockServer>
  /** Controls the live streams. */
  liveRooms: ReturnType<typeof startLiveRooms>
  close: () => Promise<void>
}

/**
 * Path of a file in a mini-app. It starts with `/mapps/` on the mock phone, and with `/h5/` or `/statics/` on
 * the web.
 */
const APP_FILE = /^\/(?:mapps|h5|statics)\/([\w-]+)\/?(.*)$/

/**
 * Source folders of the mini-apps, by the name of their published folder. Only contains folders whose names
 * differ.
 */
const PUBLISHED_FOLDERS: Record<string, string> = {
  broadcast: 'BROADCAST',
  circle: 'Circle',
  inquiry: 'Inquiry',
  newspaper: 'QV_Client',
  'qvmm-find-h5': 'Inquiry',
  'qvmm-live-h5': 'LIVE',
}

/**
 * Paths of the API requests that web pages send to their own origin. On the phone's origin the mock server
 * handles these paths, too, because mini-apps can also run there as web pages.
 */
const API_PATH = /^\/(json|applet|miniapp|\w+api|mediaApi|captcha)\//

/**
 * Starts the mock phone and the mock server on one port: `localhost` is the phone, and each subdomain such as
 * `medran.localhost` is one of the servers.
 *
 * @param options.isDev serves the sources of the mini-apps instead of the built ones, and prepares the mocks
 * for people who try the mini-apps: starts with editions that have more features, logs a user in, adds new
 * comments to a live room, and approves texts by users after a minute
 * @param options.port 0 for any free port
 */
export async function serve({ isDev = false, port: wantedPort = 0 } = {}) {
  const httpServer = createServer()
  await new Promise<void>((resolve, reject) => {
    httpServer.once('error', reject)
    httpServer.listen(wantedPort, '127.0.0.1', resolve)
  })
  const { port } = httpServer.address() as AddressInfo

  const appServer = isDev ? createDevAppServer(port, httpServer) : createBuiltAppServer(port)
  const server = createMockServer(port, await loadRoutes())
  const startEditions = isDev ? demoEditions : { phone: editions[0]!, web: editions[0]! }
  const phone = createPhoneServer(port, startEditions.phone, isDev)
  const liveRooms = startLiveRooms(httpServer, port)
  if (isDev) liveRooms.getDesk(DEFAULT_LIVE_ID).setCommentRate()
  const reviewTimer = isDev
    ? startAutoReview(() => server.requests.map(({ edition }) => edition))
    : undefined

  httpServer.on('request', async (request, response) => {
    try {
      const { hostname, pathname } = new URL(`http://${request.headers.host}${request.url}`)
      const isPhone = hostname === 'localhost' || hostname === '127.0.0.1'
      const [, folder = '', path = ''] = APP_FILE.exec(pathname) ?? []
      const app = PUBLISHED_FOLDERS[folder] ?? folder
      const headHtml = smsPopupScript + (isPhone ? phone.bridgeScript : '')
      if (app && (await appServer.serve(request, response, app, path, headHtml))) return
      if (isPhone && !API_PATH.test(pathname)) {
        phone.handleRequest(request, response)
        return
      }
      const serverName = isPhone ? `${startEditions.phone.subdomain}.localhost` : hostname
      await server.handleRequest(request, response, serverName)
    } catch (error) {
      console.error(error)
      if (!response.headersSent) response.writeHead(500)
      response.end()
    }
  })

  return {
    phoneUrl: `http://localhost:${port}/`,
    webUrl: `http://${startEditions.web.subdomain}.localhost:${port}/`,
    port,
    server,
    liveRooms,
    async close() {
      clearInterval(reviewTimer)
      liveRooms.close()
      await appServer.close()
      httpServer.closeAllConnections()
      await new Promise((resolve) => httpServer.close(resolve))
    },
  } satisfies Mocks
}
