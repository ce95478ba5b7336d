/*
 * Plays the radio and television pages as a listener would, in a browser tab and in the mock
 * phone. What is heard is measured by counting the media elements that are not paused, so a result
 * of 1 also proves that two sources don't play at once. `shown` narrows a search to the visible
 * page, since covered pages stay in the document and would match too. Most checks are polled
 * because channels, programmes and sound change some time after a gesture.
 */
import type { Frame, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { drag } from '../gestures.ts'
import { topWindow, useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

/**
 * This is evaluated at each use, so a locator built on it moves on to the next page when one
 * opens.
 */
const shown = (page: Page) => page.locator('.page:not(.page-covered)')
const open = (route: string) => stage.web(`QV_Client/index.html#/pages/${route}`)

/** How many players are heard. */
const heard = (page: Page | Frame) =>
  page
    .locator('audio, video')
    .evaluateAll((all) => (all as HTMLMediaElement[]).filter((one) => !one.paused).length)

test('a listener tunes in, hears a programme of yesterday and comes back', async () => {
  const page = await open('rownel-gb/index')
  const dial = shown(page).locator('.radio-dial [aria-current=true]')
  const programme = shown(page).locator('.portal-programmes [aria-pressed=true]')
  await expect.poll(() => dial.innerText()).toBe('FM97.4')
  await programme.waitFor()
  // The name is kept to tell later that the programmes of another channel have replaced these.
  const first = await programme.innerText()

  await shown(page).getByLabel('播放').first().click()
  await expect.poll(() => heard(page)).toBe(1)
  const channels = shown(page).locator('.radio-channels > .slide-row')
  await channels.scrollIntoViewIfNeeded()
  // A drag to the left by 200 pixels brings the next channel, so the dial moves from FM97.4 to
  // FM103.2.
  await drag(channels, { across: -200 })
  await expect.poll(() => dial.innerText()).toBe('FM103.2')
  await expect.poll(() => heard(page), { message: 'who only looks on hears nothing' }).toBe(0)
  await expect.poll(() => programme.innerText()).not.toBe(first)
  // The expression is a string, so the global variable of the page needs no type declaration here.
  const shared = () => page.evaluate('qvMediaToolkit.wx.shared')
  await expect.poll(shared).toMatchObject({
    title: '云岭交通之声',
    link: expect.stringMatching(/rownel-gb\/index\?channelId=2&hideTopView=1$/),
  })

  await drag(shown(page).locator('.radio-dial'), { across: -130 })
  await expect.poll(() => dial.innerText()).toBe('FM89.6')
  // Two changes of channel have led to the third one, and its play button has index 2.
  await shown(page).getByLabel('播放').nth(2).click()
  await expect.poll(() => heard(page)).toBe(1)

  // The name must be read before the tap: afterwards `programme` would search the page of the
  // recording.
  const name = await programme.innerText()
  await shown(page).locator('.guide-list').nth(1).locator('.guide-row').nth(1).click()
  await shown(page).getByRole('heading', { name }).waitFor()
  await shown(page).locator('.recording[aria-current=true]').waitFor()
  // Still 1 and not 2: the recording has taken the place of the radio.
  await expect.poll(() => heard(page)).toBe(1)

  await shown(page).getByLabel('返回').click()
  await expect.poll(() => dial.innerText()).toBe('FM89.6')
  await expect.poll(() => heard(page), { message: 'the channel goes on' }).toBe(1)
})

test('the guide fills the page before it scrolls, and shows another month', async () => {
  const page = await open('rownel-tv/index')
  const episodes = shown(page).locator('.guide-list').nth(1)
  await episodes.locator('.guide-row').first().waitFor()
  const scrolled = () => episodes.evaluate((list) => list.scrollTop)
  // Rounding a value such as -0.3 gives -0, which `toBe(0)` would reject. `toBeCloseTo` below
  // accepts it.
  const barTop = async () => Math.round((await shown(page).locator('.guide-bar').boundingBox())!.y)
  await drag(shown(page).locator('.portal-columns'), { from: { x: 180, y: 200 }, down: -420 })
  await expect.poll(barTop).toBeCloseTo(0)
  // The drag must move the page and not the list. The list may only scroll once the bar has
  // reached the top.
  expect(await scrolled()).toBe(0)

  const first = await episodes.locator('.guide-row').first().innerText()
  await shown(page).getByText('近30天').click()
  const lastYear = String(new Date().getFullYear() - 1)
  await page.locator('.van-picker-column__item', { hasText: lastYear }).click()
  await page.getByText('确认').click()
  // `getByText` finds parts of a text, so the label may go on with a month after the year.
  await shown(page).getByText(`${lastYear}年`).waitFor()
  await expect.poll(() => episodes.locator('.guide-row').first().innerText()).not.toBe(first)
  await shown(page).getByText(`${lastYear}年`).click()
  await page.getByText('重置').click()
  await shown(page).getByText('近30天').waitFor()
  // After the reset the list must begin with the same recording as at the start.
  await expect.poll(() => episodes.locator('.guide-row').first().innerText()).toBe(first)
})

test('an address names a channel and a programme; who goes on hears nothing more of them', async () => {
  const page = await open('rownel-tv/index?channelId=13&programId=602')
  const programmes = shown(page).locator('.portal-programmes .guide-row')
  const chosen = shown(page).locator('.portal-programmes [aria-pressed=true]')
  await expect.poll(() => chosen.innerText()).toBe('老味道')
  expect(await shown(page).locator('.tv-channel[aria-pressed=true]').innerText()).toContain('公共')

  // Only the first request is late, which is the one for the first programme. The second programme
  // is answered at once, so the responses arrive in the wrong order.
  stage.centre.trouble([{ path: '/getProgramVodList', kind: 'late', ms: 2000, times: 1 }])
  await programmes.first().click()
  await programmes.nth(1).click()
  const episode = shown(page).locator('.guide-list').nth(1).locator('.guide-row').first()
  const latest = await episode.innerText()
  // 2500 ms is longer than the delay of 2000 ms, so the late response has arrived by now and must
  // have been ignored.
  await page.waitForTimeout(2500)
  expect(await episode.innerText()).toBe(latest)

  await shown(page).locator('.tv-channel').nth(2).click()
  await shown(page).getByRole('heading', { name: '都市' }).waitFor()
  // The first tap on a channel only selects it. The second tap, below, starts to play.
  expect(await heard(page)).toBe(0)
  await shown(page).locator('.tv-channel').nth(2).click()
  await expect.poll(() => heard(page)).toBe(1)
})

test('the radio goes on behind a window until a film plays there, and stops for a headset', async () => {
  const { page, app } = await stage.inPhone('QV_Client', '/pages/rownel-gb/index', {
    site: 'rownel',
  })
  await app.getByLabel('播放').first().click()
  await expect.poll(() => heard(app)).toBe(1)

  await page.evaluate(() =>
    phone.open(
      'MediaConvergenceVelmor-QV_Client#/pages/lian-bo/index?alias=weekly_talk&hideTopView=1',
    ),
  )
  // The frame on top can only be looked up once the new window exists.
  await expect.poll(() => page.locator('.screen').count()).toBe(3)
  const above = await topWindow(page)
  await above.locator('.simulcast-row').first().waitFor()
  // Opening a window is not enough to stop the radio; the rows above show that its content has
  // loaded.
  expect(await heard(app)).toBe(1)
  await above.locator('.player-begin').click()
  await expect.poll(() => heard(above)).toBe(1)
  await expect.poll(() => heard(app)).toBe(0)
  await above.getByRole('button', { name: '返回' }).click()
  // No tap on the radio is needed: closing the window with the film makes it play again.
  await expect.poll(() => heard(app)).toBe(1)

  // This pauses the element itself instead of using the button of the app, as a headset would do.
  await app.locator('audio').evaluate((sound: HTMLAudioElement) => sound.pause())
  // A poll for 0 would succeed at once. The fixed wait gives the app time to start the sound
  // again, which it must not do.
  await page.waitForTimeout(1500)
  expect(await heard(app)).toBe(0)
})

test('in the phone a card shares its own channel', async () => {
  const route = '#/pages/rownel-gb/index?hideTopView=1&showstatusbar=0'
  // Encoding keeps `#` and `&` inside `open`, so that the phone page doesn't take them as parts of
  // its own address.
  const address = encodeURIComponent(`MediaConvergenceVelmor-QV_Client${route}`)
  const page = await stage.phone(`?site=rownel&open=${address}`)
  const app = page.locator('.screen').last().frameLocator('iframe')
  await app.getByText('FM103.2').click()
  await app.getByLabel('分享溯川交通之声').click()
  // The channel at FM103.2 has the id 2, and the shared link must name it although the page was
  // opened without a channel.
  await page.locator('.sheet code', { hasText: 'channelId=2' }).waitFor()
})

test('what cannot be loaded is told and asked for again', async () => {
  // The two failures show up one after the other: the programmes are expected to fail once the
  // retry has brought the channels.
  stage.centre.trouble([
    { path: '/getLiveList', kind: 'fail', times: 1 },
    { path: '/getUncategoryChoiceProgramList', kind: 'fail', times: 1 },
  ])
  const page = await open('rownel-gb/index')
  await page.getByText('频道加载失败').waitFor()
  await shown(page).getByText('点击重试').click()
  await page.getByText('节目加载失败').waitFor()
  await shown(page).getByText('加载失败，点击重试').click()
  await shown(page).locator('.portal-programmes [aria-pressed=true]').waitFor()
})
