/*
 * Tests the tabs below the video: reports, likes, the photo wall, and content or links that an
 * editor has entered. `openTab` selects a tab in a browser and returns its panel, and the desk
 * changes the room while the viewer reads. Some tests change `room.tabs` directly. The server uses
 * the same object, so they do this before the page opens and put the old tabs back at the end.
 */
import { expect, test } from 'vitest'
import { useE2e } from '../setup.ts'
import { DEFAULT_ROOM, ENDED_ROOM, linkToRoom } from './rooms.ts'

const e2e = useE2e()

/** Opens a live room in a browser and selects one of its tabs. */
async function openTab(tab: string) {
  const page = await e2e.openWebPage(`LIVE/index.html#/pages/index/index?liveId=${DEFAULT_ROOM}`)
  await page.getByRole('tab', { name: tab, exact: true }).click()
  return { page, panel: page.getByRole('tabpanel', { name: tab }) }
}

test('reports that are published or scheduled while a viewer reads another tab appear at their time', async () => {
  const desk = e2e.liveRooms.getDesk(DEFAULT_ROOM)
  const { page, panel } = await openTab('简介')
  // The reports below have to reach an open page, so the viewer must be connected before they are
  // written.
  await expect.poll(desk.countClients).toBe(1)
  desk.writeReport('末班车加开两列', { media: [] })
  const { id } = desk.writeReport('晚八点有寻人广播', { publishInSeconds: 8, media: [] })
  // Changed before its time has come. The report must appear with 晚九点, not with the text it was
  // scheduled with.
  desk.updateReport(id, { content: '晚九点有寻人广播' })

  await page.getByRole('tab', { name: '图文' }).click()
  const reports = page.getByRole('tabpanel', { name: '图文' })
  await reports.getByText('末班车加开两列').waitFor()
  // Holds only within the 8 s before publication, so no long wait may come before it.
  expect(await reports.getByText('寻人广播').count()).toBe(0)
  // The timeout leaves room for the 8 s until the report is due.
  await expect
    .poll(() => reports.locator('article').first().innerText(), { timeout: 20_000 })
    .toMatch('晚九点有寻人广播')

  await reports.getByRole('button', { name: '按最新发布' }).click()
  await reports.getByRole('button', { name: '按最早发布' }).click()
  await expect.poll(() => reports.locator('article').first().innerText()).toMatch('首趟临客')
  // Wheel events go to whatever is under the mouse, so the pointer must be over the list first.
  await reports.getByRole('list').last().hover()
  await expect
    .poll(async () => {
      // The newest report is now at the far end. Each round scrolls on, until the last article in
      // the page is that one.
      await page.mouse.wheel(0, 3000)
      return reports.locator('article').last().innerText()
    })
    .toMatch('晚九点有寻人广播')

  desk.deleteReport(id)
  await reports.getByText('寻人广播').waitFor({ state: 'detached' })
  expect(await panel.isHidden()).toBe(true)
})

test('a tab that links to another website is not selected when the room opens, even if it is the first', async () => {
  const { room } = e2e.liveRooms.getDesk(ENDED_ROOM)
  const originalTabs = room.tabs
  const linkTab = { type: 6, cName: '抢票', content: 'https://static.velmor.example/' }
  // A new array, so that `originalTabs` stays unchanged and can be put back.
  room.tabs = [linkTab, ...originalTabs]
  const page = await e2e.openWebPage(`LIVE/index.html#/?liveId=${ENDED_ROOM}`)
  await page.getByRole('tabpanel', { name: '聊天' }).waitFor()
  const tabs = page.getByRole('tab')
  expect(await tabs.first().getAttribute('aria-selected')).toBe('false')
  expect(await tabs.nth(1).getAttribute('aria-selected')).toBe('true')
  room.tabs = originalTabs
})

