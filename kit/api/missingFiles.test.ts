/*
 * Runs results of requests through `emptyIfMissing`, once with the default statuses and once with
 * the wider list, and checks which of them are replaced by the empty file.
 */
import { expect, test } from 'vitest'
import type { ResultPair } from '../http'
import { emptyIfMissing, NOT_FOUND_OR_FORBIDDEN, parseFileOrWebPage } from './missingFiles'

const toErrorResult = (status: number): ResultPair<object> => [
  undefined,
  { response: { status, data: '' } },
]

/**
 * Turns what the parser returns or throws into a result pair, the form in which `emptyIfMissing`
 * takes it.
 */
function parse(body: unknown): ResultPair<object> {
  try {
    return [parseFileOrWebPage(body), undefined]
  } catch (error) {
    return [undefined, Object(error)]
  }
}

test.each([
  ['status 404', toErrorResult(404), true, true],
  ['a web page', parse('\n<!doctype html>'), true, true],
  ['status 403', toErrorResult(403), false, true],
  ['status 500', toErrorResult(500), false, false],
  ['no response', [undefined, { isNetworkError: true }] as ResultPair<object>, false, false],
  ['a file whose content has the status 404', parse('{"status":404}'), false, false],
])(
  'only a missing file counts as an empty one: %s',
  async (_, result, isMissing, isMissingOrForbidden) => {
    // Compared by identity below, so another object without fields wouldn't count as the
    // replacement.
    const emptyFile = {}
    const load = async (statuses?: number[]) =>
      (await emptyIfMissing(Promise.resolve(result), emptyFile, statuses))[0]
    expect((await load()) === emptyFile).toBe(isMissing)
    expect((await load(NOT_FOUND_OR_FORBIDDEN)) === emptyFile).toBe(isMissingOrForbidden)
  },
)
