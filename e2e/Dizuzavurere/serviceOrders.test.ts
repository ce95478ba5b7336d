/*
 * Follows orders of services through the pages of residents, managers and volunteers, and the
 * addresses that orders need. The tests find a suitable entry in the mock's data, act on it in the
 * browser and then check the same live object, so no copy has to be fetched. Faults set on
 * `e2e.server` show what happens when a response is lost or a request fails. Such a fault is set
 * shortly before the step concerned, so that other requests get through.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { addressesOf } from '../../mock/server/data/practice/addresses.ts'
import { orders } from '../../mock/server/data/practice/orders.ts'
import { services } from '../../mock/server/data/practice/services.ts'
import { waitForWindow } from '../waitForWindow.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

const { e2e, openPractice, requestsTo } = usePracticeE2e()
/**
 * Pages opened without a user belong to the first of these: the tests below expect this account's
 * orders and addresses there.
 */
const [lin, chen, wang] = accounts

test('a user orders a service to a new address, and it is ordered only once even if the response is lost', async () => {
  const service = services.find(({ state, regions }) => state === 2 && !regions.length)!
  const { page, app } = await openPractice(`/order-service-detail?id=${service.id}`, wang!.name)
  await app.getByRole('button', { name: '我要点单' }).click()
  // Filled in before the address windows open, so the order found by this text later also proves
  // that the form kept it meanwhile.
  await app.getByLabel('点单需求').fill('灯不亮了')
  await app.getByRole('button', { name: '请选择服务地址' }).click()
  const addressList = await waitForWindow(page, '/order-address-list')
  await addressList.getByRole('button', { name: '新增地址' }).click()
  const addressForm = await waitForWindow(page, '/order-address-edit')
  await addressForm.getByLabel('服务地址').click()
  await addressForm.getByRole('button', { name: '南梧区' }).click()
  await addressForm.getByRole('button', { name: '确认' }).click()
  await addressForm.getByLabel('详细地址').fill('建设路1号')
  await addressForm.getByRole('button', { name: '保存' }).click()
  // The list joins region and details into one label: 南梧区 and 建设路1号 become 南梧区建设路1号.
  await addressList.getByRole('button', { name: '南梧区建设路1号' }).click()
  await app.getByText('南梧区建设路1号').waitFor()
  // The page gets no response to this request, yet has to find out that the order exists and
  // report success.
  e2e.server.setFaults([{ path: 'order/addOrder', kind: 'lost', times: 1 }])
  await app.getByRole('button', { name: '提交' }).click()
  await app.getByText('点单成功').waitFor()
  const newOrders = orders.filter(({ remarks }) => remarks === '灯不亮了')
  // The array has to match in length too, so a second order with the same text would fail here.
  expect(newOrders).toMatchObject([{ service, userId: wang!.id, address: '南梧区建设路1号' }])

  // If the next order fails, the page must not mistake the previous one for it and report success.
  await app.getByRole('button', { name: '我要点单' }).click()
  // A different text from the first order, so the two can be told apart.
  await app.getByLabel('点单需求').fill('水管漏了')
  e2e.server.setFaults([{ path: 'order/addOrder', kind: 'fail', times: 1 }])
  await app.getByRole('button', { name: '提交' }).click()
  await app.getByText('点单失败').waitFor()
})

test('a guest can order a service after the login', async () => {
  const service = services.find(({ state, regions }) => state === 2 && !regions.length)!
  const { page, app } = await openPractice(`/order-service-detail?id=${service.id}`, '')
  await app.getByRole('button', { name: '我要点单' }).click()
  await page.getByRole('button', { name: wang!.name }).click()
  // The form opens by itself after the login; the guest does not have to tap the button again.
  await app.getByLabel('点单需求').waitFor()
})

