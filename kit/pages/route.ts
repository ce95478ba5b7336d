/** Where a page was opened, as the address behind "#" says. */
export interface Route {
  full: string
  path: string
  /** Decoded: a second decoding would break "%". */
  query: Record<string, string>
}

function decode(text: string) {
  try {
    return decodeURIComponent(text.replace(/\+/g, '%20'))
  } catch {
    return text // it was never encoded
  }
}

/** Splits at the first mark alone: an address in the query may hold others. */
function splitAt(mark: string, text: string): [before: string, after: string] {
  const place = text.indexOf(mark)
  return place < 0 ? [text, ''] : [text.slice(0, place), text.slice(place + 1)]
}

export function readRoute(address: string): Route {
  const full = address.replace(/^\/*/, '/')
  const [path, query] = splitAt('?', full)
  const pairs = query.split('&').filter(Boolean)
  return {
    full,
    path: decode(path),
    query: Object.fromEntries(pairs.map((pair) => splitAt('=', pair).map(decode))),
  }
}

export const writeQuery = (query: Record<string, string | number | undefined>) =>
  Object.entries(query)
    .filter((pair): pair is [string, string | number] => pair[1] != null)
    .map((pair) => pair.map(encodeURIComponent).join('='))
    .join('&')
