/*
 * Takes wishes through publishing, claiming, feedback and rating, and also covers drafts and posts
 * of the alliance. The tests pick wishes from the mock server's live array by their state, act on
 * the screen and then read the same objects again. One test edits such an object in the middle, to
 * play another user who was faster. Publishing is tested with lost answers, where a retry must
 * find out that the content has already been saved.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { setMembership } from '../../mock/server/data/practice/alliance.ts'
import { volunteers } from '../../mock/server/data/practice/people.ts'
import { wishes } from '../../mock/server/data/practice/wishes.ts'
import { findTopWindow } from '../setup.ts'
import { waitForWindow } from '../waitForWindow.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

declare const phone: Phone // a global variable in the browser

const { e2e, openPractice, requestsTo } = usePracticeE2e()
const [lin, chen] = accounts

/** Returns an approved wish of another user that nobody has claimed yet. */
const findUnclaimedWish = () =>
  wishes.find(
    ({ userId, state, claimState }) => state === 2 && claimState === 1 && userId !== lin!.id,
  )!

test('a volunteer claims a wish and reports on it, and the list is updated', async () => {
  const wish = findUnclaimedWish()
  const { page, app } = await openPractice('/wish-list')
  const card = app.locator('.wish-card', { has: app.getByRole('button', { name: '认领' }) }).first()
  // Confirms that the first card with a claim button is the wish picked from the data, as the
  // later checks rely on both being the same.
  await card.getByText(wish.userName).waitFor()
  await card.getByRole('button', { name: '认领' }).click()
  await app.getByText('确认认领微心愿吗？').waitFor()
  e2e.server.setFaults([{ path: 'wish/claimWish', kind: 'lost', times: 1 }])
  await app.getByRole('button', { name: '确定' }).click()
  await app.getByText('认领成功').waitFor()
  // The answer to the claim was lost, yet the app reports success after a single request, so it
  // must have learned the result in another way.
  expect(requestsTo('wish/claimWish').length).toBe(1)
  expect(wish.volunteerId).toBe(volunteers[0]!.id)

  // `card` requires a claim button and no longer matches this wish, so the card is looked up by
  // the user's name instead.
  const claimedCard = app.locator('.wish-card', { hasText: wish.userName }).first()
  await claimedCard.getByRole('button', { name: '反馈' }).click()
  // The wish id in the address makes sure that the form belongs to the claimed wish.
  const form = await waitForWindow(page, `wishId=${wish.id}`)
  await form.getByLabel('反馈内容').fill('已经送到')
  await form.getByRole('button', { name: '提交' }).click()
  await form.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => findTopWindow(page)).toBe(app)
  await claimedCard.getByText('反馈中').waitFor()
})

test('a volunteer who claims a wish too late is told so, and sees that it has been claimed', async () => {
  const wish = findUnclaimedWish()
  const { app } = await openPractice(`/wish-detail?id=${wish.id}`)
  await app.getByRole('button', { name: '认领' }).click()
  // Changes the server's data while the confirmation is open: the app still believes the wish is
  // free, and the server must refuse the claim. Before the tap above, the page might have noticed
  // the change.
  Object.assign(wish, { claimState: 2, volunteerId: volunteers[5]!.id })
  await app.getByRole('button', { name: '确定' }).click()
  await app.getByText('该心愿已被他人认领').waitFor()
  await app.getByText('已认领', { exact: true }).waitFor()
})

test('the author of a wish that was granted rates the help, and then sees the rating', async () => {
  // Needs a wish by the user that has reached claim state 4 and has no rating yet, otherwise the
  // page would have no form to submit.
  const wish = wishes.find(
    ({ userId, claimState, satisfaction }) =>
      userId === lin!.id && claimState === 4 && !satisfaction,
  )!
  const { app } = await openPractice(`/wish-detail?id=${wish.id}`)
  await app.getByRole('button', { name: '提交' }).click()
  await app.getByText('请选择满意度').waitFor()
  await app.getByRole('radio', { name: '好', exact: true }).click()
  await app.getByRole('button', { name: '提交' }).click()
  await app.getByText('用户评价').waitFor()
  expect(wish.satisfaction).toBe(4)
})

