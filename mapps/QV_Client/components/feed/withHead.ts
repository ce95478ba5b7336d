import type { PageLoader } from 'kit/lists/usePaging'

/** Milliseconds that the rows wait for what stands above them, so that it doesn't push them down. */
const PATIENCE = 300

/** Loads the head of a list beside its first page. */
export const withHead =
  <Row>(loadRows: PageLoader<Row>, loadHead: () => Promise<unknown>): PageLoader<Row> =>
  async (page, size) => {
    const head = page === 1 && loadHead()
    const rows = await loadRows(page, size)
    if (rows) await Promise.race([head, new Promise((done) => setTimeout(done, PATIENCE))])
    return rows
  }
