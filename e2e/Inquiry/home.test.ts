import { expect, test } from 'vitest'
import { editions } from '../../mock/editions.ts'
import { approvedOf } from '../../mock/server/data/inquiry/questions.ts'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()

const site = editions.find(({ host }) => host === 'medran')!
const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))
const lastOf = (path: string) => callsOf(path).at(-1)?.query ?? {}

test('the home page leads to a call, an episode and a question', async () => {
  const { page, app } = await stage.inPhone('Inquiry', '/pages/index/index')
  await app.getByAltText('拨打问政热线').click()
  await app.getByRole('button', { name: '12345', exact: true }).click()
  await page.getByText('拨打 12345').waitFor()

  const episode = app.locator('.programme-strip-entries button').first()
  const title = await episode.innerText()
  await episode.click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain('programName')
  const programme = await topWindow(page)
  const query = new URLSearchParams(programme.url().split('?').pop())
  expect(query.get('programName')).toBe(title.trim())
  expect(query.has('showstatusbar')).toBe(false)
  await programme.getByLabel('返回').click()
  await expect.poll(() => topWindow(page)).toBe(app)

  const [newest] = approvedOf(site)
  await app.getByRole('button', { name: newest!.title }).click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain(newest!.id)
})

test('rows stay until those of another tab are here, and a failure is no answer', async () => {
  const { app } = await stage.inPhone('Inquiry', '/pages/index/index')
  const items = app.locator('.questions-item')
  await items.first().waitFor()

  stage.centre.trouble([{ path: 'home/latestReply', kind: 'late', ms: 1500 }])
  const replied = app.getByRole('tab', { name: '最新回复' })
  await replied.dblclick()
  expect(await items.count()).toBeGreaterThan(0)
  await app.locator('.question-badge', { hasText: '待处理' }).first().waitFor({ state: 'detached' })

  const firstPages = callsOf('home/latestReply').filter(({ query }) => query.pageNum === '1')
  expect(firstPages, 'one for each tap').toHaveLength(2)

  stage.centre.trouble([{ path: 'home/latest', kind: 'fail' }])
  await replied.click()
  await app.getByText('刷新失败').waitFor()
  expect(await items.count()).toBeGreaterThan(0)
  await app.getByRole('tab', { name: '最新发布' }).click()
  await app.getByText('加载失败，请稍后重试').waitFor()
  stage.centre.trouble([])
  await app.getByText('点击重试').click()
  await app.getByRole('button', { name: approvedOf(site)[0]!.title }).waitFor()
})

test('a filter counts once it is confirmed', async () => {
  const { app } = await stage.inPhone('Inquiry', '/pages/index/index')
  const open = () => app.getByRole('button', { name: '筛选' }).click()
  const sheet = app.getByRole('dialog', { name: '筛选' })
  const chip = (name: string) => sheet.getByRole('button', { name, exact: true })

  await open()
  await chip('青禾县').click()
  await chip('确定').click()
  await expect.poll(() => lastOf('home/latestIssue').regionalList).toBe('304')

  await open()
  expect(await chip('青禾县').getAttribute('aria-pressed')).toBe('true')
  await chip('重置').click()
  await chip('关闭').click()
  await app.getByRole('tab', { name: '最新回复' }).click()
  await expect.poll(() => lastOf('home/latestReply').regionalList).toBe('304')
})

test('a search is narrowed by two regions and widened again', async () => {
  const { app } = await stage.inPhone('Inquiry', '/pages/search/search')
  const field = app.getByRole('searchbox')
  await field.waitFor()
  expect(callsOf('content/findByPage')).toEqual([])
  expect(await app.getByText('没有找到相关问政').count()).toBe(0)

  await field.fill(' 路灯 ')
  await field.press('Enter')
  const found = approvedOf(site).filter(({ title, content }) => (title + content).includes('路灯'))
  const [first, second] = found
  await app.getByRole('button', { name: first!.title }).first().waitFor()
  expect(await field.inputValue()).toBe('路灯')

  await app.getByRole('button', { name: '筛选' }).click()
  const sheet = app.getByRole('dialog', { name: '筛选' })
  for (const name of ['岚石县', '青禾县', '确定']) {
    await sheet.getByRole('button', { name, exact: true }).click()
  }
  const chips = app.locator('.filter-chips li')
  await expect.poll(() => chips.allInnerTexts()).toEqual(['青禾县', '岚石县'])
  expect(lastOf('content/findByPage')).toMatchObject({ keywords: '路灯', regionalList: '305,304' })

  await app.getByRole('button', { name: '删除青禾县' }).click()
  await app.getByRole('button', { name: '删除岚石县' }).click()
  await app.getByRole('button', { name: second!.title }).first().waitFor()
})
