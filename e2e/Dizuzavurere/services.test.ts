/*
 * Drives the service pages in a browser page or in the mock phone and checks the outcome in two
 * places: on the screen and in the mock server's own data. `services`, `unmetNeeds` and the order
 * from `findOrder` are live objects, so an assertion can read what a submitted form has left
 * behind. Faults are set before the action that should meet them, and the test then goes through
 * the retry or the confirmation that follows. Where a submission ends by closing a window, the
 * test waits for that before it reads the data.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { findOrder } from '../../mock/server/data/practice/orders.ts'
import { setRoles } from '../../mock/server/data/practice/people.ts'
import { services, unmetNeeds } from '../../mock/server/data/practice/services.ts'
import { findTopWindow } from '../setup.ts'
import { waitForWindow } from '../waitForWindow.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

const { e2e, openPractice, requestsTo } = usePracticeE2e()
const [lin, chen, wang] = accounts

test('in a browser, users retry services that failed to load, and find services by category and region', async () => {
  // Must be set before the page opens, because the list is requested on load. With `times: 1` only
  // the first request fails, so the tap on the retry button gets a list.
  e2e.server.setFaults([{ path: 'order/queryServiceList', kind: 'fail', times: 1 }])
  const page = await e2e.openWebPage('Dizuzavurere/index.html#/order-category')
  await page.getByText('点击重试').click()
  await page.locator('.service-card').first().waitFor()

  await page.getByRole('tab', { name: '理发' }).click()
  await page.locator('.place-bar').click()
  const sheet = page.getByRole('dialog', { name: '请选择' })
  await sheet.getByRole('button', { name: '南梧区' }).click()
  await sheet.getByRole('button', { name: '确认' }).click()
  await page.locator('.place-bar').getByText('南梧区').waitFor()
  // `requestsTo` filters into a new array, so `pop()` picks the latest request without removing it
  // from the server's log. Polling is needed because the request follows the confirmation
  // asynchronously. The pattern accepts any non-empty `serviceType`, so the test does not depend
  // on the code of the category.
  await expect
    .poll(() => requestsTo('queryServiceList').pop()!.query)
    .toMatchObject({ regionLevel: '1', serviceType: expect.stringMatching(/./) })
  await page.getByRole('button', { name: '搜索' }).click()
  await page.getByText('搜索范围：南梧区 · 理发').waitFor()
  await page.goBack()

  await page.getByRole('tab', { name: '全部' }).click()
  await page.locator('.place-bar').click()
  // `sheet` is a locator and is looked up again at each use, so it also finds the dialog when it
  // is opened a second time.
  await sheet.getByRole('button', { name: '不限' }).click()
  await page.locator('.place-bar').getByText('溯川市').waitFor()
  await page.locator('.service-card').first().click()
  await page.getByText('已点单').waitFor()
  await page.goBack()
  await page.locator('.service-card').first().waitFor()
})

test('a user sees the services of their own area as soon as their address, which failed to load, has arrived', async () => {
  e2e.server.setFaults([{ path: 'queryAddressList', kind: 'fail', times: 1 }])
  const { app } = await openPractice('/order-category')
  // The city name stands in while no address is known. The test taps nothing between this line and
  // the next, so the page has to fetch the address again and replace the label by itself.
  await app.locator('.place-bar').getByText('溯川市').waitFor()
  await app.locator('.place-bar').getByText('梧城区渔沟镇').waitFor()
  // A changed label alone would not prove that the list fits the area, so the latest list request
  // must also carry a non-empty third-level region code.
  await expect.poll(() => requestsTo('queryServiceList').pop()!.query.regionThirdCode).toMatch(/./)
})

test('a user without an address is asked for one only once, and can suggest a service that is missing', async () => {
  setRoles(wang!.id)
  const { page, app } = await openPractice('/order-category', wang!.name)
  await app.getByRole('button', { name: '新增地址' }).click()
  const addressForm = await waitForWindow(page, 'order-address-edit')
  await addressForm.getByRole('button', { name: '返回' }).click()
  await expect.poll(() => findTopWindow(page)).toBe(app)
  // `count()` does not wait, so it is only meaningful after the poll above has seen the page on
  // top again.
  expect(await app.getByRole('button', { name: '发布', exact: true }).count()).toBe(0)
  await app.getByText('需求反馈').click()
  const form = await waitForWindow(page, 'order-feedback')
  await form.getByLabel('反馈人').fill('王秀兰')
  await form.getByLabel('联系方式').fill('13800010003')
  await form.getByText('请选择所在区域').click()
  await form.getByRole('button', { name: '南梧区' }).click()
  await form.getByRole('button', { name: '确认' }).click()
  await form.getByLabel('您的需求').fill('想找人修钟')
  // With a lost response the feedback is stored but the form gets no answer. It therefore says
  // that the submission may have succeeded, and the next tap on the save button asks before it
  // sends anything again.
  e2e.server.setFaults([{ path: 'order/addFeedback', kind: 'lost', times: 1 }])
  await form.getByRole('button', { name: '保存' }).click()
  await form.getByText('没有收到答复，可能已经提交成功').waitFor()
  await form.getByRole('button', { name: '保存' }).click()
  await form.getByText(/是否再次提交/).waitFor()
  await form.getByRole('button', { name: '取消' }).click()
  await form.getByRole('button', { name: '返回' }).click()
  await form.getByRole('button', { name: '离开' }).click()
  await expect.poll(() => findTopWindow(page)).toBe(app)
  // `toMatchObject` also compares the length of arrays, so a second entry from the repeated tap
  // would fail here.
  expect(unmetNeeds).toMatchObject([{ content: '想找人修钟', regionLevel: '1' }])
  // The request for an address was dismissed at the start, and it must not come back when the page
  // is uncovered for the second time.
  expect(await app.getByRole('button', { name: '新增地址' }).count()).toBe(0)
})

test('a team publishes a service only once, even if the response is lost', async () => {
  const { page, app } = await openPractice('/order-create', lin!.name)
  await app.getByText('选择图片').click()
  // The sample images belong to the phone around the mini-app, so they are looked up in `page` and
  // not in `app`.
  await page.locator('.samples button').first().click()
  await app.getByLabel('服务名称').fill('上门修钟')
  for (const field of ['服务类型', '服务规模']) {
    await app.getByText(`请选择${field}`).click()
    await app.locator('.choice-row').first().click()
  }
  await app.getByLabel('服务对象').fill('老人')
  await app.getByText('请选择服务区域范围').click()
  await app.getByRole('button', { name: '南梧区' }).click()
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByText('请选择服务时长').click()
  const durationPicker = app.getByRole('dialog', { name: '请选择服务时长' })
  await durationPicker.getByText('2小时', { exact: true }).click()
  await durationPicker.getByText('确认').click()
  await app.getByText('请选择过期时间').click()
  const datePicker = app.getByRole('dialog', { name: '过期时间' })
  // Derived from the current date so that the expiry time lies in the future whenever the test
  // runs.
  const nextYear = String(new Date().getFullYear() + 1)
  await datePicker.getByText(nextYear).click()
  await datePicker.getByText('下一步').click()
  await datePicker.getByText('确认').click()
  await app.getByLabel('服务介绍').fill('座钟、挂钟都修')
  // The service is stored although its answer is lost. The user confirms once, and the window
  // still has to close without a second service being created.
  e2e.server.setFaults([{ path: 'order/createService', kind: 'lost', times: 1 }])
  await app.getByRole('button', { name: '发布', exact: true }).click()
  await app.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(0)
  const newServices = services.filter(({ name }) => name === '上门修钟')
  // The chosen two hours are stored as a string of minutes: 2 × 60 gives '120'. The array with one
  // element also proves that only one service has this name.
  expect(newServices).toMatchObject([{ serviceTime: '120', createrType: 2 }])
})

test('an organisation appraises a finished order only once, with an image that uploads only at the second attempt', async () => {
  const order = findOrder('35f1e7aa04e7be183687e86d711f9364')!
  const route = `/order-service-detail?scene=appraise&orderId=${order.id}`
  const { page, app } = await openPractice(route, chen!.name)
  await app.getByRole('button', { name: '服务评单' }).click()
  const form = await waitForWindow(page, 'order-review')
  const submitButton = form.getByRole('button', { name: '提交' })
  // Submitting comes first in each round because the form complains about the first aspect without
  // a rating. Once 技能表现 is rated, for example, the next attempt names 服务态度.
  for (const aspect of ['技能表现', '服务态度', '活动效果', '安全管理']) {
    await submitButton.click()
    await form.getByRole('alert').getByText(`请对${aspect}进行评星`).waitFor()
    await form.getByRole('radiogroup', { name: aspect }).getByLabel('好', { exact: true }).click()
  }
  // Four ratings of 好 add up to a score of 80, the same number that is expected in the stored
  // appraisal at the end.
  await form.getByText('80分').waitFor()
  await form.getByLabel('服务评价').fill('准时')
  // The failed upload has to be repeated by hand, whereas the lost answer to the appraisal must be
  // settled without another tap. Both faults can be set together because they apply to different
  // paths.
  e2e.server.setFaults([
    { path: 'order/uploadSummaryAttach', kind: 'fail', times: 1 },
    { path: 'order/appraise', kind: 'lost', times: 1 },
  ])
  await form.getByText('选择图片').click()
  await page.getByText('JPG', { exact: true }).first().click()
  await page.getByText('完成').click()
  await form.getByRole('button', { name: /重试|重新/ }).click()
  // Submitting before the repeated upload has finished could leave the image out, so the test
  // waits until it can be viewed.
  await form.getByLabel('查看图片').waitFor()
  await submitButton.click()
  await expect.poll(() => findTopWindow(page)).toBe(app)
  await app.getByText('准时', { exact: true }).waitFor()
  expect(await app.getByRole('button', { name: '服务评单' }).count()).toBe(0)
  // `{}` matches any object, so `[{}]` checks that exactly one file was saved, whatever its fields
  // are.
  expect(order.appraisal).toMatchObject({ score: 80, files: [{}] })
})
