import type { HttpError, ResultPair } from '../http'
import { parsePublishedFile } from './responses'

/**
 * HTTP statuses for servers that don't always send 404 if a file doesn't exist. Some say only that it may not be
 * read. Pass them as `statuses` below.
 */
export const NOT_FOUND_OR_FORBIDDEN = [403, 404, 410]

/** Whether a published file doesn't exist, usually because editors haven't published anything yet. */
export const isFileMissing = (error: HttpError | undefined, statuses = [404]) =>
  statuses.includes(error?.response?.status ?? 0)

/**
 * Returns `emptyFile` in place of the error if a published file doesn't exist. Other errors stay errors.
 *
 * @example
 * const getSlides = () => emptyIfMissing(http.get('/json/carousel/home.carouseljson'), { list: [] })
 */
export async function emptyIfMissing<File, EmptyFile = File>(
  request: Promise<ResultPair<File>>,
  emptyFile: EmptyFile,
  statuses?: number[],
): Promise<ResultPair<File | EmptyFile>> {
  const result = await request
  return isFileMissing(result[1], statuses) ? [emptyFile, undefined] : result
}

/**
 * Like `parsePublishedFile`, for servers that send a web page with status 200 if a file doesn't exist. It then
 * throws the same error as for status 404.
 */
export function parseFileOrWebPage(body: unknown) {
  const isWebPage = typeof body === 'string' && body.trimStart().startsWith('<')
  if (isWebPage) throw { response: { status: 404, data: body } } satisfies HttpError
  return parsePublishedFile(body)
}
