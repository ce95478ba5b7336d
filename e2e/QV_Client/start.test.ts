/*
 * Drives the start page of several editions from end to end, in a plain browser and inside a
 * simulated phone. A test opens a page through the shared stage, acts on it by visible text and
 * role, and then compares what the page shows or which calls the mock centre has recorded. Faults
 * go to the same centre through `trouble`, ahead of the step that is to meet them. The helpers
 * take the page or frame as an argument, so one test can hold two pages side by side.
 */
import type { FrameLocator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

/** The first page of an edition, in a plain browser. */
async function browse(host = 'vandemir') {
  const page = await stage.web('QV_Client/index.html')
  // Swaps the first `medran` in the address for the wanted edition; for `medran` itself the
  // address stays the same.
  await page.goto(page.url().replace('medran', host))
  return page
}

/** The same in the phone. */
async function open(user = '') {
  // The address has a `#`, a `?` and a `=` of its own. Unencoded, its `#` would end the query of
  // the phone page, and `user` would be lost in the fragment.
  const address = encodeURIComponent('MediaConvergenceVelmor-QV_Client#/?hideTopView=1')
  const page = await stage.phone(`?site=vandemir&open=${address}&user=${encodeURIComponent(user)}`)
  return { page, app: page.frameLocator('.screen iframe').first() }
}

/**
 * `exact` keeps out buttons whose name merely contains the tab's name.
 */
const choose = (app: Page | FrameLocator, tab: string) =>
  app.getByRole('button', { name: tab, exact: true }).click()
/**
 * Channels have the role `tab` and the bottom bar has buttons, so equal names in both places don't
 * clash.
 */
const channel = (page: Page, name: string) => page.getByRole('tab', { name, exact: true })
/**
 * Without `:visible`, `first()` could pick a headline in a tab that is hidden but still in the
 * document.
 */
const headlines = (page: Page) => page.locator('.news-headline:visible')

const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.includes(path))

test('the news come first, then all that the other tabs show; each stays as it was left', async () => {
  const page = await browse()
  await headlines(page).first().waitFor()
  await expect.poll(() => callsOf('getLevelAndServiceList').length).toBe(1)
  const placeOf = (path: string) => stage.centre.calls.findIndex((call) => call.path.includes(path))
  // `findIndex` gives -1 for a path that was never requested, so this also proves that the request
  // exists. If the pictures are at 3 and the services at 9, the next check holds because 9 > 3.
  expect(placeOf('/pictures/')).toBeGreaterThan(0)
  expect(placeOf('getLevelAndServiceList')).toBeGreaterThan(placeOf('/pictures/'))

  const list = page.locator('.paged-list:visible')
  const place = () => list.evaluate((element) => element.scrollTop)
  // The list must be more than 1200 pixels taller than its view, or the browser stops the
  // scrolling early and the poll below times out.
  await list.evaluate((element) => element.scrollBy(0, 1200))
  await expect.poll(place).toBe(1200)

  await choose(page, '聚焦')
  await page.locator('.question-item').first().waitFor()
  await channel(page, '岑城聚焦').click()
  await headlines(page).first().waitFor()
  await choose(page, '首页')
  // Read once, without polling, so a position that is restored late counts as a failure.
  expect(await place()).toBe(1200)
  await choose(page, '聚焦')
  await expect.poll(() => channel(page, '岑城聚焦').getAttribute('aria-selected')).toBe('true')
  // The second visit must reuse what the first one loaded, so there is still a single request.
  expect(callsOf('latestIssue')).toHaveLength(1)
})

test('a film ends with the tab that it plays in', async () => {
  const page = await browse()
  await channel(page, '视频').click()
  await page.getByLabel('播放视频').first().click()
  // `evaluate` waits for the element, so the film has to stay in the document and be paused;
  // removing it would not pass.
  const plays = () => page.locator('video').evaluate((film: HTMLVideoElement) => !film.paused)
  await expect.poll(plays).toBe(true)
  await choose(page, '服务')
  await expect.poll(plays).toBe(false)
})

test('a tab can be opened while the news fail or keep silent', async () => {
  // Must precede `browse`, since the start page requests the news as it opens.
  stage.centre.trouble([{ path: '/toutiao/list.json', kind: 'silent' }])
  const page = await browse()
  await choose(page, '服务')
  await page.getByText('地铁线路图').waitFor()
  await choose(page, '首页')
  await channel(page, '文体').click()
  await headlines(page).first().click({ trial: true }) // nothing covers them
})

