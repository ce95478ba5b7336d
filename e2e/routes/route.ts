import { editions } from '../../mock/editions.ts'

/** A page of a mini-app, with URL parameters for which the mock server has plenty of content. */
export interface Route {
  path: string
  /** URL parameters of the page, not yet encoded. */
  query?: Record<string, string | number>
  /** Subdomain of an edition that has the page. By default `medran`. */
  site?: string
  /**
   * Where to open the page, by default in the mock phone. Some pages are only used in browsers, because the
   * host app has native pages instead.
   */
  within?: 'phone' | 'browser' | 'weChat'
  /** Whether the host app shows the page inside a larger one. Such a page may be blank if it has no content. */
  isPart?: boolean
  /** Name of the logged-in user in the mock phone. By default the first account. */
  user?: string
}

/**
 * URL parameters for pages with their own title bar. The host app hides its title bar and shows the page
 * below the status bar.
 */
export const BELOW_STATUS_BAR = { hideTopView: 1, showstatusbar: 1 }
/**
 * URL parameters for pages with their own title bar. The host app hides its title bar and shows the page
 * behind the status bar.
 */
export const BEHIND_STATUS_BAR = { hideTopView: 1, showstatusbar: 0 }

export const editionOf = (subdomain: string) =>
  editions.find((edition) => edition.subdomain === subdomain)!
