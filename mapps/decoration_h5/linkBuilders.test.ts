/*
 * Checks which addresses the link builders give for an edition and a tenant. Each case names the
 * edition on the document element and only then imports the modules, so a fresh module registry is
 * what lets one run cover several editions.
 */
import { beforeEach, expect, test, vi } from 'vitest'

/** The links of the edition that the page names. */
async function linksOf(edition: string, tenant = '') {
  document.documentElement.dataset.edition = edition
  const { lesseeCode } = await import('#tenant')
  lesseeCode.value = tenant
  const { editionName } = await import('#edition')
  return { editionName, ...(await import('#linkBuilders')).linkBuilders }
}
beforeEach(() => vi.resetModules())

test('commerce pages lie on the host of their tenant, if that is the name of one', async () => {
  const { o2o } = await linksOf('rownel', 'rownel')
  expect(o2o.goodsDetail({ goodsId: 'a&b', goodsSn: 7 })).toBe(
    'https://rownel.market.velmor.example/statics/cloud-application-o2o-user-h5' +
      '/pages/goods/goodsDetail/goodsDetail?goodsId=a%26b&goodsSn=7&hideTopView=1&isFullScreen=1',
  )
  for (const tenant of ['', 'elsewhere.example/#', 'a.b', '-a', 'a@b']) {
    // The hook resets only between tests, so each round of this loop needs its own reset before it
    // imports again.
    vi.resetModules()
    expect((await linksOf('rownel', tenant)).o2o.couponList(), tenant).toBe('')
  }
})

test('one edition has commerce pages of its own', async () => {
  const { o2o } = await linksOf('rvd', 'elsewhere')
  expect(o2o.couponList()).toMatch(/^https:\/\/o2o\.rvd\.velmor\.example\/statics\//)
})

test('an edition that nobody knows has no name, and the first one’s settings', async () => {
  // "constructor" is a name that every plain object inherits, so a bare lookup in a table of
  // editions would find a function instead of undefined.
  const { editionName, allService } = await linksOf('constructor')
  expect(editionName).toBeUndefined()
  expect(allService.allService()).toBe(
    'MediaConvergenceVelmor-roduzi#/pages/cyxAllServices/cyxAllServices' +
      '?from=home&hideTopView=1&showstatusbar=0&code=gdfw_jiaoyu',
  )
})
