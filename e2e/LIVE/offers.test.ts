/*
 * Plays a viewer who takes up coupons, activities and lotteries while the test acts as the
 * producer through the desk of the room. Most tests open a room on the phone page, tap in the
 * popup named after the offer and check both the text shown and what reached the mock server or
 * the desk. The request log and the desks outlive a single page, so the order of tests and the
 * choice of room matter. Faults set on the claim path imitate slow or lost responses.
 */
import { expect, test } from 'vitest'
import { useE2e } from '../setup.ts'
import {
  DEFAULT_ROOM,
  linkToRoom,
  PORTRAIT_ROOM,
  RED_THEME_ROOM,
  WHITE_THEME_ROOM,
} from './rooms.ts'

const e2e = useE2e()
const CLAIM_PATH = '/coupon/receiveCoupon'

/**
 * Opens a room on the phone of a logged-in user. Offers of earlier tests pop up when a user enters the
 * same room, so some tests use another one.
 */
async function openInPhone(userName: string, liveId = DEFAULT_ROOM) {
  // The link is encoded as a whole, so that a & or # inside it stays part of the open parameter.
  const link = encodeURIComponent(linkToRoom(liveId))
  const phone = await e2e.openPhone(`?user=${encodeURIComponent(userName)}&open=${link}`, {
    locale: 'zh-CN',
  })
  const room = phone.frameLocator('iframe').first()
  const getPopup = (title: string) => room.getByRole('dialog', { name: title, exact: true })
  const openPopup = (title: string) =>
    room.getByRole('button', { name: title, exact: true }).click()
  // Goes back in the history from inside the frame of the room, as a script there would, instead
  // of pressing a button of the phone.
  const goBack = () => room.locator('body').evaluate(() => history.back())
  return { phone, room, getPopup, openPopup, goBack }
}

/**
 * Counts over the whole request log. The coupon test compares this with 1 and not with an earlier
 * count, so a claim already in the log would make it fail.
 */
const countClaims = () => e2e.server.requests.filter(({ path }) => path.endsWith(CLAIM_PATH)).length

test('a viewer who taps a coupon or a lottery in a browser is offered the host app', async () => {
  const openInBrowser = () =>
    e2e.openWebPage(`LIVE/index.html#/?liveId=${DEFAULT_ROOM}`, { locale: 'zh-CN' })
  const couponPage = await openInBrowser()
  await couponPage.getByRole('button', { name: '优惠券', exact: true }).click()
  await couponPage.getByRole('button', { name: '立即领取' }).first().click()
  await couponPage.getByText('下载客户端').first().waitFor()
  const lotteryPage = await openInBrowser()
  await lotteryPage.getByRole('button', { name: '评论抽奖', exact: true }).click()
  await lotteryPage.getByText('下载客户端').first().waitFor()
})

test('a viewer who did not win a lottery is told so', async () => {
  // The lottery ends before this user enters, so the popup has to show the result to someone who
  // never joined.
  e2e.liveRooms.getDesk(DEFAULT_ROOM).endLottery()
  const { getPopup, openPopup } = await openInPhone('王秀兰')
  const popup = getPopup('评论抽奖')
  await openPopup('评论抽奖')
  await popup.getByText('没有被选中').waitFor()
})

test('a double tap claims only one coupon, and the late response does not change a newer coupon', async () => {
  const desk = e2e.liveRooms.getDesk(DEFAULT_ROOM)
  const { phone, room, getPopup, openPopup, goBack } = await openInPhone('林晓雨')
  await openPopup('优惠券')
  const popup = getPopup('优惠券')
  const firstCoupon = popup.getByRole('article').first()
  // Holds back one claim response for 2.5 seconds, which leaves time for the second tap and for a
  // newer coupon to arrive before it.
  e2e.server.setFaults([{ path: CLAIM_PATH, kind: 'late', ms: 2500, times: 1 }])
  await firstCoupon.getByRole('button', { name: '立即领取' }).click()
  // Looks for the button without its name, so it is found even if the first tap has changed the
  // label.
  await firstCoupon.getByRole('button').click()
  await room.getByText('手速太快了，稍等一下吧').waitFor()

  desk.sendCoupon(2)
  await popup.getByText('平台券', { exact: true }).waitFor()
  await expect.poll(() => popup.getByRole('article').count()).toBe(1)
  await popup.getByRole('button', { name: '立即领取' }).waitFor()
  // The delay began with the first tap, so after another 2500 ms the held response is due. The new
  // coupon must still offer to be claimed then.
  await phone.waitForTimeout(2500)
  expect(await popup.getByRole('button', { name: '立即领取' }).count()).toBe(1)
  expect(countClaims()).toBe(1)

  // Reopening the popup must bring back the claimed coupon. The firstCoupon locator is resolved
  // anew at each use, so it now points into the reopened list.
  await goBack()
  await popup.waitFor({ state: 'detached' })
  await openPopup('优惠券')
  await firstCoupon.getByRole('button', { name: '去使用' }).click()
  await phone.frameLocator('iframe').last().getByText('使用优惠券').first().waitFor()
})

