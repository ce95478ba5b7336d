/*
 * Makes sure that private data of orders, wishes and applications appears only for the accounts it
 * concerns, and that pages show stored texts instead of texts from the URL. Each page is opened
 * once and then sees several logins, because data that was loaded for one user must not remain for
 * the next. The records come from the mock server's own data, and changes to them take effect in
 * the pages at the next request.
 */
import { expect, test } from 'vitest'
import { accounts, newcomer } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { loveComments } from '../../mock/server/data/practice/alliance.ts'
import { applications } from '../../mock/server/data/practice/applications.ts'
import { orders } from '../../mock/server/data/practice/orders.ts'
import { wishes } from '../../mock/server/data/practice/wishes.ts'
import { findTopWindow } from '../setup.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

declare const phone: Phone // a global variable in the browser

const { e2e, openPractice } = usePracticeE2e()
const [lin, chen, wang] = accounts

/** Opens a page, by default as a guest. The returned `logIn` logs another user in, and `logIn('')` logs out. */
async function openPage(route: string, user = '') {
  const { page, app } = await openPractice(route, user)
  return {
    page,
    app,
    // `phone` exists only in the browser, where this callback runs. The name has to travel along
    // as an argument, since the callback has no access to the scope of the test.
    logIn: (name: string) => page.evaluate((userName) => phone.logIn(userName), name),
  }
}

/**
 * Looked up once when the module loads and shared by the four cases below, so its status must be 4
 * from the start. Its address and phone number are what the cases look for.
 */
const order = orders.find(({ userId, service, status }) => {
  return userId === wang!.id && service.managerId === chen!.id && status === 4
})!

// The scenes load the order by different requests, so each case names the one that has to fail.
test.each([
  { scene: 'my-order', user: wang!, failingRequest: 'queryMyOrder' },
  { scene: 'dispatch', user: chen!, failingRequest: 'queryDistribute' },
  { scene: 'appraise', user: chen!, failingRequest: 'queryMyAppraise' },
  { scene: 'receive', user: lin!, failingRequest: 'getCpcUserInfo' },
])(
  'an order that is opened with the scene "$scene" is visible only to the users involved',
  async ({ scene, user, failingRequest }) => {
    // A user can order a service for somebody else. Then the order contains that person's phone number.
    order.bookUserPhone = '13900000001'
    const { app, logIn } = await openPage(
      `/order-service-detail?scene=${scene}&orderId=${order.id}`,
    )
    const address = app.getByText(order.address)
    await app.getByText('登录后可以查看点单').waitFor()

    // The guest view is already complete, so the fault remains for the request that follows the
    // login. The user must then get a retry button instead of the text for a missing order.
    e2e.server.setFaults([{ path: failingRequest, kind: 'fail', times: 1 }])
    await logIn(user.name)
    await app.getByRole('button', { name: '点击重试' }).click()
    await address.waitFor()

    await logIn(newcomer.name)
    await app.getByText('没有这个点单，或当前账号不能查看').waitFor()
    // The address is not enough here: the phone number belongs to a third person and mustn't
    // remain anywhere in the text of the page.
    expect(await app.locator('body').innerText()).not.toContain(order.bookUserPhone)
    await logIn('')
    await app.getByText('登录后可以查看点单').waitFor()
  },
)

test('a manager can open an order from their list even if somebody else has just taken over the service', async () => {
  const listedOrder = orders.find(({ service }) => service.managerId === chen!.id)!
  const { page, app } = await openPage('/order-dispatch-list', chen!.name)
  const row = app.locator('[aria-posinset="1"]').getByRole('button').first()
  // The row must be loaded before the order is changed below. Otherwise the list would come
  // without it.
  await row.waitFor()
  const { service } = listedOrder
  // A new object is needed here, because changing the shared service itself would move all orders
  // of that service.
  listedOrder.service = { ...service, id: 'gone', managerId: lin!.id }
  listedOrder.bookUserPhone = '13900000001'
  await row.click()
  await (await findTopWindow(page)).getByText(listedOrder.address).waitFor()

  // A link also opens the order if its service is in the manager's own list. For that, the service gets its
  // old id back.
  listedOrder.service.id = service.id
  const link = `/order-service-detail?scene=dispatch&orderId=${listedOrder.id}`
  // `managerId` is still lin's at this point, so the id of the service alone has to give access.
  const { app: orderPage } = await openPage(link, chen!.name)
  await orderPage.getByText(listedOrder.address).waitFor()
})

