/*
 * Checks the addresses that the link builders give for a variant and a tenant. The helper writes
 * the variant's name on the page and sets the tenant before it imports the builders, and the
 * registry is emptied before each test so that no earlier variant's modules are reused.
 */
import { beforeEach, expect, test, vi } from 'vitest'

/** The links of the variant that the page names. */
async function linksOf(name: string, tenant = '') {
  document.documentElement.dataset.variant = name
  const { lesseeCode } = await import('#tenant')
  lesseeCode.value = tenant
  const { variant } = await import('#variant')
  return { appName: variant.appName, ...(await import('./linkBuilders')).linkBuilders }
}
beforeEach(() => vi.resetModules())

test('the shops’ pages lie on the host of their tenant, if that is the name of one', async () => {
  const { o2o } = await linksOf('rownel', 'rownel')
  expect(o2o.goodsDetail({ goodsId: 'a&b', goodsSn: 7 })).toBe(
    'https://rownel.market.velmor.example/statics/cloud-application-o2o-user-h5' +
      '/pages/goods/goodsDetail/goodsDetail?goodsId=a%26b&goodsSn=7&hideTopView=1&isFullScreen=1',
  )
  // None of these is a single host label: "elsewhere.example/#", put before the market's name,
  // would end the host early and turn the rest into a fragment.
  for (const tenant of ['', 'elsewhere.example/#', 'a.b', '-a', 'a@b']) {
    vi.resetModules()
    expect((await linksOf('rownel', tenant)).o2o.couponList(), tenant).toBe('')
  }
})

test('one variant has pages of its own for them', async () => {
  const { o2o } = await linksOf('rvd', 'elsewhere')
  expect(o2o.couponList()).toMatch(/^https:\/\/o2o\.rvd\.velmor\.example\/statics\//)
})

test('a variant that nobody knows has no name, and the first one’s settings', async () => {
  const { appName, allService } = await linksOf('constructor')
  expect(appName).toBeUndefined()
  expect(allService.allService()).toBe(
    'MediaConvergenceVelmor-roduzi#/pages/cyxAllServices/cyxAllServices' +
      '?from=home&hideTopView=1&showstatusbar=0&code=gdfw_jiaoyu',
  )
})
