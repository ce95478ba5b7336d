/** Path and query of a page, from the URL after `#`. */
export interface Route {
  /** Path and query as they are in the URL. */
  fullPath: string
  /** Decoded path, without the query. */
  path: string
  /** Decoded parameters. Don't decode them again: a `%` in a value would cause an error. */
  query: Record<string, string>
}

function decode(text: string) {
  try {
    return decodeURIComponent(text.replace(/\+/g, '%20'))
  } catch {
    return text // e.g. with a `%` that wasn't encoded
  }
}

/** Splits a text at the first separator only, because a URL in the query may contain more of them. */
function splitOnce(text: string, separator: string): [before: string, after: string] {
  const index = text.indexOf(separator)
  return index < 0 ? [text, ''] : [text.slice(0, index), text.slice(index + 1)]
}

/** Parses the part of a page's URL after `#`, e.g. `/pages/detail?id=7`. The first `/` may be missing. */
export function parseRoute(url: string): Route {
  const fullPath = url.replace(/^\/*/, '/')
  const [path, queryString] = splitOnce(fullPath, '?')
  const pairs = queryString.split('&').filter(Boolean)
  return {
    fullPath,
    path: decode(path),
    query: Object.fromEntries(pairs.map((pair) => splitOnce(pair, '=').map(decode))),
  }
}

/** Returns the encoded query string, without `?`. Leaves out `undefined` and `null`. */
export const stringifyQuery = (query: Record<string, string | number | undefined>) =>
  Object.entries(query)
    .filter((pair): pair is [string, string | number] => pair[1] != null)
    .map((pair) => pair.map(encodeURIComponent).join('='))
    .join('&')
