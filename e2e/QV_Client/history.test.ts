/*
 * Fills the mock phone with a known history and checks that the page resumes a TV programme at the
 * right second and clears one kind of history without touching the rest. openHistory writes
 * storedLists into the phone's saved state before the history page is opened, so the lists are
 * there when it reads them. The outer page keeps the phone, and topWindow finds the window
 * currently in front.
 */
import { expect, test } from 'vitest'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { contentsOfChannel } from '../../mock/server/data/channelContents.ts'
import { useE2e } from '../setup.ts'
import { linkTo, topWindow } from './pages.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

const HISTORY_LINK = linkTo('/pages/history-list/index?hideTopView=1')

const site = editions.find(({ subdomain }) => subdomain === 'pelsor')!
const [article] = contentsOfChannel(site, 'shizheng', 1)
/**
 * `progress` is spread last and adds what differs between records: a position, or the mark that
 * the programme was watched to the end.
 */
const createTvRecord = (id: string, title: string, progress: object) => ({
  id,
  title,
  period: '2026-12-30',
  durationSecond: 600,
  coverImg: article!.record.data.mCoverImg_s,
  targetUrl: `/pages/news-detail/short-video?id=${id}`,
  ...progress,
})
/** The user's history of news, television and radio, under the storage keys that the host app uses. */
const storedLists = {
  newsHistory: [article!.record],
  tvHistory: [
    createTvRecord('1', '云岭新闻', { currentSecond: 125 }),
    createTvRecord('2', '城市记忆', { isFinished: true }),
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

/** Opens the history page in a phone that has stored `storedLists`. */
async function openHistory() {
  // The first visit creates the saved state in localStorage; without it there would be nothing to
  // parse and extend below.
  const page = await e2e.openPhone('?site=pelsor')
  await page.evaluate((lists) => {
    const state = JSON.parse(localStorage.phone)
    // Lists are stored as strings inside a state that is a string itself, so they are encoded
    // twice, under keys such as 'app tvHistory'.
    for (const [key, list] of Object.entries(lists)) {
      state.storage[`app ${key}`] = JSON.stringify(list)
    }
    localStorage.phone = JSON.stringify(state)
  }, storedLists)
  await page.goto(`${page.url()}?open=${encodeURIComponent(HISTORY_LINK)}`)
  return page
}

test('a user resumes a TV programme from the history, and clears only the TV history', async () => {
  const page = await openHistory()
  const openTab = (name: string) => topWindow(page).getByRole('tab', { name }).click()
  await topWindow(page).locator('.news-list-item').waitFor()

  await openTab('电视')
  await topWindow(page).getByText('已看完').waitFor()
  // The label comes from the record: 125 of 600 seconds is 02:05 / 10:00.
  await topWindow(page).getByText('02:05 / 10:00').click()
  // The position stored in the record has to reach the player as startSecond; the poll allows for
  // the new screen to open.
  await expect
    .poll(() => page.locator('.screen').last().locator('iframe').getAttribute('src'))
    .toMatch(/id=1&startSecond=125&hideTopView=1&isGuideBar=1$/)
  await page.evaluate(() => phone.goHome())

  await page.evaluate((link) => phone.open(link), HISTORY_LINK)
  await openTab('电视')
  await topWindow(page).getByText('清空').click()
  await topWindow(page).getByText('暂无浏览记录').waitFor()
  // On a list that is already empty the same button gives another message.
  await topWindow(page).getByText('清空').click()
  await topWindow(page).getByText('暂无可清空记录').waitFor()
  // The radio entry must still be there, which shows that clearing stopped at the TV list.
  await openTab('广播')
  await topWindow(page).getByText('早安，家乡').click()
  await topWindow(page).getByText('播放列表').waitFor()
})
