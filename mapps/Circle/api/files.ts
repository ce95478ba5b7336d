import { emptyIfMissing } from 'kit/api/missingFiles'
import { circleHttp } from '#http'

/**
 * Loads a published JSON file. Returns an object without fields if the file doesn't exist, because nothing has
 * been published yet.
 *
 * @param options.refresh loads the file from the server even if a cache has it
 */
export const getJsonData = <File extends object>(url: string, { refresh = false } = {}) =>
  emptyIfMissing<Partial<File>>(
    circleHttp.get(url, undefined, { custom: { isFile: true, refresh } }),
    {},
  )
