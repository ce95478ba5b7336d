import type { IncomingMessage } from 'node:http'
import { buffer } from 'node:stream/consumers'

/**
 * Fields of a request, by name. In a query or form, the values are strings, files, or lists and objects of
 * them.
 */
export type Fields = Record<string, unknown>

/**
 * Creates an object without a prototype, because clients choose the names of the fields, and could send
 * `__proto__`.
 */
const createFields = (): Fields => Object.create(null)

/**
 * Converts the fields of a query or form to an object. Fields with names such as `a[]` or `a[0]` become a
 * list, and so do fields with the same name. A field called `a[b]` becomes a nested object.
 */
export function parseFields(entries: Iterable<[name: string, value: unknown]>) {
  const fields = createFields()
  for (const [name, value] of entries) {
    const nestedKeys = [...name.matchAll(/\[(.*?)\]/g)].map(([, key]) => key!)
    const path = [name.split('[')[0]!, ...nestedKeys]
    let parent = fields
    path.forEach((part, index) => {
      const key = Array.isArray(parent) && !part ? parent.length : part
      const nextPart = path[index + 1]
      if (nextPart === undefined) {
        parent[key] = key in parent ? [parent[key], value].flat() : value
        return
      }
      parent[key] ??= ['', '0'].includes(nextPart) ? [] : createFields()
      parent = parent[key] as Fields
    })
  }
  return fields
}

/**
 * Returns the fields of a request body: in `json` if the body is JSON, otherwise in `form`. The body of a PUT
 * request is a file, which becomes the form field `file`. Throws if the JSON is invalid.
 */
export async function readBody(request: IncomingMessage) {
  const type = request.headers['content-type'] ?? ''
  const body = await buffer(request)
  if (type.includes('json') && body.length) {
    return { form: createFields(), json: JSON.parse(String(body)) as Fields }
  }
  if (request.method === 'PUT') {
    return { form: parseFields([['file', new Blob([body], { type })]]), json: createFields() }
  }
  const isForm = body.length > 0 && /multipart|form-urlencoded/.test(type)
  const form = isForm
    ? await new Response(body, { headers: { 'content-type': type } }).formData()
    : []
  return { form: parseFields(form), json: createFields() }
}
