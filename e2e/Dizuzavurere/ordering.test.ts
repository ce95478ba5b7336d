/*
 * Follows orders from the form through dispatch, acceptance and completion to the score, and
 * covers the address form as well. The tests steer the pages through a simulated phone and compare
 * the result with the records of the mock server, which they import and also change directly. Such
 * changes outlast a test, so the records are looked up by their current state when a test starts.
 * Faults set with `trouble` make single requests fail or lose their answer.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { addressesOf } from '../../mock/server/data/practice/addresses.ts'
import { orders } from '../../mock/server/data/practice/orders.ts'
import { services } from '../../mock/server/data/practice/services.ts'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()
const [lin, chen, wang] = accounts

/**
 * Compares the end of the path, so `finishOrder` also finds calls to `order/finishOrder`.
 */
const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))
const practice = (route: string, user?: string) =>
  stage.inPhone('Dizuzavurere', route, { site: 'rownel', user })

test('a service is ordered once to a new address, though the answer is lost', async () => {
  const service = services.find(({ state, regions }) => state === 2 && !regions.length)!
  const { page, app } = await practice(`/order-service-detail?id=${service.id}`, wang!.name)
  const next = async (route: string) => {
    // A new window takes a while to open, so this waits until the topmost one shows the expected
    // route and only then hands it out. Otherwise the following steps could act on the window
    // below.
    await expect.poll(async () => (await topWindow(page)).url()).toContain(route)
    return topWindow(page)
  }
  await app.getByRole('button', { name: '我要点单' }).click()
  await app.getByLabel('点单需求').fill('灯不亮了')
  await app.getByRole('button', { name: '请选择服务地址' }).click()
  const list = await next('/order-address-list')
  await list.getByRole('button', { name: '新增地址' }).click()
  const form = await next('/order-address-edit')
  await form.getByLabel('服务地址').click()
  await form.getByRole('button', { name: '南梧区' }).click()
  await form.getByRole('button', { name: '确认' }).click()
  await form.getByLabel('详细地址').fill('建设路1号')
  await form.getByRole('button', { name: '保存' }).click()
  // The windows below stay open while the form is on top, so `list` and later `app` can be used
  // again once the window above them has closed.
  await list.getByRole('button', { name: '南梧区建设路1号' }).click()
  await app.getByText('南梧区建设路1号').waitFor()
  // The order reaches the server, but the page doesn't hear of it. It still has to report success,
  // and the comparison below fails if a second attempt has left two orders with this remark.
  stage.centre.trouble([{ path: 'order/addOrder', kind: 'lost', times: 1 }])
  await app.getByRole('button', { name: '提交' }).click()
  await app.getByText('点单成功').waitFor()
  const ordered = orders.filter(({ remarks }) => remarks === '灯不亮了')
  expect(ordered).toMatchObject([{ service, userId: wang!.id, address: '南梧区建设路1号' }])

  // The order just made isn't taken for another one that never arrived.
  await app.getByRole('button', { name: '我要点单' }).click()
  await app.getByLabel('点单需求').fill('水管漏了')
  // This time no order is made. The page must report the failure, although the same user has an
  // order for the same service from a moment ago.
  stage.centre.trouble([{ path: 'order/addOrder', kind: 'fail', times: 1 }])
  await app.getByRole('button', { name: '提交' }).click()
  await app.getByText('点单失败').waitFor()
})

test('a guest who wants to order does so after the login', async () => {
  const service = services.find(({ state, regions }) => state === 2 && !regions.length)!
  const { page, app } = await practice(`/order-service-detail?id=${service.id}`, '')
  // This is the only tap on the button. After the login the form has to open without another one.
  await app.getByRole('button', { name: '我要点单' }).click()
  await page.getByRole('button', { name: wang!.name }).click()
  await app.getByLabel('点单需求').waitFor()
})

