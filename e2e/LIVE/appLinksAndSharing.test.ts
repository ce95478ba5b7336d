/*
 * Opens live rooms in a plain browser, in WeChat and inside the simulated apps, and checks where
 * the links they produce lead. Room addresses built here carry a moderator's token, so a leak
 * would show in whatever link a test inspects. The user agent decides which environment the page
 * believes it is in. For WeChat, a fake `wx` object records what the page hands over for sharing.
 */
import type { BrowserContextOptions } from 'playwright-core'
import { expect, test } from 'vitest'
import { settings } from '../../mock/settings.ts'
import { useE2e } from '../setup.ts'
import { DEFAULT_ROOM, LOCKED_ROOM, TRAILER_ROOM } from './rooms.ts'

const e2e = useE2e()
const HOST_SITE_ID = settings.VITE_SITE_MEDRAN
/** Site id of an edition that runs in a partner's app. */
const PARTNER_SITE_ID = settings.VITE_MEDIA_ID_KELWYN

/** URL parameter with a moderator's token. No link that is shared or opened from the room may contain it. */
const MODERATOR_TOKEN = 'mbktToken=moderator-key'
const IPHONE =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 Mobile/15E148'
const ANDROID = 'Mozilla/5.0 (Linux; Android 14; V2309A) AppleWebKit/537.36 Mobile Safari/537.36'

/**
 * The parameters stand behind the `#`, so the browser doesn't send them to the server with the
 * page request. The token comes last, and the checks on link endings rely on that.
 */
const roomPath = (liveId: number, siteId = HOST_SITE_ID) =>
  `LIVE/index.html#/?liveId=${liveId}&siteId=${siteId}&${MODERATOR_TOKEN}`
/**
 * The given options are spread last, so a test can replace the locale as well as add a user agent.
 */
const openInBrowser = (liveId: number, options?: BrowserContextOptions) =>
  e2e.openWebPage(roomPath(liveId), { locale: 'zh-CN', ...options })

test('booking a live stream in a browser opens the host app, even before the site data has loaded', async () => {
  // The site data comes four seconds late, which leaves time to tap the button before it is there.
  e2e.server.setFaults([{ path: 'site.sitejson', kind: 'late', ms: 4000 }])
  const page = await openInBrowser(TRAILER_ROOM, { userAgent: IPHONE })
  await page.getByRole('button', { name: '预约' }).click()
  await page.getByText('正在打开').waitFor()
  // `searchParams.get` decodes the value, so it can be compared with a plain address.
  const redirectUrl = new URL(page.url()).searchParams.get('redirect_url')!
  expect(redirectUrl).toContain(`#/?liveId=${TRAILER_ROOM}&siteId=${HOST_SITE_ID}`)
  expect(redirectUrl).not.toContain('moderator-key')
})

test("a browser user is offered the host app's download, a WeChat user is told to open a browser", async () => {
  const browser = await openInBrowser(DEFAULT_ROOM, { userAgent: ANDROID })
  await browser.getByRole('button', { name: '打开APP' }).click()
  await browser.getByText('下载客户端').first().waitFor()

  const weChat = await openInBrowser(DEFAULT_ROOM, {
    userAgent: `${ANDROID} MicroMessenger/8.0.49`,
  })
  await weChat.getByRole('button', { name: '打开APP' }).click()
  await weChat.getByText('在浏览器中打开').waitFor()
  // The button has to be gone as well, since it can't open the app from here.
  expect(await weChat.getByRole('button', { name: '打开APP' }).count()).toBe(0)
})

test('a room with a password loads no video until the viewer enters the right one', async () => {
  const countVideoRequests = () =>
    e2e.server.requests.filter(({ path }) => path.endsWith('.m3u8')).length
  // The request log may already hold video requests of earlier tests, so the test compares with
  // this count and not with zero.
  const countBefore = countVideoRequests()
  const page = await openInBrowser(LOCKED_ROOM)
  const passwordField = page.getByLabel('直播口令').last()
  const confirmButton = page.getByRole('button', { name: '确认' })
  await confirmButton.click()
  await page.getByText('请输入直播口令').waitFor()
  // Three characters break the rule of six to eight, and the message appears without a tap on the
  // button.
  await passwordField.fill('abc')
  await page.getByText('请输入6-8位数字或字母组合').waitFor()
  // Eight letters and digits satisfy the format, so this one gets past the field's own check and
  // is refused as wrong.
  await passwordField.fill('huijia00')
  await confirmButton.click()
  await page.getByText('直播口令错误').waitFor()
  expect(countVideoRequests()).toBe(countBefore)

  await passwordField.fill('huijia88')
  await confirmButton.click()
  await confirmButton.waitFor({ state: 'detached' })
  // The player starts its requests some time after the dialog has closed, so the count is polled.
  await expect.poll(countVideoRequests).toBeGreaterThan(countBefore)
})

