import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { commentsOf } from '../../mock/server/data/inquiry/comments.ts'
import { findPost, postsOf, topicsOf } from '../../mock/server/data/inquiry/posts.ts'
import { praisedBy } from '../../mock/server/data/reactions.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const site = editions.find(({ host }) => host === 'medran')!
const [author, other] = accounts
const topic = topicsOf(site)[0]!
const home = `/pages/topicHome/topicHome?topicId=${topic.id}`

const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))

test('a rejected post keeps its topics, pictures and place when its author changes it', async () => {
  const post = postsOf(site).find(({ topicIds }) => topicIds.length > 1)!
  Object.assign(post, { state: 3, reason: '图片不清晰' })
  const { topicIds, files, address } = post
  const route = `/pages/postDetail/postDetail?id=${post.id}`
  const { app } = await stage.inPhone('Inquiry', route)
  await app.getByText('原因 : 图片不清晰').waitFor()
  stage.centre.trouble([{ path: 'getContentDetail', kind: 'fail', times: 1 }])
  await app.getByText('编辑').click()
  await app.getByText(/重新加载|点击重试/).click()
  const topics = app.locator('.topic-field-value')
  const chosen = await topics.innerText()
  expect(chosen.split(',')).toHaveLength(2)
  await topics.click()
  await app.locator('.topic-choice[aria-pressed=true]').nth(1).waitFor()
  await app.getByText('确定').click()
  expect(await topics.innerText()).toBe(chosen)

  await app.getByLabel('标题', { exact: true }).fill('换了清楚的照片')
  await app.getByText('提 交').dblclick()
  await app.getByText('确认', { exact: true }).click()
  await app.getByRole('heading', { name: '换了清楚的照片' }).waitFor()
  expect(callsOf('saveOrUpdateMyContent')).toHaveLength(1)
  expect(findPost(site, post.id)).toMatchObject({ topicIds, files, address, state: 1 })
})

test('a post that waits for review goes when its author says so, also by a lost answer, and for nobody else', async () => {
  const post = postsOf(site).find(({ state }) => state === 1)!
  const route = `/pages/postDetail/postDetail?id=${post.id}`
  const { page, app } = await stage.inPhone('Inquiry', route, { user: other!.name })
  await app.getByRole('heading', { name: post.title }).waitFor()
  expect(await app.getByText('删除').count()).toBe(0)

  await page.evaluate((name) => phone.logIn(name), author!.name)
  stage.centre.trouble([{ path: 'delContent', kind: 'lost', times: 1 }])
  await app.getByText('删除').click()
  await app.getByText('确认', { exact: true }).click()
  await page.locator('.screen iframe').waitFor({ state: 'detached' })
  expect(findPost(site, post.id)).toBeUndefined()
})

test('a post on a topic needs a picture there, and may have arrived though no answer came', async () => {
  const { page, app } = await stage.inPhone('Inquiry', home)
  const submit = async () => {
    await app.getByText('提 交').click()
    await app.getByText('确认', { exact: true }).click()
  }
  await app.getByText('我要参与').click()
  expect(await app.locator('.topic-field-value').innerText()).toBe(topic.title)
  await app.getByLabel('标题', { exact: true }).fill('  ')
  await app.getByText('提 交').click()
  await app.getByText('请输入标题', { exact: true }).waitFor()
  await app.getByLabel('标题', { exact: true }).fill('门口的新路灯')
  await app.getByLabel('描述', { exact: true }).fill('第一行\n第二行')
  await submit()
  await app.getByText('请至少传一张照片').waitFor()

  await app.getByText('选择图片').click()
  await page.locator('.samples button').first().click()
  await page.getByText('完成').click()
  await app.locator('.upload-tile img').waitFor()
  stage.centre.trouble([{ path: 'saveOrUpdateMyContent', kind: 'lost', times: 1 }])
  await submit()
  await app.getByText('没有收到答复，可能已经提交成功').waitFor()
  await app.getByText('提 交').click()
  await app.getByText('是否再次提交').waitFor()
  await app.getByText('取消', { exact: true }).click()
  expect(postsOf(site).filter(({ title }) => title === '门口的新路灯')).toHaveLength(1)
})

test('who logs in to praise a post takes no earlier praise back, and each tab stays as it was left', async () => {
  const { page, app } = await stage.inPhone('Inquiry', home, { user: '' })
  const praise = app.getByLabel('点赞').first()
  await praise.waitFor()
  const { answer } = callsOf('getContentByTopic').pop()!
  const [first] = (answer as { list: { id: string }[] }).list
  praisedBy(site, author!.id).add(first!.id)
  await praise.click()
  await page.locator('.person', { hasText: author!.name }).click()
  await expect.poll(() => praise.getAttribute('aria-pressed')).toBe('true')
  expect(callsOf('delPraise')).toEqual([])
  await praise.dblclick()
  await expect.poll(() => praise.getAttribute('aria-pressed')).toBe('false')
  expect(callsOf('delPraise')).toHaveLength(1)

  await app.getByRole('tab', { name: '热门' }).click()
  await app.getByLabel('点赞').filter({ visible: true }).first().waitFor()
  const beginnings = () => callsOf('getContentByTopic').filter(({ form }) => form.pageNum === '1')
  const asked = beginnings().length
  await app.getByRole('tab', { name: '最新' }).click()
  await praise.waitFor()
  expect(beginnings()).toHaveLength(asked)
})

test('marks that somebody typed stand as they are, also where the post is shared', async () => {
  const post = postsOf(site).find(({ title, state }) => state === 2 && title.startsWith('x<y'))!
  const route = `/pages/postDetail/postDetail?id=${post.id}`
  const { page, app } = await stage.inPhone('Inquiry', route)
  await app.getByText('<b>不是标记</b>').waitFor()
  await app.getByRole('button', { name: '分享' }).click()
  const said = await page.locator('.card').locator('b, small').allTextContents()
  expect(said).toEqual([post.title, post.content])
})

test('a post that takes no comments asks for none, neither below it nor beside all of them', async () => {
  const said = (post: { id: string }) => commentsOf(site).filter(({ linkId }) => linkId === post.id)
  const post = postsOf(site).find((one) => one.state === 2 && said(one).length > 5)!
  post.isOpenComment = 0
  const { app } = await stage.inPhone('Inquiry', `/pages/postDetail/postDetail?id=${post.id}`)
  await app.getByText('查看更多').click()
  await app.getByText('全部评论').waitFor()
  await app.locator('.paged-list .comment-item').nth(5).waitFor()
  expect(await app.getByText('我也来说两句').count()).toBe(0)
})
