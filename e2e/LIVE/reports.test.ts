import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { platformTokens } from '../../mock/server/data/tokens.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()
const GREAT = 4043
const site = editions[0]!
const [reader, other] = accounts

const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))
const inPhone = (page: Page) => page.frameLocator('.screen:last-child iframe')

/** The room in somebody's phone. */
async function open(route = '/', query = '') {
  const address = `MediaConvergenceVelmor-LIVE#${route}?liveId=${GREAT}&siteId=${site.siteId}${query}`
  const user = encodeURIComponent(reader!.name)
  const page = await stage.phone(`?user=${user}&open=${encodeURIComponent(address)}`)
  return { page, room: inPhone(page) }
}

/** Its reports, as one of those who run it has them. */
async function manage() {
  const token = platformTokens.give({ site, userId: reader!.id })
  const { page, room } = await open('/', `&mbktToken=${encodeURIComponent(token)}`)
  await room.getByRole('tab', { name: '图文' }).click()
  const reports = room.getByRole('tabpanel', { name: '图文' })
  const sheet = room.getByRole('dialog', { name: '发布报道' })
  return { page, room, reports, sheet, first: reports.locator('article').first() }
}

test('a moderator writes a report, moves its time, approves it and takes it back', async () => {
  const { page, room, reports, sheet, first } = await manage()
  await reports.getByRole('button', { name: '发报道' }).click()
  const publish = sheet.getByRole('button', { name: '发布', exact: true })
  await publish.click()
  await sheet.getByRole('alert').getByText('请填写报道内容').waitFor()

  // Neither a tap beside the sheet nor the phone's back loses a word unasked.
  const text = sheet.getByLabel('报道内容')
  await text.fill('北广场')
  for (const close of [
    () => page.mouse.click(180, 60),
    () => page.mouse.click(180, 60),
    () => page.keyboard.press('Escape'),
  ]) {
    await close()
    await room.getByText('继续编辑').click()
    await room.getByText('继续编辑').waitFor({ state: 'hidden' })
    expect(await text.inputValue()).toBe('北广场')
  }

  await sheet.getByText('选择图片').click()
  await page.locator('.samples button').nth(0).click()
  await page.locator('.samples button').nth(1).click()
  await page.getByRole('button', { name: '完成' }).click()
  await sheet.getByLabel('新闻记者').fill('陈志远')
  await sheet.getByLabel('报道内容').fill('检票口增开两个通道')
  await expect.poll(() => sheet.getByLabel('查看图片').count()).toBe(2)
  await publish.click({ clickCount: 2, delay: 20 })
  await room.getByText('发布成功').waitFor()
  await publish.click()
  await sheet.waitFor({ state: 'hidden' })
  expect(callsOf('/addReport')).toHaveLength(1)
  await first.getByText('待审核').waitFor()

  await first.getByRole('button', { name: '修改' }).click()
  await sheet.getByLabel('报道内容').fill('检票口增开三个通道')
  await sheet.getByText('发布时间：').click()
  const wheels = room.getByRole('dialog', { name: '发布时间' })
  await wheels.getByText('确认').click()
  await wheels.waitFor({ state: 'hidden' })
  await publish.click()
  await first.getByText('检票口增开三个通道').waitFor()
  await sheet.waitFor({ state: 'hidden' })
  const [added, changed] = ['/addReport', '/updateReport'].map((path) => callsOf(path)[0]!.json)
  expect(changed!.liveReportResourceList).toEqual(added!.liveReportResourceList)
  expect(changed!.publishTime).toMatch(/^\d{4}-\d\d-\d\d \d\d:\d\d:00$/)

  // The pictures of all reports are one row.
  await reports.locator('article').nth(1).getByLabel('第1张图片').click()
  await room.getByText(/^3 \/ \d+$/).waitFor()
  await page.keyboard.press('Escape')

  await first.getByRole('button', { name: '审核' }).click()
  await room.getByText('确认', { exact: true }).click()
  await first.getByText('审核人：').waitFor()
  await first.getByRole('button', { name: '删除' }).click()
  await room.getByText('确认', { exact: true }).click()
  await reports.getByText('检票口增开三个通道').waitFor({ state: 'detached' })
}, 60_000)

