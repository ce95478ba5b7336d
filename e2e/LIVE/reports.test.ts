/*
 * Covers the reports tab of a live room and the complaint form. A moderator, recognised by a token
 * in the link, writes, edits, approves and deletes reports, while ordinary viewers like them or
 * complain about the stream. The tests work through the visible forms and then look into the
 * server's request log to see what was sent and how often. A recurring theme is that impatient
 * taps must not submit twice, and that after a lost response the user decides about sending again.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { platformTokens } from '../../mock/server/data/tokens.ts'
import { useE2e } from '../setup.ts'
import { DEFAULT_ROOM, linkToRoom } from './rooms.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()
/**
 * The room link and the moderator's token both use this edition, so the two belong to the same
 * site.
 */
const site = editions[0]!
const [user, otherUser] = accounts

/**
 * Keeps the order of the log, so the first match is the oldest request and the last one the
 * newest. The result is a new array, and taking an item off it with pop leaves the log as it was.
 */
const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path))

/**
 * The query becomes part of the room's link, and the link as a whole is then encoded as one
 * parameter of the phone's URL.
 */
async function openInPhone(query = '') {
  const link = linkToRoom(DEFAULT_ROOM, `&siteId=${site.siteId}${query}`)
  const userName = encodeURIComponent(user!.name)
  const page = await e2e.openPhone(`?user=${userName}&open=${encodeURIComponent(link)}`)
  return { page, room: page.frameLocator('.screen:last-child iframe') }
}

/** Opens the tab with the reports as a moderator, who can also write and edit reports. */
async function openReportsAsModerator() {
  const token = platformTokens.issue({ edition: site, userId: user!.id })
  // The token is encoded here and once more with the whole link, because it is unpacked twice: by
  // the phone, then by the room.
  const { page, room } = await openInPhone(`&mbktToken=${encodeURIComponent(token)}`)
  await room.getByRole('tab', { name: '图文' }).click()
  const reports = room.getByRole('tabpanel', { name: '图文' })
  const form = room.getByRole('dialog', { name: '发布报道' })
  return { page, room, reports, form, firstReport: reports.locator('article').first() }
}

test('a moderator writes a report, changes its text and time, approves it and deletes it', async () => {
  const { page, room, reports, form, firstReport } = await openReportsAsModerator()
  await reports.getByRole('button', { name: '发报道' }).click()
  const publishButton = form.getByRole('button', { name: '发布', exact: true })
  await publishButton.click()
  await form.getByRole('alert').getByText('请填写报道内容').waitFor()

  // A tap outside the form and the back button both open a warning before the text is lost.
  const textField = form.getByLabel('报道内容')
  await textField.fill('北广场')
  // The tap outside is tried twice in a row, since a warning that has been dismissed must appear
  // again the next time. The text has to survive each attempt.
  for (const close of [
    () => page.mouse.click(180, 60),
    () => page.mouse.click(180, 60),
    () => page.keyboard.press('Escape'),
  ]) {
    await close()
    await room.getByText('继续编辑').click()
    await room.getByText('继续编辑').waitFor({ state: 'hidden' })
    expect(await textField.inputValue()).toBe('北广场')
  }

  await form.getByText('选择图片').click()
  await page.locator('.samples button').nth(0).click()
  await page.locator('.samples button').nth(1).click()
  await page.getByRole('button', { name: '完成' }).click()
  await form.getByLabel('新闻记者').fill('陈志远')
  await form.getByLabel('报道内容').fill('检票口增开两个通道')
  // Both chosen images must show up in the form before it is published, or the report could be
  // sent without them.
  await expect.poll(() => form.getByLabel('查看图片').count()).toBe(2)
  // Neither this double click nor the further click after the success message may create a second
  // report. The log must hold one request.
  await publishButton.click({ clickCount: 2, delay: 20 })
  await room.getByText('发布成功').waitFor()
  await publishButton.click()
  await form.waitFor({ state: 'hidden' })
  expect(requestsTo('/addReport')).toHaveLength(1)
  await firstReport.getByText('待审核').waitFor()

  await firstReport.getByRole('button', { name: '修改' }).click()
  await form.getByLabel('报道内容').fill('检票口增开三个通道')
  await form.getByText('发布时间：').click()
  const timePicker = room.getByRole('dialog', { name: '发布时间' })
  await timePicker.getByText('确认').click()
  await timePicker.waitFor({ state: 'hidden' })
  await publishButton.click()
  await firstReport.getByText('检票口增开三个通道').waitFor()
  await form.waitFor({ state: 'hidden' })
  const addedReport = requestsTo('/addReport')[0]!.json
  const changedReport = requestsTo('/updateReport')[0]!.json
  // Only the text and the time were changed, so the images must be sent again exactly as they were
  // when the report was added.
  expect(changedReport.liveReportResourceList).toEqual(addedReport.liveReportResourceList)
  // The time picker works in whole minutes, so the seconds are 00.
  expect(changedReport.publishTime).toMatch(/^\d{4}-\d\d-\d\d \d\d:\d\d:00$/)

  // The gallery contains the images of all reports.
  await reports.locator('article').nth(1).getByLabel('第1张图片').click()
  // The new report comes first and has two images, numbers 1 and 2. The first image of the second
  // report is therefore number 3.
  await room.getByText(/^3 \/ \d+$/).waitFor()
  await page.keyboard.press('Escape')

  await firstReport.getByRole('button', { name: '审核' }).click()
  await room.getByText('确认', { exact: true }).click()
  await firstReport.getByText('审核人：').waitFor()
  await firstReport.getByRole('button', { name: '删除' }).click()
  await room.getByText('确认', { exact: true }).click()
  await reports.getByText('检票口增开三个通道').waitFor({ state: 'detached' })
}, 60_000)

