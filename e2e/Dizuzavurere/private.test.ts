/*
 * Checks who gets to see orders, wishes and applications, and that text from a link isn't passed
 * off as somebody's words. Most tests keep one page open and change the account, so they also
 * notice when content of the previous user stays on the screen. They take the expected texts from
 * the records of the mock server and change some of these records to create a situation.
 */
import { expect, test } from 'vitest'
import { accounts, newcomer } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { comments } from '../../mock/server/data/practice/alliance.ts'
import { applications } from '../../mock/server/data/practice/applications.ts'
import { orders } from '../../mock/server/data/practice/orders.ts'
import { wishes } from '../../mock/server/data/practice/wishes.ts'
import { topWindow, useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()
const [lin, chen, wang] = accounts

/**
 * Pages open as a guest unless a user is given. `change` switches the account while the page stays
 * open, and an empty name logs out.
 */
async function practice(route: string, user = '') {
  const { page, app } = await stage.inPhone('Dizuzavurere', route, { site: 'rownel', user })
  // The inner function runs in the browser and can't see variables of the test, so the name is
  // passed as an argument.
  return { page, app, change: (name: string) => page.evaluate((to) => phone.logIn(to), name) }
}

/**
 * One finished order serves all four scenes: wang has placed it, chen manages its service, and lin
 * can see it as a volunteer.
 */
const order = orders.find(({ userId, service, status }) => {
  return userId === wang!.id && service.managerId === chen!.id && status === 4
})!

// `side` is the request that is made to fail once for the scene, so that the page has to offer a
// retry.
test.each([
  { scene: 'my-order', of: wang!, side: 'queryMyOrder' },
  { scene: 'dispatch', of: chen!, side: 'queryDistribute' },
  { scene: 'appraise', of: chen!, side: 'queryMyAppraise' },
  { scene: 'receive', of: lin!, side: 'getCpcUserInfo' },
])(
  '$scene: an order is there for those alone who have to do with it',
  async ({ scene, of, side }) => {
    // What somebody orders for another person names them by another phone.
    order.bookUserPhone = '13900000001'
    const { app, change } = await practice(
      `/order-service-detail?scene=${scene}&orderId=${order.id}`,
    )
    const address = app.getByText(order.address)
    await app.getByText('登录后可以查看点单').waitFor()

    // Set while the page still belongs to a guest, so it hits the first such request after the
    // login. A failed request must not be shown as a missing order.
    stage.centre.trouble([{ path: side, kind: 'fail', times: 1 }])
    await change(of.name)
    await app.getByRole('button', { name: '点击重试' }).click()
    await address.waitFor()

    // The newcomer has no part in the order. The message leaves open whether the order exists, and
    // the phone number of the previous view must be gone.
    await change(newcomer.name)
    await app.getByText('没有这个点单，或当前账号不能查看').waitFor()
    expect(await app.locator('body').innerText()).not.toContain(order.bookUserPhone)
    await change('')
    await app.getByText('登录后可以查看点单').waitFor()
  },
)

test('who finds an order in their list can read it, though it has just left that', async () => {
  // The test relies on this order being the first row of the list.
  const listed = orders.find(({ service }) => service.managerId === chen!.id)!
  const { page, app } = await practice('/order-dispatch-list', chen!.name)
  const row = app.locator('[aria-posinset="1"]').getByRole('button').first()
  await row.waitFor()
  const { service } = listed
  // The list is already on the screen when the order moves to a service of another manager.
  // Spreading `service` into a new object leaves other orders with the same service alone.
  listed.service = { ...service, id: 'gone', managerId: lin!.id }
  listed.bookUserPhone = '13900000001'
  await row.click()
  await (await topWindow(page)).getByText(listed.address).waitFor()

  // By a link, who offers the service can.
  listed.service.id = service.id
  // The copied service still names lin as its manager. The order opens because the id of its
  // service is one that chen offers.
  const link = `/order-service-detail?scene=dispatch&orderId=${listed.id}`
  const { app: order } = await practice(link, chen!.name)
  await order.getByText(listed.address).waitFor()
})

test('guests read a wish, volunteers also whom it helps', async () => {
  const wish = wishes.find(({ userId, state }) => userId === wang!.id && state === 2)!
  const { app, change } = await practice(`/wish-detail?id=${wish.id}`)
  const address = app.getByText(wish.address, { exact: true })
  const secrets = [wish.contacts, wish.contactNumber, wish.address]
  // Returns the details that were found, so a failure names them. It must run after a text of the
  // new view has appeared, or it would read the old one.
  const expectNone = async () => {
    const text = await app.locator('body').innerText()
    expect(secrets.filter((secret) => text.includes(secret))).toEqual([])
  }
  await app.getByText('志愿者登录后可见').waitFor()
  await app.getByText(wish.content).waitFor()
  await expectNone()
  // The order of accounts matters: lin sees the details as a volunteer, and directly afterwards
  // they must vanish for chen, who is neither a volunteer nor the author.
  await change(lin!.name)
  await address.waitFor()
  await change(chen!.name)
  await app.getByText('仅志愿者和发布者可见').waitFor()
  await expectNone()
  await change(wang!.name)
  await address.waitFor()

  // Takes the approval back in the record. The same volunteer who could read the address before
  // must now be refused it.
  wish.state = 1
  await change(lin!.name)
  await app.getByText('审核通过后志愿者可见').waitFor()
  await expectNone()
})

test('the papers of who wants to be a volunteer are for the organisation that decides', async () => {
  const { id, idCard } = applications[0]!
  const { app, change } = await practice(`/volunteer-apply-info?applyId=${id}`, chen!.name)
  await app.getByText(idCard!).waitFor()
  await change(lin!.name)
  await app.getByText('当前暂无申请信息').waitFor()
  expect(await app.getByText(idCard!).count()).toBe(0)
})

test('a link puts no words into the mouth of others', async () => {
  const said = 'INVENTED'
  const { id, loveId, content } = comments[0]!
  // The ids are real and only the content is made up, so the page has to look the comment up
  // instead of showing what the link contains.
  const comment = encodeURIComponent(JSON.stringify({ id, loveId, content: said }))
  const { app: talk } = await practice(`/alliance-comment-detail?comment=${comment}`)
  await talk.getByText(content, { exact: true }).first().waitFor()
  expect(await talk.locator('body').innerText()).not.toContain(said)

  const rejected = applications.find(({ rejectReason }) => rejectReason)!
  const link = `/volunteer-check-opinion?reason=${said}&auditTime=2026-01-01`
  // Without an id there is no application to look up, and the reason in the link must not fill the
  // gap. With the id, the stored reason appears.
  const { app: none } = await practice(link, chen!.name)
  await none.getByText('暂无审核意见').waitFor()
  const { app: opinion } = await practice(`${link}&id=${rejected.id}`, chen!.name)
  await opinion.getByText(rejected.rejectReason, { exact: true }).waitFor()
  expect(await opinion.locator('body').innerText()).not.toContain(said)
})
