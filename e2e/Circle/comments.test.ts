import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import { commentsBelow } from '../../mock/server/data/community/comments.ts'
import { approvedOf } from '../../mock/server/data/community/posts.ts'
import { useStage } from '../setup.ts'

const stage = useStage()
const site = editions.find(({ host }) => host === 'medran')!
const idOf = (title: string) => approvedOf(site).find((post) => post.title === title)!.id

test('a comment outlives a failed try, and somebody else answers it', async () => {
  const id = idOf('谁家的鸽子停在我窗台上')
  const route = `/pages/postDetail/postDetail?id=${id}`
  const { app: author } = await stage.inPhone('Circle', route)
  const box = author.getByPlaceholder('发表友好留言...')
  stage.centre.trouble([{ path: 'addContentComment', kind: 'fail', times: 1 }])
  await box.fill('脚环是红色的吗？')
  await author.getByRole('button', { name: '发送' }).click()
  await author.getByText('操作失败').waitFor()
  expect(await box.inputValue()).toBe('脚环是红色的吗？')
  await author.getByRole('button', { name: '发送' }).click()
  await author.getByRole('article').getByText('脚环是红色的吗？').waitFor()

  const { app: other } = await stage.inPhone('Circle', route, { user: '陈志远' })
  await other.getByText('脚环是红色的吗？').click()
  await other.getByLabel('回复 @林晓雨').fill('是的，还有编号')
  stage.centre.trouble([{ path: 'addContentComment', kind: 'lost', times: 1 }])
  await other.getByRole('button', { name: '发送' }).click()
  const comment = other.locator('article', { hasText: '脚环是红色的吗？' })
  await comment.getByRole('button', { name: '回复1' }).click()
  await other.getByRole('dialog').getByText('是的，还有编号').waitFor()

  const [question, answer] = ['脚环是红色的吗？', '是的，还有编号'].map((text) =>
    commentsBelow(site, id).filter(({ content }) => content === text),
  )
  expect(question).toHaveLength(1)
  expect(answer).toMatchObject([{ pid: question![0]!.id, userId: accounts[1]!.id }])
})

test('what is typed below a film stays with it while others are watched', async () => {
  const first = approvedOf(site).find((post) => post.title === '湖面起雾的那十分钟')!
  first.topicIds = [] // all films of its circle follow
  const next = approvedOf(site).filter(({ plateId }) => plateId === first.plateId)[2]!
  next.files = [] // its film is gone, which ends nothing
  const route = `/pages/video-page/video-page?id=${first.id}`
  const { app, page } = await stage.inPhone('Circle', route)
  const feed = app.locator('.film-feed')
  const shownFilm = () => feed.evaluate((box) => Math.round(box.scrollTop / box.clientHeight))
  /** One at a time, as a finger does it. */
  async function swipeTo(place: number) {
    const from = await shownFilm()
    const step = Math.sign(place - from)
    for (let at = from + step; at !== place + step; at += step) {
      await feed.evaluate((box, step) => box.scrollBy({ top: step * box.clientHeight }), step)
      await expect.poll(shownFilm).toBe(at)
    }
  }
  const openComments = async () => {
    const at = await shownFilm()
    await app.locator('.film-feed > section').nth(at).getByRole('button', { name: '评论' }).click()
  }

  await expect.poll(() => feed.locator('> section').count()).toBeGreaterThan(9)
  await swipeTo(2)
  await openComments()
  const box = app.getByPlaceholder('发表友好留言...')
  await box.fill('第三个最好看')
  await page.keyboard.press('Escape')
  await box.waitFor({ state: 'detached' })
  await swipeTo(3)
  await openComments()
  expect(await box.inputValue()).toBe('')
  await page.keyboard.press('Escape')
  await box.waitFor({ state: 'detached' })

  await swipeTo(2)
  await openComments()
  await box.press('Enter')
  await app.getByRole('article').getByText('第三个最好看').waitFor()

  await page.keyboard.press('Escape')
  await swipeTo(9)
  expect(await app.locator('video').count()).toBeLessThanOrEqual(5)
})
