/*
 * Checks how responses become pages, records and files, using hand-made result pairs in place of a
 * server. The cases lie where results are easily confused: late answers, rows that were dropped,
 * and `null` as against `undefined`.
 */
import { expect, test } from 'vitest'
import { parseJson } from '../utils/json'
import {
  flatRecordOf,
  createPageLoader,
  parsePublishedFile,
  recordOf,
  type ListResponse,
  type PageQuery,
} from './responses'

test('further pages have the same query as the first page, even if it has changed since', async () => {
  let typedText = 'lamp'
  const requests: string[] = []
  // Holds back each response until the test releases it, so that they can arrive in the reverse
  // order.
  const respond: (() => void)[] = []
  const fetchPage = ({ keywords, pageNum }: PageQuery & { keywords: string }) => {
    requests.push(`${keywords} ${pageNum}`)
    return new Promise<[{ results: object[]; pages: number }, undefined]>((resolve) =>
      respond.push(() => resolve([{ results: [], pages: 9 }, undefined])),
    )
  }
  const load = createPageLoader(fetchPage, { query: () => ({ keywords: typedText }) })

  const first = load(1, 20)
  typedText = 'bus'
  const second = load(1, 20)
  respond[1]!()
  await second
  respond[0]!() // the outdated response comes last
  await first
  typedText = 'train'
  // The list on show is that of "bus". The late "lamp" response didn't replace it, as its query
  // was no longer the latest, and "train" was never requested as a first page.
  load(2, 20)
  expect(requests).toEqual(['lamp 1', 'bus 1', 'bus 2'])
})

test.each([
  ['a null row', '[{"id":1},null]', 1],
  ['only null rows', '[null,null]', 0],
  ['a row that `toRows` leaves out', '[{"id":1},{"id":0}]', 1],
])('a full page with %s is not the last one', async (_, rows, count) => {
  const response = parseJson<ListResponse<{ id: number }>>(`{"list":${rows}}`)!
  const load = createPageLoader(async (_page: PageQuery) => [response, undefined], {
    toRows: ({ list = [] }) => list.filter(({ id }) => id).map(({ id }) => ({ name: `${id}` })),
  })
  // The server sent two entries in each case. For a page size of 2 that is a full page, even if
  // one row or none is left to show. For a size of 3 it's a short page and so the last.
  expect(await load(1, 2)).toMatchObject({ rows: { length: count }, hasMore: true })
  expect(await load(1, 3)).toMatchObject({ hasMore: false })
})

test.each([
  ['null if the record does not exist', { status: '404', msg: '内容不存在' }, null],
  ['undefined if the server rejects the request', { status: '500', msg: '系统繁忙' }, undefined],
  ['undefined if there is no response', new Error('No answer'), undefined],
])('`recordOf` returns %s', async (_, error, result) => {
  // `toBe` tells `null` from `undefined`. The status is a string here, so it's converted before
  // being compared with 404.
  expect(await recordOf(Promise.resolve([undefined, error]))).toBe(result)
  expect(await flatRecordOf(Promise.resolve([undefined, error]))).toBe(result)
})

test('`parsePublishedFile` accepts an object with any status, also as a JSON string, and nothing else', () => {
  // Status 1 would count as a rejection in a response of an API server, but here it's part of the
  // content.
  const site = { name: '云岭融媒', status: 1 }
  expect([parsePublishedFile(site), parsePublishedFile(JSON.stringify(site))]).toEqual([site, site])
  for (const body of ['<html></html>', '', undefined]) {
    expect(() => parsePublishedFile(body)).toThrow()
  }
})
