import type { IncomingMessage, ServerResponse } from 'node:http'
import { setTimeout } from 'node:timers/promises'
import { editions, type Edition } from '../editions.ts'
import { sendResponse } from '../files.ts'
import { toLocalUrls } from '../settings.ts'
import { listFault } from './data/common.ts'
import { withNulls } from './nullFields.ts'
import { parseFields, readBody, type Fields } from './requestBody.ts'

/** A parsed request, as the handler of a route gets it. */
export interface MockRequest {
  method: string
  path: string
  /** Edition in the host name. `undefined` on servers that all editions share. */
  edition: Edition | undefined
  /** Values of the `:name` parts of the route. */
  params: Record<string, string>
  query: Fields
  /** Fields of a form, including files. */
  form: Fields
  /** Fields of a JSON body. */
  json: Fields
  headers: IncomingMessage['headers']
}

interface HandledRequest extends MockRequest {
  /** Return value of the handler. `undefined` until the handler has finished. */
  response: unknown
}

/**
 * Returns the response or a promise of it: a `RawResponse`, or any other value to send as JSON. If it
 * returns `undefined`, the next matching route handles the request. If none does, the status is 404.
 */
export type Handler = (request: MockRequest) => unknown

/**
 * Handlers by method, server and path, for example:
 *
 *     'GET /json/channel/:alias/list.json'
 *     'POST market/shopapi/uvapi/goods/findGoodsByGroupId'
 *
 * Routes without a server belong to the main server of each edition, such as `medran.localhost`. Routes with
 * the server `*` belong to all servers. Changes that users make are kept in memory until the mock server
 * stops.
 */
export type Routes = Record<string, Handler>

/** A response that isn't JSON, or whose HTTP status isn't 200. */
export class RawResponse {
  constructor(
    readonly body: string | Buffer,
    readonly type = 'text/plain',
    readonly status = 200,
  ) {}
}

/**
 * The JSON response to an invalid request, for example one without a signature. Tests find such
 * requests with `rejectedRequests`.
 */
export class Rejection {
  readonly status = '401'
  constructor(readonly msg: string) {}
}

/** A fault for the mock server to simulate. */
export interface Fault {
  /**
   * Text in the paths of the affected requests, such as `getLiveList`. `''` affects all requests. Paths that
   * start with `/native/` always work.
   */
  path: string
  /**
   * - `fail`: HTTP status 500
   * - `missing`: HTTP status 404
   * - `nonsense`: HTML instead of the response
   * - `empty`: a response without content
   * - `expired`: JSON with `status: 406`, as for an expired login
   * - `late`: responds after `ms`
   * - `silent`: never responds
   * - `lost`: handles the request, but the connection breaks before the response is complete
   * - `nulls`: `null` instead of the last item of each list with several items
   * - `nullFields`: `null` for all empty fields, not only for those of some records
   * - `noNulls`: no `null` for empty fields
   * - `newEntries`, `largeTotal`: see `listFault`
   */
  kind:
    | keyof typeof FAULTY_RESPONSES
    | (typeof LIST_FAULTS)[number]
    | 'silent'
    | 'late'
    | 'nulls'
    | 'lost'
    | 'nullFields'
    | 'noNulls'
  /** Delay of `late` in milliseconds, 3000 by default. */
  ms?: number
  /** Number of requests that work before the fault begins. */
  skip?: number
  /** Number of affected requests. All if omitted. */
  times?: number
}

const toJsonResponse = (value: unknown) =>
  new RawResponse(JSON.stringify(value), 'application/json')

const NOT_FOUND = new RawResponse('Not found', 'text/plain', 404)

/** Responses that the server sends instead of calling a handler, by kind of fault. */
const FAULTY_RESPONSES = {
  fail: new RawResponse('Internal Server Error', 'text/plain', 500),
  missing: NOT_FOUND,
  nonsense: new RawResponse('<html><body>Bad gateway</body></html>', 'text/html'),
  empty: new RawResponse(''),
  expired: toJsonResponse({ status: 406, msg: '登录已过期' }),
}

const LIST_FAULTS = ['newEntries', 'largeTotal'] as const

const hasFaultyResponse = (kind?: string): kind is keyof typeof FAULTY_RESPONSES =>
  !!kind && kind in FAULTY_RESPONSES

/** Returns a copy of JSON data in which `null` replaces the last item of each list with several items. */
const withNullItems = (value: unknown) =>
  JSON.parse(JSON.stringify(value), (_, inner) =>
    Array.isArray(inner) && inner.length > 1 ? [...inner.slice(0, -1), null] : inner,
  )

/**
 * Replaces some of the empty fields in a JSON text with `null`, as real servers do. Some kinds of `fault`
 * replace more values, or none.
 */
function addNulls(json: string, fault?: Fault['kind']) {
  if (!json || fault === 'noNulls') return json
  const value = withNulls(JSON.parse(json), fault === 'nullFields' ? 'all' : 'some')
  return JSON.stringify(fault === 'nulls' ? withNullItems(value) : value)
}

function toRawResponse(value: unknown) {
  if (value instanceof RawResponse) return value
  return value === undefined ? NOT_FOUND : toJsonResponse(value)
}

/** Maximum number of requests in the list `requests`. Older requests are removed. */
const MAX_REQUESTS = 1000