test('a manager assigns an order to volunteers, one of them accepts and finishes it, and the resident rates it', async () => {
  // The order has to fit three roles: it is unassigned, belongs to the resident and is for a
  // service that the manager runs.
  const order = orders.find(
    ({ status, userId, service }) =>
      status === 1 && userId === wang!.id && service.managerId === chen!.id,
  )!
  // Opens the same order for each role. The scene in the URL decides which actions the page
  // offers, and the user has to fit it.
  const openAs = async (scene: string, user?: string) => {
    const { app } = await openPractice(
      `/order-service-detail?scene=${scene}&orderId=${order.id}`,
      user,
    )
    return app
  }
  const managerPage = await openAs('dispatch', chen!.name)
  await managerPage.getByRole('button', { name: '我要派单' }).click()
  // Confirming with nobody selected must be refused with a hint.
  await managerPage.getByRole('button', { name: '确认派单' }).click()
  await managerPage.getByText('请选择派单志愿者').waitFor()
  // Selects a second volunteer besides the one below, so that the order has two assignments and
  // one can stay open.
  await managerPage.getByRole('checkbox').nth(1).click()
  await managerPage.getByRole('checkbox', { name: lin!.name }).click()
  await managerPage.getByRole('button', { name: '确认派单' }).click()
  await managerPage.getByText('当前状态：').first().waitFor()

  const volunteerPage = await openAs('receive')
  e2e.server.setFaults([{ path: 'order/finishOrder', kind: 'lost', times: 1 }])
  // Both steps ask for confirmation, so each takes two clicks.
  for (const step of ['我要接单', '服务结单']) {
    await volunteerPage.getByRole('button', { name: step }).click()
    await volunteerPage.getByRole('button', { name: '确定' }).click()
  }
  await volunteerPage.getByText('结单成功').waitFor()
  // The lost response must not lead to a second request, although the page still reports success.
  expect(requestsTo('finishOrder').length).toBe(1)
  // One volunteer has finished with 3, while the other is still at 1. Finishing one assignment
  // must not touch the other.
  expect(order.assignments.map(({ state }) => state)).toEqual([3, 1])
  order.status = 4 // as if the other volunteer had finished, too

  const residentPage = await openAs('my-order', wang!.name)
  await residentPage.getByRole('button', { name: '服务评分' }).click()
  await residentPage.getByRole('radio', { name: '非常好' }).click()
  await residentPage.getByRole('button', { name: '提交评分' }).click()
  await residentPage.getByText('5分', { exact: true }).waitFor()
  // An order can be rated once, so the button is gone after the score has appeared.
  expect(await residentPage.getByRole('button', { name: '服务评分' }).count()).toBe(0)
  expect(order).toMatchObject({ status: 4, score: 5 })
})

test('a user edits an address that loaded only after a retry, and its other fields stay the same', async () => {
  const address = addressesOf(lin!.id)[1]!
  // The form cannot be filled until the address has loaded, so the user first has to retry.
  e2e.server.setFaults([{ path: 'queryAddressList', kind: 'fail', times: 1 }])
  const { page, app } = await openPractice(`/order-address-edit?id=${address.id}`)
  await app.getByRole('button', { name: '点击重试' }).click()
  // Seven digits are too few: the form has to reject them before it saves.
  await app.getByLabel('联系方式').fill('1380001')
  await app.getByRole('button', { name: '保存' }).click()
  await app.getByRole('alert').getByText('请输入正确的手机号码').waitFor()
  await app.getByLabel('联系方式').fill('13800010009')
  await app.getByRole('switch').click()
  // A copy from before the save, because the mock changes `address` itself. The comparison below
  // then shows that nothing but the number and the default flag differs.
  const previousAddress = { ...address }
  await app.getByRole('button', { name: '保存' }).click()
  // The form closes once it has saved, and its iframe goes with it.
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(0)
  expect(address).toEqual({ ...previousAddress, connectNumber: '13800010009', isDefault: true })
  // There may be one default address for a user, so making this one the default has to clear the
  // flag on any other.
  expect(addressesOf(lin!.id).filter(({ isDefault }) => isDefault)).toEqual([address])
})

test('a manager who assigns an order too late is told so, and sees which volunteer already has it', async () => {
  const order = orders.find(({ status, service }) => status === 1 && service.managerId === lin!.id)!
  // Gives the order a copy of its service, so the new name does not spread to other orders that
  // may use the same object. The unusual name makes the entry easy to find in the list.
  order.service = { ...order.service, name: '磨剪刀' }
  const { page, app } = await openPractice('/order-dispatch-list')
  await app.getByRole('button', { name: '派单：【待派单】磨剪刀' }).click()
  const detailPage = await waitForWindow(page, `orderId=${order.id}`)
  await detailPage.getByRole('button', { name: '我要派单' }).click()
  await detailPage.getByRole('checkbox').first().click()
  const assignment = { distributeVolunteerId: 'v', distributeVolunteerName: '周师傅', state: 1 }
  // Somebody else assigns the order while this page still offers the choice of volunteers. The
  // selection made above is now out of date.
  Object.assign(order, {
    status: 2,
    assignments: [{ ...assignment, acceptTime: '', finishTime: '' }],
  })
  await detailPage.getByRole('button', { name: '确认派单' }).click()
  await detailPage.getByText('该点单已派单，请勿重复操作').waitFor()
  // Besides the message, the page has to load the order again, since this name has not been on it
  // before.
  await detailPage.getByText('周师傅').waitFor()
  await detailPage.getByRole('button', { name: '返回' }).click()
  // The list must follow as well: status 1 was shown as 待派单, and status 2 is shown as 待接单.
  await app.getByRole('button', { name: '【待接单】磨剪刀' }).waitFor()
})
