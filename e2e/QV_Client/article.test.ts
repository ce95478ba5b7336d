import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { editions } from '../../mock/editions.ts'
import { contentsOf } from '../../mock/server/data/archive.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

const site = editions.find(({ host }) => host === 'medran')!
const newestOf = (channel: string) => contentsOf(site, channel, 1)[0]!.record

/** An article as a list opens it in a plain browser. */
function read({ id, data }: ReturnType<typeof newestOf>, date = data.createtime.slice(0, 10)) {
  const query = `id=${id}&date=${date}&contentType=1`
  return stage.web(`QV_Client/index.html#/pages/news-detail/index?${query}`)
}

const askedFor = (path: string) => stage.centre.calls.filter((call) => call.path.includes(path))
const paragraphs = (page: Page) => page.locator('.article-text p')

test('an article shows its published text with its film, and the comments answer to the bar', async () => {
  const article = newestOf('ss_xw')
  const page = await read(article)
  await page.getByRole('heading', { name: article.data.title }).waitFor()
  await paragraphs(page).first().waitFor()
  expect(askedFor(`/${article.id}.detailjson`)).toHaveLength(1)
  expect(askedFor('/getContentDetail')).toHaveLength(1)

  // Of everything that can be played, one thing plays.
  await page.getByLabel('播放视频').click()
  const playing = () =>
    page.$$eval('video, audio', (all) =>
      (all as HTMLMediaElement[]).filter(({ paused }) => !paused).map(({ tagName }) => tagName),
    )
  await expect.poll(playing).toEqual(['VIDEO'])
  await page.$eval('audio', (audio: HTMLAudioElement) => audio.play())
  await expect.poll(playing).toEqual(['AUDIO'])

  await page.locator('.hot-comment').getByText('回复', { exact: true }).first().click()
  await page.locator('textarea').waitFor()
})

test('an article without its file, or without a date, takes the text of the content system', async () => {
  const article = newestOf('ss_xw')
  for (const date of ['2001-02-03', '']) {
    const page = await read(article, date)
    await paragraphs(page).first().waitFor()
  }
})

test('a centre in trouble leaves a way on, and an unknown article says so', async () => {
  stage.centre.trouble([{ path: '/getContentDetail', kind: 'nonsense', times: 1 }])
  const page = await read(newestOf('ss_xw'))
  await page.getByText('点击重试').click()
  await paragraphs(page).first().waitFor()

  stage.centre.trouble([{ path: '.detailjson', kind: 'silent' }])
  await paragraphs(await read(newestOf('ss_xw')))
    .first()
    .waitFor()

  const unknown = await read({ ...newestOf('ss_xw'), id: 'unknown' })
  await unknown.getByText('内容不存在或已下线').waitFor()
})

test('scripts in an article run nothing, and its links open beside it', async () => {
  const page = await read(newestOf('markup'))
  await page.getByText('最后一段应当照常显示').waitFor()
  await page.getByText('点我').click()
  expect(await page.evaluate(() => (window as { struck?: unknown }).struck)).toBe(undefined)
  expect(page.url()).toContain('/pages/news-detail/index')

  await page.$eval('.article-text p', (text) => {
    text.innerHTML = '<a href="/special/a.html">出去</a> <a href="#/pages/login/login">跳走</a>'
  })
  await page.getByText('跳走').click()
  const opened = page.waitForEvent('popup')
  await page.getByText('出去').click()
  expect((await opened).url()).toContain('/special/a.html')
  expect(page.url()).toContain('/pages/news-detail/index')
})

test('what an article brings along stays within it', async () => {
  const page = await read(newestOf('markup'))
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
  const text = paragraphs(page).first()
  await text.waitFor()
  expect(await text.evaluate((p) => getComputedStyle(p).color)).toBe('rgb(1, 2, 3)')
  expect(await page.evaluate(() => 'wx' in window)).toBe(false)
  await page.getByText('提交').dispatchEvent('click')
  await page.getByText('写评论').click()
  await page.getByLabel('收起').click()
  await page.getByLabel('返回').click({ trial: true })
  expect(page.url()).toContain('/pages/news-detail/index')
})
