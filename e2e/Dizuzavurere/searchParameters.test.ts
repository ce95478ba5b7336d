/*
 * Checks how parameters in a page's URL turn into parameters of the request that the page sends.
 * `getRequestQuery` opens the page, waits for the request and returns its query, so the tests look
 * at what the server is asked and not at the results.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

const { openPractice, requestsTo } = usePracticeE2e()

/** Opens a page and returns the query of its latest request to `path`. */
async function getRequestQuery(path: string, route: string, user?: string) {
  // Earlier pages may have sent the same request, so the poll waits for one more than this.
  const requestCount = requestsTo(path).length
  await openPractice(route, user)
  await expect.poll(() => requestsTo(path).length).toBeGreaterThan(requestCount)
  return requestsTo(path).pop()!.query
}

test.each([
  ['practice-center', '1'],
  ['practice-point', '4'],
  ['practice-station', '2'],
  ['practice-point&level=3', '3'],
])('a search with scene=%s finds stations of level %s', async (scene, level) => {
  // `scene` is inserted unencoded, so the last case adds a parameter of its own: `practice-point`
  // alone gives level 4, but with `&level=3` the level is 3.
  const route = `/search?keyword=${encodeURIComponent('站')}&scene=${scene}`
  expect(await getRequestQuery('getOrgListByLevel', route)).toMatchObject({ level, keyword: '站' })
})

test("a search for services sends whether the user's organisation belongs to the party, unless the URL says otherwise", async () => {
  const partyUserName = accounts[1]!.name
  const getSearchQuery = (parameters = '') =>
    getRequestQuery(
      'queryServiceList',
      `/search?scene=order-service&keyword=a${parameters}`,
      partyUserName,
    )
  expect(await getSearchQuery()).toMatchObject({ isParty: '1' })
  expect(await getSearchQuery('&isParty=2')).toMatchObject({ isParty: '2' })
})

test('a keyword in the URL filters the list of wishes', async () => {
  const route = `/wish-list?keyword=${encodeURIComponent('书')}`
  expect(await getRequestQuery('wish/getWishList', route)).toMatchObject({ keyword: '书' })
})
