import type { IncomingMessage, ServerResponse } from 'node:http'
import { setTimeout } from 'node:timers/promises'
import { editions, type Edition } from '../editions.ts'
import { readBody, toFields, type Fields } from '../fields.ts'
import { send } from '../files.ts'
import { playedHere } from '../settings.ts'
import { withNulls } from './nullFields.ts'

export interface Call {
  method: string
  path: string
  /** The edition whose server was addressed; none at a server that all editions share. */
  site: Edition | undefined
  /** The named pieces of the path. */
  params: Record<string, string>
  query: Fields
  /** Fields of a form, files included. */
  form: Fields
  /** Members of a JSON record. */
  json: Fields
  headers: IncomingMessage['headers']
}

interface Answered extends Call {
  answer: unknown
}

/** Answers a call, at once or by a promise: a record goes out as JSON, nothing as 404. */
export type Handler = (call: Call) => unknown

/**
 * What a family of paths answers, by method, server and path. Most paths belong to an edition's own
 * server; another server is named before the path, and `*` stands for every one:
 *
 *     'GET /json/channel/:alias/list.json'
 *     'POST market/shopapi/uvapi/goods/findGoodsByGroupId'
 *
 * What users do is remembered in variables of the family's file, for as long as the centre runs.
 */
export type Family = Record<string, Handler>

/** An answer that is not JSON, or not a success. */
export class Reply {
  constructor(
    readonly body: string | Buffer,
    readonly type = 'text/plain',
    readonly status = 200,
  ) {}
}

/** The envelope that a call gets when the centre won't serve it. Journeys ask for `refused`. */
export class Refusal {
  readonly status = '401'
  constructor(readonly msg: string) {}
}

/** How the centre misbehaves on request. */
export interface Trouble {
  /** For every path that holds this text; the empty text is in all. `/native/` is spared. */
  path: string
  /**
   * `missing` answers 404, `late` after `ms`, `silent` never, `expired` with the status 406 in its
   * envelope. `nulls` puts a `null` in place of an entry of every list, `lost` does what was asked
   * and loses the answer. Some records write `null` for what they lack by themselves; with `bare` all do,
   * with `plain` none.
   */
  kind: keyof typeof MISHAPS | 'silent' | 'late' | 'nulls' | 'lost' | 'bare' | 'plain'
  ms?: number
  /** How often; always when absent. */
  times?: number
}

const json = (answer: unknown) => new Reply(JSON.stringify(answer), 'application/json')

const NOT_FOUND = new Reply('Not found', 'text/plain', 404)

const MISHAPS = {
  fail: new Reply('Internal Server Error', 'text/plain', 500),
  missing: NOT_FOUND,
  nonsense: new Reply('<html><body>Bad gateway</body></html>', 'text/html'),
  expired: json({ status: 406, msg: '登录已过期' }),
}

const isMishap = (kind?: string): kind is keyof typeof MISHAPS => !!kind && kind in MISHAPS

/** The same answer, with a `null` in place of the last of several entries in a list. */
const withGaps = (answer: unknown) =>
  JSON.parse(JSON.stringify(answer), (_, value) =>
    Array.isArray(value) && value.length > 1 ? [...value.slice(0, -1), null] : value,
  )

/** An answer as a real service would write it. */
function writeOut(text: string, kind?: Trouble['kind']) {
  if (!text || kind === 'plain') return text
  const answer = withNulls(JSON.parse(text), kind === 'bare' ? 'all' : 'some')
  return JSON.stringify(kind === 'nulls' ? withGaps(answer) : answer)
}

function toReply(answer: unknown) {
  if (answer instanceof Reply) return answer
  return answer === undefined ? NOT_FOUND : json(answer)
}

/** How many calls are kept for whoever asks about them. */
const REMEMBERED = 1000

/** Which server a host name means: `market.lurmos.localhost` is the edition's own `market`. */
function addressed(host: string) {
  const labels = host.split('.').slice(0, -1)
  const site = editions.find((edition) => labels.includes(edition.host))
  return { site, server: labels.filter((label) => label !== site?.host).join('.') }
}

