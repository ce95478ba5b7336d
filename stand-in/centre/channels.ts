import type { Family } from '../centre.ts'

/** The channel lists that the media centre publishes as files. */
export default {
  'GET /json/channel/:alias/list.json': ({ params }) =>
    params.alias === 'ss_xw' ? { list: [] } : undefined,
} satisfies Family
