import { expect, test } from 'vitest'
import { useStage } from '../setup.ts'

const stage = useStage()
const [GREAT, ENDED] = [4043, 4008]

/** The room with one of its tabs before it. */
async function open(tab: string) {
  const page = await stage.web(`LIVE/index.html#/pages/index/index?liveId=${GREAT}`)
  await page.getByRole('tab', { name: tab, exact: true }).click()
  return { page, panel: page.getByRole('tabpanel', { name: tab }) }
}

test('reports come while another tab is read, at their time and as they read by then', async () => {
  const desk = stage.rooms.of(GREAT)
  const { page, panel } = await open('简介')
  await expect.poll(desk.guests).toBe(1)
  desk.report('末班车加开两列', { media: [] })
  const { id } = desk.report('晚八点有寻人广播', { ahead: 8, media: [] })
  desk.changeReport(id, { content: '晚九点有寻人广播' })

  await page.getByRole('tab', { name: '图文' }).click()
  const reports = page.getByRole('tabpanel', { name: '图文' })
  await reports.getByText('末班车加开两列').waitFor()
  expect(await reports.getByText('寻人广播').count()).toBe(0)
  await expect
    .poll(() => reports.locator('article').first().innerText(), { timeout: 20_000 })
    .toMatch('晚九点有寻人广播')

  await reports.getByRole('button', { name: '按最新发布' }).click()
  await reports.getByRole('button', { name: '按最早发布' }).click()
  await expect.poll(() => reports.locator('article').first().innerText()).toMatch('首趟临客')
  await reports.getByRole('list').last().hover()
  await expect
    .poll(async () => {
      await page.mouse.wheel(0, 3000)
      return reports.locator('article').last().innerText()
    })
    .toMatch('晚九点有寻人广播')

  desk.removeReport(id)
  await reports.getByText('寻人广播').waitFor({ state: 'detached' })
  expect(await panel.isHidden()).toBe(true)
})

test('a tab that leads elsewhere is never the current one, the first neither', async () => {
  const { room } = stage.rooms.of(ENDED)
  const before = room.menu
  const elsewhere = { type: 6, cName: '抢票', content: 'https://static.velmor.example/' }
  room.menu = [{ ...elsewhere }, ...before]
  const page = await stage.web(`LIVE/index.html#/?liveId=${ENDED}`)
  await page.getByRole('tabpanel', { name: '聊天' }).waitFor()
  const tabs = page.getByRole('tab')
  expect(await tabs.first().getAttribute('aria-selected')).toBe('false')
  expect(await tabs.nth(1).getAttribute('aria-selected')).toBe('true')
  room.menu = before
})

test('a viewer likes a report once, also when the answer is lost, and takes it back', async () => {
  const address = encodeURIComponent(`MediaConvergenceVelmor-LIVE#/?liveId=${GREAT}`)
  const phone = await stage.phone(`?user=${encodeURIComponent('林晓雨')}&open=${address}`)
  const room = phone.frameLocator('iframe').first()
  await room.getByRole('tab', { name: '图文' }).click()
  const like = room.getByRole('button', { name: '点赞' }).first()
  const count = async () => Number(await like.innerText())
  await expect.poll(count, { timeout: 10_000 }).toBeGreaterThan(1) // they come after the reports
  const before = await count()
  stage.centre.trouble([{ path: '/report/setLike', kind: 'lost', times: 1 }])
  await like.click({ clickCount: 2, delay: 20 })
  await expect.poll(count).toBe(before + 1)
  expect(await like.getAttribute('aria-pressed')).toBe('true')
  await phone.waitForTimeout(300) // or it would be the same tap
  await like.click()
  await expect.poll(count).toBe(before)
  const sent = stage.centre.calls.filter(({ path }) => path.endsWith('/setLike'))
  expect(sent.map(({ json }) => json.operateType)).toEqual([1, 2])
  expect(await room.locator('.toast').count()).toBe(0)
})

test('the wall tells of new pictures, and a tap shows them', async () => {
  const { page, panel } = await open('照片墙')
  const picture = panel.getByRole('button', { name: '查看图片' }).first()
  await picture.waitFor()
  await panel.getByRole('tab', { name: '现场图集' }).click()
  await picture.waitFor()
  const all = stage.rooms.of(GREAT).room.walls['现场图集']!
  const before = all.length
  stage.rooms.of(GREAT).addPictures('现场图集', 2)
  await panel.getByRole('button', { name: '有新图片' }).click()
  await expect
    .poll(async () => {
      await picture.click()
      const place = await page.getByText(/^\d+ \/ \d+$/).innerText()
      await page.goBack()
      return place
    })
    .toBe(`1 / ${before + 2}`)
})

test('what editors write can neither run scripts nor leave its tab', async () => {
  const { room } = stage.rooms.of(GREAT)
  const [text, link] = [4, 5].map((type) => room.menu.find((entry) => entry.type === type)!)
  const menu = structuredClone(room.menu)
  text!.content = `<style>.stage-tabs { display: none }</style>
    <p style="position: fixed; inset: 0">一段话</p><img src="x" onerror="document.title = 'run'">`
  link!.content = 'javascript:parent.document.title="run"'
  const { page, panel } = await open('简介')
  const words = await panel.getByText('一段话').boundingBox()
  expect(words!.y).toBeGreaterThan(200)
  await page.getByRole('tab', { name: '专题' }).click()
  await page.getByText('页面无法打开').waitFor()
  expect(await page.title()).not.toBe('run')
  room.menu = menu
})