// `retryButtons` lists the taps needed after the failure. The wish page has to be submitted and
// confirmed again, whereas the alliance page needs only the confirmation.
test.each([
  {
    route: '/wish-publish',
    savePath: 'wish/addWish',
    listPath: 'getMyWishList',
    retryButtons: ['发布', '确定'],
  },
  {
    route: '/alliance-publish',
    savePath: 'love/addLove',
    listPath: 'getMyLoveList',
    retryButtons: ['确定'],
  },
])(
  'in $route, a retry after a lost response does not save the content twice',
  async ({ route, savePath, listPath, retryButtons }) => {
    setMembership(chen!.id, 2)
    const { page, app } = await openPractice(route, chen!.name)
    const publishButton = app.getByRole('button', { name: '发布', exact: true })
    await publishButton.click()
    await app.getByRole('alert').getByText('请输入标题').waitFor()
    // The spaces are deliberate: the saved title is compared without them.
    await app.getByLabel('标题').fill(' 想借一架梯子 ')
    await app.getByLabel('联系人').fill('陈志远')
    await app.getByLabel(/区域/).click()
    await app.getByRole('button', { name: '南梧区' }).click()
    await app.getByRole('button', { name: '确认' }).click()
    await app.getByLabel('详细地址').fill('建设路1号')
    await app.getByLabel('内容').fill('用一天就还')
    await app.getByText('选择图片').click()
    for (const index of [0, 1]) await page.getByText('JPG', { exact: true }).nth(index).click()
    // Set before the images are handed over, because that starts the uploads. The delay of 1.5
    // seconds leaves enough time to see the upload and to try publishing during it.
    e2e.server.setFaults([{ path: 'file/uploadFile', kind: 'late', ms: 1500 }])
    await page.getByText('完成').click()
    await app.getByText('正在上传').first().waitFor()
    await publishButton.click()
    await app.getByRole('alert').getByText('图片上传中，请稍后再试').waitFor()
    // The longer timeout leaves room for the delayed uploads.
    await expect.poll(() => app.getByText('正在上传').count(), { timeout: 8000 }).toBe(0)
    // Leaving an edited form asks for confirmation. Choosing to go on must keep the content, since
    // the form is published right afterwards without being filled in again.
    await app.getByRole('button', { name: '返回' }).click()
    await app.getByRole('button', { name: '继续编辑' }).click()
    await publishButton.click()
    // The save succeeds without an answer, and the list in which the app could look for the new
    // entry fails twice. The app cannot tell what happened and has to report a failure, so the
    // user retries content that is already stored.
    e2e.server.setFaults([
      { path: savePath, kind: 'lost', times: 1 },
      { path: listPath, kind: 'fail', times: 2 },
    ])
    await app.getByRole('button', { name: '确定' }).click()
    await app.getByText(/失败，请稍后/).waitFor()
    for (const name of retryButtons) await app.getByRole('button', { name, exact: true }).click()
    await expect.poll(() => page.locator('.screen iframe').count()).toBe(0)
    const savedForms = requestsTo(savePath).map(({ form }) => form)
    // Only one save request may exist, so the retry must have found the stored entry and closed
    // the page without saving again.
    expect(savedForms.map(({ title, region }) => [title, region])).toEqual([
      ['想借一架梯子', '南梧区'],
    ])
    // The images are sent as identifiers joined by a comma: 'a1,b2' passes, while 'a1' or
    // 'a1,b2,c3' does not. This proves that both images were included.
    expect(String(savedForms[0]!.pics)).toMatch(/^\w+,\w+$/)
  },
)

test('a draft is cleared when another user logs in, and after a logout the page closes without a warning', async () => {
  const { page, app } = await openPractice('/wish-publish')
  // Changes the user from outside the mini-app while its page stays open; an empty name logs out.
  const logIn = (name: string) => page.evaluate((userName) => phone.logIn(userName), name)
  await app.getByLabel('标题').fill('想借一架梯子')
  await logIn(chen!.name)
  // The draft belongs to the user who wrote it, so it must not be shown to the next one.
  await expect.poll(() => app.getByLabel('标题').inputValue()).toBe('')
  await app.getByLabel('标题').fill('想学二胡')
  await logIn('')
  await app.getByText('登录后可以发布微心愿').waitFor()
  await app.getByRole('button', { name: '返回' }).click()
  // A title had been typed again before the logout, yet a single tap closes the window, with no
  // question about unsaved content.
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(0)
})