test.each([
  ['the host app', HOST_SITE_ID],
  ["a partner's app", PARTNER_SITE_ID],
])("a moderator who shares the room from %s doesn't share their token", async (_, siteId) => {
  // The link has its own `#`, `?` and `&`. Unencoded, its parameters would be taken for those of
  // the phone's address.
  const link = encodeURIComponent(`MediaConvergenceVelmor-${roomPath(DEFAULT_ROOM, siteId)}`)
  const partner = siteId === PARTNER_SITE_ID ? siteId : ''
  const phone = await e2e.openPhone(`?site=medran&partner=${partner}&open=${link}`)
  const app = phone.frameLocator('.screen iframe')
  await app.getByRole('button', { name: '分享' }).click()
  const sharedLink = phone.locator('.card code')
  // The pattern ends with `$` right after the site id, so a link with a token or anything else
  // behind it doesn't match.
  await expect
    .poll(() => sharedLink.innerText())
    .toMatch(
      new RegExp(
        `^http.+/statics/qvmm-live-h5/index.html#/\\?liveId=${DEFAULT_ROOM}&siteId=${siteId}$`,
      ),
    )
})

test('in WeChat, a viewer shares the room with a text of its edition, and the visit is counted', async () => {
  // An empty page comes first because the script and the route below must be in place before the
  // room loads. It also supplies the origin for the room's address.
  const page = await e2e.openWebPage('', {
    locale: 'zh-CN',
    userAgent: `${ANDROID} MicroMessenger/8.0.49`,
  })
  await page.addInitScript(() => {
    const recorded: Record<string, unknown> = {}
    const record = (name: string) => (data: unknown) => {
      recorded[name] = data
    }
    const wx = {
      recorded,
      config: record('config'),
      // Calls back in a later task, so the page can finish its own setup first.
      ready: (callback: () => void) => setTimeout(callback),
      error() {},
      updateTimelineShareData: record('timeline'),
      updateAppMessageShareData: record('chat'),
    }
    Object.assign(window, { wx })
  })
  const site = {
    id: HOST_SITE_ID,
    name: '云岭融媒',
    appStyle: { a3: 'analytics-app' },
    expandInfo: { wxPlatformId: 'wx1' },
  }
  await page.route('**/site.sitejson*', (route) => route.fulfill({ json: site }))
  await page.goto(new URL(`/h5/${roomPath(DEFAULT_ROOM)}`, page.url()).href)

  /** Returns a property of a global object as JSON, or `""` if there is none. */
  const readGlobal = (objectName: string, propertyName: string) =>
    page.evaluate(
      ([object, property]) =>
        JSON.stringify((window as unknown as Record<string, never>)[object!]?.[property!] ?? ''),
      [objectName, propertyName],
    )
  // Sharing data arrives after the page has loaded. Once the chat entry is there, the following
  // reads need no waiting.
  await expect.poll(() => readGlobal('wx', 'recorded')).toContain('"chat"')
  expect(await readGlobal('wx', 'recorded')).toContain('更多精彩内容，尽在云岭融媒客户端')
  // The closing quote belongs to the JSON text and shows that the link ends with the site id.
  expect(await readGlobal('wx', 'recorded')).toContain(
    `#/?liveId=${DEFAULT_ROOM}&siteId=${HOST_SITE_ID}"`,
  )
  expect(await readGlobal('wx', 'recorded')).not.toContain('moderator-key')
  const launchTag = page.locator('wx-open-launch-app')
  expect(await launchTag.getAttribute('extinfo')).toContain(
    encodeURIComponent(`liveId=${DEFAULT_ROOM}`),
  )
  expect(await launchTag.getAttribute('extinfo')).not.toContain('moderator-key')

  // The statistics script reads the page's URL, so the page loads it only if the URL has no token.
  expect(await readGlobal('pushData', 'calls')).toBe('""')
  // Removes the token from the address. Only the part behind the `#` changes, which doesn't load
  // the document again, so the reload below is needed for the page to start without the token.
  await page.goto(page.url().replace(/&mbktToken=[^&]*/, ''))
  await page.reload()
  await expect.poll(() => readGlobal('pushData', 'calls')).toContain('newsInfoPV')
})