test('a channel shows the child that was chosen last, however late the others answer', async () => {
  const page = await browse()
  await channel(page, '文体').click()
  await expect.poll(() => channel(page, '全部').getAttribute('aria-selected')).toBe('true')
  await headlines(page).first().waitFor()
  // The parent's own contents are requested by channel code, which the form of the first such call
  // shows.
  expect(callsOf('getChannelAllContents')[0]!.form.channelCode).toBe('wenti')

  // Only the 体育 answers are held back, by 700 ms, so 图集 is chosen in the meantime. The pause of
  // 1000 ms further down leaves 300 ms for a late answer to do harm.
  stage.centre.trouble([{ path: '/tiyu/', kind: 'late', ms: 700 }])
  await channel(page, '体育').click()
  await page.locator('.child-chips').getByText('图集').click()
  await headlines(page).first().waitFor()
  const shown = await headlines(page).allInnerTexts()
  await page.waitForTimeout(1000)
  // More headlines may have been appended by now, so only the start is compared: with 10 before
  // and 20 now, the first 10 must match.
  expect((await headlines(page).allInnerTexts()).slice(0, shown.length)).toEqual(shown)

  stage.centre.trouble([{ path: '/shenghuo.channeljson', kind: 'fail' }])
  await channel(page, '生活').click()
  await page.getByText('点击重试').waitFor()
  // The fault has to go before the tap, or the second attempt would fail too.
  stage.centre.trouble([])
  await page.getByText('点击重试').click()
  await headlines(page).first().waitFor()
  // 生活 has no children to choose from. Hidden elements don't count in a search by role, so the 全部
  // of 文体 can't disturb this.
  expect(await channel(page, '全部').count()).toBe(0)
})

test('the local news are those of the chosen town', async () => {
  const page = await browse()
  await channel(page, '本地').click()
  await page.getByRole('heading', { name: '青石镇', exact: true }).waitFor()
  await page.getByText('切换').click()
  await page.getByRole('button', { name: '白沙镇' }).click()
  await page.getByRole('heading', { name: '白沙镇', exact: true }).waitFor()
  await headlines(page).first().waitFor()
  expect(callsOf('/channel/town').map(({ path }) => path)).toEqual([
    '/json/channel/town1/list.json',
    '/json/channel/town3/list.json',
  ])
})

test('media accounts have a channel of their own', async () => {
  const page = await browse()
  await channel(page, '岑南号').click()
  await headlines(page).first().waitFor()
  await channel(page, '关注').click()
  await page.getByText('登录后可以查看关注的账号').waitFor()
  await page.getByRole('button', { name: '更多订阅' }).click()
  await expect.poll(() => page.url()).toContain('/pages/media-account/more')
})

test('services are mini programs, which the host app opens', async () => {
  const { page, app } = await open()
  await choose(app, '服务')
  await app.getByText('地铁线路图').waitFor()
  // `count` doesn't wait, so it is read after another service has appeared; on an empty page 0
  // would prove nothing.
  expect(await app.getByText('汽车客运购票').count()).toBe(0) // a web page
  await app.getByText('地铁线路图').click()
  // The mini program gets a screen of its own in the phone, outside the frame `app`, hence the
  // search from `page`.
  await page.locator('.screen:last-child').getByText('mini1004').waitFor()

  const outside = await browse()
  await choose(outside, '服务')
  await outside.getByText('地铁线路图').click()
  await outside.getByText('请在客户端内使用这项服务').waitFor()
})

test('what belongs to a reader asks for a login first', async () => {
  const page = await browse()
  await choose(page, '我的')
  await page.getByText('收藏').click()
  await expect.poll(() => page.url()).toContain('/pages/login/login')

  const { name } = accounts[0]!
  const { page: phone, app } = await open(name)
  await choose(app, '我的')
  await app.getByRole('button', { name }).waitFor()
  await app.getByText('收藏').click()
  await phone
    .locator('.screen:last-child iframe[src*="/pages/user-center/collection"]')
    .waitFor({ state: 'attached' })
})

test('tabs that are pages open them, and an edition without tabs has its news', async () => {
  const page = await browse('brastel')
  await headlines(page).first().waitFor()
  await choose(page, '视频')
  await expect.poll(() => page.url()).toContain('/pages/video/index')
  await page.goBack()
  await headlines(page).first().waitFor()

  const plain = await browse('medran')
  await headlines(plain).first().waitFor()
  // The headline above proves that the page is drawn, so 0 means that there is no tab bar, not
  // that it is still to come.
  expect(await plain.locator('.tab-bar').count()).toBe(0)
})

test('the focus page leads to the other tabs', async () => {
  const page = await browse()
  // Keeps all before the `#`, and so the edition, and changes only the route.
  await page.goto(`${page.url().split('#')[0]}#/pages/vdmr/focus`)
  await page.locator('.question-item:visible').first().waitFor()
  await choose(page, '服务')
  await page.getByText('地铁线路图').waitFor()
})
