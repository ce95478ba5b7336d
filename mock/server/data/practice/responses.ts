import { findEdition } from '../../../editions.ts'
import { fieldsOf, requireFields } from '../../requestFields.ts'
import { RawResponse, Rejection, type Handler, type MockRequest } from '../../server.ts'
import { signatureOf } from '../../signature.ts'
import { paginate } from '../common.ts'

/**
 * Response to a successful request. The platform also sends it, without any data, if certain records don't
 * exist.
 */
export const success = { status: '200', msg: 'success' }

/** Adds the fields of `success` to a record. They replace the record's own `status`. */
export const withSuccess = (record: object) => ({ ...record, ...success })

/** Response to a valid request that the platform turns down. For invalid requests, use `Rejection`. */
export const failure = (msg: string) => ({ status: '500', msg })

/** Returns the requested page of a list. `hasNext` is always `false`, as in most lists of the platform. */
export function createListResponse<Row>(rows: Row[], request: MockRequest) {
  const { list, total, pages, pageNum } = paginate(rows, fieldsOf(request))
  return { ...success, list, total, pageNum, pages, hasNext: false }
}

/** Fields that every request must have. */
const PUBLIC_FIELDS = ['currentTimeMillis', 'appId', 'siteId', 'versionName', 'platform']

/** Whether a web page outside the host app sent the request. Such pages can't sign their requests. */
const isFromWeb = ({ headers }: MockRequest) =>
  /^http:\/\/[\w-]+\.localhost/.test(headers.origin ?? '')

/** Returns an error message if the site id or the signature is wrong. */
function findErrorMessage(request: MockRequest) {
  const fields = fieldsOf(request)
  const edition = findEdition(fields.siteId)
  if (!edition) return '站点不存在'
  if (!('signature' in fields)) return isFromWeb(request) ? undefined : '缺少签名'
  if (signatureOf(fields, edition.clientSign) !== fields.signature) return '签名错误'
}

/** Returns a response in which ids such as `'80100'` are numbers, as on the platform. */
const withNumericIds = (response: object): object =>
  JSON.parse(
    JSON.stringify(response, (name, value) =>
      /(^id|Id)$/.test(name) && /^\d{1,15}$/.test(value) ? Number(value) : value,
    ),
  )

/**
 * Rejects requests to the practice platform if a field is missing, or if the site id or signature is wrong.
 * Fields may be empty. Only web pages outside the host app may leave out the signature.
 *
 * @param names names of the required fields, separated by spaces
 */
export const requirePracticeFields = (names: string, handler: Handler) =>
  requireFields([...PUBLIC_FIELDS, ...names.split(' ').filter(Boolean)].join(' '), (request) => {
    const errorMessage = findErrorMessage(request)
    if (errorMessage) return new Rejection(errorMessage)
    const response = handler(request)
    const isJson = !(response instanceof Rejection || response instanceof RawResponse)
    return isJson ? withNumericIds(Object(response)) : response
  })

export const PAGE_FIELDS = 'pageNum pageSize'

/**
 * Creates a handler that returns the requested page of a list. In its response, `pages` is the number of pages.
 * `hasNext` is always `false`, as in most lists of the platform.
 *
 * @param names names of the required fields, separated by spaces
 * @param findRows returns the whole list
 */
export const handleList = (names: string, findRows: (request: MockRequest) => object[]) =>
  requirePracticeFields(`${PAGE_FIELDS} ${names}`, (request) =>
    createListResponse(findRows(request), request),
  )

/**
 * Like `handleList`, but the response has a correct `hasNext` instead of the number of pages. If `findRows`
 * returns `undefined` for a record, the page is one row shorter, as if the record had just been deleted.
 */
export const handleListWithHasNext = (
  names: string,
  findRows: (request: MockRequest) => (object | undefined)[],
) =>
  requirePracticeFields(`${PAGE_FIELDS} ${names}`, (request) => {
    const { list, pageNum, pages } = createListResponse(findRows(request), request)
    return { ...success, list: list.filter(Boolean), hasNext: pageNum < pages }
  })

/**
 * Like `handleList`, but each response claims to be the only page: `total` is the number of rows in it, and
 * `pages` is 1.
 */
export const handleListWithoutTotals = (
  names: string,
  findRows: (request: MockRequest) => object[],
) =>
  requirePracticeFields(`${PAGE_FIELDS} ${names}`, (request) => {
    const { list, pageNum } = createListResponse(findRows(request), request)
    return { ...success, list, total: list.length, pageNum, pages: 1, hasNext: false }
  })

const REGION_FIELDS =
  'regionFirst regionFirstCode regionSecond regionSecondCode regionThird regionThirdCode'.split(' ')

/** Returns the named fields and the region fields of a request as strings. Missing fields become `''`. */
export function pickTexts<Name extends string>(request: MockRequest, ...names: Name[]) {
  const fields = fieldsOf(request)
  const texts = [...names, ...REGION_FIELDS].map((name) => [name, String(fields[name] ?? '')])
  return Object.fromEntries(texts) as Record<Name, string>
}