test('an order is dispatched, accepted, finished and scored, each by its own account', async () => {
  // The three roles belong to different accounts: wang has placed the order, chen manages the
  // service, and lin will carry it out. The record is the one that the server works on, so the
  // checks below read the progress from it.
  const order = orders.find(
    ({ status, userId, service }) =>
      status === 1 && userId === wang!.id && service.managerId === chen!.id,
  )!
  const open = async (scene: string, user?: string) => {
    const { app } = await practice(`/order-service-detail?scene=${scene}&orderId=${order.id}`, user)
    return app
  }
  const manager = await open('dispatch', chen!.name)
  await manager.getByRole('button', { name: '我要派单' }).click()
  // Nobody is selected yet, so the first confirmation must lead to a request to choose a
  // volunteer.
  await manager.getByRole('button', { name: '确认派单' }).click()
  await manager.getByText('请选择派单志愿者').waitFor()
  await manager.getByRole('checkbox').nth(1).click()
  await manager.getByRole('checkbox', { name: lin!.name }).click()
  await manager.getByRole('button', { name: '确认派单' }).click()
  await manager.getByText('当前状态：').first().waitFor()

  const volunteer = await open('receive')
  stage.centre.trouble([{ path: 'order/finishOrder', kind: 'lost', times: 1 }])
  for (const step of ['我要接单', '服务结单']) {
    await volunteer.getByRole('button', { name: step }).click()
    await volunteer.getByRole('button', { name: '确定' }).click()
  }
  await volunteer.getByText('结单成功').waitFor()
  // The answer was lost, yet the page must find out that the order is finished without sending the
  // request again.
  expect(callsOf('finishOrder').length).toBe(1)
  // Two volunteers were chosen. The one who finished is at 3, while the other hasn't accepted and
  // stays at 1.
  expect(order.assignments.map(({ state }) => state)).toEqual([3, 1])
  order.status = 4 // as soon as the other is done, too

  const resident = await open('my-order', wang!.name)
  await resident.getByRole('button', { name: '服务评分' }).click()
  await resident.getByRole('radio', { name: '非常好' }).click()
  await resident.getByRole('button', { name: '提交评分' }).click()
  await resident.getByText('5分', { exact: true }).waitFor()
  expect(await resident.getByRole('button', { name: '服务评分' }).count()).toBe(0)
  expect(order).toMatchObject({ status: 4, score: 5 })
})

test('an address that could not be loaded is not overwritten', async () => {
  const address = addressesOf(lin!.id)[1]!
  // The form can't load the address at first. Saving must wait until a retry has filled it, or the
  // fields that the user doesn't touch would be lost.
  stage.centre.trouble([{ path: 'queryAddressList', kind: 'fail', times: 1 }])
  const { page, app } = await practice(`/order-address-edit?id=${address.id}`)
  await app.getByRole('button', { name: '点击重试' }).click()
  await app.getByLabel('联系方式').fill('1380001')
  await app.getByRole('button', { name: '保存' }).click()
  await app.getByRole('alert').getByText('请输入正确的手机号码').waitFor()
  await app.getByLabel('联系方式').fill('13800010009')
  await app.getByRole('switch').click()
  // Saving changes `address` itself, so the comparison needs a copy from before. It shows that
  // nothing but the phone number and the default flag has changed.
  const before = { ...address }
  await app.getByRole('button', { name: '保存' }).click()
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(0)
  expect(address).toEqual({ ...before, connectNumber: '13800010009', isDefault: true })
  // Making this address the default has to take the flag away from any other one.
  expect(addressesOf(lin!.id).filter(({ isDefault }) => isDefault)).toEqual([address])
})

test('who comes too late to dispatch is told, sees who goes, and finds the list as it stands', async () => {
  const order = orders.find(({ status, service }) => status === 1 && service.managerId === lin!.id)!
  // Gives the order a service object of its own with a name that is easy to find, so other orders
  // that share the old object keep theirs.
  order.service = { ...order.service, name: '磨剪刀' }
  const { page, app } = await practice('/order-dispatch-list')
  await app.getByRole('button', { name: '派单：【待派单】磨剪刀' }).click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain(`orderId=${order.id}`)
  const detail = await topWindow(page)
  await detail.getByRole('button', { name: '我要派单' }).click()
  await detail.getByRole('checkbox').first().click()
  const sent = { distributeVolunteerId: 'v', distributeVolunteerName: '周师傅', state: 1 }
  // Plays another manager who dispatches the order while this page is open with a volunteer
  // already ticked. The page still shows the old state when the user confirms.
  Object.assign(order, { status: 2, assignments: [{ ...sent, acceptTime: '', finishTime: '' }] })
  await detail.getByRole('button', { name: '确认派单' }).click()
  await detail.getByText('该点单已派单，请勿重复操作').waitFor()
  await detail.getByText('周师傅').waitFor()
  await detail.getByRole('button', { name: '返回' }).click()
  // The row has to change from 待派单 to 待接单 when the user comes back, without opening the list
  // again.
  await app.getByRole('button', { name: '【待接单】磨剪刀' }).waitFor()
})
