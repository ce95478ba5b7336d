/*
 * Writes advice and other texts in the simulated phone while answers fail or get lost, the user
 * goes back, or the account changes. The tests follow a text from the form to the mock server's
 * data, where it must arrive once, or back to the form, where it must survive until it is sent or
 * given up. Faults are set on the shared stage just before the step they concern.
 */
import type { Frame } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { adviceOf } from '../../mock/server/data/inquiry/advice.ts'
import { collectsOf, isCollecting } from '../../mock/server/data/inquiry/collect.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const site = editions.find(({ host }) => host === 'medran')!
const AREA = '茶岭县'
/**
 * This topic contains `%`, `&` and `#`, which have a meaning in addresses. The first test checks
 * that it reaches the form unchanged.
 */
const collect = collectsOf(site).find(
  ({ location, topic }) => location === AREA && topic.includes('100% & #1'),
)!
/**
 * Reads the server's data at the time of the call, so it must be called after the form reports
 * success.
 */
const written = (title: string) => adviceOf(site).filter((advice) => advice.title === title)

/** Chooses from the list at the window's lower edge. */
async function pick(app: Frame, field: string, name: string) {
  await app.getByText(field).click()
  await app.locator('.van-picker-column__item:visible', { hasText: name }).click()
  await app.locator('.van-picker__confirm:visible').click()
  // The filter makes the wait end when no picker is visible, even if closed ones stay in the page.
  await app.locator('.van-picker').filter({ visible: true }).waitFor({ state: 'hidden' })
}

test("a district's topic leads to an advice, which stands there once though its answer was lost", async () => {
  const route = `/pages/collectActivity/collectActivity?sub=1&area=${encodeURIComponent(AREA)}`
  stage.centre.trouble([{ path: 'dict_config.json', kind: 'fail' }])
  const { app } = await stage.inPhone('Inquiry', route)
  await app.getByText(collect.topic).click()
  await app.getByText('发建言').click()
  await app.getByText('提交建言').click()
  // The first match isn't enough, as the field may show the same words itself. The second one
  // means that the error messages have appeared.
  await app.getByText('请选择县市').nth(1).waitFor()
  // The list is compared in order and has no message about the topic, because that came along from
  // the page before.
  expect(await app.getByRole('alert').allInnerTexts()).toEqual([
    '请输入标题',
    '请输入建言内容',
    '请选择县市',
    '请选择领域',
  ])
  expect(await app.locator('.collect-row-value').innerText()).toBe(collect.topic)

  stage.centre.trouble([{ path: 'content/contentPost', kind: 'lost', times: 1 }])
  await app.getByLabel('标题').fill('少跑一趟')
  await app.getByLabel('建言内容').fill('材料在网上交\n窗口只管盖章')
  await pick(app, '您的位置', AREA)
  await pick(app, '涉及领域', '数字政务')
  // The double click and the lost answer are two ways to post twice. `copies` below must stay
  // empty in spite of both.
  await app.getByText('提交建言').dblclick()
  await app.getByText('发布成功！').waitFor()
  await app.getByText('发建言').waitFor()

  const [advice, ...copies] = written('少跑一趟')
  expect(copies).toEqual([])
  expect(advice).toMatchObject({ userId: accounts[0]!.id, activityId: collect.id })
})

test('a topic counts when it is confirmed, and a text is not lost by going back', async () => {
  const [first, ...others] = collectsOf(site).filter(isCollecting)
  const second = others.find(({ topic }) => topic.startsWith('给返乡'))
  // `URLSearchParams` encodes the topic, so special characters in it can't split the address.
  const preset = new URLSearchParams({ activityId: first!.id, activityName: first!.topic })
  const { page, app } = await stage.inPhone(
    'Inquiry',
    `/pages/publishAdvice/publishAdvice?${preset}`,
  )
  const chosen = app.locator('.collect-row-value')
  const sheet = app.getByRole('dialog', { name: '关联议题' })
  const other = sheet.getByText(second!.topic, { exact: true })

  await chosen.click()
  await other.click()
  // Going back here closes the sheet and not the form, and the tapped topic is dropped because it
  // wasn't confirmed.
  await app.evaluate(() => history.back())
  await sheet.waitFor({ state: 'hidden' })
  expect(await chosen.innerText()).toBe(first!.topic)
  await chosen.click()
  await sheet.getByText('确定').click()
  // Had the sheet kept the abandoned tap, confirming now would choose the second topic.
  expect(await chosen.innerText(), 'confirmed without a tap').toBe(first!.topic)
  await chosen.click()
  await other.click()
  await sheet.getByText('确定').click()
  expect(await chosen.innerText()).toBe(second!.topic)

  await app.getByLabel('标题').fill('写到一半')
  // With text in the form, the same step back raises a question instead of leaving.
  await app.evaluate(() => history.back())
  await app.getByText('继续编辑').click()
  expect(await app.getByLabel('标题').inputValue()).toBe('写到一半')
  await app.getByLabel('返回').click()
  await app.getByText('离开', { exact: true }).click()
  await page.locator('.screen iframe').waitFor({ state: 'detached' })
})

test('without the districts, all of them are offered at another try, and the marked one is in sight', async () => {
  stage.centre.trouble([{ path: 'dict_config.json', kind: 'fail' }])
  const { app } = await stage.inPhone('Inquiry', '/pages/collectActivity/collectActivity?sub=1')
  await app.getByText('点击重试').waitFor()
  // Takes the fault away before the retry, which would otherwise fail again.
  stage.centre.trouble([])
  await app.getByText('点击重试').click()
  await app.getByText('梧城区：').first().waitFor()

  const tab = app.getByRole('tab', { name: AREA })
  await tab.click()
  await app.getByText(collect.topic).waitFor()
  // The district's name stands before topics while all districts are listed. Its absence shows
  // that the tab has narrowed the list.
  expect(await app.getByText('梧城区：').count()).toBe(0)
  await app.getByRole('searchbox').fill('没有这样的议题')
  await app.getByRole('searchbox').press('Enter')
  await app.getByText('暂无内容').waitFor()
  await app.getByLabel('清空').click()
  await app.getByText(collect.topic).waitFor()
})

test.each([
  ['/pages/publishQa/publishQa', '标题'],
  ['/pages/publishAdvice/publishAdvice', '标题'],
  ['/pages/publishPost/publishPost?plateCode=talk', '标题'],
  ['/pages/appraisal/appraisal?id=1', '评价内容'],
])(
  'at %s a text stays for who logs in, and is nothing to the next account',
  async (path, label) => {
    const { page, app } = await stage.inPhone('Inquiry', path, { user: '' })
    const field = app.getByLabel(label, { exact: true })
    await field.fill('写到一半')
    // Looks at the phone's last four calls until one mentions the account, so that older calls are
    // less likely to match.
    const isToldOf = (id: string) =>
      expect.poll(() => page.evaluate(() => JSON.stringify(phone.calls.slice(-4)))).toContain(id)
    await page.evaluate(() => phone.logIn('林晓雨'))
    // Without this wait the field could be read before the page has noticed the login, and the
    // check would prove nothing.
    await isToldOf(accounts[0]!.id)
    expect(await field.inputValue()).toBe('写到一半')
    await page.evaluate(() => phone.logIn('陈志远'))
    // The change of account empties the field with some delay, hence the poll.
    await expect.poll(() => field.inputValue()).toBe('')
    await app.getByLabel('返回').last().click()
    await page.locator('.screen iframe').waitFor({ state: 'detached' })
  },
)
