// @vitest-environment node
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import { getChannelInfo } from '#api/channel'
import { getSiteInfo } from '#api/global'
import * as miniprogram from '#api/miniprogram'
import * as news from '#api/news'
import * as newspaper from '#api/newspaper'
import * as service from '#api/service'
import { ContentType } from '#content'
import { editions } from '../../../mock/editions'
import { createWavFile } from '../../../mock/server/audio/melody'
import { listItemsOf } from '../../../mock/server/data/channelLists'
import { audioDuration } from '../../../mock/server/data/sampleMedia'
import channels from '../../../mock/server/routes/news/channels'
import content from '../../../mock/server/routes/news/contents'
import papers from '../../../mock/server/routes/news/newspaper'
import services from '../../../mock/server/routes/news/services'
import site from '../../../mock/server/routes/shared/site'
import { createMockServer } from '../../../mock/server/server'
import { signatureOf } from '../../../mock/server/signature'

let edition = editions[0]!
/**
 * The names are subdomains. An unknown one leaves `edition` undefined, which shows up only at the
 * next request, when its fields are read.
 */
function start(host: string) {
  edition = editions.find((one) => one.subdomain === host)!
}

const centre = createMockServer(80, [channels, content, papers, services, site])
/**
 * The host name is made up from the current edition, so one server on one port plays every site.
 */
const server = createServer((request, response) =>
  centre.handleRequest(request, response, `${edition.subdomain}.localhost`),
)
// Port 0 lets the system pick a free port. `send.by` reads it from `server.address()`, which knows
// it only once the server listens, hence the wait.
beforeAll(() => new Promise<void>((ready) => server.listen(0, 'localhost', ready)))
// An entry in this list fails a test even if all its own expectations held.
afterEach(() => expect(centre.rejectedRequests()).toEqual([]))
afterAll(() => {
  server.close()
})

/** Sends a call as the request layer does: files as they are, all others signed. */
const send = vi.hoisted(() => ({
  by: undefined as unknown as (method: string, url: string, fields?: object) => Promise<unknown>,
}))
// Vitest moves this call above the imports, so the factory can't count on variables set further
// down. `send` is hoisted along with it, and its `by` is filled in later, before the first call is
// made.
vi.mock('#http', () => ({
  apiClient: {
    get: (url: string, query?: object) => send.by('GET', url, query),
    // Some calls give no body but a query among their options, as the list of mini programs does
    // with `{}`. Even that empty object counts as fields, so the signed parameters are sent.
    post: (url: string, body?: object, options?: { query?: object }) =>
      send.by('POST', url, body ?? options?.query),
  },
  fileClient: { get: (url: string) => send.by('GET', url) },
}))
// Like the real clients, this answers with a pair: the body and `undefined`, or `undefined` and
// the response. A refusal by status therefore doesn't reject, and tests can look at it.
send.by = async (method, url, fields) => {
  const { port } = server.address() as AddressInfo
  const path = url.replace(/^https?:\/\/[^/]+/, '')
  const signed: Record<string, unknown> = {
    siteId: edition.siteId,
    userId: '',
    currentTimeMillis: Date.now(),
    ...fields,
  }
  // The signature is worked out from the fields before it is added to them, and after the caller's
  // own fields have joined or replaced the common ones. A field added later would not be covered
  // by it.
  signed.signature = signatureOf(signed, edition.apiSign)
  // Fields that are null or undefined are left out, since `String` would send them as the words
  // "null" and "undefined".
  const sent = new URLSearchParams(
    Object.entries(signed).flatMap(([name, value]) =>
      value == null ? [] : [[name, String(value)]],
    ),
  )
  // The folder may lie deeper, as in `/epaper/json/2027-01/`, so the start of the path isn't
  // enough to tell a file.
  const isFile = path.includes('/json')
  const response = await fetch(
    `http://localhost:${port}${path}${method === 'GET' && !isFile ? `?${sent}` : ''}`,
    { method, ...(method === 'POST' && fields && { body: sent }) },
  )
  return response.ok ? [await response.json(), undefined] : [undefined, response]
}

