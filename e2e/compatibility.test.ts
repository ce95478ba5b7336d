/*
 * Starts each app in surroundings other than a current browser with a web server: in an old
 * Chromium, both within the host app and alone, and from a folder on disk. The first group shares
 * one mock server and one browser among its tests and is skipped where that Chromium is not
 * available. An app passes if its first content appears and no errors were recorded.
 */
import { resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import { chromium, type Browser } from 'playwright-core'
import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import { serve, type Mocks } from '../mock/serve.ts'
import { getAppNames } from '../tools/apps.ts'
import { findBrowser } from '../tools/browser.ts'
import { startPageOf } from '../tools/startPages.ts'
import { launchChromium64, isChromium64Available, type Chromium64 } from '../tools/chromium64.ts'

describe(
  'in Chromium 64, which is only available for Linux on x64',
  { skip: !isChromium64Available },
  () => {
    let mocks: Mocks
    let browser: Chromium64
    beforeAll(async () => {
      mocks = await serve()
      browser = await launchChromium64()
    })
    // If the setup failed halfway, one of the two is still undefined, and closing the other must
    // work all the same.
    afterAll(async () => {
      await browser?.close()
      await mocks?.close()
    })

    /**
     * Opens a URL and waits until an element shows text. `documentExpression` is a script that returns the
     * document of the element.
     */
    async function openAndWaitForText(url: string, documentExpression: string, selector: string) {
      const page = await browser.open(url)
      // The script is passed on as text, so a selector with single quotes in it would break the
      // string.
      const elements = `Array.from(${documentExpression}.querySelectorAll('${selector}'))`
      const text = `${elements}.map((element) => element.innerText).join('')`
      // Elements may exist before their text does, so an empty or blank result is polled again.
      await expect.poll(() => page.evaluate(text)).toMatch(/\S/)
      expect(page.errors).toEqual([])
      return page
    }

    test.each(getAppNames())('%s shows its first screen in the host app', async (app) => {
      const { route, content, site = 'medran' } = startPageOf(app)
      const link = `MediaConvergenceVelmor-${app}${route}`
      const query = new URLSearchParams({ site, user: '林晓雨', open: link })
      // The app runs in the frame of the topmost screen. Its document can be read from outside
      // only because both have the same origin.
      const documentExpression =
        "document.querySelector('.screen:last-child iframe').contentDocument"
      const page = await openAndWaitForText(
        `${mocks.phoneUrl}?${query}`,
        documentExpression,
        content,
      )
      expect(await page.evaluate('phone.errors')).toEqual([])
      await page.close()
    })

    test.each(getAppNames())('%s shows its first screen in a browser', async (app) => {
      const { route, content, site = 'medran' } = startPageOf(app)
      // The host name selects the site, where the host app gets it as a parameter.
      const url = `http://${site}.localhost:${mocks.port}/h5/${app}/index.html${route}`
      const page = await openAndWaitForText(url, 'document', content)
      await page.close()
    })
  },
)

describe('opened from a folder, without a web server', () => {
  let browser: Browser
  beforeAll(async () => {
    browser = await chromium.launch({ executablePath: findBrowser() })
  })
  afterAll(() => browser?.close())

  test.each(getAppNames())('%s starts without errors', async (app) => {
    const page = await browser.newPage()
    const errors: Error[] = []
    // Has to be registered before the page is opened, or errors during the start would go
    // unnoticed.
    page.on('pageerror', (error) => errors.push(error))
    // `DIST` names the folder with the built apps. The setup in `buildApps.ts` sets it if the
    // caller has not.
    const file = resolve(process.env.DIST!, app, 'index.html')
    await page.goto(`${pathToFileURL(file)}${startPageOf(app).route}`)
    // Without a server, an app may have little to show.
    await page.waitForSelector('.page > *', { state: 'attached' })
    expect(errors).toEqual([])
  })
})
