/*
 * Checks how the app store loads its site. `getSiteInfo` of the API is mocked with a pair of
 * answer and error, and the tests read the result from `appInfo`. `forgetStores` gives each test a
 * new store, and with it a new `once`, so that a site loaded in one test isn't remembered in the
 * next.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { SITE_CONFIGS } from '#editions'
import { useAppStore } from '#stores/app'
import { forgetStores } from '#stores/defineStore'

const getSiteInfo = vi.hoisted(() => vi.fn())
vi.mock('#api/global', () => ({ getSiteInfo }))

beforeEach(() => forgetStores())

test('callers share one load; after a failure the next one loads again and finds the edition', async () => {
  const store = useAppStore()
  store.appInfo.themeColor = '#00f'
  // Both count as failures: an error without a body, and a body without an `id`, such as a page of
  // HTML.
  getSiteInfo.mockResolvedValueOnce([undefined, {}]).mockResolvedValueOnce(['<html>', undefined])
  expect(await store.getSiteInfo()).toBeUndefined()
  expect(await store.getSiteInfo()).toBeUndefined()
  expect(store.appInfo).toMatchObject({ themeColor: '#00f', siteConfig: undefined })

  const site = { id: import.meta.env.VITE_SITE_VANDEMIR }
  getSiteInfo.mockResolvedValue([site, undefined])
  const load = () => store.getSiteInfo()
  // `toBe` asks for the very object that the API gave, not a reactive copy of it.
  for (const answer of await Promise.all([load(), load(), load()])) expect(answer).toBe(site)
  // Two failed loads and one that the three callers share.
  expect(getSiteInfo).toHaveBeenCalledTimes(3)
  expect(store.getSiteConfig()).toEqual(SITE_CONFIGS.vandemir)
  expect(store.appInfo).toMatchObject({ themeColor: '#e61616', siteInfo: site })
})

test('an edition without a colour of its own keeps that of the host', async () => {
  // This user agent makes `isInHost()` true, so `themeColorOf` isn't consulted and the colour set
  // above stays.
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('MediaConvergenceVelmor')
  const store = useAppStore()
  store.appInfo.themeColor = '#00f'
  getSiteInfo.mockResolvedValue([{ id: import.meta.env.VITE_SITE_PVTR }, undefined])
  await store.getSiteInfo()
  expect(store.appInfo.themeColor).toBe('#00f')
})
