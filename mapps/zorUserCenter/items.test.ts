/*
 * Checks which items a reader sees, by edition, granted permissions and description. The edition
 * is fixed when its module loads, so each case sets the user agent first and then imports
 * everything afresh, with the permissions replaced by a plain object.
 */
import { expect, test, vi } from 'vitest'
import { settings } from '../../mock/settings'

/**
 * Mock factories are hoisted above the imports, so the object they read must be too.
 */
const asked = vi.hoisted(() => ({ granted: {} as Record<string, boolean> }))
vi.mock('#permissions', () => ({
  permissions: {
    data: {
      // Read at each access, so that what a case grants later still counts.
      get value() {
        return asked.granted
      },
    },
  },
}))

/** The filter in an edition, as a page of it loads it. */
async function open(edition: string, granted: Record<string, boolean> = {}) {
  const site = settings[`VITE_SITE_${edition.toUpperCase()}`]
  const agent = `MediaConvergenceVelmor currentSiteId/${site}`
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(agent)
  asked.granted = granted
  vi.resetModules()
  // All come from one fresh load: a user set through an older copy wouldn't reach this filter.
  const [{ isVisible }, { setUser }, { isInReview }] = await Promise.all([
    import('#items'),
    import('kit/user'),
    import('#settings'),
  ])
  const shows = (item: object) => isVisible({ id: '1', ...item })
  return { shows, setUser, isInReview }
}

// In torvan, with layout 'one', links gate nothing, so innerModule:55 shows ungranted. The alias
// 'constructor' must not match an inherited property.
test.each([
  ['harvek', { staff: false }, { alias: 'ydcb' }, false],
  ['orbeln', { staff: true }, { alias: 'ydcb' }, true],
  ['galder', { checkIn: false }, { alias: 'daka' }, false],
  ['vande', { collaboration: true }, { linkUrl: 'innerModule:55' }, true],
  ['vande', {}, { linkUrl: 'innerModule:56?x=1' }, false],
  ['vande', {}, { linkUrl: `${settings.VITE_PLANNING_PAGE}?login=1` }, false],
  ['torvan', {}, { alias: 'xzs' }, false],
  ['torvan', {}, { alias: 'gdbl', linkUrl: 'innerModule:55' }, true],
  ['kelwyn', {}, { alias: 'gdbl' }, false],
  ['kelwyn', { opinion: true }, { alias: 'msb_user' }, true],
  ['kelwyn', {}, { alias: 'constructor' }, true],
  ['ostrel', {}, { alias: null, linkUrl: null, description: null }, true],
])('%s with %j: is %j shown? %s', async (edition, granted, item, isShown) => {
  const { shows } = await open(edition, granted)
  expect(shows(item)).toBe(isShown)
})

test('testers see what is tested, and app stores less than others', async () => {
  const { shows, setUser, isInReview } = await open('ostrel')
  const tested = { description: 'innerTest-13800000001,13800000002' }
  expect(shows(tested)).toBe(false)
  setUser({ id: 'a', phone: '13800000002', info: { id: 'a' } })
  expect(shows(tested)).toBe(true)
  // Not a listed number, so the same loaded filter hides the item again.
  setUser({ id: 'b', info: { id: 'b', phoneNum: '13800000003' } })
  expect(shows(tested)).toBe(false)

  const hidden = { description: 'isAppCheckingNotShow' }
  expect(shows(hidden)).toBe(true)
  isInReview.value = true
  expect(shows(hidden)).toBe(false)
})
