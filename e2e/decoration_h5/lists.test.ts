/*
 * Scrolls through pages with masonry walls and checks that items are complete, stay in place and
 * agree between lists. Cards far from the viewport are missing from the document, so the tests
 * gather items or look for a card while they scroll instead of counting once at the end. Scrolling
 * uses the mouse wheel, which acts on whatever is under the pointer; that is why a card is hovered
 * first. The log `e2e.server.requests` shows how many pages of a list were really loaded.
 */
import type { Frame, Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { useE2e } from '../setup.ts'

const e2e = useE2e()

const openPage = async (code: string) =>
  (await e2e.openInPhone('decoration_h5', `/?code=${code}`, { site: 'rownel' })).app

/** Returns the text and the vertical position of each card. */
const getPositions = (cards: Element[]) =>
  cards.map((card) => [card.textContent, card.getBoundingClientRect().top])

/**
 * Adds the current products and blocks to `seenItems` and scrolls down. Cards far from the viewport are not
 * in the document, so they have to be collected on the way.
 */
async function collectItemsAndScroll(app: Frame, seenItems: Set<string>) {
  const wall = app.locator('.masonry-wall')
  const texts = await wall.locator('.goods-card h3').allInnerTexts()
  texts.forEach((text) => seenItems.add(text))
  // These blocks have no product name, so their selectors stand for them in the set, and each adds
  // one to its size.
  for (const selector of ['.live-box', '.image-carousel']) {
    if (await wall.locator(selector).count()) seenItems.add(selector)
  }
  await app.locator('.goods-card').last().hover()
  await app.page().mouse.wheel(0, 400)
}

test('a user can scroll to the last product, even after an error and with other blocks in between', async () => {
  const app = await openPage('wall')
  await app.locator('.goods-card').first().waitFor()
  const getSearchRequests = () =>
    e2e.server.requests.filter(({ path }) => path.endsWith('customGoodsSearch'))
  // A failed request may have a response without a `list`, which then counts as no products.
  const getProducts = () =>
    getSearchRequests().flatMap(
      ({ response }) => (response as { list?: { goodsName: string }[] }).list ?? [],
    )
  // Set after the first products are shown, so the first page succeeds. Without `times`, the fault
  // lasts until it is cleared below.
  e2e.server.setFaults([{ path: 'customGoodsSearch', kind: 'fail' }])

  const seenItems = new Set<string>()
  // The two requests are the first page and the failed attempt at the second.
  await expect
    .poll(async () => {
      await collectItemsAndScroll(app, seenItems)
      return getSearchRequests().length
    })
    .toBe(2)
  await app.waitForTimeout(1200)
  expect(getSearchRequests(), 'no retry before the user scrolls').toHaveLength(2)

  e2e.server.setFaults([])
  await app.getByText('加载失败，点击重试').click()
  // 21 products and 2 other blocks make 23. As the set drops duplicates, this number also requires
  // 21 different product names.
  await expect
    .poll(async () => {
      await collectItemsAndScroll(app, seenItems)
      return seenItems.size
    })
    .toBe(23)
  expect(getProducts()).toHaveLength(21)
  expect([...seenItems]).toEqual(
    expect.arrayContaining([
      '.live-box',
      '.image-carousel',
      ...getProducts().map((product) => product.goodsName),
    ]),
  )
})

test('images that load late do not move the cards on the screen', async () => {
  // Must precede the opening of the page, which requests the images as it loads.
  e2e.server.setFaults([{ path: 'composer/carousel', kind: 'late', ms: 5000 }])
  const app = await openPage('wall')
  const getCardPositions = () => app.locator('.masonry-card .goods-card').evaluateAll(getPositions)
  await app.locator('.goods-card').nth(5).waitFor()
  await app.locator('.live-box').waitFor()
  await app.waitForTimeout(500) // until the layout is complete
  // Proves that the positions are recorded before the images arrive.
  expect(await app.locator('.image-carousel').count()).toBe(0)
  const previousPositions = await getCardPositions()
  // The delay began earlier, while the page was loading, so it is over when this wait ends.
  await app.waitForTimeout(5000)
  expect(await getCardPositions()).toEqual(previousPositions)
  // The images were held back, not lost: they appear once the user scrolls on.
  await expect
    .poll(async () => {
      await app.locator('.goods-card').last().hover()
      await app.page().mouse.wheel(0, 400)
      return app.locator('.masonry-card .image-carousel').count()
    })
    .toBe(1)
})

test('a like in one list is also shown in another list', async () => {
  const app = await openPage('posts')
  // Locators are resolved at each use, so they can be defined before the cards are in the
  // document.
  const [firstLikeButton, secondLikeButton] = [0, 1].map((index) =>
    app
      .locator('.masonry-wall')
      .nth(index)
      .locator('.interest', { hasText: '新华街的路灯换成暖光了' })
      .getByLabel('点赞'),
  )
  await app.locator('.interest').first().hover()
  const scrollTo = (likeButton: Locator) =>
    expect
      .poll(async () => {
        // Stops scrolling as soon as the button exists, so that its card does not leave the
        // document again.
        if (!(await likeButton.count())) await app.page().mouse.wheel(0, 300)
        return likeButton.count()
      })
      .toBe(1)

  await scrollTo(firstLikeButton!)
  const initialState = await firstLikeButton!.getAttribute('aria-pressed')
  await firstLikeButton!.click()
  // 'true' becomes 'false'; 'false' or a missing attribute becomes 'true'.
  const newState = String(initialState !== 'true')
  await expect.poll(() => firstLikeButton!.getAttribute('aria-pressed')).toBe(newState)
  const count = await firstLikeButton!.innerText()

  await scrollTo(secondLikeButton!)
  // Read without polling: the second card must have the new state as soon as it is there.
  expect(await secondLikeButton!.getAttribute('aria-pressed')).toBe(newState)
  expect(await secondLikeButton!.innerText()).toBe(count)
})

test('if the posts fill the screen, the next page loads only after the user scrolls', async () => {
  // Taken before the page opens, so that only its own requests are counted.
  const { length: requestCount } = e2e.server.requests
  const app = await openPage('posts')
  await app.locator('.masonry-card .interest').first().waitFor()
  // Gives the page time to load too much, if it would.
  await app.waitForTimeout(1000)
  const pageRequests = e2e.server.requests
    .slice(requestCount)
    .filter(({ path }) => /(getPlate|getAll)ContentList$/.test(path))
  expect(pageRequests).toHaveLength(2) // the first page of each of the two lists
})
