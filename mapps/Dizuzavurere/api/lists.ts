import type { ListResponse } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'

/** Leaves out of a list's answer what it says of further pages though it isn't so. */
const without =
  (...names: ('hasNext' | 'pages' | 'total')[]) =>
  async <Given extends ListResponse<unknown>>(call: Promise<ResultPair<Given>>) => {
    const result = await call
    const [answer] = result
    if (answer) for (const name of names) delete answer[name]
    return result
  }

/** For lists that count their pages: `hasNext` may be false on all of them. */
export const byPages = without('hasNext')

/** For lists that say nothing reliable of their length: they end with a page that isn't full. */
export const byLength = without('hasNext', 'pages', 'total')
