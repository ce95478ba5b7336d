import { existsSync, readFileSync, statSync } from 'node:fs'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { extname, join, normalize, sep } from 'node:path'
import { gzipSync } from 'node:zlib'

const CONTENT_TYPES: Record<string, string> = {
  '.css': 'text/css',
  '.gif': 'image/gif',
  '.html': 'text/html',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.mp3': 'audio/mpeg',
  '.mp4': 'video/mp4',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
}
const isText = (contentType: string) => /^text|json|svg/.test(contentType)

/** Parses a `Range` header such as `bytes=100-`. Returns `undefined` without a valid range. */
function parseRange(size: number, header = '') {
  const [, start, end] = /^bytes=(\d+)-(\d*)$/.exec(header) ?? []
  const first = Number(start)
  const last = Math.min(Number(end || Infinity), size - 1)
  return first <= last ? { first, last } : undefined
}

/** Sends a response. Compresses text, and sends only the requested range of other files. */
export function sendResponse(
  request: IncomingMessage,
  response: ServerResponse,
  body: string | Buffer,
  contentType: string,
  { status = 200, headers = {} as Record<string, string> } = {},
) {
  const range =
    status === 200 && !isText(contentType) && parseRange(body.length, request.headers.range)
  if (range) {
    const { first, last } = range
    response.writeHead(206, {
      'content-type': contentType,
      'accept-ranges': 'bytes',
      ...headers,
      'content-range': `bytes ${first}-${last}/${body.length}`,
    })
    response.end(body.slice(first, last + 1))
    return
  }
  const acceptsGzip = /\bgzip\b/.test(String(request.headers['accept-encoding']))
  const isCompressed = isText(contentType) && acceptsGzip
  response.writeHead(status, {
    'content-type': isText(contentType) ? `${contentType}; charset=utf-8` : contentType,
    ...(isCompressed && { 'content-encoding': 'gzip' }),
    ...headers,
  })
  response.end(isCompressed ? gzipSync(body) : body)
}

/**
 * Reads a file in `folder` by its URL path. A path that ends with `/` stands for the `index.html` there.
 * Returns `undefined` if there is no such file, or if the path leads out of the folder.
 */
export function findFile(folder: string, urlPath: string) {
  const path = normalize(join(folder, decodeURIComponent(urlPath)))
  if (!path.startsWith(folder + sep)) return
  const filePath = path.endsWith(sep) ? join(path, 'index.html') : path
  if (existsSync(filePath) && statSync(filePath).isFile()) {
    const type = CONTENT_TYPES[extname(filePath).toLowerCase()] ?? 'application/octet-stream'
    return { body: readFileSync(filePath), type, isText: isText(type) }
  }
}
