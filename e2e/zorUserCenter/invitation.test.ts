/*
 * Plays through the invitation code dialog of the personal tab on a simulated phone, and checks
 * both what the user reads and which requests reach the server. The first test keeps one page open
 * and sets server faults right before the submission that is to meet them, so its steps build on
 * each other. The second one starts as a guest and follows the login from the dialog.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useE2e } from '../setup.ts'

const e2e = useE2e()

const openPersonalTab = (user: string) =>
  e2e.openPhone(`?site=orbeln&user=${user}&open=MediaConvergenceVelmor-zorUserCenter`)
const personalTab = (page: Page) => page.frameLocator('.place iframe')
const invitationDialog = (page: Page) =>
  personalTab(page).getByRole('dialog', { name: '填写邀请码' })

const countSubmissions = () =>
  e2e.server.requests.filter(({ path }) => path.endsWith('invite/invite')).length

test('an invitation code is accepted once, even if the response is lost', async () => {
  const page = await openPersonalTab('林晓雨')
  const submit = () => invitationDialog(page).getByRole('button', { name: '提交' }).click()
  const enterCode = (code: string) =>
    invitationDialog(page).getByLabel('邀请码', { exact: true }).fill(code)
  // Two spaces count as no code: the dialog asks for one, and no request goes out.
  await enterCode('  ')
  await submit()
  await invitationDialog(page).getByText('请输入邀请码').waitFor()
  expect(countSubmissions()).toBe(0)

  await enterCode('WRONG')
  await submit()
  await invitationDialog(page).getByText('邀请码错误').waitFor()
  e2e.server.setFaults([{ path: 'invite/invite', kind: 'fail', times: 1 }])
  await enterCode('LG2027')
  await submit()
  await invitationDialog(page).getByText('网络不给力，请稍后重试').waitFor()

  // A single click uses up both faults. The request refused as expired is repeated without the
  // user, and the repetition loses its response, yet the dialog closes.
  e2e.server.setFaults([
    { path: 'invite/invite', kind: 'expired', times: 1 },
    { path: 'invite/invite', kind: 'lost', times: 1 },
  ])
  await submit()
  await invitationDialog(page).waitFor({ state: 'hidden' })
  // The four are the wrong code, the failed try, the expired one and the one with the lost
  // response.
  expect(countSubmissions()).toBe(4)
  await page.context().close()

  const reopenedPage = await openPersonalTab('林晓雨')
  // `count` doesn't wait, so the tab must show its figures before the absence of the dialog means
  // anything.
  await personalTab(reopenedPage).getByText('128.').waitFor()
  expect(await invitationDialog(reopenedPage).count()).toBe(0)
})

test('a guest logs in to enter a code, but is not asked for it if they were invited before', async () => {
  const page = await openPersonalTab('')
  await invitationDialog(page).getByRole('button', { name: '登录后填写' }).click()
  await page.getByRole('button', { name: '陈志远' }).click()
  await personalTab(page).locator('.amount', { hasText: '12.' }).first().waitFor()
  await invitationDialog(page).waitFor({ state: 'hidden' })
})
