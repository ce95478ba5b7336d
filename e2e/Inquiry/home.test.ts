/*
 * Tests the home page and the search of the Inquiry app: where its links lead, what stays visible
 * during slow or failed loads, and how region filters reach the server. Expected questions are
 * computed from the same data that the mock server uses, and the filters are checked in the query
 * of the last recorded request. Requests follow a tap with some delay, so these checks mostly
 * poll.
 */
import { expect, test } from 'vitest'
import { editions } from '../../mock/editions.ts'
import { approvedQuestionsOf } from '../../mock/server/data/inquiry/questions.ts'
import { findTopWindow, useE2e } from '../setup.ts'
import { waitForWindow } from '../waitForWindow.ts'

const e2e = useE2e()

const edition = editions.find(({ subdomain }) => subdomain === 'medran')!
const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path))
/**
 * Falls back to an empty object when there has been no request yet, so a poll reads undefined and
 * tries again instead of throwing.
 */
const lastQueryTo = (path: string) => requestsTo(path).at(-1)?.query ?? {}

test('the home page leads to the hotline, a programme and a question', async () => {
  const { page, app } = await e2e.openInPhone('Inquiry', '/pages/index/index')
  await app.getByAltText('拨打问政热线').click()
  await app.getByRole('button', { name: '12345', exact: true }).click()
  await page.getByText('拨打 12345').waitFor()

  const episode = app.locator('.programme-strip-entries button').first()
  const title = await episode.innerText()
  await episode.click()
  const programme = await waitForWindow(page, 'programName')
  // Takes everything after the last question mark, because the query may stand behind the "#",
  // where URL.search would not include it.
  const query = new URLSearchParams(programme.url().split('?').pop())
  expect(query.get('programName')).toBe(title.trim())
  expect(query.has('showstatusbar')).toBe(false)
  await programme.getByLabel('返回').click()
  // Compares the window itself and not its content: the home page must be the same one as before,
  // uncovered again.
  await expect.poll(() => findTopWindow(page)).toBe(app)

  const [newestQuestion] = approvedQuestionsOf(edition)
  await app.getByRole('button', { name: newestQuestion!.title }).click()
  await waitForWindow(page, newestQuestion!.id)
})

test('a user still sees the previous questions while another tab loads, and after a refresh has failed', async () => {
  const { app } = await e2e.openInPhone('Inquiry', '/pages/index/index')
  const items = app.locator('.questions-item')
  await items.first().waitFor()

  // The delay keeps the new tab loading long enough to count the old questions below.
  e2e.server.setFaults([{ path: 'home/latestReply', kind: 'late', ms: 1500 }])
  const repliedTab = app.getByRole('tab', { name: '最新回复' })
  await repliedTab.dblclick()
  expect(await items.count()).toBeGreaterThan(0)
  // These badges belong to the previous list, so their disappearance shows that the replied
  // questions have taken its place.
  await app.locator('.question-badge', { hasText: '待处理' }).first().waitFor({ state: 'detached' })

  // Only first pages are counted, as the list may also ask for further pages by itself.
  const firstPages = requestsTo('home/latestReply').filter(({ query }) => query.pageNum === '1')
  expect(firstPages, 'one request for each tap').toHaveLength(2)

  // This path is the common beginning of home/latestReply and home/latestIssue, so the one fault
  // hits both tabs.
  e2e.server.setFaults([{ path: 'home/latest', kind: 'fail' }])
  await repliedTab.click()
  await app.getByText('刷新失败').waitFor()
  expect(await items.count()).toBeGreaterThan(0)
  // The failed refresh before left the list in place with a short notice. Here the tab's own list
  // fails, so a message with a retry button appears.
  await app.getByRole('tab', { name: '最新发布' }).click()
  await app.getByText('加载失败，请稍后重试').waitFor()
  e2e.server.setFaults([])
  await app.getByText('点击重试').click()
  await app.getByRole('button', { name: approvedQuestionsOf(edition)[0]!.title }).waitFor()
})

test("a user filters questions by region, but changes that they don't confirm have no effect", async () => {
  const { app } = await e2e.openInPhone('Inquiry', '/pages/index/index')
  const openFilters = () => app.getByRole('button', { name: '筛选' }).click()
  const sheet = app.getByRole('dialog', { name: '筛选' })
  const findChip = (name: string) => sheet.getByRole('button', { name, exact: true })

  await openFilters()
  await findChip('青禾县').click()
  await findChip('确定').click()
  // 304 is the code that the server gets for 青禾县.
  await expect.poll(() => lastQueryTo('home/latestIssue').regionalList).toBe('304')

  await openFilters()
  expect(await findChip('青禾县').getAttribute('aria-pressed')).toBe('true')
  // The reset is made in the sheet, but closing it without confirming discards it. The request of
  // the other tab must therefore still carry 304.
  await findChip('重置').click()
  await findChip('关闭').click()
  await app.getByRole('tab', { name: '最新回复' }).click()
  await expect.poll(() => lastQueryTo('home/latestReply').regionalList).toBe('304')
})

test('a user limits a search to two regions, and later removes both regions again', async () => {
  const { app } = await e2e.openInPhone('Inquiry', '/pages/search/search')
  const field = app.getByRole('searchbox')
  await field.waitFor()
  // Opening the search must neither send a request nor claim that nothing was found, as there is
  // no keyword yet.
  expect(requestsTo('content/findByPage')).toEqual([])
  expect(await app.getByText('没有找到相关问政').count()).toBe(0)

  // The spaces around the keyword are there on purpose: after the search the field must show it
  // without them.
  await field.fill(' 路灯 ')
  await field.press('Enter')
  // Title and content are joined, so a question counts as a match if the keyword is in either of
  // them.
  const matches = approvedQuestionsOf(edition).filter(({ title, content }) =>
    (title + content).includes('路灯'),
  )
  const [firstMatch, secondMatch] = matches
  await app.getByRole('button', { name: firstMatch!.title }).first().waitFor()
  expect(await field.inputValue()).toBe('路灯')

  await app.getByRole('button', { name: '筛选' }).click()
  const sheet = app.getByRole('dialog', { name: '筛选' })
  for (const name of ['岚石县', '青禾县', '确定']) {
    await sheet.getByRole('button', { name, exact: true }).click()
  }
  const chips = app.locator('.filter-chips li')
  // The chips stand in a fixed order, although 岚石县 was tapped first. The request below keeps the
  // order of the taps: 305 for 岚石县, then 304 for 青禾县.
  await expect.poll(() => chips.allInnerTexts()).toEqual(['青禾县', '岚石县'])
  expect(lastQueryTo('content/findByPage')).toMatchObject({
    keywords: '路灯',
    regionalList: '305,304',
  })

  await app.getByRole('button', { name: '删除青禾县' }).click()
  await app.getByRole('button', { name: '删除岚石县' }).click()
  await app.getByRole('button', { name: secondMatch!.title }).first().waitFor()
})
