import { readFile } from 'kit/answer'
import { createHttp } from 'kit/http'
import { centre } from 'kit/signedRequest'

/** HTTP client for the public JSON files of a site. Its requests need no signature. */
export const files = createHttp({ timeout: 60_000, steps: [centre], settle: readFile })