test('guests can read a wish, but only volunteers and its author see the contact details', async () => {
  const wish = wishes.find(({ userId, state }) => userId === wang!.id && state === 2)!
  const { app, logIn } = await openPage(`/wish-detail?id=${wish.id}`)
  const address = app.getByText(wish.address, { exact: true })
  const contactDetails = [wish.contacts, wish.contactNumber, wish.address]
  const expectNoContactDetails = async () => {
    // Reads the text of the whole page, so a detail is also found outside its usual place. The
    // filter leaves the details that are visible, and the list must be empty.
    const text = await app.locator('body').innerText()
    expect(contactDetails.filter((detail) => text.includes(detail))).toEqual([])
  }
  await app.getByText('志愿者登录后可见').waitFor()
  await app.getByText(wish.content).waitFor()
  await expectNoContactDetails()
  await logIn(lin!.name)
  await address.waitFor()
  // Chen comes right after a user who could see the address. That shows whether the page drops the
  // details when the account changes.
  await logIn(chen!.name)
  await app.getByText('仅志愿者和发布者可见').waitFor()
  await expectNoContactDetails()
  await logIn(wang!.name)
  await address.waitFor()

  // The wish was approved until now. Changing the record and logging in again makes the page load
  // it in its new state.
  wish.state = 1
  await logIn(lin!.name)
  await app.getByText('审核通过后志愿者可见').waitFor()
  await expectNoContactDetails()
})

test('the application of a volunteer is visible only to the organisation that decides on it', async () => {
  const { id, idCard } = applications[0]!
  const { app, logIn } = await openPage(`/volunteer-apply-info?applyId=${id}`, chen!.name)
  await app.getByText(idCard!).waitFor()
  // Lin is a volunteer, but doesn't decide on this application, and gets the same text as if there
  // were none.
  await logIn(lin!.name)
  await app.getByText('当前暂无申请信息').waitFor()
  expect(await app.getByText(idCard!).count()).toBe(0)
})

test('a forged link cannot show a comment or a rejection that nobody has written', async () => {
  const inventedText = 'INVENTED'
  const { id, loveId, content } = loveComments[0]!
  // Combines the ids of an existing comment with an invented text. Finding the stored text shows
  // that the page goes by the ids.
  const comment = encodeURIComponent(JSON.stringify({ id, loveId, content: inventedText }))
  const { app: commentPage } = await openPage(`/alliance-comment-detail?comment=${comment}`)
  await commentPage.getByText(content, { exact: true }).first().waitFor()
  expect(await commentPage.locator('body').innerText()).not.toContain(inventedText)

  const rejectedApplication = applications.find(({ rejectReason }) => rejectReason)!
  const link = `/volunteer-check-opinion?reason=${inventedText}&auditTime=2026-01-01`
  // The first link has no id, so the page must say that there is no opinion. The second one adds
  // the id and must show the stored reason, though the invented one is still in the URL.
  const { app: emptyPage } = await openPage(link, chen!.name)
  await emptyPage.getByText('暂无审核意见').waitFor()
  const { app: opinionPage } = await openPage(`${link}&id=${rejectedApplication.id}`, chen!.name)
  await opinionPage.getByText(rejectedApplication.rejectReason, { exact: true }).waitFor()
  expect(await opinionPage.locator('body').innerText()).not.toContain(inventedText)
})
