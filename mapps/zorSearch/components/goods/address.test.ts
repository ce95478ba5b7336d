/*
 * Checks which address goods get, by their kind and by the running edition. Each address is asked
 * of a freshly imported module, once the user agent and the build variables are stubbed.
 */
import { beforeEach, expect, test, vi } from 'vitest'

const PAGES = '/statics/cloud-application-o2o-user-h5/pages'

/** The address of the goods in the edition that the user agent names. */
async function addressOf(goods: object, site = '') {
  vi.stubGlobal('navigator', {
    userAgent: `MediaConvergenceVelmor${site && ` currentSiteId/${site}`}`,
  })
  // The edition is a constant worked out while its module loads; without the reset, a second
  // import would still answer for the first user agent.
  vi.resetModules()
  const { goodsAddress } = await import('./address')
  return goodsAddress(goods)
}

beforeEach(() => {
  localStorage.setItem('O2OBaseUrl', 'https://cloud.example')
  vi.stubEnv('VITE_SITE_LURMOS', 'aaaa')
  // An edition with an empty site id must not match a user agent that names no site: the last test
  // expects the stored address then.
  vi.stubEnv('VITE_SITE_PELSOR', '')
  vi.stubEnv('VITE_O2O_PAGES_LURMOS', 'https://lurmos.example')
  vi.stubEnv('VITE_O2O_PAGES_PELSOR', 'https://pelsor.example')
})

test('the kind of goods decides on the page, whose values are encoded', async () => {
  const goods = { id: 'g&1', merchantId: '商 7', goodsSn: 'SN-1' }
  expect(await addressOf({ ...goods, goodsOperateType: 1 })).toBe(
    `https://cloud.example${PAGES}/e-commerce/goods/goodsDetail/index?merchantId=%E5%95%86%207&goodsSn=SN-1&backType=2&hideTopView=1&isFullScreen=1`,
  )
  expect(await addressOf({ ...goods, goodsOperateType: 0 })).toBe(
    `https://cloud.example${PAGES}/goods/goodsDetail/goodsDetail?goodsId=g%261&goodsSn=SN-1&isShare=2&hideTopView=1&isFullScreen=1`,
  )
})

test('an edition can have goods pages of its own; one without a site id never does', async () => {
  expect(await addressOf({}, 'aaaa')).toMatch(/^https:\/\/lurmos\.example\//)
  expect(await addressOf({})).toMatch(/^https:\/\/cloud\.example\//)
})
