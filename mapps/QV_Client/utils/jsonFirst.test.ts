/*
 * Drives jsonFirst with stubbed answers, ten records to a page. Most tests load page 1, the file,
 * so that its length sets which page of the API comes next, then check the page numbers asked for
 * or the rows returned.
 */
import { expect, test } from 'vitest'
import type { ResultPair } from 'kit/http'
import { parseJson } from 'kit/utils/json'
import type { NewsList, NewsRecord } from '#api/news'
import { jsonFirst } from './jsonFirst'

const records = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, n) => ({
    id: `${from + n}`,
    contentType: 1,
  })) as NewsRecord[]

// The pages covered are the file's length over the page size, rounded: 43 gives 4, 45 gives 5, 4
// gives 0. Page 2 of the list then asks for 2 - 1 + 4 = 5 in the first case.
test.each([
  { file: 43, first: 40, next: 5, title: 'leaves what is beyond its last whole page to the next' },
  { file: 45, first: 45, next: 6, title: 'counts half a page as a whole one' },
  { file: 4, first: 4, next: 1, title: 'shorter than half a page covers none' },
])('a file of $file $title', async ({ file, first, next }) => {
  const asked: number[] = []
  const load = jsonFirst({
    ask: async (page) => {
      asked.push(page)
      // A file that covers no page makes the list ask for page 1 twice, so only the first call may
      // answer with the file.
      return [
        { list: page === 1 && asked.length === 1 ? records(1, file) : records(91, 99) },
        undefined,
      ]
    },
  })
  expect(await load(1, 10)).toEqual({ rows: records(1, first), hasMore: true })
  await load(2, 10)
  await load(3, 10)
  expect(asked).toEqual([1, next, next + 1])
})

// The null still counts: 15 entries round to 2 pages, where the 14 usable ones would round to 1
// and page 2 would be asked for.
test('a file counts as many pages as were sent, though an entry of it is null', async () => {
  const asked: number[] = []
  const load = jsonFirst({
    async ask(page) {
      asked.push(page)
      return [parseJson<NewsList>(JSON.stringify({ list: [...records(1, 14), null] }))!, undefined]
    },
  })
  await load(1, 10)
  await load(2, 10)
  expect(asked).toEqual([1, 3])
})

test('entries that are shown already are left out, and a page without others is the last', async () => {
  // Four records cover no page, so they are remembered and taken out of the next answer, which is
  // the same four.
  const load = jsonFirst({ ask: async () => [{ list: records(1, 4) }, undefined] })
  await load(1, 10)
  expect(await load(2, 10)).toEqual({ rows: [], hasMore: false })
})

// A missing file makes an empty last page, while a server error gives no page at all.
test.each([
  [[undefined, { response: { status: 404 } }], { rows: [], hasMore: false }],
  [[{}, undefined], { rows: [], hasMore: false }],
  [[undefined, { response: { status: 500 } }], undefined],
])('the first page after the response %j', async (response, page) => {
  const load = jsonFirst({ ask: async () => response as ResultPair<NewsList> })
  expect(await load(1, 10)).toEqual(page)
})

test('a response without a list is the last page', async () => {
  const load = jsonFirst({
    ask: async (page) => [page === 1 ? { list: records(1, 10) } : {}, undefined],
  })
  await load(1, 10)
  expect(await load(2, 10)).toEqual({ rows: [], hasMore: false })
})

// Only records of a short file are filtered out later; pages after it aren't remembered, so a
// repeat loses nothing.
test('a page that is asked for again brings its entries again', async () => {
  const load = jsonFirst({
    ask: async (page) => [{ list: records(page * 10, page * 10 + 9) }, undefined],
  })
  await load(1, 10)
  for (let time = 0; time < 2; time++) {
    expect(await load(2, 10)).toEqual({ rows: records(20, 29), hasMore: true })
  }
})

test('a file that comes after that of the next question counts for nothing', async () => {
  const answers: ((list: NewsRecord[]) => void)[] = []
  const files: number[] = []
  const asked: number[] = []
  const load = jsonFirst({
    ask: (page) => {
      asked.push(page)
      return new Promise((done) => answers.push((list) => done([{ list }, undefined])))
    },
    onFile: (list) => files.push(list.length),
  })
  const [former, current] = [load(1, 10), load(1, 10)]
  // The second request is answered first. The late file of 50 is dropped before onFile and before
  // it can change the page count, so page 2 asks for 2 - 1 + 2 = 3.
  answers[1]!(records(1, 20))
  answers[0]!(records(1, 50))
  expect(await former).toBe(undefined)
  expect(await current).toMatchObject({ hasMore: true })
  expect(files).toEqual([20])
  load(2, 10)
  expect(asked.at(-1)).toBe(3)
})

test('a file that is shown whole is followed by all of the next page, repeats too', async () => {
  const load = jsonFirst({
    ask: async (page) => [{ list: page === 1 ? records(1, 24) : records(21, 30) }, undefined],
    whole: true,
  })
  // The 24 records cover two pages, so 21 to 24 come again with the third.
  expect(await load(1, 10)).toEqual({ rows: records(1, 24), hasMore: true })
  expect(await load(2, 10)).toEqual({ rows: records(21, 30), hasMore: true })
})
