/*
 * Plays viewers and moderators in the chat of live rooms, often both at once in separate phones,
 * and compares what each of them sees. A desk stands for the room's server side: it adds comments
 * and reports, mutes users and counts connected clients. Tests wait for that count before the desk
 * speaks, so that the page gets the news over its connection. Rooms keep their data between tests,
 * so some tests undo what they added.
 */
import type { FrameLocator, Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import { platformTokens } from '../../mock/server/data/tokens.ts'
import { useE2e } from '../setup.ts'
import {
  DEFAULT_ROOM,
  linkToRoom,
  PORTRAIT_ROOM,
  RED_THEME_ROOM,
  WHITE_THEME_ROOM,
} from './rooms.ts'

const e2e = useE2e()
const site = editions[0]!
const [viewer, moderator] = accounts

/**
 * `query` is appended to the room's link as it is, so it has to begin with `&`. The whole link is
 * then encoded as one parameter of the phone's address.
 */
async function openAsUser(liveId: number, { name } = viewer!, query = '') {
  const link = linkToRoom(liveId, `&siteId=${site.siteId}${query}`)
  const phone = await e2e.openPhone(
    `?user=${encodeURIComponent(name)}&open=${encodeURIComponent(link)}`,
    { locale: 'zh-CN' },
  )
  return { phone, room: phone.frameLocator('.screen:last-child iframe') }
}

/**
 * The moderator differs from a viewer by account and by a token issued for that account, which
 * travels in the room's link.
 */
function openAsModerator(liveId: number) {
  const token = platformTokens.issue({ edition: site, userId: moderator!.id })
  return openAsUser(liveId, moderator, `&mbktToken=${encodeURIComponent(token)}`)
}

const findComment = (room: FrameLocator | Page, text: string) =>
  room.locator('article').filter({ hasText: text })

/**
 * Uses the mouse of the whole page, because a click can't be held down for 800 ms by the locator
 * alone. `page` must be the one that contains `target`, even if that is inside a frame.
 */
async function longPress(page: Page, target: Locator) {
  await target.hover()
  await page.mouse.down()
  await page.waitForTimeout(800)
  await page.mouse.up()
}

test("a moderator pins, rejects and approves a viewer's reply, and mutes the viewer for a while", async () => {
  const desk = e2e.liveRooms.getDesk(WHITE_THEME_ROOM)
  const { phone, room } = await openAsUser(WHITE_THEME_ROOM)
  const moderated = await openAsModerator(WHITE_THEME_ROOM)
  // Both phones must be connected before the comment is added, as both are expected to show what
  // follows.
  await expect.poll(desk.countClients).toBe(2)

  desk.addComment('<p>末班车几点</p>')
  await longPress(phone, findComment(room, '末班车几点').getByText('末班车几点'))
  await room.getByRole('button', { name: '取消引用' }).waitFor()
  // The `<b>` has to come out as text. If it were taken for a tag, the lookup by '十一点半 <b>' would
  // find nothing.
  await room.getByRole('textbox').fill('十一点半 <b>')
  await room.getByRole('textbox').press('Enter')
  const reply = findComment(room, '十一点半 <b>')
  await reply.getByText('末班车几点').click()
  await room.getByRole('dialog', { name: '引用详情' }).getByText('末班车几点').waitFor()
  await phone.keyboard.press('Escape')
  expect(
    await reply.count(),
    "the room receives the viewer's own comment twice, and shows it once",
  ).toBe(1)

  const moderatedReply = findComment(moderated.room, '十一点半 <b>')
  await moderatedReply.getByRole('button', { name: '更多' }).click()
  await moderatedReply.getByRole('button', { name: '置顶' }).click()
  // Looked up in the viewer's room, while the pinning was done in the moderator's.
  const pinned = room.locator('.pinned-bar').filter({ hasText: '十一点半' })
  await pinned.waitFor()

  await moderatedReply.getByRole('button', { name: '更多' }).click()
  await moderatedReply.getByRole('button', { name: '禁言' }).click()
  await room.getByText('主播已经把你禁言').waitFor()
  // Muting reaches the viewer over the connection, so the field is disabled with a delay.
  await expect.poll(() => room.getByRole('textbox').isDisabled()).toBe(true)
  await moderated.room.getByRole('button', { name: '禁言列表' }).click()
  await moderated.room.getByRole('button', { name: '解除禁言' }).click()
  await expect.poll(() => room.getByRole('textbox').isDisabled()).toBe(false)
  // Closes the list of muted users, which would otherwise lie over the comments.
  await moderated.phone.keyboard.press('Escape')

  await moderatedReply.getByRole('button', { name: '不通过' }).click()
  await moderatedReply.getByText('未通过').waitFor()
  // Rejecting removes the reply for the viewer but leaves it with the moderator, who can therefore
  // approve it again.
  await reply.waitFor({ state: 'detached' })
  // `exact` is needed because '不通过' contains '通过', and a loose match could hit the button for
  // rejecting.
  await moderatedReply.getByRole('button', { name: '通过', exact: true }).click()
  await reply.waitFor()

  await longPress(phone, reply.getByText('十一点半'))
  await room.getByRole('button', { name: '删除评论' }).click()
  await room.getByRole('button', { name: '删除', exact: true }).click()
  await reply.waitFor({ state: 'detached' })
  // Unlike a rejected comment, a deleted one disappears for the moderator too.
  await moderatedReply.waitFor({ state: 'detached' })
})

test('after a lost connection, a moderator sees which comments and reports came for review meanwhile', async () => {
  const desk = e2e.liveRooms.getDesk(DEFAULT_ROOM)
  const { room } = await openAsModerator(DEFAULT_ROOM)
  await expect.poll(desk.countClients).toBe(1)
  // The first comments must be loaded before the line is cut, or the new ones could come with the
  // initial load.
  await room.locator('.wide-entry').first().waitFor()
  // New connections are refused before the current one is cut, so both comments and the report are
  // added while nobody is listening.
  e2e.liveRooms.setSocketFault('refuse')
  desk.disconnectClients()
  desk.addComment({ content: '<p>怎么退票</p>', status: 1 })
  desk.addComment('<p>人真多</p>')
  const { reports } = desk.room
  // Builds an id from the room number and the count of reports: room 12 with 3 reports would get
  // 1203.
  const id = DEFAULT_ROOM * 100 + reports.length
  const newReport = { id, content: '候车室加开暖气', publishTime: Date.now() }
  // Copies the first report for its remaining fields. The later spread replaces id, text and time,
  // and `auditStatus` makes it one that waits for review.
  desk.addReport({ ...reports[0]!, ...newReport, auditStatus: 1 })
  e2e.liveRooms.setSocketFault()

  await findComment(room, '怎么退票').getByRole('button', { name: '通过', exact: true }).waitFor()
  const comments = await room.locator('.wide-entry').allInnerTexts()
  const indexOf = (text: string) => comments.findIndex((comment) => comment.includes(text))
  // The list runs from newest to oldest: the question was added first and so stands one place
  // below the other comment.
  expect(indexOf('怎么退票')).toBe(indexOf('人真多') + 1)
  await room.getByRole('tab', { name: '图文' }).click()
  await findComment(room, '候车室加开暖气').getByText('待审核').waitFor()
  // Takes the report out of the shared room again.
  desk.deleteReport(id)
})

test('in WeChat, a viewer can delete their own comment, also after a reload', async () => {
  const desk = e2e.liveRooms.getDesk(WHITE_THEME_ROOM)
  const page = await e2e.openWebPage(`LIVE/index.html#/?liveId=${WHITE_THEME_ROOM}`, {
    userAgent: 'Mozilla/5.0 (Linux; Android 10) Chrome/103 Mobile MicroMessenger/8.0.49',
  })
  // The login in WeChat ends with this cookie. A comment sent earlier might not belong to the
  // user.
  await expect.poll(() => page.evaluate(() => document.cookie)).toContain('wxToken')
  const field = page.getByRole('textbox')
  await field.fill('坐地铁去方便')
  await field.press('Enter')
  const comment = findComment(page, '坐地铁去方便')
  // The exact name '我' marks the viewer's own comment, which is what makes it deletable.
  await comment.getByText('我', { exact: true }).waitFor()
  await page.reload()
  await longPress(page, comment.getByText('坐地铁去方便'))
  await page.getByRole('button', { name: '删除评论' }).click()
  await page.getByRole('button', { name: '删除', exact: true }).click()
  await comment.waitFor({ state: 'detached' })
  // The server keeps the deleted comment as the last of its list and marks it with a `delFlag` of
  // 0.
  expect(desk.room.comments.at(-1)!.delFlag).toBe(0)
})

test('a moderator can scroll through all muted users, even if the server sends `null` for some', async () => {
  const desk = e2e.liveRooms.getDesk(WHITE_THEME_ROOM)
  // Yields `muted0` to `muted44`, more than the list shows at once.
  const userIds = Array.from({ length: 45 }, (_, index) => `muted${index}`)
  for (const userId of userIds) {
    desk.muteUser({ userId, userName: userId, userHeadImg: '', userPhone: '' })
  }
  e2e.server.setFaults([{ path: '/estoppelList', kind: 'nulls' }])
  const { room } = await openAsModerator(WHITE_THEME_ROOM)
  await room.getByRole('button', { name: '禁言列表' }).click()
  // Counts only rows that hold a muted user, so a row with other content at the end of the list
  // isn't taken for the last one.
  const lastRow = room.locator('.paged-list-row', { has: room.locator('.muted-user') }).last()
  await lastRow.waitFor()
  // The locator is resolved anew on each round: scrolling to the current last row brings in
  // further ones, until `muted43` is reached.
  await expect
    .poll(async () => {
      await lastRow.scrollIntoViewIfNeeded()
      return lastRow.innerText()
    })
    .toContain('muted43')
  // The room is used by other tests, so the muted users are released.
  for (const userId of userIds) desk.unmuteUser(userId)
})

test('a moderator can comment under two names, and is warned about sensitive words', async () => {
  // The first request for a virtual name fails, and the name must still appear.
  e2e.server.setFaults([{ path: '/getRandomVirtualUser', kind: 'fail', times: 1 }])
  const { room } = await openAsModerator(WHITE_THEME_ROOM)
  const field = room.getByRole('textbox', { name: '评论' })
  const nameButton = room.getByRole('button', { name: '切换身份' })
  // Waits for the name to load. Reading it too early would give an empty text, and the comparison
  // below would mean little.
  await expect.poll(() => nameButton.innerText()).not.toBe('')
  const virtualUserName = await nameButton.innerText()
  await nameButton.click()
  const managerName = await nameButton.innerText()
  expect(managerName).not.toBe(virtualUserName)

  await field.fill('谁要代购')
  await field.press('Enter')
  await room.getByText('敏感词：代购').waitFor()
  await room.getByRole('button', { name: '取消' }).click()
  // Cancelling at the warning keeps the text in the field, so the user can change it.
  expect(await field.inputValue()).toBe('谁要代购')
  await field.fill('欢迎各位 <b 区')
  await field.press('Enter')
  // The name was switched once, so the comment must appear under the manager's. The unclosed `<b`
  // also checks that the text isn't read as markup.
  await findComment(room, '欢迎各位 <b 区').getByText(managerName).waitFor()
  expect(await findComment(room, '谁要代购').count()).toBe(0)
})

test('a viewer who reads older comments is not interrupted by new ones, and sees them after tapping a button', async () => {
  const desk = e2e.liveRooms.getDesk(RED_THEME_ROOM)
  const { phone, room } = await openAsUser(RED_THEME_ROOM)
  await expect.poll(desk.countClients).toBe(1)
  desk.addComment('<p>刚刚开始</p>')
  const newest = findComment(room, '刚刚开始')
  await newest.hover()
  await phone.mouse.wheel(0, -900)
  // A comment far outside the visible part is removed from the page, so a count of zero means that
  // the viewer has scrolled away from the end.
  await expect.poll(() => newest.count()).toBe(0)
  // Adds the sentences 0 to 11, which makes the 12 on the button and '第11句' the newest.
  for (let index = 0; index < 12; index++) desk.addComment(`<p>第${index}句</p>`)
  await room.getByRole('button', { name: '12条新消息' }).click()
  await findComment(room, '第11句').waitFor()
  expect(await room.getByText('条新消息').count()).toBe(0)

  await findComment(room, '第11句').hover()
  await phone.mouse.wheel(0, -900)
  await expect.poll(() => findComment(room, '第11句').count()).toBe(0)
  // The viewer is reading older comments again, but sending one of their own must take them to the
  // end.
  await room.getByRole('textbox').fill('我也在看')
  await room.getByRole('textbox').press('Enter')
  // Fails unless the chat has scrolled to the comment.
  await findComment(room, '我也在看').click({ trial: true })
})

/** A silent frame of 20 ms in the AMR format, in which phones record voice comments. */
const SILENT_FRAME = Buffer.concat([Buffer.from([0x3c]), Buffer.alloc(31)])
/** An AMR file with one second of silence. */
const SILENCE = Buffer.concat([Buffer.from('#!AMR\n'), ...Array<Buffer>(50).fill(SILENT_FRAME)])

test.each([
  ['portrait', PORTRAIT_ROOM],
  ['landscape', WHITE_THEME_ROOM],
])('a %s live video pauses while a viewer plays a voice comment', async (_, liveId) => {
  const desk = e2e.liveRooms.getDesk(liveId)
  const { phone, room } = await openAsUser(liveId)
  const livePlayer = room.locator('.live-picture video')
  const isPaused = () => livePlayer.evaluate((video: HTMLVideoElement) => video.paused)
  // The sound is fetched from another origin, so the answer needs the header that allows it. The
  // route covers just this name, and the comment `missing` below gets no sound from it.
  await phone.route('**/silence.amr', (route) =>
    route.fulfill({ body: SILENCE, headers: { 'access-control-allow-origin': '*' } }),
  )
  await expect.poll(desk.countClients).toBe(1)
  const addVoiceComment = (name: string) =>
    desk.addComment({
      userName: name,
      content: '',
      resourceType: 2,
      resourceLength: 1,
      resourceUrl: `https://stream.velmor.example/${name}.amr`,
    })
  addVoiceComment('silence')
  const playVoiceButton = room.getByRole('button', { name: '播放语音' })
  const stopVoiceButton = room.getByRole('button', { name: '停止语音' })
  // The video may start by itself or wait for a tap. Each round taps the play button if it is
  // visible and ignores a failed tap, because the button can vanish between the check and the
  // click.
  await expect
    .poll(async () => {
      const playButton = room.getByRole('button', { name: '播放', exact: true }).first()
      if (await playButton.isVisible()) await playButton.click({ timeout: 500 }).catch(() => {})
      return isPaused()
    })
    .toBe(false)
  await playVoiceButton.click()
  await expect.poll(isPaused).toBe(true)
  // The play button returns when the second of silence is over, and then the video has to go on by
  // itself.
  await playVoiceButton.waitFor()
  await expect.poll(isPaused).toBe(false)
  expect(await room.getByText('语音播放失败').count()).toBe(0)

  addVoiceComment('missing')
  await room.getByRole('listitem').filter({ hasText: 'missing' }).getByRole('button').click()
  await room.getByText('语音播放失败').waitFor()
  // After the failure the comment must not stay in the playing state.
  await expect.poll(() => stopVoiceButton.count()).toBe(0)
})
