import { expect, test } from 'vitest'
import { useStage } from '../setup.ts'

const stage = useStage()
/** A room for each journey: who comes in sees what was given out a moment ago. */
const [GREAT, UPRIGHT, FESTIVE, WHITE] = [4043, 4001, 4013, 4014]
const CLAIM = '/coupon/receiveCoupon'

/** The room in the phone of somebody who is logged in. */
async function enter(name: string, liveId = GREAT) {
  const address = encodeURIComponent(`MediaConvergenceVelmor-LIVE#/?liveId=${liveId}`)
  const phone = await stage.phone(`?user=${encodeURIComponent(name)}&open=${address}`, {
    locale: 'zh-CN',
  })
  const room = phone.frameLocator('iframe').first()
  const cards = (title: string) => room.getByRole('dialog', { name: title, exact: true })
  const entry = (title: string) => room.getByRole('button', { name: title, exact: true })
  const back = () => room.locator('body').evaluate(() => history.back())
  return { phone, room, cards, entry, back }
}

const claims = () => stage.centre.calls.filter(({ path }) => path.endsWith(CLAIM)).length

test('outside the app, coupons and draws lead into it', async () => {
  const open = () => stage.web(`LIVE/index.html#/?liveId=${GREAT}`, { locale: 'zh-CN' })
  const page = await open()
  await page.getByRole('button', { name: '优惠券', exact: true }).click()
  await page.getByRole('button', { name: '立即领取' }).first().click()
  await page.getByText('下载客户端').first().waitFor()
  const other = await open()
  await other.getByRole('button', { name: '评论抽奖', exact: true }).click()
  await other.getByText('下载客户端').first().waitFor()
})

test('who missed a draw is told so', async () => {
  stage.rooms.of(GREAT).endLottery()
  const { cards, entry } = await enter('王秀兰')
  const popup = cards('评论抽奖')
  await entry('评论抽奖').click()
  await popup.getByText('没有被选中').waitFor()
})

test('two taps take one coupon, and a late answer marks no other card', async () => {
  const desk = stage.rooms.of(GREAT)
  const { phone, room, cards, entry, back } = await enter('林晓雨')
  await entry('优惠券').click()
  const popup = cards('优惠券')
  const first = popup.getByRole('article').first()
  stage.centre.trouble([{ path: CLAIM, kind: 'late', ms: 2500, times: 1 }])
  await first.getByRole('button', { name: '立即领取' }).click()
  await first.getByRole('button').click()
  await room.getByText('手速太快了，稍等一下吧').waitFor()

  desk.pushCoupon(2)
  await popup.getByText('平台券', { exact: true }).waitFor()
  await expect.poll(() => popup.getByRole('article').count()).toBe(1)
  await popup.getByRole('button', { name: '立即领取' }).waitFor()
  await phone.waitForTimeout(2500)
  expect(await popup.getByRole('button', { name: '立即领取' }).count()).toBe(1)
  expect(claims()).toBe(1)

  await back()
  await popup.waitFor({ state: 'detached' })
  await entry('优惠券').click()
  await first.getByRole('button', { name: '去使用' }).click()
  await phone.frameLocator('iframe').last().getByText('使用优惠券').first().waitFor()
})

test('a coupon whose answer was lost is the viewer’s all the same', async () => {
  const { cards, entry } = await enter('陈志远', UPRIGHT)
  await entry('优惠券').click()
  stage.centre.trouble([{ path: CLAIM, kind: 'lost', times: 1 }])
  const first = cards('优惠券').getByRole('article').first()
  await first.getByRole('button', { name: '立即领取' }).click()
  await first.getByRole('button', { name: '去使用' }).waitFor()
})

test('an activity opens its page until it is withdrawn', async () => {
  const desk = stage.rooms.of(FESTIVE)
  desk.publishActivity()
  const { phone, room, cards } = await enter('林晓雨', FESTIVE)
  await expect.poll(desk.guests).toBeGreaterThan(0)
  const reads = () =>
    stage.centre.calls.filter(({ path }) => path.endsWith('/activity.json')).length
  const before = reads()
  desk.publishActivity()
  await expect.poll(reads).toBeGreaterThan(before) // the file is older than the message
  const join = cards('活动').getByRole('button', { name: '立即参与' })
  await join.click()
  await phone.frameLocator('iframe').last().getByText('在这里投票').waitFor()
  await phone.getByTitle('返回').last().click()
  desk.withdrawActivity()
  await expect
    .poll(async () => {
      await join.click()
      return room.getByText('活动已下线').count()
    })
    .toBeGreaterThan(0)
})

test('who joined a draw takes part until it is held, and hears of a prize', async () => {
  const desk = stage.rooms.of(WHITE)
  const { room, cards } = await enter('林晓雨', WHITE)
  await expect.poll(desk.guests).toBeGreaterThan(0)
  const { activityId } = desk.startLottery(0.1)
  const popup = cards('评论抽奖')
  await popup.getByRole('button', { name: '立即参与' }).dblclick()
  const isOver = popup.getByRole('timer').waitFor({ state: 'detached' })
  const joined = popup.getByRole('button', { name: '已参与' })
  await joined.waitFor()
  await isOver
  expect(await joined.isVisible()).toBe(true)
  expect(await room.getByText('没有被选中').count()).toBe(0)
  const said = desk.room.comments.filter(({ content }) => content?.includes('祝大家平安到家'))
  expect(said.length).toBe(1)

  desk.endLottery(activityId)
  await cards('恭喜您中奖啦').getByRole('button', { name: '开心收下' }).click()
  await popup.getByText('中奖啦').waitFor()
})
