/*
 * Checks how people get from a room in the browser into the app, how a room with a password stays
 * shut, and what a room hands on when it is shared. The user agent decides which kind of visitor a
 * test plays: an iPhone, an Android browser or WeChat. The addresses opened here carry a
 * moderator's key, and the tests on redirecting and sharing look at the outgoing address to see
 * that the room and site ids are kept and the key is gone.
 */
import type { BrowserContextOptions } from 'playwright-core'
import { expect, test } from 'vitest'
import { settings } from '../../mock/settings.ts'
import { useStage } from '../setup.ts'

const stage = useStage()
const SITE = settings.VITE_SITE_MEDRAN
/** An edition that runs in an app of another maker. */
const PARTNER = settings.VITE_MEDIA_ID_KELWYN
const [GREAT, UPCOMING, LOCKED] = [4043, 4004, 4009]

/** A moderator's key, which must not leave the room with an address. */
const KEY = 'mbktToken=moderator-key'
const IPHONE =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 Mobile/15E148'
const ANDROID = 'Mozilla/5.0 (Linux; Android 14; V2309A) AppleWebKit/537.36 Mobile Safari/537.36'

/**
 * The key stands at the end of the address, behind the site id. A check that nothing follows the
 * site id therefore also shows that the key was dropped.
 */
const room = (liveId: number, siteId = SITE) =>
  `LIVE/index.html#/?liveId=${liveId}&siteId=${siteId}&${KEY}`
/**
 * The options are spread last, so a test can add a user agent and could also replace the locale.
 */
const open = (liveId: number, options?: BrowserContextOptions) =>
  stage.web(room(liveId), { locale: 'zh-CN', ...options })

test('a tap that needs the app leads there, though the site is not known yet', async () => {
  // The site's data takes 4 s, so the tap comes while it is still missing. The redirect has to
  // manage with what the room's own address says.
  stage.centre.trouble([{ path: 'site.sitejson', kind: 'late', ms: 4000 }])
  const page = await open(UPCOMING, { userAgent: IPHONE })
  await page.getByRole('button', { name: '预约' }).click()
  await page.getByText('正在打开').waitFor()
  // `searchParams.get` decodes the value, so the room's address can be compared in plain form.
  const address = new URL(page.url()).searchParams.get('redirect_url')!
  expect(address).toContain(`#/?liveId=${UPCOMING}&siteId=${SITE}`)
  expect(address).not.toContain('moderator-key')
})

test('who has no app finds it, and who is in WeChat learns how to leave', async () => {
  const browser = await open(GREAT, { userAgent: ANDROID })
  await browser.getByRole('button', { name: '打开APP' }).click()
  await browser.getByText('下载客户端').first().waitFor()

  // The same Android browser with WeChat's token added to its user agent, so the different outcome
  // is due to the token alone.
  const weChat = await open(GREAT, { userAgent: `${ANDROID} MicroMessenger/8.0.49` })
  await weChat.getByRole('button', { name: '打开APP' }).click()
  await weChat.getByText('在浏览器中打开').waitFor()
  // WeChat users get instructions for leaving, and the button that can't help them there is gone.
  expect(await weChat.getByRole('button', { name: '打开APP' }).count()).toBe(0)
})

test('a closed room shows nothing before its password is right', async () => {
  // Counts the requests for stream playlists. The log may hold some from earlier tests, so the
  // number before opening the room is the baseline.
  const streams = () => stage.centre.calls.filter(({ path }) => path.endsWith('.m3u8')).length
  const before = streams()
  const page = await open(LOCKED)
  const password = page.getByLabel('直播口令').last()
  const enter = page.getByRole('button', { name: '确认' })
  await enter.click()
  await page.getByText('请输入直播口令').waitFor()
  // Too short, and the hint about the format appears while typing, without a press of the button.
  await password.fill('abc')
  await page.getByText('请输入6-8位数字或字母组合').waitFor()
  await password.fill('huijia00')
  await enter.click()
  await page.getByText('直播口令错误').waitFor()
  // After an empty, a malformed and a wrong password, the video must not have been requested even
  // once; hiding it on the page would not be enough.
  expect(streams()).toBe(before)

  await password.fill('huijia88')
  await enter.click()
  await enter.waitFor({ state: 'detached' })
  // A player may fetch a playlist repeatedly, so the number only has to rise.
  await expect.poll(streams).toBeGreaterThan(before)
})