/** The body of an answer, which must have come. */
async function bodyOf<T>(call: Promise<[T, unknown] | [undefined, unknown]>) {
  const [body, error] = await call
  if (error) throw error
  return body!
}
/**
 * A missing list counts as an empty one.
 */
const idsOf = (rows: { id: string }[] = []) => rows.map(({ id }) => id)
/**
 * Keeps the date of a time: `2027-01-31 08:05:00` gives `2027-01-31`, the form in which the calls
 * for files take their folder.
 */
const dayOf = ({ data }: news.NewsRecord) => data.createtime!.slice(0, 10)

const HOME_GROUPS = {
  test: 'ywyw',
  brastel: 'mainTab',
  vandemir: 'shouye',
  pvtr: 'home',
  iskard: 'sy',
}

test.each(Object.entries(HOME_GROUPS))(
  'the home page of %s has channels full of news, its own first one among them',
  async (host, alias) => {
    start(host)
    const { list } = await bodyOf(getChannelInfo({ code: alias }))
    const { topNewsInfo } = await bodyOf(getSiteInfo())
    const { defaultCode, defaultId } = topNewsInfo!.defaultChannel!
    expect(list.length).toBeGreaterThanOrEqual(8)
    // Code and id must belong to the same channel, so they are matched as a pair.
    expect(list).toContainEqual(expect.objectContaining({ alias: defaultCode, id: defaultId }))
    for (const channel of list.filter(({ sourceType }) => sourceType !== 'mp')) {
      const { list: rows } = await bodyOf(
        news.getChannelNewsList({ channelCode: channel.alias, channelId: channel.id }),
      )
      // The name is the message of a failure, which would otherwise not tell the channel.
      expect(rows!.length, channel.name).toBeGreaterThan(7)
    }
  },
)

/**
 * Calls passed to `readOn` must ask for pages of this size, as its offset is counted in them.
 */
const SIZE = 10

/** Reads a list as pages do: the published file first, then the server's pages that follow it. */
async function readOn(
  load: (pageNum: number) => Promise<{ dataList?: news.NewsRecord[]; list?: news.NewsRecord[] }>,
) {
  const first = await load(1)
  const rows = first.dataList ?? first.list!
  // How many server pages the file stands for. With 23 rows it is 2: the first 20 are kept, and
  // reading goes on with server page 3, which starts at row 21. With 4 rows it is 0: none are
  // kept, and the server's page 1 comes next.
  const offset = Math.round(rows.length / SIZE)
  const read = rows.slice(0, offset * SIZE)
  // Pages are awaited one by one to keep their order. With an offset of 2, the reader's pages 2, 3
  // and 4 are the server's 3, 4 and 5.
  for (const page of [2, 3, 4]) read.push(...(await load(page - 1 + offset)).list!)
  return idsOf(read)
}

test('reading on from a published file neither skips nor repeats', async () => {
  start('lurmos')
  for (const alias of ['toutiao', 'wenlv', 'shipin']) {
    const { id } = await bodyOf(getChannelInfo({ code: alias }))
    const channel = { channelCode: alias, channelId: id, pageSize: SIZE }
    const read = await readOn((pageNum) => bodyOf(news.getChannelNewsList({ ...channel, pageNum })))
    expect(read).toEqual(idsOf(listItemsOf(edition, alias)!.slice(0, read.length)))
    // The comparison above would accept an id that the source list itself holds twice; this
    // doesn't.
    expect(new Set(read).size).toBe(read.length)
  }
})