test('if it is unknown whether a report was published, the moderator is warned before a retry', async () => {
  const { room, reports, form } = await openReportsAsModerator()
  await reports.getByRole('button', { name: '发报道' }).click()
  await form.getByLabel('报道内容').fill('大雾，列车晚点')
  const publishButton = form.getByRole('button', { name: '发布', exact: true })
  // The test compares counts because other tests add reports too.
  const countBefore = requestsTo('/addReport').length
  e2e.liveRooms.setSocketFault('silent')
  // The report reaches the server, but the response doesn't come back. The fault applies once, so
  // a second request would go through and show up in the final count.
  e2e.server.setFaults([{ path: '/addReport', kind: 'lost', times: 1 }])
  await publishButton.click()
  await room.getByText('没有收到答复').waitFor()

  await publishButton.click()
  await room.getByText('是否再次提交').waitFor()
  // Cancelling must send nothing, so the attempt with the lost response remains the only request.
  await room.getByText('取消', { exact: true }).click()
  expect(requestsTo('/addReport').length - countBefore).toBe(1)
})

test('if the cover of a video fails to upload, a retry uploads only the cover', async () => {
  const { page, room, reports, form } = await openReportsAsModerator()
  await reports.getByRole('button', { name: '发报道' }).click()
  // Only the upload of the cover image is hit, and only once. The video itself gets through, and
  // the retry finds the server working.
  e2e.server.setFaults([{ path: '/file/uploadImg', kind: 'expired', times: 1 }])
  await form.getByText('选择视频').click()
  await page.locator('.samples button').first().click()
  const retryButton = form.getByText('点击重试')
  await retryButton.waitFor()
  // A report with an incomplete attachment must be held back with a message instead of being sent.
  await form.getByRole('button', { name: '发布', exact: true }).click()
  await room.getByText('有附件未上传成功').waitFor()
  await retryButton.click()
  await form.getByAltText('视频封面').waitFor()
  // One callback means that the retry didn't upload the video a second time.
  expect(requestsTo('/uploadVideoCallback')).toHaveLength(1)
  await form.getByRole('button', { name: '发布', exact: true }).click()
  await form.waitFor({ state: 'hidden' })
  // Takes the newest report. Both the video and its cover must carry paths from the server, which
  // shows that the retried cover was attached to the video already uploaded.
  const { type, liveReportResourceList } = requestsTo('/addReport').pop()!.json
  expect(type).toBe(2)
  expect(liveReportResourceList).toMatchObject([
    {
      type: 2,
      path: expect.stringMatching(/^\/root\//),
      coverVideoImg: expect.stringMatching(/^\/root\//),
    },
  ])
})

test('a viewer files a complaint about a live stream, with or without an image', async () => {
  const { page, room } = await openInPhone()
  await room.getByRole('tab', { name: '图文' }).waitFor()
  async function openComplaintForm() {
    await room.getByRole('button', { name: '更多', exact: true }).click()
    await room.getByRole('button', { name: '举报' }).click()
  }
  const submitButton = room.getByRole('button', { name: '提交' })

  await openComplaintForm()
  await submitButton.click()
  await room.getByRole('alert').getByText('请选择举报类型').waitFor()
  await room.getByLabel('其他').check()
  await room.getByRole('button', { name: '返回' }).last().click()
  await room.getByText('继续编辑').click()
  // The form is cleared when another user logs in.
  for (const { name } of [otherUser!, user!]) {
    await room.getByLabel('其他').check()
    // The name is passed as an argument because the function runs in the browser and can't see
    // variables of the test.
    await page.evaluate((userName) => phone.logIn(userName), name)
    await expect.poll(() => room.getByLabel('其他').isChecked()).toBe(false)
  }
  await room.getByLabel('其他').check()
  await room.getByLabel('广告').check()
  await submitButton.click({ clickCount: 2, delay: 20 })
  await room.getByText('举报成功').waitFor()
  await submitButton.click()
  await submitButton.waitFor({ state: 'detached' })

  await openComplaintForm()
  await room.getByLabel('广告').check()
  e2e.server.setFaults([{ path: '/addTipOff', kind: 'lost', times: 1 }])
  await submitButton.click()
  await room.getByText('没有收到答复').waitFor()
  // The form is changed after the lost response. The warning about a second submission must still
  // appear, since the first one may have arrived.
  await room.getByText('选择图片').click()
  await room.getByText('文件读写权限使用说明').waitFor()
  // The wait has to begin before the click that opens the file chooser, or the event could pass
  // unnoticed.
  const fileChooserOpening = page.waitForEvent('filechooser')
  await room.getByText('确认', { exact: true }).click()
  const fileChooser = await fileChooserOpening
  await fileChooser.setFiles([
    { name: 'a.png', mimeType: 'image/png', buffer: Buffer.from('picture') },
  ])
  await submitButton.click()
  await room.getByText('是否再次提交').waitFor()
  await room.getByText('确认', { exact: true }).click()
  await submitButton.waitFor({ state: 'detached' })
  await room.getByRole('tab', { name: '图文' }).waitFor()
  const sentTypes = requestsTo('/addTipOff').map((request) => request.form.accusationType)
  // The first entry is the complaint with two types, sent once in spite of three clicks. The other
  // two are the complaint whose response was lost and its confirmed repetition.
  expect(sentTypes).toEqual(['其他,广告', '广告', '广告'])
})

test('in a browser, a viewer likes a report without a login, and still sees the like after a reload', async () => {
  const page = await e2e.openWebPage(
    `LIVE/index.html#/?liveId=${DEFAULT_ROOM}&siteId=${site.siteId}`,
  )
  const reportsTab = page.getByRole('tab', { name: '图文' })
  await reportsTab.click()
  const likeButton = page.getByRole('button', { name: '点赞' }).first()
  const getLikeCount = async () => Number(await likeButton.innerText())
  // A label without text counts as 0, so this waits until the real number of likes is shown.
  // Otherwise the comparison after the click could start from a wrong value.
  await expect.poll(getLikeCount).toBeGreaterThan(0)
  const countBefore = await getLikeCount()
  const response = page.waitForResponse(/setLike/) // the browser stores the like only after this response
  await likeButton.click()
  await response
  await expect.poll(getLikeCount).toBe(countBefore + 1)
  await page.reload()
  await reportsTab.click()
  // The locator is looked up anew after the reload, so this reads the fresh button and proves that
  // the like was restored.
  await expect.poll(() => likeButton.getAttribute('aria-pressed')).toBe('true')
})