test.each([
  ['the host', SITE],
  ["a partner's app", PARTNER],
])('%s passes on a link that any viewer may have', async (_, siteId) => {
  const address = encodeURIComponent(`MediaConvergenceVelmor-${room(GREAT, siteId)}`)
  // The host is the case without a partner, so the parameter stays empty for it.
  const partner = siteId === PARTNER ? siteId : ''
  const phone = await stage.phone(`?site=medran&partner=${partner}&open=${address}`)
  const app = phone.frameLocator('.screen iframe')
  await app.getByRole('button', { name: '分享' }).click()
  const link = phone.locator('.card code')
  // The pattern is anchored at both ends. After the site id the link has to stop, so a key or any
  // other parameter behind it fails the test.
  await expect
    .poll(() => link.innerText())
    .toMatch(
      new RegExp(`^http.+/statics/qvmm-live-h5/index.html#/\\?liveId=${GREAT}&siteId=${siteId}$`),
    )
})

test("WeChat's menu shares the room under its own words, and visits are counted", async () => {
  const page = await stage.web('', {
    locale: 'zh-CN',
    userAgent: `${ANDROID} MicroMessenger/8.0.49`,
  })
  // Replaces WeChat's script with a recorder that exists before the page's own code runs. Each
  // call stores its argument in `told` under a short name, so `told.chat` holds what was last
  // passed to `updateAppMessageShareData`. `ready` runs its callback in a later task, as the real
  // script doesn't call back at once either.
  await page.addInitScript(() => {
    const told: Record<string, unknown> = {}
    const keep = (name: string) => (what: unknown) => {
      told[name] = what
    }
    const wx = { told, config: keep('config'), ready: (run: () => void) => setTimeout(run) }
    Object.assign(window, {
      wx: {
        ...wx,
        error() {},
        updateTimelineShareData: keep('timeline'),
        updateAppMessageShareData: keep('chat'),
      },
    })
  })
  // Fixed site data, so that the expected share text can contain this name.
  const site = {
    id: SITE,
    name: '云岭融媒',
    appStyle: { a3: 'analytics-app' },
    expandInfo: { wxPlatformId: 'wx1' },
  }
  await page.route('**/site.sitejson*', (route) => route.fulfill({ json: site }))
  await page.goto(new URL(`/h5/${room(GREAT)}`, page.url()).href)

  // Reads a value such as `wx.told` from the page by splitting it into owner and member. It
  // returns JSON text, in which a test can search for words at any depth; something missing reads
  // as an empty JSON string.
  const told = (place: string) =>
    page.evaluate((path) => {
      const [owner, member] = path.split('.') as [string, string]
      return JSON.stringify((window as unknown as Record<string, never>)[owner]?.[member] ?? '')
    }, place)
  await expect.poll(() => told('wx.told')).toContain('"chat"')
  expect(await told('wx.told')).toContain('更多精彩内容，尽在云岭融媒客户端')
  // The quote at the end belongs to the JSON text. It shows that the shared link ends right after
  // the site id.
  expect(await told('wx.told')).toContain(`#/?liveId=${GREAT}&siteId=${SITE}"`)
  expect(await told('wx.told')).not.toContain('moderator-key')
  const tag = page.locator('wx-open-launch-app')
  // The launch tag holds the address in encoded form, so the id is looked up as `liveId%3D4043`.
  expect(await tag.getAttribute('extinfo')).toContain(encodeURIComponent(`liveId=${GREAT}`))
  expect(await tag.getAttribute('extinfo')).not.toContain('moderator-key')

  // Whoever counts reads the address: they see none that holds a key.
  expect(await told('pushData')).toBe('""')
  // The key sits behind the `#`, and a change there doesn't load a new document. The reload makes
  // the page start again with the shorter address.
  await page.goto(page.url().replace(/&mbktToken=[^&]*/, ''))
  await page.reload()
  await expect.poll(() => told('pushData.told')).toContain('newsInfoPV')
})
