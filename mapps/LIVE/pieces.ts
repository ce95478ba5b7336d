import { emptyIfMissing, NOT_FOUND_OR_FORBIDDEN } from 'kit/api/missingFiles'
import { getJsonData } from '#http'
import type { PiecewiseManifest } from '#records'

/** Loads a file. Returns an object without fields if the file doesn't exist, and `undefined` after other errors. */
async function readFile<File>(url: string, refresh?: boolean) {
  const request = getJsonData<Partial<File>>(url, { refresh })
  const [file] = await emptyIfMissing<Partial<File>>(request, {}, NOT_FOUND_OR_FORBIDDEN)
  return file
}

/** What names the pieces of a list: a room that never had any may have no such file. */
export const readManifest = async (
  url?: string,
  refresh?: boolean,
): Promise<PiecewiseManifest | undefined> => (url ? readFile(url, refresh) : {})

/** Milliseconds within which a piece is written after it was named. */
const MOMENT = 1000

async function readNewest<File>(url: string, refresh?: boolean) {
  const file = await readFile<File>(url, refresh)
  if (!file || Object.keys(file).length) return file
  await new Promise((over) => setTimeout(over, MOMENT))
  return readFile<File>(url, true)
}

interface PiecesOptions<Item, Data> {
  /** Names the pieces. It is asked again whenever the list begins anew. */
  manifest: () => Promise<PiecewiseManifest | undefined>
  oldestFirst?: boolean
  /** Finds the items, the oldest first, in what a piece holds: by default those alone. */
  itemsOf?: (data: Data) => Item[]
  /** Pieces that change are read past all caches. */
  refresh?: boolean
}

/**
 * Reads a list that is published in pieces. A page holds whole ones, as many as fill it. One that
 * failed holds the same when it is asked for again; a piece that is gone keeps nobody from the others.
 */
export function readPieces<Item, Data = Item[]>({
  manifest,
  oldestFirst = false,
  itemsOf = (data) => data as Item[],
  refresh,
}: PiecesOptions<Item, Data>) {
  let pieces: { jsonUrl: string }[] = []
  /** The first piece of each page, by the page before. */
  let starts = [0]

  async function askPieces() {
    const known = await manifest()
    if (!known) return
    const list = [...(known.data?.piecewiseList ?? [])]
    return oldestFirst ? list : list.reverse()
  }

  return async (page: number, size: number) => {
    const found = page === 1 ? await askPieces() : pieces
    if (!found) return
    let next = page === 1 ? 0 : starts[page - 1]!
    const rows: Item[] = []
    while (rows.length < size && next < found.length) {
      const isNewest = next === (oldestFirst ? found.length - 1 : 0)
      const read = isNewest ? readNewest : readFile
      const piece = await read<{ data?: Data }>(found[next]!.jsonUrl, refresh)
      if (!piece) return
      const items = piece.data ? [...itemsOf(piece.data)] : []
      rows.push(...(oldestFirst ? items : items.reverse()))
      next++
    }
    if (page === 1) {
      pieces = found
      starts = [0]
    }
    starts[page] = next
    return { rows, hasMore: next < found.length }
  }
}
