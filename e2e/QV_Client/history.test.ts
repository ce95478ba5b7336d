import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { contentsOf } from '../../mock/server/data/archive.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const HISTORY = 'MediaConvergenceVelmor-QV_Client#/pages/history-list/index?hideTopView=1'

const site = editions.find(({ host }) => host === 'pelsor')!
const [article] = contentsOf(site, 'shizheng', 1)
const film = (id: string, title: string, seen: object) => ({
  id,
  title,
  period: '2026-12-30',
  durationSecond: 600,
  coverImg: article!.record.data.mCoverImg_s,
  targetUrl: `/pages/news-detail/short-video?id=${id}`,
  ...seen,
})
const kept = {
  newsHistory: [article!.record],
  tvHistory: [
    film('1', '云岭新闻', { currentSecond: 125 }),
    film('2', '城市记忆', { isFinished: true }),
  ],
  radioHistory: [
    {
      id: '9',
      programId: '101',
      title: '早安，家乡',
      length: 90_000,
      progress: 30_000,
      createtime: '2026-12-31 07:30:00',
      coverImg: article!.record.data.mCoverImg_s,
    },
  ],
}

/** The history page on a phone whose host app has kept something. */
async function open() {
  const page = await stage.phone('?site=pelsor')
  await page.evaluate((lists) => {
    const state = JSON.parse(localStorage.phone)
    for (const [key, list] of Object.entries(lists)) state.kept[`app ${key}`] = JSON.stringify(list)
    localStorage.phone = JSON.stringify(state)
  }, kept)
  await page.goto(`${page.url()}?open=${encodeURIComponent(HISTORY)}`)
  return page
}

const top = (page: Page) => page.locator('.screen').last()
const view = (page: Page) => top(page).frameLocator('iframe')

test('a programme goes on where it was left, and clearing one kind leaves the others', async () => {
  const page = await open()
  const tab = (name: string) => view(page).getByRole('tab', { name }).click()
  await view(page).locator('.news-list-item').waitFor()

  await tab('电视')
  await view(page).getByText('已看完').waitFor()
  await view(page).getByText('02:05 / 10:00').click()
  await expect
    .poll(() => top(page).locator('iframe').getAttribute('src'))
    .toMatch(/id=1&startSecond=125&hideTopView=1&isGuideBar=1$/)
  await page.evaluate(() => phone.goHome())

  await page.evaluate((address) => phone.open(address), HISTORY)
  await tab('电视')
  await view(page).getByText('清空').click()
  await view(page).getByText('暂无浏览记录').waitFor()
  await view(page).getByText('清空').click()
  await view(page).getByText('暂无可清空记录').waitFor()
  await tab('广播')
  await view(page).getByText('早安，家乡').click()
  await view(page).getByText('播放列表').waitFor()
})
