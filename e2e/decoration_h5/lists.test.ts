import type { Frame, Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { useStage } from '../setup.ts'

const stage = useStage()

const open = async (code: string) =>
  (await stage.inPhone('decoration_h5', `/?code=${code}`, { site: 'rownel' })).app

const placesOf = (cards: Element[]) =>
  cards.map((card) => [card.textContent, card.getBoundingClientRect().top])

/** Scrolls on to the end, and tells what it passed: cards far from the window aren't in the document. */
async function readOn(app: Frame, passed: Set<string>) {
  const wall = app.locator('.masonry-wall')
  const texts = await wall.locator('.goods-card h3').allInnerTexts()
  texts.forEach((text) => passed.add(text))
  for (const insert of ['.live-box', '.image-carousel']) {
    if (await wall.locator(insert).count()) passed.add(insert)
  }
  await app.locator('.goods-card').last().hover()
  await app.page().mouse.wheel(0, 400)
}

test('goods are read to the last one, though a page fails and others stand among them', async () => {
  const app = await open('wall')
  await app.locator('.goods-card').first().waitFor()
  const searches = () => stage.centre.calls.filter(({ path }) => path.endsWith('customGoodsSearch'))
  const listed = () =>
    searches().flatMap(({ answer }) => (answer as { list?: { goodsName: string }[] }).list ?? [])
  stage.centre.trouble([{ path: 'customGoodsSearch', kind: 'fail' }])

  const passed = new Set<string>()
  await expect
    .poll(async () => {
      await readOn(app, passed)
      return searches().length
    })
    .toBe(2)
  await app.waitForTimeout(1200)
  expect(searches(), 'a server that fails is left alone while nobody scrolls').toHaveLength(2)

  stage.centre.trouble([])
  await app.getByText('加载失败，点击重试').click()
  await expect
    .poll(async () => {
      await readOn(app, passed)
      return passed.size
    })
    .toBe(23)
  expect(listed()).toHaveLength(21)
  expect([...passed]).toEqual(
    expect.arrayContaining([
      '.live-box',
      '.image-carousel',
      ...listed().map((one) => one.goodsName),
    ]),
  )
})

test('pictures that come late move no card that is read', async () => {
  stage.centre.trouble([{ path: 'composer/carousel', kind: 'late', ms: 5000 }])
  const app = await open('wall')
  const cards = () => app.locator('.masonry-card .goods-card').evaluateAll(placesOf)
  await app.locator('.goods-card').nth(5).waitFor()
  await app.locator('.live-box').waitFor()
  await app.waitForTimeout(500) // all that came have their places
  expect(await app.locator('.image-carousel').count()).toBe(0)
  const before = await cards()
  await app.waitForTimeout(5000)
  expect(await cards()).toEqual(before)
  await expect
    .poll(async () => {
      await app.locator('.goods-card').last().hover()
      await app.page().mouse.wheel(0, 400)
      return app.locator('.masonry-card .image-carousel').count()
    })
    .toBe(1)
})

test('a post praised in a list is marked in another', async () => {
  const app = await open('posts')
  const [first, second] = [0, 1].map((index) =>
    app
      .locator('.masonry-wall')
      .nth(index)
      .locator('.interest', { hasText: '新华街的路灯换成暖光了' })
      .getByLabel('点赞'),
  )
  await app.locator('.interest').first().hover()
  const readUpTo = (praise: Locator) =>
    expect
      .poll(async () => {
        if (!(await praise.count())) await app.page().mouse.wheel(0, 300)
        return praise.count()
      })
      .toBe(1)

  await readUpTo(first!)
  const before = await first!.getAttribute('aria-pressed')
  await first!.click()
  const after = String(before !== 'true')
  await expect.poll(() => first!.getAttribute('aria-pressed')).toBe(after)
  const count = await first!.innerText()

  await readUpTo(second!)
  expect(await second!.getAttribute('aria-pressed')).toBe(after)
  expect(await second!.innerText()).toBe(count)
})

test('posts that fill the screen bring no further page before somebody scrolls', async () => {
  const { length } = stage.centre.calls
  const app = await open('posts')
  await app.locator('.masonry-card .interest').first().waitFor()
  await app.waitForTimeout(1000)
  const pages = stage.centre.calls
    .slice(length)
    .filter(({ path }) => /(getPlate|getAll)ContentList$/.test(path))
  expect(pages).toHaveLength(2) // one for each of two lists
})
