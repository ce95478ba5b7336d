/*
 * Checks how a channel is found by a code, how its articles are paged and how they are grouped by
 * day. Both news requests are mocked, so a test decides what the published file or the list
 * answers. The paging tests put the answer through toPage, so they compare plain rows and hasMore.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { toPage } from 'kit/lists/usePaging'
import { loadNewsListJson, loadNewsPageList, type ChannelArticle } from '#api/news'
import { channelBy, loadArticles } from './channelPages'
import { clockOf, dayLabel, inDays } from './days'

// The reset after each test drops answers and recorded calls, so a test must set the answers it
// needs.
vi.mock('#api/news', () => ({ loadNewsListJson: vi.fn(), loadNewsPageList: vi.fn() }))
afterEach(() => vi.resetAllMocks())

const article = (id: number | string, publishTime?: string): ChannelArticle => ({
  id: `${id}`,
  data: { publishTime },
})
/**
 * Ids count up from the second argument: articles(8, 50) has 50 to 57.
 */
const articles = (count: number, from = 0) =>
  Array.from({ length: count }, (_, at) => article(from + at))

const channel = { id: 'c', name: '要闻', jsonPath: '/list.json' }
const ask = async (pageNum: number, known: ChannelArticle[] = []) =>
  toPage((await loadArticles(channel, { pageNum, pageSize: 10 }, known))!, 10)

// The limit is five published pages of ten: 50 articles fill them, 49 don't.
test.each([
  [49, false],
  [50, true],
])('a channel that publishes %i articles goes on: %s', async (count, more) => {
  vi.mocked(loadNewsListJson).mockResolvedValue([{ list: articles(count) }, undefined])
  expect(await ask(1)).toEqual({ rows: articles(count), hasMore: more })
})

// Page 2 asks for 2 - 1 + 5 = 6. The answer holds 48 to 57, and as 0 to 49 are known, eight
// remain.
test('what follows the published articles is the sixth page, without those that moved there', async () => {
  const answer = { list: articles(10, 48), pageNum: 6, pages: 7 }
  vi.mocked(loadNewsPageList).mockResolvedValue([answer, undefined])
  expect(await ask(2, articles(50))).toEqual({ rows: articles(8, 50), hasMore: true })
  expect(loadNewsPageList).toHaveBeenCalledWith({ channelId: 'c', pageNum: 6, pageSize: 10 })
})

// The configured channel is tried before those below it, so "LH" means 头条 although "LH News" would
// match as well. It is also the fallback for a code that matches nothing.
test.each([
  ['LH', '头条'],
  ['news', '头条'],
  ['daily', 'Daily life'],
  ['unknown', '头条'],
])('the code %s means the channel %s', (code, name) => {
  const list = [
    { id: '2', name: 'LH News' },
    { id: '3', name: 'Daily life' },
  ]
  expect(
    channelBy(code, { id: '1', name: '头条', alias: 'lh', longCode: 'news.lh', list }).name,
  ).toBe(name)
})

// The last article joins the first because they share a day, despite the space before its time.
test('articles of a day stand together, and those without a time alone', () => {
  const [a, b, c, d] = [
    article('a', '2027-01-31 09:30:00'),
    article('b', '2027-01-30 08:00:00'),
    article('c'),
    article('d', ' 2027-01-31 07:05:00'),
  ]
  expect(inDays([a, b, c, d]).map(({ id }) => id)).toEqual(['a', 'd', 'b', 'c'])
  expect([a, c, d].map(dayLabel)).toEqual(['01月31日', '未知日期', '01月31日'])
  expect([a, c, d].map(clockOf)).toEqual(['09:30', '--', '07:05'])
})
