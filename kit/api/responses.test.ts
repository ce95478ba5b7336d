import { expect, test } from 'vitest'
import { parseJson } from '../utils/json'
import {
  flatRecordOf,
  createPageLoader,
  parseFile,
  recordOf,
  type ListResponse,
  type PageQuery,
} from './responses'

test('further pages keep the question of the first one, whatever is asked meanwhile', async () => {
  let words = 'lamp'
  const asked: string[] = []
  const answers: (() => void)[] = []
  const call = ({ keywords, pageNum }: PageQuery & { keywords: string }) => {
    asked.push(`${keywords} ${pageNum}`)
    return new Promise<[{ results: object[]; pages: number }, undefined]>((answer) =>
      answers.push(() => answer([{ results: [], pages: 9 }, undefined])),
    )
  }
  const load = createPageLoader(call, { query: () => ({ keywords: words }) })

  const former = load(1, 20)
  words = 'bus'
  const latest = load(1, 20)
  answers[1]!()
  await latest
  answers[0]!() // too late
  await former
  words = 'typed since then'
  load(2, 20)
  expect(asked).toEqual(['lamp 1', 'bus 1', 'bus 2'])
})

test.each([
  ['null among its entries', '[{"id":1},null]', 1],
  ['nothing but null', '[null,null]', 0],
  ['an entry that the list leaves out', '[{"id":1},{"id":0}]', 1],
])('a full page with %s is not the last', async (_, list, count) => {
  const answer = parseJson<ListResponse<{ id: number }>>(`{"list":${list}}`)!
  const load = createPageLoader(async (_page: PageQuery) => [answer, undefined], {
    rows: ({ list: sent = [] }) => sent.filter(({ id }) => id).map(({ id }) => ({ name: `${id}` })),
  })
  expect(await load(1, 2)).toMatchObject({ rows: { length: count }, hasMore: true })
  expect(await load(1, 3)).toMatchObject({ hasMore: false })
})

test.each([
  ['that there is none', { status: '404', msg: '内容不存在' }, null],
  ['why it gives none', { status: '500', msg: '系统繁忙' }, undefined],
  ['nothing', new Error('No answer'), undefined],
])('a server that tells %s', async (_, failure, record) => {
  expect(await recordOf(Promise.resolve([undefined, failure]))).toBe(record)
  expect(await flatRecordOf(Promise.resolve([undefined, failure]))).toBe(record)
})

test('a file may hold a status of its own, or its record as a text; a page in its place is none', () => {
  const site = { name: '云岭融媒', status: 1 }
  expect([parseFile(site), parseFile(JSON.stringify(site))]).toEqual([site, site])
  for (const body of ['<html></html>', '', undefined]) expect(() => parseFile(body)).toThrow()
})
