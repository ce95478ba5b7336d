import { parseFile } from 'kit/api/responses'
import { centre } from 'kit/api/signedRequest'
import { createHttp } from 'kit/http'

/** HTTP client for the public JSON files of a site. Its requests need no signature. */
export const files = createHttp({
  timeout: 60_000,
  interceptors: [centre],
  parseResponse: parseFile,
})
