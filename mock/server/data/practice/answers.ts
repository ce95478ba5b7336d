import { editionOf } from '../../../editions.ts'
import { asked, needs } from '../../requestFields.ts'
import { Refusal, Reply, type Call, type Handler } from '../../server.ts'
import { signatureOf } from '../../signature.ts'
import { pageOf } from '../common.ts'

/** All that is answered where nothing else is to be said, in some places also for what doesn't exist any more. */
export const done = { status: '200', msg: 'success' }

/** A record as an answer: its fields stand beside the envelope's, which has the last word on `status`. */
export const recordOf = (record: object) => ({ ...record, ...done })

/** What the platform won't do, though the call is a right one. */
export const sorry = (msg: string) => ({ status: '500', msg })

/** A page of a list. Most say by `pages` alone whether they go on: nobody sets their `hasNext`. */
export function listed<Row>(rows: Row[], call: Call) {
  const { list, total, pages, pageNum } = pageOf(rows, asked(call))
  return { ...done, list, total, pageNum, pages, hasNext: false }
}

/** What every call names, and the host app adds. */
const PUBLIC = ['currentTimeMillis', 'appId', 'siteId', 'versionName', 'platform']

/** Pages in a browser come from a media centre's server and sign nothing. */
const isFromWeb = ({ headers }: Call) => /^http:\/\/[\w-]+\.localhost/.test(headers.origin ?? '')

function faultOf(call: Call) {
  const fields = asked(call)
  const edition = editionOf(fields.siteId)
  if (!edition) return '站点不存在'
  if (!('signature' in fields)) return isFromWeb(call) ? undefined : '缺少签名'
  if (signatureOf(fields, edition.clientSign) !== fields.signature) return '签名错误'
}

/** Some of its tables number their records: what is a text everywhere else is a number then. */
const withNumbers = (answer: object): object =>
  JSON.parse(
    JSON.stringify(answer, (name, value) =>
      /(^id|Id)$/.test(name) && /^\d{1,15}$/.test(value) ? Number(value) : value,
    ),
  )

/** Answers a call of the practice's pages that has all the named fields, be they empty. */
export const practised = (names: string, handler: Handler) =>
  needs([...PUBLIC, ...names.split(' ').filter(Boolean)].join(' '), (call) => {
    const fault = faultOf(call)
    const answer = fault ? new Refusal(fault) : handler(call)
    const isRecord = !(answer instanceof Refusal || answer instanceof Reply)
    return isRecord ? withNumbers(Object(answer)) : answer
  })

export const PAGE = 'pageNum pageSize'

/** An answer that is a list, page by page. */
export const paged = (names: string, find: (call: Call) => object[]) =>
  practised(`${PAGE} ${names}`, (call) => listed(find(call), call))

/**
 * A list that says by `hasNext` alone whether it goes on. What is nothing there was taken back
 * meanwhile: it counts, and its page is a row short.
 */
export const pagedBriefly = (names: string, find: (call: Call) => (object | undefined)[]) =>
  practised(`${PAGE} ${names}`, (call) => {
    const { list, pageNum, pages } = listed(find(call), call)
    return { ...done, list: list.filter(Boolean), hasNext: pageNum < pages }
  })

/** A list that knows of nothing but the page that it gives. */
export const pagedBlindly = (names: string, find: (call: Call) => object[]) =>
  practised(`${PAGE} ${names}`, (call) => {
    const { list, pageNum } = listed(find(call), call)
    return { ...done, list, total: list.length, pageNum, pages: 1, hasNext: false }
  })

const REGION =
  'regionFirst regionFirstCode regionSecond regionSecondCode regionThird regionThirdCode'.split(' ')

/** The texts of a form by their names, and where it places something; what was left out is empty. */
export function textsOf<Name extends string>(call: Call, ...names: Name[]) {
  const fields = asked(call)
  const texts = [...names, ...REGION].map((name) => [name, String(fields[name] ?? '')])
  return Object.fromEntries(texts) as Record<Name, string>
}