test('whatever the front page shows has its page, and its file in the folder of its day', async () => {
  start('medran')
  const { list } = await bodyOf(news.getChannelNewsList({ channelCode: 'toutiao', channelId: '' }))
  const found = new Set<number>()
  for (const record of list!.filter(({ contentType }) => contentType !== ContentType.STYLE_CARD)) {
    const { id, contentType } = record
    // Noted before topics are passed over, so that they count among the kinds found.
    found.add(contentType)
    if (contentType === ContentType.TOPIC) continue
    const detail = await bodyOf(news.getNewsDetail({ id, contentType }))
    const file = { isRequestJson: true, id, contentType }
    const published = await bodyOf(news.getNewsDetail({ ...file, date: dayOf(record) }))
    // The service's answer has to hold all that the published file does.
    expect(detail).toMatchObject({ status: '200', ...published })
    expect(detail.title).toBe(record.data.title)
    // A wrong day must lead to no file. The bare pair is examined because `bodyOf` would throw;
    // `{}` matches the response in the place of the error.
    expect(await news.getNewsDetail({ ...file, date: '2020-01-01' })).toMatchObject([undefined, {}])
  }
  // Makes sure that the loop has met these kinds; others may occur too.
  expect([...found]).toEqual(expect.arrayContaining([1, 2, 4, 6]))
})

test('topics show their contents, all together or channel by channel', async () => {
  start('orbeln')
  const { list } = await bodyOf(news.getChannelNewsList({ channelCode: 'zhuanti', channelId: '' }))
  for (const record of list!) {
    const topic = { topicId: record.id, date: dayOf(record), pageSize: SIZE }
    const page = await bodyOf(news.getTopicNewsList({ ...topic, pageNum: 1 }))
    expect(page.topicDetail!.title).toBe(record.data.title)
    const read = await readOn((pageNum) => bodyOf(news.getTopicNewsList({ ...topic, pageNum })))
    expect(new Set(read).size).toBe(read.length)

    // The list of channels must be there exactly when the record announces children.
    expect(!!page.channelList).toBe(record.data.ischild === 1)
    for (const { id, groupJsonUrl, contentList } of page.channelList ?? []) {
      const group = { groupId: id, jsonPath: groupJsonUrl, pageSize: SIZE }
      const ids = await readOn((pageNum) =>
        bodyOf(news.getTopicChildChannelNewsList({ ...group, pageNum })),
      )
      // What the topic previews of a channel must turn up when the channel is read by itself, in
      // whatever order.
      expect(ids).toEqual(expect.arrayContaining(idsOf(contentList)))
      expect(new Set(ids).size).toBe(ids.length)
    }
  }
})

test('behind a card lies what it shows, and more', async () => {
  start('brastel')
  const { list } = await bodyOf(news.getChannelNewsList({ channelCode: 'toutiao', channelId: '' }))
  // Unwraps the cards and drops all other records in one go.
  const cards = list!.flatMap(({ data }) => (data.cardType ? data : []))
  expect(cards.map(({ cardType }) => cardType)).toEqual([1, 2, 3, 4, 5])
  for (const { id, cardType, channelId, list: shown } of cards) {
    const card = { styleCardId: id, styleCardType: cardType!, channelId: channelId! }
    const all = await bodyOf(news.getStyleCardContent({ ...card, pageNum: 1, pageSize: 20 }))
    // The card's rows must open the full list in the same order; further ones may follow.
    expect(idsOf(all.list).slice(0, shown!.length)).toEqual(idsOf(shown))
  }
})

test('a search looks at titles or at whole texts, in one channel or everywhere', async () => {
  start('pvtr')
  const { id } = await bodyOf(getChannelInfo({ code: 'meishi' }))
  // The page is large enough to take every match at once, so the length of the list serves as the
  // count.
  const page = { pageNum: 1, pageSize: 9999, keyword: '熬汤' }
  const channel = { ...page, channelId: id, channelCode: 'meishi' }
  const site = { ...page, channelId: '', channelCode: '' }
  const count = async (call: ReturnType<typeof news.searchAllContentV3>) =>
    (await bodyOf(call)).list?.length ?? 0
  // The word is in no title of this channel, so any matches below come from the texts.
  expect(await count(news.getChannelAllContent({ ...channel, searchType: 1 }))).toBe(0)
  const inTexts = await count(news.getChannelAllContent({ ...channel, searchType: 0 }))
  expect(inTexts).toBeGreaterThan(5)
  expect(await count(news.searchAllContentV3({ ...site, searchType: 0 }))).toBe(inTexts)
  // Without a keyword the parameter isn't sent at all, and the whole channel comes back.
  expect(await count(news.getChannelAllContent({ ...channel, keyword: undefined }))).toBe(320)
})

