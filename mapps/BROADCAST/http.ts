import { readFile } from 'kit/answer'
import { createHttp } from 'kit/http'
import { centre } from 'kit/signedRequest'

/** Reads the files that a site publishes: nobody has to sign for them. */
export const files = createHttp({ timeout: 60_000, steps: [centre], settle: readFile })
