/*
 * Checks the Circle start page inside the phone shell and, in one test, as a plain web page. A
 * test opens the page for a mock user, may first tell the mock server to delay or withhold a
 * response, acts through locators and then looks at the page, at the server's list of requests or
 * at its data. The data is imported into the test process, so what a user does in the app can be
 * read from it directly. Faults have to be set before the step whose request they affect.
 */
import type { Frame, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import { circlesOf } from '../../mock/server/data/community/circles.ts'
import { findTopWindow, useE2e } from '../setup.ts'
import { waitForWindow } from '../waitForWindow.ts'

const e2e = useE2e()

const edition = editions.find(({ subdomain }) => subdomain === 'medran')!

async function openStartPage(user: string) {
  // URLSearchParams turns the `#` in `open` into `%23`, so the route stays part of the query
  // instead of becoming the fragment of the phone's own address.
  const query = new URLSearchParams({ user, open: 'MediaConvergenceVelmor-Circle#/' })
  const page = await e2e.openPhone(`?${query}`)
  return { page, app: await findTopWindow(page) }
}

const selectTab = (app: Page | Frame, name: string) => app.getByRole('tab', { name }).click()

/** Scrolls the selected tab to `position`, if it is given. Returns its scroll position. */
const scrollTab = (app: Page | Frame, position?: number) =>
  app.locator('.cloud-tab > *').evaluate((list, scrollTop) => {
    // The browser limits scrollTop to what the content allows: 1200 asked of a list that can
    // scroll 500 gives 500. Tests therefore poll with a position until enough content has loaded.
    if (scrollTop !== undefined) list.scrollTop = scrollTop
    return list.scrollTop
  }, position)

test('the start page shows its posts even if a section between them never loads', async () => {
  e2e.server.setFaults([{ path: 'jzh.json', kind: 'silent' }])
  const app = await e2e.openWebPage('circle/index.html')
  await app.locator('.post-card').first().waitFor()
  await app.getByText('热议话题').waitFor()
  await expect.poll(() => scrollTab(app, 1200)).toBe(1200)
  await app.getByText('节目推荐').first().waitFor()
  expect(await app.getByText('记者发现').count()).toBe(0)
})

test('live streams that load late appear below the posts that the user is reading', async () => {
  e2e.server.setFaults([{ path: '/liveapi/live', kind: 'late', ms: 2500 }])
  const { page, app } = await openStartPage('林晓雨')
  const post = app.locator('.post-card').first()
  const getPostTop = async () => (await post.boundingBox())!.y
  await post.waitFor()
  const initialTop = await getPostTop()
  // Waits past the 2500 ms delay. The position was measured before the streams could arrive, so a
  // shift caused by them would show here.
  await page.waitForTimeout(3000)
  expect(await getPostTop()).toBe(initialTop)
  const scrollOn = async () => {
    // Each poll moves 400 px on from the current position, so the check itself does the scrolling
    // until the streams are found.
    await scrollTab(app, (await scrollTab(app)) + 400)
    return app.getByAltText('直播中').count()
  }
  await expect.poll(scrollOn).toBeGreaterThan(0)
})

test.each([
  ['/', ''],
  ['/pages/index/index', ''],
  ['/', 'older'],
])(
  'in a window without a title bar, the back button of %s (variant "%s") closes the window',
  async (route, variant) => {
    const { page, app } = await e2e.openInPhone('Circle', route, { variant })
    await app.getByLabel('返回').click()
    await page.locator('.screen iframe').waitFor({ state: 'detached' })
  },
)

test('in a window with a title bar, the start page has no back button of its own', async () => {
  const { app } = await openStartPage('林晓雨')
  await app.locator('.post-card').first().waitFor()
  expect(await app.getByLabel('返回').count()).toBe(0)
})

test('a user likes a post in its own window, and the list then shows the like, too', async () => {
  const { page, app } = await openStartPage('陈志远')
  const card = app.locator('.post-card', { hasText: '孩子第一次上台' })
  const likeCount = Number(await card.getByLabel('点赞').innerText())
  await card.locator('h3').click()
  // Two frames mean that the list is still open beneath the post; before that, the top window
  // could still be the list.
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(2)
  const post = await findTopWindow(page)
  await post.getByLabel('点赞').first().click()
  await expect.poll(() => post.getByLabel('点赞').first().innerText()).toBe(String(likeCount + 1))
  await post.getByLabel('返回').click()
  await expect.poll(() => card.getByLabel('点赞').innerText()).toBe(String(likeCount + 1))
})

test('each tab of the start page keeps its scroll position and does not load again', async () => {
  const { app } = await openStartPage('林晓雨')
  await app.locator('.post-card').first().waitFor()
  await expect.poll(() => scrollTab(app, 700)).toBe(700)
  await selectTab(app, '广场')
  await app.getByText('城市生活').first().waitFor()
  await expect.poll(() => scrollTab(app, 150)).toBe(150)
  await selectTab(app, '拍拍')
  await app.locator('.snapshot').first().waitFor()
  expect(await scrollTab(app)).toBe(0)

  // The three tabs have loaded by now, so requests after this index come from returning to a tab.
  const requestCount = e2e.server.requests.length
  await selectTab(app, '动态')
  await expect.poll(() => scrollTab(app)).toBe(700)
  await selectTab(app, '广场')
  await expect.poll(() => scrollTab(app)).toBe(150)
  const newPaths = e2e.server.requests.slice(requestCount).map(({ path }) => path)
  // Images may load late.
  expect(newPaths.filter((path) => !path.startsWith('/pictures/'))).toEqual([])
})

test('a user who follows nobody can join suggested circles, and the list of circles shows that they have joined', async () => {
  const { app } = await openStartPage('王秀兰')
  await selectTab(app, '关注')
  const circle = app.locator('.circle-item').first()
  const name = await circle.locator('h3').innerText()
  await circle.getByRole('button').click()
  await circle.getByText('已关注').waitFor()
  // The third account is the one that opened the page. The confirmation above has to come first,
  // or the server might not have stored the member yet.
  expect(circlesOf(edition).find((candidate) => candidate.name === name)!.memberIds).toContain(
    accounts[2]!.id,
  )

  await selectTab(app, '广场')
  await app.locator('article', { hasText: name }).getByText('已加入', { exact: true }).waitFor()
})

test.each([
  ['话题', 'publish'],
  ['拍拍', 'activePublish'],
])('on the tab "%s" the publish button opens the form "%s"', async (tab, form) => {
  const { page, app } = await openStartPage('陈志远')
  await selectTab(app, tab)
  await app.getByLabel('发布').click()
  await waitForWindow(page, `#/pages/publish/${form}?hideTopView=1&showstatusbar=0`)
})
