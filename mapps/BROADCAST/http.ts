import { parsePublishedFile } from 'kit/api/responses'
import { setSiteBaseUrl } from 'kit/api/signedRequest'
import { createHttp } from 'kit/http'

/** HTTP client for the public JSON files of a site. Its requests need no signature. */
export const publicFiles = createHttp({
  timeout: 60_000,
  interceptors: [setSiteBaseUrl],
  parseResponse: parsePublishedFile,
})