test('an audio stands in its playlist, with the length that it has', async () => {
  start('medran')
  const { list } = await bodyOf(news.getChannelNewsList({ channelCode: 'tingwen', channelId: '' }))
  const { id } = list![3]!
  const audio = await bodyOf(news.getNewsDetail({ id, contentType: ContentType.VIDEO }))
  const { channelId, channelCode } = audio
  const playlist = await bodyOf(news.getAudioList({ audioId: id, channelId, channelCode }))
  // The record was fourth in its channel and must be fourth in the playlist too.
  expect(idsOf(playlist.list)[3]).toBe(id)
  const { duration, moVideoPath } = playlist.list![3]!.data
  const name = /tunes\/(.*)\.wav/.exec(moVideoPath!)![1]!
  // A WAV header takes 44 bytes; the rest is sound, at 8 bytes for each unit of `duration`. A
  // duration of 1000 thus needs 8000 bytes.
  expect(createWavFile(name, audioDuration(name)).length - 44).toBe(duration! * 8)
})

test('a paper can be read from its latest issue to the single article', async () => {
  start('farune')
  const { list } = await bodyOf(newspaper.getLastPaperPeriod())
  // The cast spares a check for undefined, but an empty list would still throw here.
  const [{ code, periodTime, editionCount }] = list as [newspaper.PaperPeriod]
  const issue = await bodyOf(newspaper.getPeriodInfo(code, periodTime))
  expect(issue.editionList.length).toBe(editionCount)
  expect(issue).toMatchObject(await bodyOf(newspaper.getPeriodInfoByJson(code, periodTime)))
  for (const { id, title } of issue.editionList.flatMap(({ articleList }) => articleList)) {
    const article = await bodyOf(newspaper.getArticleInfo(id))
    expect(article).toMatchObject({ id, title, periodTime })
  }
  // A day without an issue gives an error in the pair, not a rejection.
  expect(await newspaper.getPeriodInfoByJson(code, '2999-01-01')).toMatchObject([undefined, {}])
})

test('services come in groups', async () => {
  const answers = [
    await bodyOf(service.getServiceList()),
    await bodyOf(miniprogram.getServiceList()),
  ]
  for (const { list } of answers) {
    expect(list!.every(({ serviceList }) => serviceList.length > 3)).toBe(true)
  }
})

// Each row pairs a call with the path it must request. Slashes, question marks and hashes in a
// code are escaped, and dates are padded: `2027-5-6 08:00` becomes `2027/05/06`, without its time.
test.each([
  [
    () =>
      news.getNewsDetail({
        isRequestJson: true,
        date: '2027-5-6 08:00',
        id: 'a/mediaApi',
        contentType: 1,
      }),
    '/json/content/2027/05/06/a%2FmediaApi.detailjson',
  ],
  [() => getChannelInfo({ code: '茶?' }), '/json/channel/%E8%8C%B6%3F.channeljson'],
  [
    () => news.getTopicNewsList({ topicId: '#', date: '2027-12-31', pageNum: 0 }),
    '/json/topic/2027/12/31/%23/%23.topicjson',
  ],
  [
    () => newspaper.getPeriodInfoByJson('a b', '2027-1-2'),
    '/epaper/json/2027-01/a%20b/2027-01-02.json',
  ],
])('what goes into a path stays one segment: %#', async (call, path) => {
  // The answer doesn't matter, as these files need not exist. No site is chosen either, since the
  // paths don't depend on it.
  await call()
  // Waiting for the call first makes its request the latest one recorded.
  expect(centre.requests.at(-1)!.path).toBe(path)
})
