/*
 * Opens chat rooms in a browser and compares element rectangles to show that overlays don't hide
 * what a viewer must read or tap. The first test prepares the desks, opens three pages at once and
 * takes these same pages through the window sizes in turn, so each size starts from the layout
 * left by the one before. The second test opens a room inside the phone page and shrinks the
 * window while a text field has the focus.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useE2e } from '../setup.ts'
import { DEFAULT_ROOM, JOBS_ROOM, linkToRoom, PORTRAIT_ROOM } from './rooms.ts'

const e2e = useE2e()
const WINDOW_SIZES = [
  [360, 640],
  [375, 667],
  [375, 812],
  [1280, 800],
] as const

const openRoom = (liveId: number) =>
  e2e.openWebPage(`LIVE/index.html#/?liveId=${liveId}`, { locale: 'zh-CN' })

/**
 * Playwright gives null for an element that isn't rendered, so such matches drop out here. Callers
 * must check for an empty result, or a wrong selector would look like a text that nothing covers.
 */
async function getBoxes(elements: Locator) {
  const boxes = await Promise.all((await elements.all()).map((element) => element.boundingBox()))
  return boxes.filter((box) => !!box)
}

/** Returns the boxes of the overlays that cover a text. Fails if the page shows no text or no overlay. */
async function findCoveringBoxes(room: Page, textSelector: string, overlaySelector: string) {
  const textBoxes = await getBoxes(room.locator(textSelector))
  const overlayBoxes = await getBoxes(room.locator(overlaySelector))
  expect([textBoxes.length > 0, overlayBoxes.length > 0]).toEqual([true, true])
  // Touching edges don't count, and vertically an overlap of up to one pixel is ignored. For a
  // text from y 60 to 100, an overlay at y 99 gives 99 < 99 and passes, while one at y 98 is
  // reported.
  return overlayBoxes.filter((overlay) =>
    textBoxes.some(
      (text) =>
        overlay.x < text.x + text.width &&
        text.x < overlay.x + overlay.width &&
        overlay.y < text.y + text.height - 1 &&
        text.y < overlay.y + overlay.height - 1,
    ),
  )
}

test('at every window size, nothing covers the comments, the tabs and the buttons of the chat', async () => {
  const desk = e2e.liveRooms.getDesk(DEFAULT_ROOM)
  desk.room.jobs = e2e.liveRooms.getDesk(JOBS_ROOM).room.jobs
  desk.setJobsVisible()
  desk.explainJob(1)
  desk.explainProduct(1)
  e2e.liveRooms.getDesk(PORTRAIT_ROOM).explainProduct(1)
  const rooms = await Promise.all([DEFAULT_ROOM, PORTRAIT_ROOM, JOBS_ROOM].map(openRoom))
  const [landscapeRoom, portraitRoom, jobsRoom] = rooms as [Page, Page, Page]
  // These waits come before any measuring, because findCoveringBoxes fails while a text or an
  // overlay is still absent.
  await landscapeRoom.getByRole('button', { name: '活动' }).waitFor()
  await landscapeRoom.locator('.pinned-bar').waitFor()
  for (const room of rooms) await room.locator('.explained').first().waitFor()
  await portraitRoom.locator('.narrow-entry-said').first().waitFor()

  for (const [width, height] of WINDOW_SIZES) {
    const size = `${width} x ${height}`
    for (const room of rooms) await room.setViewportSize({ width, height })
    const headButtons = await landscapeRoom.locator('.chat-head').getByRole('button').all()
    // A trial click runs Playwright's checks without pressing the button, and times out if another
    // element would receive the click.
    for (const button of headButtons) await button.click({ trial: true })
    // Checks only the newest comment, because older ones may be hidden under the head of the chat.
    const newestComment = '[aria-posinset="1"] .wide-entry-bubble'
    const texts = `${newestComment}, .viewer-chat-explained, .stage-tabs-strip`
    expect(await findCoveringBoxes(landscapeRoom, texts, '.floating-entry'), size).toEqual([])
    const inputBar = (await landscapeRoom.locator('.chat-input-bar').boundingBox())!
    expect(inputBar.y + inputBar.height, size).toBeLessThanOrEqual(height)
    const chat = (await landscapeRoom.locator('.chat-list').boundingBox())!
    expect(chat.height, size).toBeGreaterThan(80)
    const overlays = '.explained, .floating-entry'
    expect(await findCoveringBoxes(portraitRoom, '.narrow-entry-said', overlays), size).toEqual([])
    expect(await findCoveringBoxes(jobsRoom, newestComment, '.explained'), size).toEqual([])
  }
})

test('the input bar stays visible when the keyboard opens and takes up part of the window', async () => {
  const link = encodeURIComponent(linkToRoom(DEFAULT_ROOM))
  const viewport = { width: 360, height: 640 }
  const phone = await e2e.openPhone(`?user=林晓雨&open=${link}`, { locale: 'zh-CN', viewport })
  const room = phone.frameLocator('.screen iframe').last()
  await room.locator('.pinned-bar').waitFor()
  await room.getByRole('textbox').click()
  await phone.setViewportSize({ width: 360, height: 360 })
  const sendButton = room.getByRole('button', { name: '发送' })
  // Polls because the room may lay itself out again some time after the resize.
  await expect
    .poll(async () => {
      const { y, height } = (await sendButton.boundingBox())!
      return y + height
    })
    .toBeLessThanOrEqual(360)
})
