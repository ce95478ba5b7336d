/*
 * Checks how a guest reads an article in a browser: its text, media, links and comments, and what
 * happens when loading fails. The mock data supplies the articles, and `openArticle` turns one
 * into a URL like those in news lists. Failures come from faults set on the mock server. Where a
 * test needs particular markup, it opens a real article first, then intercepts the published
 * '.detailjson' file and reloads, so that the second load shows its own HTML.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { editions } from '../../mock/editions.ts'
import { contentsOfChannel } from '../../mock/server/data/channelContents.ts'
import { useE2e } from '../setup.ts'

const e2e = useE2e()

const site = editions.find(({ subdomain }) => subdomain === 'medran')!
/**
 * Takes the first record on page 1 of the channel. The channel must have content, as the `!` only
 * silences the compiler.
 */
const newestArticleOf = (channel: string) => contentsOfChannel(site, channel, 1)[0]!.record

/** Opens an article in a browser. The URL has the same parameters as the links in news lists. */
function openArticle(
  { id, data }: ReturnType<typeof newestArticleOf>,
  date = data.createtime.slice(0, 10),
) {
  const query = `id=${id}&date=${date}&contentType=1`
  return e2e.openWebPage(`QV_Client/index.html#/pages/news-detail/index?${query}`)
}

const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.includes(path))
const getParagraphs = (page: Page) => page.locator('.article-text p')

test('a guest reads an article, plays its video and starts a reply to a comment', async () => {
  const article = newestArticleOf('ss_xw')
  const page = await openArticle(article)
  await page.getByRole('heading', { name: article.data.title }).waitFor()
  await getParagraphs(page).first().waitFor()
  // The slash before the id and the extension after it keep a longer id that contains this one
  // from being counted.
  expect(requestsTo(`/${article.id}.detailjson`)).toHaveLength(1)
  expect(requestsTo('/getContentDetail')).toHaveLength(1)

  // Only one video or audio plays at a time.
  await page.getByLabel('播放视频').click()
  // Lists each playing element, so two at once would give two entries. An exact ['AUDIO']
  // therefore also shows that the video has stopped.
  const getPlayingTags = () =>
    page.$$eval('video, audio', (elements) =>
      (elements as HTMLMediaElement[])
        .filter(({ paused }) => !paused)
        .map(({ tagName }) => tagName),
    )
  await expect.poll(getPlayingTags).toEqual(['VIDEO'])
  await page.$eval('audio', (audio: HTMLAudioElement) => audio.play())
  await expect.poll(getPlayingTags).toEqual(['AUDIO'])

  await page.locator('.hot-comment').getByText('回复', { exact: true }).first().click()
  await page.locator('textarea').waitFor()
})

test('the text of an article also loads if its published file is missing or its date is unknown', async () => {
  const article = newestArticleOf('ss_xw')
  // No file is published under the wrong date, so the text must come another way. The empty string
  // reaches the URL as it is, because a default parameter replaces only `undefined`.
  for (const date of ['2001-02-03', '']) {
    const page = await openArticle(article, date)
    await getParagraphs(page).first().waitFor()
  }
})

test('a guest can retry if an article fails to load, and is told if it does not exist', async () => {
  // `times: 1` spoils the first answer only, so the retry gets a proper one.
  e2e.server.setFaults([{ path: '/getContentDetail', kind: 'nonsense', times: 1 }])
  const page = await openArticle(newestArticleOf('ss_xw'))
  await page.getByText('点击重试').click()
  await getParagraphs(page).first().waitFor()

  // This fault has no limit, so the text has to appear without the help of the published file.
  e2e.server.setFaults([{ path: '.detailjson', kind: 'silent' }])
  await getParagraphs(await openArticle(newestArticleOf('ss_xw')))
    .first()
    .waitFor()

  // Only the id is replaced; the date stays valid, so the message is due to the article alone.
  const missingPage = await openArticle({ ...newestArticleOf('ss_xw'), id: 'unknown' })
  await missingPage.getByText('内容不存在或已下线').waitFor()
})

