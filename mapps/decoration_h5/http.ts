import { emptyIfMissing, NOT_FOUND_OR_FORBIDDEN, parseFileOrWebPage } from 'kit/api/missingFiles'
import { throwIfRejected, type ListResponse } from 'kit/api/responses'
import { hashValues } from 'kit/crypto/md5'
import {
  createHttp,
  FORM_HEADERS,
  isOutcomeUnknown,
  type HttpCall,
  type HttpError,
  type Interceptor,
  type ResultPair,
} from 'kit/http'
import { readerNamed, user } from '#reader'
import { getSiteInfo, siteHost } from '#site'
import { lesseeCode } from '#tenant'
import { variant } from '#variant'

const timeout = 30_000
const headers = { 'x-requested-with': 'XMLHttpRequest' }

/** A name from outside, as one piece of a path. */
export const segment = (name: string | number) => encodeURIComponent(name)

/** The names that are left which lead to another folder. */
const withinFolder: Interceptor = ({ url }) => {
  if (/^\/(.*\/)?\.\.?(\/|$)/.test(url)) throw new Error('No such file')
}

const site: Interceptor = async (call) => {
  call.baseUrl = await siteHost()
}

const at =
  (base: string): Interceptor =>
  (call) => {
    call.baseUrl = base
  }

/** No cache answers for what operators may have changed. */
const fresh: Interceptor = (call) => {
  call.query = { ...call.query, _t: Date.now() }
}

/** The site and the reader are always named, an unknown one by an empty text. */
const signed: Interceptor = async (call) => {
  const [{ id, apiSign }] = await Promise.all([getSiteInfo(), readerNamed()])
  const part = call.method === 'GET' ? 'query' : 'body'
  const fields = {
    ...call[part],
    siteId: id ?? '',
    userId: user.value.id ?? '',
    currentTimeMillis: Date.now(),
  }
  call[part] = { ...fields, signature: hashValues([...Object.values(fields), apiSign]) }
}

const tenant: Interceptor = (call) => {
  if (lesseeCode.value) call.headers.lesseecode ??= lesseeCode.value
}

/** The browser names the kind of a form of many parts itself, with what parts them. */
const inParts: Interceptor = (call) => {
  call.files = {}
}

// None of their calls throws.

const service = { timeout, headers, parseResponse: throwIfRejected }
const formService = { ...service, headers: { ...FORM_HEADERS, ...headers } }

/** The site's own services. */
export const signedClient = createHttp({
  ...formService,
  interceptors: [withinFolder, site, signed],
})

/** The same for what is asked before anybody could sign. */
export const plainClient = createHttp({ ...formService, interceptors: [site] })

/** Published files. */
export const staticClient = createHttp({
  timeout,
  interceptors: [withinFolder, site, fresh],
  parseResponse: parseFileOrWebPage,
})

/** Returns `empty` if a file doesn't exist, because its operators haven't published anything yet. */
export const orEmpty = <File>(request: Promise<ResultPair<File>>, empty: File) =>
  emptyIfMissing(request, empty, NOT_FOUND_OR_FORBIDDEN)

/** Fetches a published list. It is empty if its file doesn't exist. */
export const getPublishedList = <List extends ListResponse<unknown>>(
  ...request: Parameters<typeof staticClient.get>
) => orEmpty(staticClient.get<List>(...request), { status: 200, list: [] } as object as List)

/** Like `throwIfRejected`. The shops reject all requests without a tenant, so a retry is useless then. */
function parseShopResponse(body: unknown, { headers }: HttpCall) {
  try {
    return throwIfRejected(body)
  } catch (exception) {
    const error = exception as HttpError
    const isPermanent = !headers.lesseecode && !isOutcomeUnknown(error)
    throw isPermanent ? { ...error, isPermanent } : error
  }
}

/** The shops, which keep their tenants apart. */
export const lifeClient = createHttp({
  ...service,
  interceptors: [at(variant.shopUrl), tenant],
  parseResponse: parseShopResponse,
})

export const liveClient = createHttp({ ...service, interceptors: [at(variant.liveUrl)] })

export const tokenClient = createHttp({ ...service, interceptors: [at(variant.tokenApi), inParts] })
