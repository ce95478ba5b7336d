import { editions } from '../../mock/editions.ts'

/** A page of a mini-app, where it shows most. */
export interface Route {
  path: string
  /** As those write it who open the page. */
  query?: Record<string, string | number>
  /** An edition that has the page, by its name at the media centre; `medran` when absent. */
  site?: string
  /** `phone` when absent. The phone has pages of its own for much that a browser shows. */
  within?: 'phone' | 'browser' | 'weChat'
  /** The phone goes on without it where there is nothing to show. */
  isPart?: boolean
  /** Who reads it in the phone, by name; the first account when absent. */
  user?: string
}

/** The page draws the title bar; the phone's clock stands above it, or upon it. */
export const BELOW_CLOCK = { hideTopView: 1, showstatusbar: 1 }
export const UNDER_CLOCK = { hideTopView: 1, showstatusbar: 0 }

export const siteOf = (host: string) => editions.find((site) => site.host === host)!
