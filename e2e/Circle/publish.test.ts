/*
 * Follows a post through the form: filling it in, publishing, editing, and finding it again in the
 * list it was started from. `openForm` opens the form as the phone's first window, and
 * `publishAndClose` waits until that window is gone. Tests that start from a list use
 * `openInPhone` and look for the form with `findTopWindow`. Results are checked on the page and in
 * the mock server's posts, which `findOwnPosts` reads by exact title. Several tests log in another
 * user halfway to see that nothing of the previous one remains.
 */
import type { Frame, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { activitiesOf } from '../../mock/server/data/community/activities.ts'
import { circlesOf } from '../../mock/server/data/community/circles.ts'
import { postsBy } from '../../mock/server/data/community/posts.ts'
import { topicsOf } from '../../mock/server/data/community/topics.ts'
import { findTopWindow, useE2e } from '../setup.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

const edition = editions.find(({ subdomain }) => subdomain === 'medran')!
const author = accounts[0]!
/**
 * Reads the posts anew at each call, so it has to be called after publishing. Titles must differ
 * between tests, or posts from another test would be counted too.
 */
const findOwnPosts = (title: string) =>
  postsBy(edition, author.id).filter((post) => post.title === title)

async function openForm(route: string) {
  const link = `MediaConvergenceVelmor-Circle#/pages/publish/${route}`
  // The link has its own # and often its own ? and &. `URLSearchParams` encodes them, so the whole
  // link stays the value of `open`.
  const page = await e2e.openPhone(`?${new URLSearchParams({ user: author.name, open: link })}`)
  return { page, app: await findTopWindow(page) }
}

/** Locates the files in the mock phone's file picker. */
const sampleFiles = (page: Page) => page.locator('.samples button')

/**
 * Fits only when the form is the only window, because it waits for the phone's screen to have no
 * iframe. Where a list lies below the form, the tests tap 发布 directly.
 */
async function publishAndClose(app: Frame) {
  await app.getByText('发布', { exact: true }).click()
  await app.page().locator('.screen iframe').waitFor({ state: 'detached' })
}

/** Fills in the form for a new post, with one image. */
async function fillInPost(page: Page, app: Frame, title: string) {
  await app.getByText('选择图片').click()
  await sampleFiles(page).nth(0).click()
  await page.getByText('完成').click()
  await app.getByLabel('标题').fill(title)
  await app.getByLabel('内容', { exact: true }).fill('楼下的桂花开了。')
}

test('a post is saved only once even if the response is lost, and keeps its poll when the author edits it', async () => {
  const title = `早市真热闹 ${Date.now()}`
  const { page, app } = await openForm('publish')
  await app.getByText('选择图片').click()
  await sampleFiles(page).nth(0).click()
  await sampleFiles(page).nth(1).click()
  await page.getByText('完成').click()

  await app.getByLabel('标题').fill(title)
  await app.getByLabel('内容', { exact: true }).fill('豆角三块一斤\n<b>番茄</b>两块')
  await app.locator('.topic-offers button').first().click()
  await app.getByText('添加定位').click()
  // A search without results has to show its message, and an empty search has to bring the places
  // back, so that one can be chosen.
  await app.getByPlaceholder('搜索附近位置').fill('没有这个地方')
  await app.getByPlaceholder('搜索附近位置').press('Enter')
  await app.getByText('暂无定位点周边信息').waitFor()
  await app.getByPlaceholder('搜索附近位置').fill('')
  await app.getByPlaceholder('搜索附近位置').press('Enter')
  await app.locator('.location-row').first().click()
  await app.getByText('投票', { exact: true }).click()
  await app.getByLabel('投票内容').fill('几点去最好？')
  // The comma typed here is a half-width one. It is stored full-width, so "六点,赶早" is expected as
  // "六点，赶早" below.
  await app.getByLabel('选项1').fill('六点,赶早')
  await app.getByText('确认').click()
  // The poll is not accepted while the second option is empty, and its form stays open to be
  // completed.
  await app.getByText('请输入选项2内容').waitFor()
  await app.getByLabel('选项2').fill('八点')
  await app.getByText('确认').click()
  await app.locator('.chosen-vote').waitFor()

  // The post reaches the server but the answer does not reach the app. If a new attempt saved the
  // post again, `copies` would hold the second one.
  e2e.server.setFaults([{ path: 'saveOrdinaryContentJSON', kind: 'lost', times: 1 }])
  await publishAndClose(app)
  const [post, ...copies] = findOwnPosts(title)
  expect(copies).toEqual([])
  expect(post!.files).toHaveLength(2)
  expect(post!.topicIds).toHaveLength(1)
  expect(post!.address).not.toBe('')
  expect(post!.voteOptions.map(({ optionName }) => optionName)).toEqual(['六点，赶早', '八点'])

  const { app: editForm } = await openForm(`publish?id=${post!.id}`)
  // The poll appears once the post has been loaded into the form. Only then is the title changed.
  await editForm.getByText('几点去最好？').waitFor()
  await editForm.getByLabel('标题').fill(`${title}！`)
  // Taken before the edit, so that the comparison below uses the options as they were.
  const { voteOptions } = post!
  await publishAndClose(editForm)
  const [changedPost] = findOwnPosts(`${title}！`)
  expect(changedPost).toMatchObject({
    id: post!.id,
    content: post!.content,
    files: post!.files,
    voteOptions,
  })
})

test('an edited post keeps its location unless the author hides it', async () => {
  const title = `河边散步 ${Date.now()}`
  const { page, app } = await openForm('publish')
  await fillInPost(page, app, title)
  await publishAndClose(app)
  const [post] = findOwnPosts(title)
  const latitude = post!.latitude
  // Without a location to begin with, the checks that it is kept or hidden would mean nothing.
  expect(latitude).toBeGreaterThan(0)

  // `changeForm` does nothing by default, so a plain call edits just the text. The random number
  // makes every edit a real change. `post` was fetched once, before the edits, and its latitude is
  // read again afterwards, which relies on the mock server changing that same object.
  async function editPost(changeForm = async (_form: Frame) => {}) {
    const link = `MediaConvergenceVelmor-Circle#/pages/publish/publish?id=${post!.id}`
    await page.evaluate((link) => phone.open(link), link)
    const form = await findTopWindow(page)
    await form.getByLabel('内容', { exact: true }).fill(`傍晚的风很舒服。${Math.random()}`)
    await changeForm(form)
    await publishAndClose(form)
    return post!.latitude
  }
  expect(await editPost()).toBe(latitude)
  const hideLocation = async (form: Frame) => {
    await form.getByText('添加定位').click()
    await form.getByRole('button', { name: '不显示位置' }).click()
  }
  expect(await editPost(hideLocation)).toBe('')
  // Another plain edit must not bring the hidden location back.
  expect(await editPost()).toBe('')
})

test('a user uploads a video again after an error, and going back warns them before the post is lost', async () => {
  const activity = activitiesOf(edition)[0]!
  // In the link, `100%25` stands for "100%". `openForm` encodes it once more to `100%2525`, and
  // each of the two decodings takes one layer off.
  const { page, app } = await openForm(`activePublish?activeId=${activity.id}&activeName=100%25`)
  await app.getByText('100%').first().waitFor()
  await app.getByLabel('标题').fill('湖边的清晨')
  await app.getByLabel('内容', { exact: true }).fill('雾散得很慢，人也不急。')
  await app.getByText('发布', { exact: true }).click()
  await app.getByText('未上传视频哦～').waitFor()

  e2e.server.setFaults([{ path: 'uploadFile', kind: 'fail', times: 1 }])
  await app.getByText('选择视频').click()
  await sampleFiles(page).first().click()
  // The error text is itself the button for a new attempt. The fault applies once, so this upload
  // succeeds.
  await app.getByText('上传失败').click()
  await app.getByLabel('播放视频').waitFor()

  await app.evaluate(() => history.back())
  await app.getByText('继续编辑').click()
  await app.getByText('继续编辑').waitFor({ state: 'hidden' })
  // Going back a second time shows that the warning still works after the user has chosen to go
  // on. The wait before it keeps the first dialog from being tapped twice.
  await app.evaluate(() => history.back())
  await app.getByText('继续编辑').click()
  await publishAndClose(app)
  const [post] = findOwnPosts('湖边的清晨')
  expect(post!.activityId).toBe(activity.id)
  expect(post!.plateId).toBe(circlesOf(edition).find(({ code }) => code === 'paipai')!.id)
  // An array in `toMatchObject` must have the same length, so the failed upload may not leave a
  // second file behind.
  expect(post!.files).toMatchObject([{ fileType: 2, coverImg: expect.stringContaining('uploads') }])
})

test.each([
  ['/pages/circleHome/circleHome', '最热'],
  ['/pages/personalCenter/personalCenter', '互动'],
  ['/pages/index/index', '动态'],
  ['/', '动态'],
  ['/', '广场'],
])('a user who publishes a post from %s, tab "%s", then sees the post there', async (path, tab) => {
  // The length tells apart the two rows with the tab 动态: 18 for `/pages/index/index` and 1 for
  // `/`.
  const title = `桂花开了 ${tab} ${path.length}`
  // Looked up by its code, since the name is changed below.
  const circle = circlesOf(edition).find(({ code }) => code === 'paipai')!
  const route = path.includes('circleHome') ? `${path}?id=${circle.id}` : path
  circle.name = '随手拍' // posts in a circle named 拍拍 need an activity
  const { page, app } = await e2e.openInPhone('Circle', route)
  await app.getByRole('tab', { name: tab }).click()
  await page.mouse.move(180, 500)
  // Scrolls away from the top, so the list has to bring the new post back into view by itself.
  await page.mouse.wheel(0, 1500)
  await app.getByLabel('发布').click()
  await app.page().waitForTimeout(500) // the form may open in a window of its own
  const form = await findTopWindow(page)
  await fillInPost(page, form, title)
  await form.getByText('发布', { exact: true }).click()
  const post = app.locator('.post-card:visible, .post-item:visible', { hasText: title })
  await post.getByText('待审核').waitFor()
  expect(await post.count()).toBe(1)
  const HEADER_HEIGHT = 88
  // Polled because the list may still be moving. A post at 60 would be in the page but behind the
  // header, so being visible to Playwright is not enough.
  await expect.poll(async () => (await post.boundingBox())!.y).toBeGreaterThan(HEADER_HEIGHT)
  expect((await post.boundingBox())!.y).toBeLessThan(812)
  expect(findOwnPosts(title)).toHaveLength(1)
})

test('on a slow phone, a user who has scrolled and changed tabs still sees their new post', async () => {
  const circle = circlesOf(edition).find(({ code }) => code === 'paipai')!
  circle.name = '随手拍'
  const route = `/pages/circleHome/circleHome?id=${circle.id}`
  const { page } = await e2e.openInPhone('Circle', route)
  // An init script runs before the scripts of a document that loads later, hence the reload. The
  // subclass hands each callback on after a second, as if the phone were slow to report new sizes.
  await page.context().addInitScript(() => {
    window.ResizeObserver = class extends ResizeObserver {
      constructor(callback: ResizeObserverCallback) {
        super((...args) => setTimeout(callback, 1000, ...args))
      }
    }
  })
  await page.reload()
  const app = await findTopWindow(page)
  await app.locator('.post-card').first().waitFor()
  await app.locator('.page').evaluate((scroller) => scroller.scrollBy(0, 900))
  // Longer than the delay of 1000 ms, so sizes reported after the scrolling have arrived before
  // the tab changes.
  await page.waitForTimeout(1500)
  await app.getByRole('tab', { name: '最热' }).click()
  await app.getByLabel('发布').click()
  await page.waitForTimeout(500)
  const form = await findTopWindow(page)
  await fillInPost(page, form, '读到一半的桂花')
  await form.getByText('发布', { exact: true }).click()
  const post = app.locator('.post-card:visible', { hasText: '读到一半的桂花' })

  await post.getByText('待审核').waitFor()
  // Late sizes could still move the list after the post has appeared. The position is therefore
  // checked after they have come in.
  await page.waitForTimeout(1500)
  expect((await post.boundingBox())!.y).toBeGreaterThan(88)
})

test('a guest is asked to log in before they write a post, and their draft is cleared when another user logs in', async () => {
  const { page, app } = await e2e.openInPhone('Circle', '/pages/publish/publish', { user: '' })
  await app.getByRole('button', { name: '去登录' }).click()
  await page.getByRole('button', { name: author.name }).click()
  await fillInPost(page, app, '只有我看得见')
  await app.getByLabel('返回').click()
  await app.getByText('继续编辑').waitFor()
  // The other user logs in while the warning is open, so both the draft and the dialog have to go.
  await page.evaluate((user) => phone.logIn(user), accounts[1]!.name)
  await expect.poll(() => app.getByLabel('标题').inputValue()).toBe('')
  await app.getByText('继续编辑').waitFor({ state: 'hidden' })
  expect(await app.getByLabel('删除').count()).toBe(0)
})

test('when another user takes over the phone, the unreviewed post and the vote of the previous one disappear, even without a network', async () => {
  const topic = topicsOf(edition).find(({ name }) => name === '跑起来')! // has a vote in its newest post
  const { page, app: form } = await openForm(
    `publish?topicId=${topic.id}&topicName=${encodeURIComponent(topic.name)}`,
  )
  await fillInPost(page, form, '只给审核员看')
  await publishAndClose(form)
  await page.evaluate(
    (link) => phone.open(link),
    `MediaConvergenceVelmor-Circle#/pages/topicHome/topicHome?topicId=${topic.id}`,
  )
  const app = await findTopWindow(page)
  const ownPost = app.getByText('只给审核员看')
  const chosenOption = app.locator('.vote-option .icon')
  // The author sees their own post before it is approved. It has to be visible now, or its absence
  // later would prove nothing.
  await ownPost.waitFor()
  await app.locator('.vote-option').first().click()
  await app.getByText('提交投票').click()
  await chosenOption.waitFor()

  // Without `times`, the fault lasts until it is cleared. The list cannot be replaced by a fresh
  // one, so the app has to remove the previous user's data without an answer from the server.
  e2e.server.setFaults([{ path: 'getContentByTopic', kind: 'fail' }])
  await page.evaluate((user) => phone.logIn(user), accounts[1]!.name)
  await app.getByText('加载失败').waitFor()
  expect([await ownPost.count(), await chosenOption.count()]).toEqual([0, 0])
  e2e.server.setFaults([])
  await app.getByText('点击重试').click()
  // `count` would also give zero for an empty list, so the poll has to be back before the second
  // check.
  await app.locator('.vote-option').first().waitFor()
  expect([await ownPost.count(), await chosenOption.count()]).toEqual([0, 0])
})
