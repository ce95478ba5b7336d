import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useStage } from '../setup.ts'

const stage = useStage()

const open = (user: string) =>
  stage.phone(`?site=orbeln&user=${user}&open=MediaConvergenceVelmor-zorUserCenter`)
const tab = (page: Page) => page.frameLocator('.place iframe')
const question = (page: Page) => tab(page).getByRole('dialog', { name: '填写邀请码' })

const sent = () => stage.centre.calls.filter(({ path }) => path.endsWith('invite/invite')).length

test('an invitation code whose answer is lost counts once', async () => {
  const page = await open('林晓雨')
  const submit = () => question(page).getByRole('button', { name: '提交' }).click()
  const write = (code: string) => question(page).getByLabel('邀请码', { exact: true }).fill(code)
  await write('  ')
  await submit()
  await question(page).getByText('请输入邀请码').waitFor()
  expect(sent()).toBe(0)

  await write('WRONG')
  await submit()
  await question(page).getByText('邀请码错误').waitFor()
  stage.centre.trouble([{ path: 'invite/invite', kind: 'fail', times: 1 }])
  await write('LG2027')
  await submit()
  await question(page).getByText('网络不给力，请稍后重试').waitFor()

  stage.centre.trouble([
    { path: 'invite/invite', kind: 'expired', times: 1 },
    { path: 'invite/invite', kind: 'lost', times: 1 },
  ])
  await submit()
  await question(page).waitFor({ state: 'hidden' })
  expect(sent()).toBe(4)
  await page.context().close()

  const again = await open('林晓雨')
  await tab(again).getByText('128.').waitFor()
  expect(await question(again).count()).toBe(0)
})

test('strangers log in for their code; who was invited is not asked', async () => {
  const page = await open('')
  await question(page).getByRole('button', { name: '登录后填写' }).click()
  await page.getByRole('button', { name: '陈志远' }).click()
  await tab(page).locator('.amount', { hasText: '12.' }).first().waitFor()
  await question(page).waitFor({ state: 'hidden' })
})
