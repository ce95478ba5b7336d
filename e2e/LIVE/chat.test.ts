import type { FrameLocator, Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import { platformTokens } from '../../mock/server/data/tokens.ts'
import { useStage } from '../setup.ts'

const stage = useStage()
const [LYING, UPRIGHT] = [4014, 4001]
const site = editions[0]!
const [viewer, moderator] = accounts

/** The room in somebody's phone. */
async function enter(liveId: number, { name } = viewer!, query = '') {
  const address = `MediaConvergenceVelmor-LIVE#/?liveId=${liveId}&siteId=${site.siteId}${query}`
  const phone = await stage.phone(
    `?user=${encodeURIComponent(name)}&open=${encodeURIComponent(address)}`,
    { locale: 'zh-CN' },
  )
  return { phone, room: phone.frameLocator('.screen:last-child iframe') }
}

function manage(liveId: number) {
  const token = platformTokens.give({ site, userId: moderator!.id })
  return enter(liveId, moderator, `&mbktToken=${encodeURIComponent(token)}`)
}

const entry = (room: FrameLocator | Page, words: string) =>
  room.locator('article').filter({ hasText: words })

async function hold(page: Page, place: Locator, time = 800) {
  await place.hover()
  await page.mouse.down()
  await page.waitForTimeout(time)
  await page.mouse.up()
}

test('a comment is answered, judged, pinned and deleted, and its writer muted', async () => {
  const desk = stage.rooms.of(LYING)
  const { phone, room } = await enter(LYING)
  const managed = await manage(LYING)
  await expect.poll(desk.guests).toBe(2)

  desk.comment('<p>末班车几点</p>')
  await hold(phone, entry(room, '末班车几点').getByText('末班车几点'))
  await room.getByRole('button', { name: '取消引用' }).waitFor()
  await room.getByRole('textbox').fill('十一点半 <b>')
  await room.getByRole('textbox').press('Enter')
  const answer = entry(room, '十一点半 <b>')
  await answer.getByText('末班车几点').click()
  await room.getByRole('dialog', { name: '引用详情' }).getByText('末班车几点').waitFor()
  await phone.keyboard.press('Escape')
  expect(await answer.count(), 'the own comment comes twice, and stands there once').toBe(1)

  const judged = entry(managed.room, '十一点半 <b>')
  await judged.getByRole('button', { name: '更多' }).click()
  await judged.getByRole('button', { name: '置顶' }).click()
  const pinned = room.locator('.pinned-bar').filter({ hasText: '十一点半' })
  await pinned.waitFor()

  await judged.getByRole('button', { name: '更多' }).click()
  await judged.getByRole('button', { name: '禁言' }).click()
  await room.getByText('主播已经把你禁言').waitFor()
  await expect.poll(() => room.getByRole('textbox').isDisabled()).toBe(true)
  await managed.room.getByRole('button', { name: '禁言列表' }).click()
  await managed.room.getByRole('button', { name: '解除禁言' }).click()
  await expect.poll(() => room.getByRole('textbox').isDisabled()).toBe(false)
  await managed.phone.keyboard.press('Escape')

  await judged.getByRole('button', { name: '不通过' }).click()
  await judged.getByText('未通过').waitFor()
  await answer.waitFor({ state: 'detached' })
  await judged.getByRole('button', { name: '通过', exact: true }).click()
  await answer.waitFor()

  await hold(phone, answer.getByText('十一点半'))
  await room.getByRole('button', { name: '删除评论' }).click()
  await room.getByRole('button', { name: '删除', exact: true }).click()
  await answer.waitFor({ state: 'detached' })
  await judged.waitFor({ state: 'detached' })
})

test('the list of who is muted goes on behind pages with gaps', async () => {
  const desk = stage.rooms.of(LYING)
  const crowd = Array.from({ length: 45 }, (_, at) => `muted${at}`)
  for (const userId of crowd)
    desk.mute({ userId, userName: userId, userHeadImg: '', userPhone: '' })
  stage.centre.trouble([{ path: '/estoppelList', kind: 'nulls' }])
  const { room } = await manage(LYING)
  await room.getByRole('button', { name: '禁言列表' }).click()
  const last = room.locator('.paged-list-row', { has: room.locator('.muted-user') }).last()
  await last.waitFor()
  await expect
    .poll(async () => {
      await last.scrollIntoViewIfNeeded()
      return last.innerText()
    })
    .toContain('muted43')
  for (const userId of crowd) desk.unmute(userId)
})

test('a moderator speaks under two names, and is warned of what the server dislikes', async () => {
  stage.centre.trouble([{ path: '/getRandomVirtualUser', kind: 'fail', times: 1 }])
  const { room } = await manage(LYING)
  const field = room.getByRole('textbox', { name: '评论' })
  const speaker = room.getByRole('button', { name: '切换身份' })
  await expect.poll(() => speaker.innerText()).not.toBe('')
  const virtualUser = await speaker.innerText()
  await speaker.click()
  const manager = await speaker.innerText()
  expect(manager).not.toBe(virtualUser)

  await field.fill('谁要代购')
  await field.press('Enter')
  await room.getByText('敏感词：代购').waitFor()
  await room.getByRole('button', { name: '取消' }).click()
  expect(await field.inputValue()).toBe('谁要代购')
  await field.fill('欢迎各位')
  await field.press('Enter')
  await entry(room, '欢迎各位').getByText(manager).waitFor()
  expect(await entry(room, '谁要代购').count()).toBe(0)
})

test('who reads older comments is left alone, and finds the new ones waiting', async () => {
  const desk = stage.rooms.of(4013)
  const { phone, room } = await enter(4013)
  await expect.poll(desk.guests).toBe(1)
  desk.comment('<p>刚刚开始</p>')
  const newest = entry(room, '刚刚开始')
  await newest.hover()
  await phone.mouse.wheel(0, -900)
  await expect.poll(() => newest.count()).toBe(0)
  for (let n = 0; n < 12; n++) desk.comment(`<p>第${n}句</p>`)
  await room.getByRole('button', { name: '12条新消息' }).click()
  await entry(room, '第11句').waitFor()
  expect(await room.getByText('条新消息').count()).toBe(0)

  await entry(room, '第11句').hover()
  await phone.mouse.wheel(0, -900)
  await expect.poll(() => entry(room, '第11句').count()).toBe(0)
  await room.getByRole('textbox').fill('我也在看')
  await room.getByRole('textbox').press('Enter')
  await entry(room, '我也在看').click({ trial: true }) // whoever says something is led to it
})

/** A second of silence, as phones record it. */
const FRAME = Buffer.concat([Buffer.from([0x3c]), Buffer.alloc(31)])
const SILENCE = Buffer.concat([Buffer.from('#!AMR\n'), ...Array<Buffer>(50).fill(FRAME)])

test.each([UPRIGHT, LYING])('in %i a voice is heard to its end, and the live waits', async (id) => {
  const desk = stage.rooms.of(id)
  const { phone, room } = await enter(id)
  const video = room.locator('.live-picture video')
  const isPaused = () => video.evaluate((film: HTMLVideoElement) => film.paused)
  await phone.route('**/silence.amr', (route) =>
    route.fulfill({ body: SILENCE, headers: { 'access-control-allow-origin': '*' } }),
  )
  await expect.poll(desk.guests).toBe(1)
  const speak = (name: string) =>
    desk.comment({
      userName: name,
      content: '',
      resourceType: 2,
      resourceLength: 1,
      resourceUrl: `https://stream.velmor.example/${name}.amr`,
    })
  speak('silence')
  const [play, stop] = ['播放语音', '停止语音'].map((name) => room.getByRole('button', { name }))
  await expect
    .poll(async () => {
      const start = room.getByRole('button', { name: '播放', exact: true }).first()
      if (await start.isVisible()) await start.click({ timeout: 500 }).catch(() => {})
      return isPaused()
    })
    .toBe(false)
  await play!.click()
  await expect.poll(isPaused).toBe(true)
  await play!.waitFor()
  await expect.poll(isPaused).toBe(false)
  expect(await room.getByText('语音播放失败').count()).toBe(0)

  speak('missing')
  await room.getByRole('listitem').filter({ hasText: 'missing' }).getByRole('button').click()
  await room.getByText('语音播放失败').waitFor()
  await expect.poll(() => stop!.count()).toBe(0)
})
