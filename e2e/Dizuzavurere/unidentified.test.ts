/*
 * Checks what users can still do in the mini-app while the request `getCpcUserInfo` fails.
 * `practice` sets up that failure and then opens a page, so each call starts in the same
 * situation. Ordering, viewing orders and applying must work regardless, whereas the list of
 * orders to accept must offer a retry.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { orders } from '../../mock/server/data/practice/orders.ts'
import { services } from '../../mock/server/data/practice/services.ts'
import { useStage } from '../setup.ts'

const stage = useStage()
const [lin, , wang] = accounts

async function practice(route: string, { name } = lin!) {
  // Set before the page opens, since the lookup may happen during loading. There is no `times`, so
  // the failure is meant to last until a test clears it.
  stage.centre.trouble([{ path: 'getCpcUserInfo', kind: 'fail' }])
  const { app } = await stage.inPhone('Dizuzavurere', route, { site: 'rownel', user: name })
  return app
}

test('who cannot be looked up orders all the same, and finds their orders', async () => {
  const service = services.find(({ state, regions }) => state === 2 && !regions.length)!
  const offer = await practice(`/order-service-detail?id=${service.id}`)
  await offer.getByRole('button', { name: '我要点单' }).click()
  await offer.getByLabel('点单需求').fill('窗帘掉了')
  await offer.getByRole('button', { name: '提交' }).click()
  await offer.getByText('点单成功').waitFor()
  const order = orders.find(({ remarks }) => remarks === '窗帘掉了')!
  // The order must be stored under the right user, although the lookup failed.
  expect(order.userId).toBe(lin!.id)

  const list = await practice('/order-my-list')
  await list.getByRole('button', { name: service.name }).first().waitFor()
  // Changes the stored order after the list was checked, so the page below has to open an order
  // whose phone number was edited since it was placed.
  order.bookUserPhone = '13900000001'
  const detail = await practice(`/order-service-detail?scene=my-order&orderId=${order.id}`)
  await detail.getByText('窗帘掉了').waitFor()
})

test('who cannot be looked up may apply to become a volunteer', async () => {
  const form = await practice('/volunteer-apply', wang)
  // The number is filled in from the account, as the lookup has nothing to offer.
  expect(await form.getByLabel('联系方式').inputValue()).toBe(wang!.phone)
})

test('who cannot be looked up takes no order, and may try again', async () => {
  const list = await practice('/order-receive-list')
  // Cleared before the tap, or the retry would fail as well.
  stage.centre.trouble([])
  await list.getByRole('button', { name: '点击重试' }).click()
  await list.locator('[aria-posinset="1"]').waitFor()
})