test('a report of which neither answer nor word came back is not published again unasked', async () => {
  const { room, reports, sheet } = await manage()
  await reports.getByRole('button', { name: '发报道' }).click()
  await sheet.getByLabel('报道内容').fill('大雾，列车晚点')
  const publish = sheet.getByRole('button', { name: '发布', exact: true })
  const before = callsOf('/addReport').length
  stage.rooms.trouble('silent')
  stage.centre.trouble([{ path: '/addReport', kind: 'lost', times: 1 }])
  await publish.click()
  await room.getByText('没有收到答复').waitFor()

  await publish.click()
  await room.getByText('是否再次提交').waitFor()
  await room.getByText('取消', { exact: true }).click()
  expect(callsOf('/addReport').length - before).toBe(1)
})

test('a film whose cover fails is no film; another try sends the cover alone', async () => {
  const { page, reports, sheet } = await manage()
  await reports.getByRole('button', { name: '发报道' }).click()
  stage.centre.trouble([{ path: '/file/uploadImg', kind: 'expired', times: 1 }])
  await sheet.getByText('选择视频').click()
  await page.locator('.samples button').first().click()
  const again = sheet.getByText('点击重试')
  await again.waitFor()
  await sheet.getByRole('button', { name: '发布', exact: true }).click()
  await inPhone(page).getByText('有附件未上传成功').waitFor()
  await again.click()
  await sheet.getByAltText('视频封面').waitFor()
  expect(callsOf('/uploadVideoCallback')).toHaveLength(1)
  await sheet.getByRole('button', { name: '发布', exact: true }).click()
  await sheet.waitFor({ state: 'hidden' })
  const { type, liveReportResourceList } = callsOf('/addReport').pop()!.json
  expect(type).toBe(2)
  expect(liveReportResourceList).toMatchObject([
    {
      type: 2,
      path: expect.stringMatching(/^\/root\//),
      coverVideoImg: expect.stringMatching(/^\/root\//),
    },
  ])
})

test('a viewer reports the live once, with a picture or without, and is back in it', async () => {
  const { page, room } = await open()
  await room.getByRole('tab', { name: '图文' }).waitFor()
  async function enter() {
    await room.getByRole('button', { name: '更多', exact: true }).click()
    await room.getByRole('button', { name: '举报' }).click()
  }
  const submit = room.getByRole('button', { name: '提交' })

  await enter()
  await submit.click()
  await room.getByRole('alert').getByText('请选择举报类型').waitFor()
  await room.getByLabel('其他').check()
  await room.getByRole('button', { name: '返回' }).last().click()
  await room.getByText('继续编辑').click()
  // What one reader began isn't there for the next.
  for (const { name } of [other!, reader!]) {
    await room.getByLabel('其他').check()
    await page.evaluate((who) => phone.logIn(who), name)
    await expect.poll(() => room.getByLabel('其他').isChecked()).toBe(false)
  }
  await room.getByLabel('其他').check()
  await room.getByLabel('广告').check()
  await submit.click({ clickCount: 2, delay: 20 })
  await room.getByText('举报成功').waitFor()
  await submit.click()
  await submit.waitFor({ state: 'detached' })

  await enter()
  await room.getByLabel('广告').check()
  stage.centre.trouble([{ path: '/addTipOff', kind: 'lost', times: 1 }])
  await submit.click()
  await room.getByText('没有收到答复').waitFor()
  await room.getByText('选择图片').click()
  await room.getByText('文件读写权限使用说明').waitFor()
  const picker = page.waitForEvent('filechooser')
  await room.getByText('确认', { exact: true }).click()
  const picture = { name: 'a.png', mimeType: 'image/png', buffer: Buffer.from('picture') }
  await (await picker).setFiles([picture])
  await submit.click()
  await room.getByText('是否再次提交').waitFor()
  await room.getByText('确认', { exact: true }).click()
  await submit.waitFor({ state: 'detached' })
  await room.getByRole('tab', { name: '图文' }).waitFor()
  const sent = callsOf('/addTipOff').map(({ form }) => form)
  expect(sent.map(({ accusationType }) => accusationType)).toEqual(['其他,广告', '广告', '广告'])
})

test('outside the app a browser likes reports without a login, and remembers them', async () => {
  const page = await stage.web(`LIVE/index.html#/?liveId=${GREAT}&siteId=${site.siteId}`)
  const reports = page.getByRole('tab', { name: '图文' })
  await reports.click()
  const like = page.getByRole('button', { name: '点赞' }).first()
  const count = async () => Number(await like.innerText())
  await expect.poll(count).toBeGreaterThan(0)
  const before = await count()
  const answered = page.waitForResponse(/setLike/) // until then the browser has nothing to remember
  await like.click()
  await answered
  await expect.poll(count).toBe(before + 1)
  await page.reload()
  await reports.click()
  await expect.poll(() => like.getAttribute('aria-pressed')).toBe('true')
})