test('a claimed coupon can be used even if the response to the claim was lost', async () => {
  const { getPopup, openPopup } = await openInPhone('陈志远', PORTRAIT_ROOM)
  await openPopup('优惠券')
  // Only one response is lost. The button can change to the next label only if the room finds out
  // by other means that the claim succeeded.
  e2e.server.setFaults([{ path: CLAIM_PATH, kind: 'lost', times: 1 }])
  const firstCoupon = getPopup('优惠券').getByRole('article').first()
  await firstCoupon.getByRole('button', { name: '立即领取' }).click()
  await firstCoupon.getByRole('button', { name: '去使用' }).waitFor()
})

test('a viewer can open the page of an activity until the producer withdraws it', async () => {
  const desk = e2e.liveRooms.getDesk(RED_THEME_ROOM)
  desk.publishActivity()
  const { phone, room, getPopup } = await openInPhone('林晓雨', RED_THEME_ROOM)
  // Publishing again before a client is connected would prove nothing about a room that is already
  // open.
  await expect.poll(desk.countClients).toBeGreaterThan(0)
  const countListRequests = () =>
    e2e.server.requests.filter(({ path }) => path.endsWith('/activity.json')).length
  const countBefore = countListRequests()
  desk.publishActivity()
  // For a new activity, the room loads the list again.
  await expect.poll(countListRequests).toBeGreaterThan(countBefore)
  const joinButton = getPopup('活动').getByRole('button', { name: '立即参与' })
  await joinButton.click()
  await phone.frameLocator('iframe').last().getByText('在这里投票').waitFor()
  await phone.getByTitle('返回').last().click()
  desk.withdrawActivity()
  // The room may learn of the withdrawal with a delay, so each round taps again until the message
  // shows up.
  await expect
    .poll(async () => {
      await joinButton.click()
      return room.getByText('活动已下线').count()
    })
    .toBeGreaterThan(0)
})

test('a viewer joins a lottery once, waits for the draw and wins a prize', async () => {
  const desk = e2e.liveRooms.getDesk(WHITE_THEME_ROOM)
  const { room, getPopup } = await openInPhone('林晓雨', WHITE_THEME_ROOM)
  await expect.poll(desk.countClients).toBeGreaterThan(0)
  const { activityId } = desk.startLottery(0.1)
  const popup = getPopup('评论抽奖')
  // The two taps of the double click must lead to a single comment, which is checked at the end of
  // the countdown.
  await popup.getByRole('button', { name: '立即参与' }).dblclick()
  // This wait starts now but is awaited after the one for the joined button, so the two may finish
  // in either order.
  const countdownEnd = popup.getByRole('timer').waitFor({ state: 'detached' })
  const joinedButton = popup.getByRole('button', { name: '已参与' })
  await joinedButton.waitFor()
  await countdownEnd
  // Between the countdown and the draw the viewer must see neither a win nor a loss: the draw
  // happens only with endLottery below.
  expect(await joinedButton.isVisible()).toBe(true)
  expect(await room.getByText('没有被选中').count()).toBe(0)
  const lotteryComments = desk.room.comments.filter(({ content }) =>
    content?.includes('祝大家平安到家'),
  )
  expect(lotteryComments.length).toBe(1)

  desk.endLottery(activityId)
  await getPopup('恭喜您中奖啦').getByRole('button', { name: '开心收下' }).click()
  await popup.getByText('中奖啦').waitFor()
})
