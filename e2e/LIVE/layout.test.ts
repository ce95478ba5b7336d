import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useStage } from '../setup.ts'

const stage = useStage()
const [GREAT, UPRIGHT, HIRING] = [4043, 4001, 4016]
const SIZES = [
  [360, 640],
  [375, 667],
  [375, 812],
  [1280, 800],
] as const

const open = (liveId: number) =>
  stage.web(`LIVE/index.html#/?liveId=${liveId}`, { locale: 'zh-CN' })

/** What stands on words that people said, each with them. */
async function covered(room: Page, words: string, others: string) {
  const boxesOf = async (found: Locator) =>
    (await Promise.all((await found.all()).map((one) => one.boundingBox()))).filter((box) => !!box)
  const [said, over] = [await boxesOf(room.locator(words)), await boxesOf(room.locator(others))]
  expect([said.length > 0, over.length > 0]).toEqual([true, true])
  return over.filter((a) =>
    said.some(
      (b) =>
        a.x < b.x + b.width &&
        b.x < a.x + a.width &&
        a.y < b.y + b.height - 1 &&
        b.y < a.y + a.height - 1,
    ),
  )
}

test('nothing lies on what people read or tap, whatever the size of the window', async () => {
  const great = stage.rooms.of(GREAT)
  great.room.jobs = stage.rooms.of(HIRING).room.jobs
  great.showJobs()
  great.explainJob(1)
  great.explainGoods(1)
  stage.rooms.of(UPRIGHT).explainGoods(1)
  const [lying, upright, hiring] = await Promise.all([GREAT, UPRIGHT, HIRING].map(open))
  await lying!.getByRole('button', { name: '活动' }).waitFor()
  await lying!.locator('.pinned-bar').waitFor()
  for (const page of [lying!, upright!, hiring!]) await page.locator('.explained').first().waitFor()
  await upright!.locator('.narrow-entry-said').first().waitFor()

  for (const [width, height] of SIZES) {
    const size = `${width} x ${height}`
    for (const page of [lying!, upright!, hiring!]) await page.setViewportSize({ width, height })
    const closes = await lying!.locator('.chat-head').getByRole('button').all()
    for (const close of closes) await close.click({ trial: true })
    // Older ones are gone under the head.
    const newest = '[aria-posinset="1"] .wide-entry-bubble'
    const words = `${newest}, .viewer-chat-explained, .stage-tabs-strip`
    expect(await covered(lying!, words, '.floating-entry'), size).toEqual([])
    const bar = (await lying!.locator('.chat-input-bar').boundingBox())!
    expect(bar.y + bar.height, size).toBeLessThanOrEqual(height)
    const chat = (await lying!.locator('.chat-list').boundingBox())!
    expect(chat.height, size).toBeGreaterThan(80)
    const others = '.explained, .floating-entry'
    expect(await covered(upright!, '.narrow-entry-said', others), size).toEqual([])
    expect(await covered(hiring!, newest, '.explained'), size).toEqual([])
  }
})

test('who types in a low window sees what they type', async () => {
  const address = encodeURIComponent(`MediaConvergenceVelmor-LIVE#/?liveId=${GREAT}`)
  const viewport = { width: 360, height: 640 }
  const phone = await stage.phone(`?user=林晓雨&open=${address}`, { locale: 'zh-CN', viewport })
  const room = phone.frameLocator('.screen iframe').last()
  await room.locator('.pinned-bar').waitFor()
  await room.getByRole('textbox').click()
  await phone.setViewportSize({ width: 360, height: 360 })
  const send = room.getByRole('button', { name: '发送' })
  await expect
    .poll(async () => {
      const { y, height } = (await send.boundingBox())!
      return y + height
    })
    .toBeLessThanOrEqual(360)
})