function toRoute([route, handler]: [string, Handler]) {
  const [method, address] = route.split(' ') as [string, string]
  const start = address.indexOf('/')
  const path = address
    .slice(start)
    .replaceAll('.', '\\.')
    .replace(/:(\w+)/g, '(?<$1>[^/]+?)')
  return { method, server: address.slice(0, start), path: new RegExp(`^${path}$`), handler }
}

/** The pages of the phone and of the centre itself may read answers, with cookies. */
const ORIGINS = /^http:\/\/([\w.-]+\.)?(localhost|127\.0\.0\.1)(:\d+)?$/

function letIn({ origin = '', ...headers }: IncomingMessage['headers']): Record<string, string> {
  if (!ORIGINS.test(origin)) return {}
  return {
    'access-control-allow-origin': origin,
    'access-control-allow-credentials': 'true',
    'access-control-allow-headers': headers['access-control-request-headers'] ?? '',
    'access-control-allow-methods': 'GET, POST, PUT',
    'access-control-expose-headers': 'etag, x-oss-request-id',
    vary: 'origin',
  }
}

/** Ends the connection in the middle of an answer: had none begun, the browser would ask again. */
const lose = (response: ServerResponse, headers: Record<string, string>) =>
  response.writeHead(200, { ...headers, 'content-length': 2 }).write('{', () => response.destroy())

/** The media centre's servers, under every host name at once. */
export function createCentre(port: number, families: Family[]) {
  const routes = families.flatMap((family) => Object.entries(family).map(toRoute))
  const calls: Answered[] = []
  let troubles: Trouble[] = []

  function trouble(list: Trouble[]) {
    troubles = list.map((one) => ({ ...one })) // `times` is counted down
  }

  function takeTrouble(path: string): Trouble | undefined {
    // What the host app asks in a way of its own succeeds whatever happens, and it hands it on itself.
    if (path.startsWith('/native/')) return { path, kind: 'plain' }
    const found = troubles.find((one) => path.includes(one.path) && one.times !== 0)
    if (found?.times) found.times--
    return found
  }

  function handle(call: Call, server: string) {
    for (const route of routes) {
      if (route.method !== call.method || !['*', server].includes(route.server)) continue
      const found = route.path.exec(call.path)
      if (!found) continue
      for (const [name, piece] of Object.entries(found.groups ?? {})) {
        call.params[name] = decodeURIComponent(piece)
      }
      const answer = route.handler(call)
      if (answer !== undefined) return answer // or another family may know it
    }
  }

  return {
    /** The calls that came in lately, newest last, with what they got. */
    calls,
    /** Those among them that the centre wouldn't serve. */
    refused: () => calls.filter(({ answer }) => answer instanceof Refusal),
    /** Misbehaves like this from now on; an empty list mends everything. */
    trouble,

    async answer(request: IncomingMessage, response: ServerResponse, host: string) {
      const headers = letIn(request.headers)
      if (request.method === 'OPTIONS') {
        response.writeHead(204, headers).end()
        return
      }

      const body = await readBody(request).catch(() => undefined)
      if (!body) {
        response.writeHead(400, headers).end()
        return
      }

      const { pathname: path, searchParams } = new URL(`http://${host}${request.url}`)
      if (path === '/trouble') {
        trouble(body.json.list as Trouble[])
        response.writeHead(204, headers).end()
        return
      }

      const { site, server } = addressed(host)
      const query = toFields(searchParams)
      const call: Answered = {
        method: request.method!,
        path,
        site,
        params: {},
        headers: request.headers,
        query,
        ...body,
        answer: undefined,
      }
      calls.splice(0, calls.push(call) - REMEMBERED)

      const { kind, ms = 3000 } = takeTrouble(path) ?? {}
      if (kind === 'silent') return
      if (kind === 'late') await setTimeout(ms)
      call.answer = isMishap(kind) ? MISHAPS[kind] : await handle(call, server)
      if (kind === 'lost') {
        lose(response, headers)
        return
      }

      const { body: given, type, status } = toReply(call.answer)
      const content = type === 'application/json' ? writeOut(String(given), kind) : given
      const out = typeof content === 'string' ? playedHere(content, port) : content
      if (type.startsWith('image/')) headers['cache-control'] = 'max-age=3600'
      send(request, response, out, type, { status, headers })
    },
  }
}
