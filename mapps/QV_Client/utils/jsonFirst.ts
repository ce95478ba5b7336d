import { isFileMissing } from 'kit/api/missingFiles'
import type { ResultPair } from 'kit/http'
import { withoutShownRows, type PageLoader } from 'kit/lists/usePaging'
import { originalLength } from 'kit/utils/json'
import type { NewsList, NewsRecord } from '#api/news'

interface JsonFirstOptions {
  /** Requests a page. Page 1 is the channel's published file, all others are from the content API. */
  ask: (page: number, size: number) => Promise<ResultPair<NewsList>>
  /** Whether a record of the file is a row of the list. By default, all are. */
  keep?: (record: NewsRecord) => boolean
  /**
   * Shows all records of the file. By default, records after its last full page are left to the next page,
   * which contains them again.
   */
  whole?: boolean
  /** Called with all records of the file each time it was loaded. */
  onFile?: (records: NewsRecord[]) => void
}

const getRecords = ({ dataList, list }: NewsList) => dataList ?? list ?? []

/**
 * Creates the `load` function of a list whose first page is a published file. The file may contain the records
 * of several pages, so the content API is asked for the page after them.
 */
export function jsonFirst(options: JsonFirstOptions): PageLoader<NewsRecord> {
  const { ask, keep = () => true, whole, onFile } = options
  let fileRequestCount = 0
  /** Number of pages of the content API whose records are in the file. */
  let coveredPages = 0
  /** Records of a file that covers no page. The next page contains them again. */
  let repeatedRecords: NewsRecord[] = []

  async function loadFile(size: number) {
    fileRequestCount++
    const request = fileRequestCount
    const [response, error] = await ask(1, size)
    if ((error && !isFileMissing(error)) || request !== fileRequestCount) return
    const records = response ? getRecords(response) : []
    coveredPages = Math.round(originalLength(records) / size)
    repeatedRecords = coveredPages ? [] : records
    onFile?.(records)
    const shownRecords = coveredPages && !whole ? records.slice(0, coveredPages * size) : records
    return { rows: shownRecords.filter(keep), hasMore: originalLength(records) > 0 }
  }

  return async (page, size) => {
    if (page === 1) return loadFile(size)
    const [response] = await ask(page - 1 + coveredPages, size)
    if (!response) return
    const records = getRecords(response)
    const rows = withoutShownRows(records, repeatedRecords)
    return { rows, hasMore: rows.length > 0 || originalLength(records) >= size }
  }
}
