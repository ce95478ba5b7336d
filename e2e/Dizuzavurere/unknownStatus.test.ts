/*
 * Covers pages that depend on the user's volunteer status while the request for it fails.
 * `openWithoutStatus` sets the fault before it opens a page, and tests that need recovery clear it
 * with an empty list. Ordering has to work without the status, whereas application forms and the
 * list of orders to accept hold back until it is known.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { orders } from '../../mock/server/data/practice/orders.ts'
import { services } from '../../mock/server/data/practice/services.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

const { e2e, openPractice } = usePracticeE2e()
const [lin, , wang] = accounts

/** Opens a page, but lets the request for the user's volunteer status fail. */
async function openWithoutStatus(route: string, { name } = lin!) {
  e2e.server.setFaults([{ path: 'getCpcUserInfo', kind: 'fail' }])
  const { app } = await openPractice(route, name)
  return app
}

test('a user whose volunteer status fails to load can still order a service and see their orders', async () => {
  // A service without regions is open to users from any area, so the order cannot be turned down
  // because of the user's address.
  const service = services.find(({ state, regions }) => state === 2 && !regions.length)!
  const servicePage = await openWithoutStatus(`/order-service-detail?id=${service.id}`)
  await servicePage.getByRole('button', { name: '我要点单' }).click()
  await servicePage.getByLabel('点单需求').fill('窗帘掉了')
  await servicePage.getByRole('button', { name: '提交' }).click()
  await servicePage.getByText('点单成功').waitFor()
  const order = orders.find(({ remarks }) => remarks === '窗帘掉了')!
  expect(order.userId).toBe(lin!.id)

  const orderList = await openWithoutStatus('/order-my-list')
  await orderList.getByRole('button', { name: service.name }).first().waitFor()
  // `order` is the server's own object, so the page opened next receives the edited number.
  order.bookUserPhone = '13900000001'
  const orderPage = await openWithoutStatus(
    `/order-service-detail?scene=my-order&orderId=${order.id}`,
  )
  await orderPage.getByText('窗帘掉了').waitFor()
})

test('a user whose volunteer status fails to load can apply to become a volunteer after a retry', async () => {
  const form = await openWithoutStatus('/volunteer-apply', wang)
  const retryButton = form.getByRole('button', { name: '点击重试' })
  // The fault may only be cleared once the button is visible. Otherwise a late request could
  // succeed, and the button would never appear.
  await retryButton.waitFor()
  e2e.server.setFaults([])
  await retryButton.click()
  // `inputValue()` waits for the field, which appears only after the status has loaded.
  expect(await form.getByLabel('联系方式').inputValue()).toBe(wang!.phone)
})

test.each([
  ['/alliance-apply', '更新资料'],
  ['/volunteer-apply', '志愿者信息'],
])(
  'a user who was accepted on %s is not asked to apply again while their status fails to load',
  async (route, title) => {
    const page = await openWithoutStatus(route)
    // Waiting comes first because `count()` does not: an empty page that is still loading would
    // also contain no text fields.
    await page.getByRole('button', { name: '点击重试' }).waitFor()
    expect(await page.getByRole('textbox').count()).toBe(0)
    e2e.server.setFaults([])
    // Nobody taps the retry button here, so the page must ask again by itself and then show the
    // title that fits an accepted user.
    await page.getByText(title).waitFor()
  },
)

test('a user whose volunteer status fails to load sees the orders that they can accept only after a retry', async () => {
  const orderList = await openWithoutStatus('/order-receive-list')
  e2e.server.setFaults([])
  await orderList.getByRole('button', { name: '点击重试' }).click()
  // `aria-posinset="1"` marks the first item of the list, so at least one order has been rendered.
  await orderList.locator('[aria-posinset="1"]').waitFor()
})
