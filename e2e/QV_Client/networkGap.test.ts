/*
 * Simulates a network that loses responses and then recovers, and checks that the missing parts
 * turn up without reopening the page. Each test sets a fault before opening the app, makes sure
 * that the loss is noticeable, and then clears the fault. Carousel, points and images must recover
 * by themselves, whereas the television channel waits for the retry button.
 */
import { expect, test } from 'vitest'
import { useE2e } from '../setup.ts'

const e2e = useE2e()

interface Gap {
  part: string
  route: string
  /**
   * Left out for parts that can be tested on the default site.
   */
  site?: string
  /** Part of the path of the requests that get no response. */
  path: string
  /** Selector of what must appear when the network is back. */
  expected: string
}

const gaps: Gap[] = [
  {
    part: 'the carousel of the home page',
    route: '/pages/home/index',
    path: '.carouseljson',
    expected: '.news-swiper',
  },
  {
    part: 'the name of the site',
    route: '/pages/login/login',
    path: 'site.sitejson',
    expected: '.login-site:has-text("云岭融媒")',
  },
  {
    part: "the user's points",
    route: '/pages/user-center/fenora',
    site: 'pvtr',
    path: 'integral/user/query',
    expected: '.points-bar b',
  },
  {
    part: 'the headlines of a newspaper',
    route: '/pages/newspaper/index',
    path: 'getPeriodInfo',
    expected: '.paper-headlines li',
  },
  {
    part: 'the recommended media accounts',
    route: '/pages/media/media-channel',
    path: 'getRecommendMediaList',
    expected: '.media-accounts .lazy-image',
  },
]

test.each(gaps)('$part appears when the network is back', async (gap) => {
  const { route, site, path, expected } = gap
  // Has no `times`, so repeated attempts get lost as well until the faults are cleared.
  e2e.server.setFaults([{ path, kind: 'lost' }])
  const { app } = await e2e.openInPhone('QV_Client', route, { site })
  const wasRequested = () => e2e.server.requests.some((request) => request.path.includes(path))
  // The part is missing before its request too, so the test first makes sure that the request was
  // sent and lost.
  await expect.poll(wasRequested, { timeout: 10_000 }).toBe(true)
  await app.waitForTimeout(500)
  const part = app.locator(expected).first()
  // `isVisible` answers at once and gives `false` for an element that does not exist.
  expect(await part.isVisible()).toBe(false)
  e2e.server.setFaults([])
  await part.waitFor()
})

test('an image loads when the network is back', async () => {
  e2e.server.setFaults([{ path: 'add_question_icon.png', kind: 'lost' }])
  const { app } = await e2e.openInPhone('QV_Client', '/pages/vdmr/focus', { site: 'vandemir' })
  // Gives `false` while the image is loading, 0 after a failure and its width after success. The
  // poll for 0 thus waits for the failure and does not accept an image still on its way.
  const readWidth = () =>
    app
      .locator('.focus-ask img')
      .evaluate((image: HTMLImageElement) => image.complete && image.naturalWidth)
  await expect.poll(readWidth).toBe(0)
  e2e.server.setFaults([])
  await expect.poll(readWidth, { timeout: 15_000 }).toBeGreaterThan(0)
})

test('a viewer whose television channel failed plays it with the retry button', async () => {
  e2e.server.setFaults([{ path: '/live/', kind: 'lost' }])
  const { app } = await e2e.openInPhone('QV_Client', '/pages/television/television')
  const retryButton = app.getByRole('button', { name: '点击重试' })
  await retryButton.waitFor()
  e2e.server.setFaults([])
  await retryButton.click()
  // A position beyond half a second shows that the video is really playing, not merely present.
  const readPosition = () =>
    app.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime)
  await expect.poll(readPosition, { timeout: 15_000 }).toBeGreaterThan(0.5)
  expect(await retryButton.count()).toBe(0)
})
