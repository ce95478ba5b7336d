import { editions } from '../../mock/editions.ts'

/** A page of a mini-app, opened with a query for which it has much to show. */
export interface Route {
  path: string
  /** Query of the page. Values aren't encoded yet. */
  query?: Record<string, string | number>
  /** Subdomain of an edition that has the page. By default `medran`. */
  site?: string
  /** Where the page opens. By default `phone`, but the host app has native pages in place of many. */
  within?: 'phone' | 'browser' | 'weChat'
  /** The host app shows it as part of a larger page, so it may stay blank if it has no content. */
  isPart?: boolean
  /** Name of the logged-in user in the mock phone. By default the first account. */
  user?: string
}

/** For pages that draw their own title bar. The host app shows the status bar above the page. */
export const BELOW_STATUS_BAR = { hideTopView: 1, showstatusbar: 1 }
/** For pages that draw their own title bar and extend behind the status bar. */
export const BEHIND_STATUS_BAR = { hideTopView: 1, showstatusbar: 0 }

export const editionOf = (subdomain: string) =>
  editions.find((edition) => edition.subdomain === subdomain)!