test('scripts in an article do not run, and its links open in a new tab', async () => {
  const page = await openArticle(newestArticleOf('markup'))
  await page.getByText('最后一段应当照常显示').waitFor()
  await page.getByText('点我').click()
  // A script in the article would leave its mark in this global variable. It is read after the
  // tap, so handlers on the tapped element are covered too.
  expect(await page.evaluate(() => (window as { executedScripts?: unknown }).executedScripts)).toBe(
    undefined,
  )
  expect(page.url()).toContain('/pages/news-detail/index')

  // Puts in two links after the article has loaded: one to an ordinary page and one to a route of
  // the app itself. The latter must not take the reader away from the article, which the last
  // check confirms.
  await page.$eval('.article-text p', (paragraph) => {
    paragraph.innerHTML =
      '<a href="/special/a.html">出去</a> <a href="#/pages/login/login">跳走</a>'
  })
  await page.getByText('跳走').click()
  // Starts waiting before the click, because the new tab could otherwise open before anyone
  // listens.
  const newTabOpening = page.waitForEvent('popup')
  await page.getByText('出去').click()
  const newTab = await newTabOpening
  expect(newTab.url()).toContain('/special/a.html')
  expect(page.url()).toContain('/pages/news-detail/index')
})

test('a guest follows a link in an article to one of its sections', async () => {
  const page = await openArticle(newestArticleOf('ss_xw'))
  // Forty paragraphs before the section make scrolling necessary, and forty after it leave enough
  // room for the section to reach the top.
  const text = '<p>正文</p>'.repeat(40)
  // The link holds the percent-encoded form of '附录' while the id holds the plain characters, so
  // the two match only after decoding.
  const txt =
    `<a href="#%E9%99%84%E5%BD%95">见附录</a>${text}<video src="data:,"></video>` +
    `${text}<h3 id="附录">附录</h3>${text}`
  await page.route('**/*.detailjson*', (route) => route.fulfill({ json: { id: '1', txt } }))
  await page.reload()
  await page.getByText('见附录').click()
  const titleBar = (await page.locator('.title-bar').boundingBox())!
  const section = (await page.getByRole('heading', { name: '附录' }).boundingBox())!
  // The section must end up directly below the title bar and not behind it. Its position can be
  // fractional after scrolling, hence the rounding.
  expect(Math.round(section.y)).toBe(titleBar.height)
  await page.getByRole('heading', { name: '新闻详情' }).waitFor()
})

test("an article's styles, forms and elements can't affect the rest of the page", async () => {
  const page = await openArticle(newestArticleOf('markup'))
  // Each part tries to reach beyond the article: styles that hide the bars and the page, an id
  // that could become a global variable, a form that leads elsewhere, a class name that the app
  // may use and a box that would cover the whole screen.
  const txt = `
    <style>
      p, .bottom-bar { color: rgb(1, 2, 3) }
      .title-bar, .bottom-bar { display: none !important }
      @media all { .page { visibility: hidden } }
    </style>
    <p id="wx">正文</p>
    <form action="https://elsewhere.example"><button>提交</button></form>
    <div class="comment-sheet"></div>
    <div style="position: fixed; z-index: 99999; top: 0; left: 0; width: 100%; height: 9999px"></div>`
  await page.route('**/*.detailjson*', (route) => route.fulfill({ json: { id: '1', txt } }))
  await page.reload()
  const paragraph = getParagraphs(page).first()
  await paragraph.waitFor()
  // The article's own style must still work inside it, so dropping all styles would not pass.
  expect(await paragraph.evaluate((element) => getComputedStyle(element).color)).toBe(
    'rgb(1, 2, 3)',
  )
  expect(await page.evaluate(() => 'wx' in window)).toBe(false)
  // Sends the event straight to the button, so it arrives even if something lies over it.
  await page.getByText('提交').dispatchEvent('click')
  // Real clicks fail if another element covers the target, so these steps also prove that the
  // fixed box stays within bounds. The trial click makes the same checks without leaving the page.
  await page.getByText('写评论').click()
  await page.getByLabel('收起').click()
  await page.getByLabel('返回').click({ trial: true })
  expect(page.url()).toContain('/pages/news-detail/index')
})
