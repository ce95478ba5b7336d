import { existsSync, readFileSync, statSync } from 'node:fs'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { extname, join, normalize, sep } from 'node:path'
import { gzipSync } from 'node:zlib'

const TYPES: Record<string, string> = {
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
const isText = (type: string) => /^text|json|svg/.test(type)

/** The part of a file that a player asks for, as in `bytes=100-`. */
function partOf(size: number, range = '') {
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(range) ?? []
  const [first, last] = [Number(from), Math.min(Number(to || Infinity), size - 1)]
  return first <= last ? { first, last } : undefined
}

/** Answers with a body, compressed or in part as a web server would. */
export function send(
  request: IncomingMessage,
  response: ServerResponse,
  body: string | Buffer,
  type: string,
  { status = 200, headers = {} as Record<string, string> } = {},
) {
  const part = status === 200 && !isText(type) && partOf(body.length, request.headers.range)
  if (part) {
    const { first, last } = part
    response.writeHead(206, {
      'content-type': type,
      'accept-ranges': 'bytes',
      ...headers,
      'content-range': `bytes ${first}-${last}/${body.length}`,
    })
    response.end(body.slice(first, last + 1))
    return
  }
  const squeeze = isText(type) && /\bgzip\b/.test(String(request.headers['accept-encoding']))
  response.writeHead(status, {
    'content-type': isText(type) ? `${type}; charset=utf-8` : type,
    ...(squeeze && { 'content-encoding': 'gzip' }),
    ...headers,
  })
  response.end(squeeze ? gzipSync(body) : body)
}

/** The file that an address means within a folder, or nothing; never one outside it. */
export function findFile(folder: string, path: string) {
  const file = normalize(join(folder, decodeURIComponent(path)))
  if (!file.startsWith(folder + sep)) return
  const found = file.endsWith(sep) ? join(file, 'index.html') : file
  if (existsSync(found) && statSync(found).isFile()) {
    const type = TYPES[extname(found).toLowerCase()] ?? 'application/octet-stream'
    return { body: readFileSync(found), type, isText: isText(type) }
  }
}
