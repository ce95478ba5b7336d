import type { Family } from '../centre.ts'
import { newsOf } from './records/news.ts'

/** The channel lists that the media centre publishes as files. */
export default {
  'GET /json/channel/:alias/list.json': ({ site, params }) => {
    const list = newsOf(site!, params.alias!)
    return list && { list }
  },
} satisfies Family