/** Splits a host name: `market.lurmos.localhost` is the server `market` of the edition `lurmos`. */
function parseHostname(hostname: string) {
  const labels = hostname.split('.').slice(0, -1)
  const edition = editions.find(({ subdomain }) => labels.includes(subdomain))
  return {
    edition,
    server: labels.filter((label) => label !== edition?.subdomain).join('.'),
  }
}

function parseRoute([route, handler]: [string, Handler]) {
  const [method, serverAndPath] = route.split(' ') as [string, string]
  const pathStart = serverAndPath.indexOf('/')
  const pattern = serverAndPath
    .slice(pathStart)
    .replaceAll('.', '\\.')
    .replace(/:(\w+)/g, '(?<$1>[^/]+?)')
  return {
    method,
    server: serverAndPath.slice(0, pathStart),
    path: new RegExp(`^${pattern}$`),
    handler,
  }
}

/** Origins whose pages may read responses: those of the mock host and of the mock server. */
const ALLOWED_ORIGINS = /^http:\/\/([\w.-]+\.)?(localhost|127\.0\.0\.1)(:\d+)?$/

function corsHeaders({
  origin = '',
  ...headers
}: IncomingMessage['headers']): Record<string, string> {
  if (!ALLOWED_ORIGINS.test(origin)) return {}
  return {
    'access-control-allow-origin': origin,
    'access-control-allow-credentials': 'true',
    'access-control-allow-headers': headers['access-control-request-headers'] ?? '',
    'access-control-allow-methods': 'GET, POST, PUT',
    'access-control-expose-headers': 'etag, x-oss-request-id',
    vary: 'origin',
  }
}

/**
 * Closes the connection in the middle of a response. Without the first part of the response, browsers
 * would send the request again.
 */
function breakConnection(response: ServerResponse, headers: Record<string, string>) {
  response.writeHead(200, { ...headers, 'content-length': 2 })
  response.write('{', () => response.destroy())
}

/**
 * Creates the mock of all servers that the mini-apps use. The host name of a request chooses the server.
 *
 * @param port port of the HTTP server, for the URLs in responses
 */
export function createMockServer(port: number, routeTables: Routes[]) {
  const routes = routeTables.flatMap((table) => Object.entries(table).map(parseRoute))
  const requests: HandledRequest[] = []
  let faults: Fault[] = []

  function setFaults(newFaults: Fault[]) {
    faults = newFaults.map((fault) => ({ ...fault })) // copies, because `takeFault` changes them
  }

  /** Returns the fault to simulate for a request, and counts down its `skip` or `times`. */
  function takeFault(path: string): Fault | undefined {
    // These paths are for the mock host. It simulates faults and adds `null` fields itself, so these requests
    // always work.
    if (path.startsWith('/native/')) return { path, kind: 'noNulls' }
    const fault = faults.find((candidate) => path.includes(candidate.path) && candidate.times !== 0)
    if (fault?.skip) {
      fault.skip--
      return
    }
    if (fault?.times) fault.times--
    return fault
  }

  function callHandler(request: MockRequest, server: string) {
    for (const route of routes) {
      if (route.method !== request.method || !['*', server].includes(route.server)) continue
      const match = route.path.exec(request.path)
      if (!match) continue
      for (const [name, value] of Object.entries(match.groups ?? {})) {
        request.params[name] = decodeURIComponent(value)
      }
      const response = route.handler(request)
      if (response !== undefined) return response
    }
  }

  return {
    /** The latest requests with their responses, newest last. */
    requests,
    /** Returns the latest requests that got a `Rejection`. */
    rejectedRequests: () => requests.filter(({ response }) => response instanceof Rejection),
    /** Simulates these faults from now on, instead of earlier ones. */
    setFaults,

    async handleRequest(
      httpRequest: IncomingMessage,
      httpResponse: ServerResponse,
      hostname: string,
    ) {
      const headers = corsHeaders(httpRequest.headers)
      if (httpRequest.method === 'OPTIONS') {
        httpResponse.writeHead(204, headers).end()
        return
      }

      const body = await readBody(httpRequest).catch(() => undefined)
      if (!body) {
        httpResponse.writeHead(400, headers).end()
        return
      }

      const { pathname: path, searchParams } = new URL(`http://${hostname}${httpRequest.url}`)
      if (path === '/faults') {
        setFaults(body.json.list as Fault[])
        httpResponse.writeHead(204, headers).end()
        return
      }

      const { edition, server } = parseHostname(hostname)
      const request: HandledRequest = {
        method: httpRequest.method!,
        path,
        edition,
        params: {},
        headers: httpRequest.headers,
        query: parseFields(searchParams),
        ...body,
        response: undefined,
      }
      requests.push(request)
      requests.splice(0, requests.length - MAX_REQUESTS)

      const { kind: fault, ms = 3000 } = takeFault(path) ?? {}
      if (fault === 'silent') return
      if (fault === 'late') await setTimeout(ms)
      request.response = hasFaultyResponse(fault)
        ? FAULTY_RESPONSES[fault]
        : await listFault.run(
            LIST_FAULTS.find((kind) => kind === fault),
            () => callHandler(request, server),
          )
      if (fault === 'lost') {
        breakConnection(httpResponse, headers)
        return
      }

      const { body: rawContent, type, status } = toRawResponse(request.response)
      const content = type === 'application/json' ? addNulls(String(rawContent), fault) : rawContent
      const localContent = typeof content === 'string' ? toLocalUrls(content, port) : content
      if (type.startsWith('image/')) headers['cache-control'] = 'max-age=3600'
      sendResponse(httpRequest, httpResponse, localContent, type, { status, headers })
    },
  }
}
