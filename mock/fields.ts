import type { IncomingMessage } from 'node:http'
import { buffer } from 'node:stream/consumers'

/** Values by name: texts and files when they came in a query or a form, anything from JSON. */
export type Fields = Record<string, unknown>

/** Without a prototype, because the names come from outside. */
const emptyRecord = (): Fields => Object.create(null)

/**
 * Puts fields together again: `a[]` is an element of the list `a`, `a[b]` a member of a record, and
 * a name that comes twice stands for a list.
 */
export function toFields(entries: Iterable<[name: string, value: unknown]>) {
  const fields = emptyRecord()
  for (const [name, value] of entries) {
    const inner = [...name.matchAll(/\[(.*?)\]/g)].map(([, key]) => key!)
    const keys = [name.split('[')[0]!, ...inner]
    let place = fields
    keys.forEach((key, at) => {
      const own = Array.isArray(place) && !key ? place.length : key
      const next = keys[at + 1]
      if (next === undefined) place[own] = own in place ? [place[own], value].flat() : value
      else place = (place[own] ??= ['', '0'].includes(next) ? [] : emptyRecord()) as Fields
    })
  }
  return fields
}

/**
 * What a request carries. Who expects a form finds nothing in JSON, and the reverse; a file that comes
 * by itself is the form's `file`.
 */
export async function readBody(request: IncomingMessage) {
  const type = request.headers['content-type'] ?? ''
  const body = await buffer(request)
  if (type.includes('json') && body.length) {
    return { form: emptyRecord(), json: JSON.parse(String(body)) as Fields }
  }
  if (request.method === 'PUT') {
    return { form: toFields([['file', new Blob([body], { type })]]), json: emptyRecord() }
  }
  const isForm = body.length > 0 && /multipart|form-urlencoded/.test(type)
  const form = isForm
    ? await new Response(body, { headers: { 'content-type': type } }).formData()
    : []
  return { form: toFields(form), json: emptyRecord() }
}