test('a double tap likes a report once, even if the response is lost, and another tap removes the like', async () => {
  const link = encodeURIComponent(linkToRoom(DEFAULT_ROOM))
  const phone = await e2e.openPhone(`?user=${encodeURIComponent('林晓雨')}&open=${link}`)
  const room = phone.frameLocator('iframe').first()
  await room.getByRole('tab', { name: '图文' }).click()
  const likeButton = room.getByRole('button', { name: '点赞' }).first()
  // An empty label gives 0 and other text gives `NaN`. Neither is greater than 1, so the poll
  // below waits for a real count.
  const getLikeCount = async () => Number(await likeButton.innerText())
  await expect.poll(getLikeCount, { timeout: 10_000 }).toBeGreaterThan(1) // the counts load after the reports
  const countBefore = await getLikeCount()
  // Set before the tap, and for one request, so the removal of the like gets its response.
  e2e.server.setFaults([{ path: '/report/setLike', kind: 'lost', times: 1 }])
  // Both clicks fall within the 300 ms in which a second tap is ignored, so they have to count as
  // one.
  await likeButton.click({ clickCount: 2, delay: 20 })
  await expect.poll(getLikeCount).toBe(countBefore + 1)
  expect(await likeButton.getAttribute('aria-pressed')).toBe('true')
  await phone.waitForTimeout(300) // the button ignores a second tap within 300 ms
  await likeButton.click()
  await expect.poll(getLikeCount).toBe(countBefore)
  const likeRequests = e2e.server.requests.filter(({ path }) => path.endsWith('/setLike'))
  // 1 sets the like and 2 removes it. Exactly these two requests mean that the double tap sent
  // one, and that the lost response led to no repetition.
  expect(likeRequests.map(({ json }) => json.operateType)).toEqual([1, 2])
  expect(await room.locator('.toast').count()).toBe(0)
})

test('the photo wall offers to load new images, and a viewer opens them in the gallery', async () => {
  const { page, panel } = await openTab('照片墙')
  const firstImage = panel.getByRole('button', { name: '查看图片' }).first()
  await firstImage.waitFor()
  await panel.getByRole('tab', { name: '现场图集' }).click()
  await firstImage.waitFor()
  // Taken before the images are added. With 12 images the gallery must say `1 / 14` in the end.
  const countBefore = e2e.liveRooms.getDesk(DEFAULT_ROOM).room.albums['现场图集']!.length
  e2e.liveRooms.getDesk(DEFAULT_ROOM).addAlbumImages('现场图集', 2)
  await panel.getByRole('button', { name: '有新图片' }).click()
  // The new images take a moment to load. Each round opens the gallery, reads the position and
  // goes back, because an open gallery would be in the way of the next click.
  await expect
    .poll(async () => {
      await firstImage.click()
      const position = await page.getByText(/^\d+ \/ \d+$/).innerText()
      await page.goBack()
      return position
    })
    .toBe(`1 / ${countBefore + 2}`)
})

test("an editor's HTML or link can't run scripts, and can't cover the rest of the page", async () => {
  const { room } = e2e.liveRooms.getDesk(DEFAULT_ROOM)
  // A deep copy, because the tab objects themselves are changed below. A copy of the array alone
  // would keep the changed content.
  const originalTabs = structuredClone(room.tabs)
  const textTab = room.tabs.find(({ type }) => type === 4)!
  const embeddedPageTab = room.tabs.find(({ type }) => type === 5)!
  // Three attempts in one: a style for the whole page, a paragraph that would fill the window, and
  // an image whose failure would change the title.
  textTab.content = `<style>.stage-tabs { display: none }</style>
    <p style="position: fixed; inset: 0">一段话</p><img src="x" onerror="document.title = 'run'">`
  embeddedPageTab.content = 'javascript:parent.document.title="run"'
  const { page, panel } = await openTab('简介')
  const textBox = await panel.getByText('一段话').boundingBox()
  // With `fixed` and `inset: 0` in effect, the box would start at the top of the window. Below 200
  // px it is still inside its tab.
  expect(textBox!.y).toBeGreaterThan(200)
  await page.getByRole('tab', { name: '专题' }).click()
  await page.getByText('页面无法打开').waitFor()
  // Both the image and the link would set the title to `run`, so one check covers them.
  expect(await page.title()).not.toBe('run')
  room.tabs = originalTabs
})
