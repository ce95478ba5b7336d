import type { Frame, Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const reader = accounts[0]!
const WEB = 'QV_Client/index.html#'

/** Articles whose comments fill more than a page. */
async function findArticles(page: Page) {
  const address = new URL('/json/channel/ss_xw/list.json', page.url()).href
  const { list } = await page.evaluate(async (url) => (await fetch(url)).json(), address)
  return (list as { id: string; contentType: number }[])
    .filter(({ contentType }) => contentType === 1)
    .map(({ id }) => id)
}

/** What belongs to the page on top of the others. */
const onTop = (app: Page | Frame) => app.locator('.page:not(.page-covered)')
const cellOf = (place: Locator, text: string) => place.locator('.comment-cell', { hasText: text })

async function write(app: Page | Frame, text: string) {
  await app.getByLabel('评论内容').fill(text)
  await app.getByText('发布', { exact: true }).click()
}

async function logIn(login: Locator) {
  await login.getByLabel('手机号').fill(reader.phone)
  await login.getByLabel('验证码').fill('123456')
  await login.getByRole('checkbox').check()
  await login.getByText('登录', { exact: true }).click()
}

const sent = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))

test('comments go on behind a page with a gap', async () => {
  const page = await stage.web(`${WEB}/pages/index/index`)
  const [id] = await findArticles(page)
  stage.centre.trouble([{ path: '/getFirstCommentList', kind: 'nulls' }])
  await page.goto(page.url().replace(/#.*/, `#/pages/comment/comment-page?contentId=${id}`))
  const last = onTop(page).locator('.paged-list-row').last()
  await expect
    .poll(async () => {
      await last.scrollIntoViewIfNeeded()
      return Number(await last.getAttribute('aria-posinset'))
    })
    .toBeGreaterThan(10)
})

test('a reader answers a comment, which goes on after the login, and praises it', async () => {
  const page = await stage.web(`${WEB}/pages/index/index`)
  const [id] = await findArticles(page)
  await page.goto(page.url().replace(/#.*/, `#/pages/news-detail/index?id=${id}&contentType=1`))
  const top = onTop(page)
  const hot = top.locator('.hot-comment')
  await expect.poll(() => hot.locator('.comment-cell').count()).toBe(5)

  await hot.getByText('回复', { exact: true }).first().click()
  await write(page, '说得好\n<b>顶一个</b>')
  await top.getByLabel('返回').click()
  expect(await page.getByLabel('评论内容').inputValue()).toBe('说得好\n<b>顶一个</b>')
  await page.getByText('发布', { exact: true }).dblclick()
  await logIn(top)
  await page.getByText('评论成功').waitFor()
  expect(sent('/addComment')).toHaveLength(1)

  await top.getByText('查看更多>>').click()
  const answered = cellOf(top, '<b>顶一个</b>')
  const praise = answered.getByLabel('点赞')
  stage.centre.trouble([{ path: '/addCommentPraise', kind: 'fail', times: 1 }])
  await praise.click()
  await page.getByText('操作失败').waitFor()
  expect(await praise.getAttribute('aria-pressed')).toBe('false')
  await page.waitForTimeout(300) // sooner it would be a double tap
  await praise.click()
  await expect.poll(() => sent('/addCommentPraise').length).toBe(2)
  await page.reload()
  await answered.locator('[aria-label=点赞][aria-pressed=true]').waitFor()

  await answered.getByText('查看全部回复').click()
  await top.getByText(/^\d+条回复$/).waitFor()
  await cellOf(top, '说得好\n<b>顶一个</b>').waitFor()
})

test('a comment whose answer was lost stands once', async () => {
  const page = await stage.web(`${WEB}/pages/index/index`)
  const [, id] = await findArticles(page)
  await page.goto(page.url().replace(/#.*/, `#/pages/comment/comment-page?contentId=${id}`))
  await onTop(page).getByText('写评论…').click()
  stage.centre.trouble([{ path: '/addComment', kind: 'lost', times: 1 }])
  await write(page, '路上信号不好')
  await logIn(onTop(page))
  await page.getByText('评论已提交').waitFor()
  await page.reload()
  await cellOf(onTop(page), '路上信号不好').waitFor()
  expect(await cellOf(onTop(page), '路上信号不好').count()).toBe(1)

  // What an editor sees first stands nowhere yet: it may have arrived.
  const text = '详情请打 0599-1234567'
  await onTop(page).getByText('写评论…').click()
  stage.centre.trouble([{ path: '/addComment', kind: 'lost', times: 1 }])
  await write(page, text)
  await page.getByText('没有收到答复，可能已经提交成功').waitFor()
  expect(await page.getByLabel('评论内容').inputValue()).toBe(text)
})

test('a link can put no words into the mouth of a reader', async () => {
  const page = await stage.web(`${WEB}/pages/index/index`)
  const [id] = await findArticles(page)
  await page.goto(page.url().replace(/#.*/, `#/pages/comment/comment-page?contentId=${id}`))
  const answered = onTop(page).locator('.comment-cell', { hasText: '查看全部回复' }).first()
  const text = await answered.locator('.comment-text').innerText()
  await answered.getByText('查看全部回复').click()
  await page.waitForURL(/comment-reply/)
  const comment = JSON.parse(new URLSearchParams(page.url().split('?')[1]).get('obj')!)

  const follow = async (forged: object) => {
    const obj = encodeURIComponent(JSON.stringify({ ...comment, ...forged }))
    await page.goto(page.url().replace(/#.*/, `#/pages/comment/comment-reply?obj=${obj}`))
    await page.reload()
  }
  await follow({ txt: '假话', username: '市长' })
  await cellOf(onTop(page), text).first().waitFor()
  expect(await page.getByText(/假话|市长/).count()).toBe(0)
  await follow({ txt: '假话', id: 'invented' })
  await page.getByText('评论不存在').waitFor()
})

test('a guest collects an article, and keeps it if they had done so before', async () => {
  for (const before of [0, 1]) {
    const page = await stage.web(`${WEB}/pages/index/index`)
    const [id] = await findArticles(page)
    await page.goto(page.url().replace(/#.*/, `#/pages/news-detail/index?id=${id}&contentType=1`))
    const star = onTop(page).getByLabel('收藏')
    expect(await star.getAttribute('aria-pressed')).toBe('false')
    await star.click()
    await logIn(onTop(page))
    await expect.poll(() => star.getAttribute('aria-pressed')).toBe('true')
    await expect.poll(() => sent('/collect').length).toBe(1)
    expect(sent('/deleteCollect'), `collected ${before} times before`).toEqual([])
  }
})

test('what is written in the host app arrives at once, and stands once when it is published', async () => {
  const app = (route: string) => encodeURIComponent(`MediaConvergenceVelmor-QV_Client#${route}`)
  const start = await stage.web(`${WEB}/pages/index/index`)
  const [id, other] = await findArticles(start)
  const page = await stage.phone(
    `?site=medran&user=${encodeURIComponent(reader.name)}` +
      `&open=${app(`/pages/comment/comment-page?contentId=${id}&hideTopView=1&showstatusbar=0`)}`,
    { viewport: { width: 1400, height: 900 } },
  )
  const open = async () =>
    (await (await page.waitForSelector('.screen:last-child iframe')).contentFrame())!
  const comment = (contentId: string, text: string, replyId?: string) =>
    page.evaluate(([id, text, to]) => phone.comment(id!, text!, to), [contentId, text, replyId])

  let frame = await open()
  await onTop(frame).locator('.comment-cell time').first().waitFor()
  await comment(other!, '写给另一篇')
  const { id: first } = await comment(id!, '客户端里的评论')
  await cellOf(onTop(frame), '客户端里的评论').getByText('审核中').waitFor()
  expect(await cellOf(onTop(frame), '写给另一篇').count()).toBe(0)

  await page.evaluate(() => phone.publishComments())
  await comment(id!, '客户端里的回复', first)
  await page.evaluate(() => phone.publishComments())
  await page.reload()
  frame = await open()
  const published = cellOf(onTop(frame), '客户端里的评论')
  await published.getByText('客户端里的回复').waitFor()
  expect(await published.getByText('客户端里的回复').count()).toBe(1)
  expect(await published.count()).toBe(1)
  expect(await published.getByText('审核中').count()).toBe(0)

  await published.getByText('查看全部回复').click()
  await onTop(frame).getByText('1条回复').waitFor()
  await onTop(frame).getByLabel('返回').click()
  await comment(id!, '看完回复又写的')
  await cellOf(onTop(frame), '看完回复又写的').waitFor()

  // A host app that says nothing more holds nothing up.
  await page.locator('fieldset', { hasText: '客户端的回答' }).getByText('沉默').click()
  await published.getByText('查看全部回复').click()
  await cellOf(onTop(frame), '客户端里的回复').waitFor({ timeout: 5000 })
})
