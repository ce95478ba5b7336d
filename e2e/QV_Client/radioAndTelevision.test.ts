/*
 * Tests playback, channel selection and the programme guide on the radio and television pages.
 * `countPlaying` is the common measure: 0 means silence and 1 means that a new source has replaced
 * the old one. It takes a page or a frame, so the tests in the phone can measure each window on
 * its own. Locators based on `topPage` apply to whichever page is visible at the moment, which is
 * why texts needed later are read before the page changes. Server faults are set just before the
 * action whose request they are meant for.
 */
import type { Frame, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { drag } from '../gestures.ts'
import { findTopWindow, useE2e } from '../setup.ts'
import { linkTo, topPage, topWindow } from './pages.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

/**
 * The route is put in the hash, so a query such as `channelId=13` belongs to the route and not to
 * the document's address.
 */
const openInBrowser = (route: string) => e2e.openWebPage(`QV_Client/index.html#/pages/${route}`)

/** Returns the number of videos and audios that are playing. */
const countPlaying = (app: Page | Frame) =>
  app
    .locator('audio, video')
    .evaluateAll(
      (elements) => (elements as HTMLMediaElement[]).filter((media) => !media.paused).length,
    )

test('a listener plays the radio, switches channels, plays a recording and returns to the radio', async () => {
  const page = await openInBrowser('rownel-gb/index')
  const frequency = topPage(page).locator('.radio-dial [aria-current=true]')
  const programme = topPage(page).locator('.portal-programmes [aria-pressed=true]')
  // The page opens with the first channel when the route names none.
  await expect.poll(() => frequency.innerText()).toBe('FM97.4')
  await programme.waitFor()
  const firstProgramme = await programme.innerText()

  await topPage(page).getByLabel('播放').first().click()
  await expect.poll(() => countPlaying(page)).toBe(1)
  const channels = topPage(page).locator('.radio-channels > .swipe-row')
  // The drag needs the row in the viewport, since it acts on positions on the screen.
  await channels.scrollIntoViewIfNeeded()
  await drag(channels, { across: -200 })
  await expect.poll(() => frequency.innerText()).toBe('FM103.2')
  await expect
    .poll(() => countPlaying(page), { message: 'the radio stops when the channel changes' })
    .toBe(0)
  // The programmes are loaded for each channel, so the selected one changes some time after the
  // frequency.
  await expect.poll(() => programme.innerText()).not.toBe(firstProgramme)
  const getSharedLink = () => page.evaluate('qvMediaToolkit.wx.shared')
  // What is shared must follow the selection: the title and `channelId=2` both belong to the
  // channel that was swiped to.
  await expect.poll(getSharedLink).toMatchObject({
    title: '云岭交通之声',
    link: expect.stringMatching(/rownel-gb\/index\?channelId=2&hideTopView=1$/),
  })

  await drag(topPage(page).locator('.radio-dial'), { across: -130 })
  await expect.poll(() => frequency.innerText()).toBe('FM89.6')
  // The page has several play buttons. Index 2 is that of the third channel, which the second drag
  // selected.
  await topPage(page).getByLabel('播放').nth(2).click()
  await expect.poll(() => countPlaying(page)).toBe(1)

  const name = await programme.innerText()
  // The second `guide-list` holds the recordings of the selected programme, and a tap on its
  // second row opens that recording.
  await topPage(page).locator('.guide-list').nth(1).locator('.guide-row').nth(1).click()
  await topPage(page).getByRole('heading', { name }).waitFor()
  await topPage(page).locator('.recording[aria-current=true]').waitFor()
  // Exactly 1, so the radio must have stopped when the recording started.
  await expect.poll(() => countPlaying(page)).toBe(1)

  await topPage(page).getByLabel('返回').click()
  await expect.poll(() => frequency.innerText()).toBe('FM89.6')
  await expect.poll(() => countPlaying(page), { message: 'the radio resumes' }).toBe(1)
})

test('a user scrolls the programme guide to the top of the page, and sees the recordings of another month', async () => {
  const page = await openInBrowser('rownel-tv/index')
  const episodes = topPage(page).locator('.guide-list').nth(1)
  await episodes.locator('.guide-row').first().waitFor()
  const getScrollTop = () => episodes.evaluate((list) => list.scrollTop)
  // `boundingBox` gives null for an element that isn't visible. The poll below reads the position
  // again until the drag has taken effect.
  const getBarTop = async () =>
    Math.round((await topPage(page).locator('.guide-bar').boundingBox())!.y)
  await drag(topPage(page).locator('.portal-columns'), { from: { x: 180, y: 200 }, down: -420 })
  // After rounding, a bar slightly above the edge gives -0, which differs from 0 for `toBe` but
  // not for `toBeCloseTo`.
  await expect.poll(getBarTop).toBeCloseTo(0)
  // While the bar was on its way to the top, the list inside must not have scrolled.
  expect(await getScrollTop()).toBe(0)

  const firstEpisode = episodes.locator('.guide-row').first()
  const latestText = await firstEpisode.innerText()
  await topPage(page).getByText('近30天').click()
  const lastYear = String(new Date().getFullYear() - 1)
  // Only the year is changed, which is enough to leave the latest 30 days.
  await page.locator('.van-picker-column__item', { hasText: lastYear }).click()
  await page.getByText('确认').click()
  await topPage(page).getByText(`${lastYear}年`).waitFor()
  await expect.poll(() => firstEpisode.innerText()).not.toBe(latestText)
  // The label of the filter has changed to the chosen month, so it is found by the year when the
  // filter is opened again.
  await topPage(page).getByText(`${lastYear}年`).click()
  await page.getByText('重置').click()
  await topPage(page).getByText('近30天').waitFor()
  // Without the filter, the first row is the latest recording again.
  await expect.poll(() => firstEpisode.innerText()).toBe(latestText)
})

test('a link opens a TV channel and programme, from which a user switches to others', async () => {
  const page = await openInBrowser('rownel-tv/index?channelId=13&programId=602')
  const programmes = topPage(page).locator('.portal-programmes .guide-row')
  const selectedProgramme = topPage(page).locator('.portal-programmes [aria-pressed=true]')
  // The link names a programme, and this one must be selected rather than the first of the
  // channel.
  await expect.poll(() => selectedProgramme.innerText()).toBe('老味道')
  expect(await topPage(page).locator('.tv-channel[aria-pressed=true]').innerText()).toContain(
    '公共',
  )

  // The delay hits the first of the two taps below. Its response comes after that of the second
  // tap, when another programme is already selected.
  e2e.server.setFaults([{ path: '/getProgramVodList', kind: 'late', ms: 2000, times: 1 }])
  await programmes.first().click()
  await programmes.nth(1).click()
  const firstEpisode = topPage(page).locator('.guide-list').nth(1).locator('.guide-row').first()
  const latestText = await firstEpisode.innerText()
  await page.waitForTimeout(2500) // the late episodes of the other programme must not appear
  expect(await firstEpisode.innerText()).toBe(latestText)

  // A tap on another channel selects it without starting it, so nothing plays until the same
  // channel is tapped again.
  await topPage(page).locator('.tv-channel').nth(2).click()
  await topPage(page).getByRole('heading', { name: '都市' }).waitFor()
  expect(await countPlaying(page)).toBe(0)
  await topPage(page).locator('.tv-channel').nth(2).click()
  await expect.poll(() => countPlaying(page)).toBe(1)
})

test('the radio keeps playing behind another window until a video starts there, and resumes afterwards', async () => {
  const { page, app } = await e2e.openInPhone('QV_Client', '/pages/rownel-gb/index', {
    site: 'rownel',
  })
  await app.getByLabel('播放').first().click()
  await expect.poll(() => countPlaying(app)).toBe(1)

  const videoLink = linkTo('/pages/lian-bo/index?alias=weekly_talk&hideTopView=1')
  // The function runs in the browser and can't see the variables of the test, so the link is
  // passed as an argument.
  await page.evaluate((link) => phone.open(link), videoLink)
  await expect.poll(() => page.locator('.screen').count()).toBe(3)
  const videoWindow = await findTopWindow(page)
  await videoWindow.locator('.simulcast-row').first().waitFor()
  // The new window has loaded but plays nothing yet, so the radio must not have been interrupted.
  expect(await countPlaying(app)).toBe(1)
  await videoWindow.locator('.player-start').click()
  await expect.poll(() => countPlaying(videoWindow)).toBe(1)
  // The two windows are separate documents. The radio in the one below has to stop when the video
  // above starts.
  await expect.poll(() => countPlaying(app)).toBe(0)
  await videoWindow.getByRole('button', { name: '返回' }).click()
  // The radio was stopped by the video and not by the user, so it resumes when the window closes.
  await expect.poll(() => countPlaying(app)).toBe(1)

  // If the phone pauses the radio, for example with the button of a headset, the app doesn't resume it.
  await app.locator('audio').evaluate((audio: HTMLAudioElement) => audio.pause())
  // The wait is fixed because the check is that nothing happens: a poll would end at the first 0.
  await page.waitForTimeout(1500)
  expect(await countPlaying(app)).toBe(0)
})

test('in the host app, a listener shares the radio channel that they selected', async () => {
  // The link is encoded as a whole, so its `&showstatusbar=0` isn't read as a parameter of the
  // phone page.
  const link = encodeURIComponent(linkTo('/pages/rownel-gb/index?hideTopView=1&showstatusbar=0'))
  const page = await e2e.openPhone(`?site=rownel&open=${link}`)
  const app = topWindow(page)
  // The page starts with another channel. Selecting this one first shows that the shared link
  // follows the selection.
  await app.getByText('FM103.2').click()
  await app.getByLabel('分享溯川交通之声').click()
  await page.locator('.sheet code', { hasText: 'channelId=2' }).waitFor()
})

test('a listener can retry if the channels or the programmes fail to load', async () => {
  // Both faults are set before the page opens, because the channels are requested as it loads.
  // Each one is used up by one request, so every retry succeeds.
  e2e.server.setFaults([
    { path: '/getLiveList', kind: 'fail', times: 1 },
    { path: '/getUncategoryChoiceProgramList', kind: 'fail', times: 1 },
  ])
  const page = await openInBrowser('rownel-gb/index')
  await page.getByText('频道加载失败').waitFor()
  await topPage(page).getByText('点击重试').click()
  await page.getByText('节目加载失败').waitFor()
  await topPage(page).getByText('加载失败，点击重试').click()
  await topPage(page).locator('.portal-programmes [aria-pressed=true]').waitFor()
})
