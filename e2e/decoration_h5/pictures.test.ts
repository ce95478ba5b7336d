/*
 * Taps pictures, grids and turning cards and checks that each opens the right link, article or
 * service. inHost and inBrowser hide the difference between the two surroundings behind one Place:
 * the first reads the calls that the phone recorded, the second replaces window.open. The tests
 * bring a block into view with readTo, tap through tap, and compare the result with a pattern or
 * with the list that the centre sent. In the browser, what needs the client gives a message
 * instead of opening, so those cases do not go through tap.
 */
import type { Frame, Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { drag } from '../gestures.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

/** An address that was opened, or the record that the phone got. */
type Opened = string | { id?: string; alias?: string; title?: string }

interface Place {
  app: Frame | Page
  opened: () => Promise<Opened[]>
}

const OPENS = ['openWindow', 'openNewsDetail', 'openMiniProgram', 'openChannel']

async function inHost(code: string) {
  const { page, app } = await stage.inPhone('decoration_h5', `/?code=${code}`)
  const opened = () =>
    page.evaluate(
      (opens) =>
        (window as unknown as { phone: Phone }).phone.calls
          .filter(({ action }) => opens.includes(action))
          .map(({ parameters }) => {
            const given = parameters as { url?: string; data?: object }
            // A link is taken first, then the record in data, then the parameters as a whole. A
            // call with { url: 'x' } gives 'x', and one with only { title: 'y' } gives that
            // object.
            return (given.url ?? given.data ?? given) as Opened
          }),
      OPENS,
    )
  return { page, app, opened }
}

async function inBrowser(code: string): Promise<Place> {
  const app = await stage.web(`decoration_h5/index.html#/?code=${code}`)
  const links: string[] = []
  // The function is exposed before window.open is replaced, since the replacement calls it. It
  // carries each link from the page to the array in the test.
  await app.exposeFunction('tell', (link: string) => {
    links.push(link)
  })
  await app.evaluate(() => {
    const { tell } = window as unknown as { tell: (link: unknown) => void }
    // The caller gets a window back, as it would from a real opening, and not null, which would
    // mean that the window was blocked.
    window.open = (link) => (tell(link), window)
  })
  return { app, opened: async () => links }
}

const blockOf = ({ app }: Place, index: number) => app.locator('.composed-block').nth(index)

/** Blocks draw what they have when the reader comes to them. */
async function readTo(place: Place, index: number, what: string) {
  const target = blockOf(place, index).locator(what).first()
  // The block is scrolled to again on each try, because blocks that load above it can move it
  // away. Thanks to first(), the count is 1 as soon as anything matches.
  await expect
    .poll(async () => {
      await blockOf(place, index).evaluate((block) => block.scrollIntoView({ block: 'center' }))
      return target.count()
    })
    .toBe(1)
  return target
}

/** What one tap opens. */
async function tap(place: Place, target: Locator) {
  // The number of earlier openings is also the index of the next one. After 4 openings the test
  // waits for a count of 5 and returns entry 4.
  const before = (await place.opened()).length
  // The event goes straight to the element, so a moving card or something lying over it does not
  // hold up the tap.
  await target.dispatchEvent('click')
  await expect.poll(async () => (await place.opened()).length).toBe(before + 1)
  return (await place.opened())[before]
}

/** Articles of a list as the centre sent them. */
const articlesOf = (file: string) => {
  // This takes the first call whose path ends in the name, and throws if there was none. The block
  // must therefore have asked for its list before this is called.
  const { answer } = stage.centre.calls.find(({ path }) => path.endsWith(file))!
  return (answer as { list: { id: string }[] }).list
}

const HEADER = 'header button'
/**
 * Buttons in the header are left out because they can come first in the block and would then be
 * tapped in place of a picture.
 */
const PICTURE = 'button:not(header button)'
const CLIENT_ONLY = '请在客户端打开'

/** Blocks by their places: what is tapped, and the link or the list whose first article opens. */
const pictures: [number, string, RegExp | string][] = [
  [0, PICTURE, 'toutiao.carouseljson'],
  [1, PICTURE, /from=0/],
  [2, PICTURE, 'wenlv.carouseljson'],
  [4, PICTURE, 'tiyu.carouseljson'],
  [5, '.image-cell:last-child', /from=2/],
  [6, HEADER, /journey\.html\?userId/],
  [6, PICTURE, /from=0/],
  [8, '.big-image button', 'xiangcun.carouseljson'],
  [8, '.small-images button:last-child', /from=1/],
  [9, '.image-card', 'wenlv/list.json'],
  [10, '.image-card', /from=0/],
  [11, '.img-scroll-row:last-child button:last-child', /from=5/],
  [12, '.light-card:nth-child(3)', /from=1/],
  [13, PICTURE, /from=0/],
]

test.each([
  ['host', inHost],
  ['browser', inBrowser],
])('each block of pictures opens what it shows: %s', async (name, open) => {
  const place = await open('pictures')
  const targets: Locator[] = []
  // Every block is brought into view before the first tap, so the lists named in the table have
  // been requested by the time they are looked up.
  for (const [index, what] of pictures) targets.push(await readTo(place, index, what))

  for (const [at, [, , expected]] of pictures.entries()) {
    if (typeof expected !== 'string') {
      expect(await tap(place, targets[at]!)).toMatch(expected)
    } else if (name === 'host') {
      expect(await tap(place, targets[at]!)).toMatchObject({ id: articlesOf(expected)[0]!.id })
    } else {
      // No window opens here, so tap would wait in vain for its count to rise. The message is the
      // result.
      await targets[at]!.dispatchEvent('click')
      await place.app.getByText(CLIENT_ONLY).waitFor()
    }
  }

  // A channel has a page only in the phone.
  const more = blockOf(place, 9).locator(HEADER)
  if (name === 'host') expect(await tap(place, more)).toMatchObject({ alias: 'wenlv' })
  else expect(await more.count()).toBe(0)
})

test.each([
  ['host', inHost],
  ['browser', inBrowser],
])('each grid opens its services and links: %s', async (name, open) => {
  const place = await open('navigation')
  // The wait is for any cell of the grid, and the one with the label is picked afterwards. The
  // label may be just part of the cell's text.
  const cell = async (index: number, label: string) => {
    await readTo(place, index, '.nav-cell')
    return blockOf(place, index).locator('.nav-cell', { hasText: label })
  }
  for (const index of [0, 1, 5]) {
    const service = await tap(place, await cell(index, '公交实时查询'))
    if (name === 'host') expect(service).toMatchObject({ title: '公交实时查询' })
    else expect(service).toMatch(/\/services\/\w+\.html/)
  }
  expect(await tap(place, await cell(3, '右'))).toContain('journey.html')

  const more = await cell(0, '更多')
  // The test ends here in the host, where the full list of services opens. The lines below are for
  // the browser, which shows the message.
  if (name === 'host') return expect(await tap(place, more)).toContain('cyxAllServices')
  await more.dispatchEvent('click')
  await place.app.getByText(CLIENT_ONLY).waitFor()
})

test('cards that turn past their last one open the article as it came', async () => {
  const place = await inHost('pictures')
  const active = await readTo(place, 14, '.light-card-active')

  await place.app.waitForTimeout(300)
  // The titles are in document order, and the list has an extra card in front: the card at index 1
  // opens article 0, as the last line checks. Going back from it reaches index 0, the copy at the
  // edge.
  const titles = await blockOf(place, 14).locator('.light-card').allInnerTexts()
  // They go on by themselves: on a slow machine the first has to come round again.
  await expect.poll(() => active.innerText(), { timeout: 20_000 }).toBe(titles[1])
  await drag(active, { from: { x: 80, y: 40 }, across: 60 })
  await expect.poll(() => active.innerText()).toBe(titles[0])
  await place.app.waitForTimeout(500) // the copy has changed places with the real one
  // After the change of places, a move the other way must lead to the first article again, and a
  // tap must open its full record, not that of a copy.
  await drag(active, { from: { x: 80, y: 40 }, across: -60 })
  await expect.poll(() => active.innerText()).toBe(titles[1])
  expect(await tap(place, active)).toMatchObject({ id: articlesOf('wenlv.carouseljson')[0]!.id })
})
