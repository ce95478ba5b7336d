import { expect, test } from 'vitest'
import { drag } from '../gestures.ts'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()

const callsOf = (name: string) => stage.centre.calls.filter(({ path }) => path.endsWith(name))

test('a circle joined in one block is joined in all, by one request', async () => {
  const { app } = await stage.inPhone('decoration_h5', '/?code=community', { site: 'rownel' })
  const joins = app.locator('.circle-card', { hasText: '跑步圈' }).getByRole('button')
  await app.locator('.interest-circle').nth(1).locator('.circle-card').first().waitFor()
  await joins.first().dblclick()
  await app.getByText('加入成功').waitFor()
  expect(await joins.allInnerTexts()).toEqual(['已加入', '已加入'])
  expect(callsOf('relatePlate')).toHaveLength(1)
})

test('a post praised in its own window is marked in the list on return', async () => {
  const { page, app } = await stage.inPhone('decoration_h5', '/?code=posts', { site: 'rownel' })
  const post = app.locator('.interest:has([aria-pressed=false])').first()
  const title = await post.locator('h3').innerText()
  const praise = app.locator('.interest', { hasText: title }).first().getByLabel('点赞')
  const before = Number(await praise.innerText())
  await post.locator('h3').click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain('postDetail')
  const detail = await topWindow(page)
  await detail.locator('.content-buttons').getByLabel('点赞').click()
  await expect.poll(() => callsOf('addPraise')).toHaveLength(1)
  await detail.getByLabel('返回').first().click()
  await app
    .locator('.interest', { hasText: title })
    .locator('[aria-pressed=true]')
    .first()
    .waitFor()
  expect(Number(await praise.innerText())).toBe(before + 1)
})

test('a guest who logs in to praise a post has praised it, though the answer is lost', async () => {
  const options = { site: 'rownel', user: '' }
  const { page, app } = await stage.inPhone('decoration_h5', '/?code=posts', options)
  const praise = app.locator('.interest').first().getByLabel('点赞')
  const before = Number(await praise.innerText())
  stage.centre.trouble([{ path: 'addPraise', kind: 'lost' }])
  await praise.dblclick()
  await page.getByRole('button', { name: '陈志远' }).click()
  await expect.poll(() => callsOf('addPraise')).toHaveLength(1)
  await expect.poll(() => praise.getAttribute('aria-pressed')).toBe('true')
  await app.waitForTimeout(500)
  expect([await praise.getAttribute('aria-pressed'), Number(await praise.innerText())]).toEqual([
    'true',
    before + 1,
  ])
  expect(await app.getByText('请稍后').count(), 'nothing failed').toBe(0)
})

test('in a tab of local life a guest logs in to vote, and the vote counts once', async () => {
  const options = { site: 'rownel', user: '' }
  const { page, app } = await stage.inPhone('decoration_h5', '/?code=tabs', options)
  await app.getByRole('tab', { name: '社区' }).click()
  const question = (words: string) => app.locator('.discuss-item', { hasText: words })
  await question('老街').locator('.vote-bar button').last().dblclick()
  await page.getByRole('button', { name: '林晓雨' }).click()
  await question('老街').getByText('已选择“不要，保持原样”').waitFor()
  expect(callsOf('cityQuestionAndAnswerApi/save')).toHaveLength(1)
  // What the reader had voted on before shows, too.
  await question('公园里').getByText('已选择“划个区域可以”').waitFor()

  await question('老街').getByRole('link').click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain('discussDetail')
})

test('a finger on a row that scrolls moves the row, and the tabs only from its end', async () => {
  const { app } = await stage.inPhone('decoration_h5', '/?code=tabs', { site: 'rownel' })
  const chosen = app.getByRole('tab', { selected: true })
  await app.getByRole('tab', { name: '社区' }).click()
  const questions = app.locator('.discuss')
  const left = () => questions.evaluate((row) => row.scrollLeft)
  await questions.locator('.discuss-item').nth(1).waitFor()
  await questions.scrollIntoViewIfNeeded()

  await drag(questions, { across: -150 })
  expect(await chosen.innerText()).toBe('社区')
  await expect.poll(left).toBeGreaterThan(0)
  await questions.evaluate((row) => {
    row.scrollLeft = row.scrollWidth
  })
  await drag(questions, { across: -150 })
  await expect.poll(() => chosen.innerText()).toBe('已选')
})
