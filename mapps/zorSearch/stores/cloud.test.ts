/*
 * Has a spied host answer at once, so the address is stored before the tenant is read from it:
 * what follows "//" in the part before the first dot. Without a scheme there is none.
 */
import { expect, test, vi } from 'vitest'
import { qma } from '#host'
import { getLesseeCode, readCloudInfo } from './cloud'

test.each([
  ['https://medran.o2o.example', 'medran'],
  ['medran.o2o.example', undefined],
  [undefined, undefined],
])('a shop site at %s belongs to the tenant %s', async (O2OBaseUrl, tenant) => {
  vi.spyOn(qma.qv, 'execCustomMethod').mockImplementation((_name, { success } = {}) =>
    success?.({ O2OBaseUrl } as never),
  )
  readCloudInfo()
  expect(await getLesseeCode()).toBe(tenant)
})
