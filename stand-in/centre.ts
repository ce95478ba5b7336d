import { createHash } from 'node:crypto'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { text } from 'node:stream/consumers'
import { editionOf } from './editions.ts'
import { send } from './files.ts'
import { playedHere } from './settings.ts'

export interface Call {
  /** The name under which the media centre was addressed, such as `market.localhost`. */
  host: string
  method: string
  path: string
  /** The named pieces of the path. */
  params: Record<string, string>
  query: Record<string, string>
  /** Fields of a form or members of a JSON record. */
  body: Record<string, unknown>
  headers: IncomingMessage['headers']
}

/** Answers a call: a record goes out as JSON, nothing as 404. */
export type Handler = (call: Call) => unknown

/** What a family of paths answers, by method and path: `'GET /json/channel/:alias/list.json'`. */
export type Family = Record<string, Handler>

/** An answer that is not JSON, or not a success. */
export class Reply {
  constructor(
    readonly body: string | Buffer,
    readonly type = 'text/plain',
    readonly status = 200,
  ) {}
}

const signable = (value: unknown) => (Array.isArray(value) ? value.join(',') : String(value))

/** The digest that a signed record must carry: of its values and the secret, sorted as texts. */
function signatureOf(record: Record<string, unknown>, secret: string) {
  const values = Object.entries(record)
    .filter(([name]) => name !== 'signature')
    .map(([, value]) => signable(value))
  return createHash('md5')
    .update([...values, secret].sort().join(''))
    .digest('hex')
}

/** Lets only calls through whose signature was made with the site's secret. */
export const signed =
  (handler: Handler, secret: 'clientSign' | 'apiSign' = 'clientSign'): Handler =>
  (call) => {
    const record = call.body.signature ? call.body : call.query
    const edition = editionOf(record.siteId)
    if (!edition || record.signature !== signatureOf(record, edition[secret])) {
      return { status: '401', msg: '签名错误' }
    }
    return handler(call)
  }

/** How the centre misbehaves on request: for every path that holds `path`. */
export interface Trouble {
  path: string
  /** `fail` answers 500, `nonsense` a page in place of JSON, `silent` nothing, `late` after `ms`. */
  kind: 'fail' | 'nonsense' | 'silent' | 'late'
  ms?: number
}

async function readBody(request: IncomingMessage): Promise<Record<string, unknown>> {
  const type = String(request.headers['content-type'])
  const body = await text(request)
  if (type.includes('form-urlencoded')) return Object.fromEntries(new URLSearchParams(body))
  return type.includes('json') && body ? JSON.parse(body) : {}
}

function matcher(route: string) {
  const [method, path] = route.split(' ') as [string, string]
  const names = [...path.matchAll(/:(\w+)/g)].map(([, name]) => name!)
  const pattern = path.replace(/[.]/g, '\\.').replace(/:\w+/g, '([^/]+?)')
  return { method, names, pattern: new RegExp(`^${pattern}$`) }
}

/** The media centre's servers, under every host name at once. */
export function createCentre(port: number, families: Family[]) {
  const routes = families.flatMap((family) =>
    Object.entries(family).map(([route, handler]) => ({ ...matcher(route), handler })),
  )
  /** Every call that came in, newest last, with what it got. */
  const calls: (Call & { answer: unknown })[] = []
  let troubles: Trouble[] = []

  function find(method: string, path: string) {
    for (const route of routes) {
      const found = route.method === method && route.pattern.exec(path)
      if (!found) continue
      const params = route.names.map((name, at) => [name, decodeURIComponent(found[at + 1]!)])
      return { handler: route.handler, params: Object.fromEntries(params) }
    }
  }

  return {
    calls,
    /** Misbehaves like this from now on; an empty list mends everything. */
    trouble: (list: Trouble[]) => void (troubles = list),

    async answer(request: IncomingMessage, response: ServerResponse, host: string) {
      const { pathname: path, searchParams } = new URL(`http://${host}${request.url}`)
      const method = request.method!
      const headers = {
        'access-control-allow-origin': request.headers.origin ?? '*',
        'access-control-allow-credentials': 'true',
        'access-control-allow-headers':
          request.headers['access-control-request-headers'] ?? 'content-type',
        'access-control-allow-methods': 'GET, POST, PUT, DELETE',
      }
      if (method === 'OPTIONS') return void response.writeHead(204, headers).end()

      const body = await readBody(request)
      if (path === '/trouble') {
        troubles = body.list as Trouble[]
        return send(request, response, '{}', 'application/json', { headers })
      }
      const trouble = troubles.find((one) => path.includes(one.path))
      if (trouble?.kind === 'silent') return
      if (trouble?.kind === 'late')
        await new Promise((done) => setTimeout(done, trouble.ms ?? 3000))
      if (trouble?.kind === 'fail') {
        return send(request, response, 'Internal error', 'text/plain', { status: 500, headers })
      }
      if (trouble?.kind === 'nonsense') {
        return send(request, response, '<html>Bad gateway</html>', 'text/html', { headers })
      }

      const found = find(method, path)
      const query = Object.fromEntries(searchParams)
      const call: Call = {
        ...{ host, method, path, query, body, headers: request.headers },
        params: found?.params ?? {},
      }
      const answer = found?.handler(call)
      calls.push({ ...call, answer })
      const reply =
        answer instanceof Reply
          ? answer
          : answer === undefined
            ? new Reply('Not found', 'text/plain', 404)
            : new Reply(JSON.stringify(answer), 'application/json')
      const out = typeof reply.body === 'string' ? playedHere(reply.body, port) : reply.body
      send(request, response, out, reply.type, { status: reply.status, headers })
    },
  }
}
