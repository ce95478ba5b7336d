/*
 * Compares the address of a search or list page with the query that the page then sends to the
 * mock server. `askedFor` opens the page, waits for a new call and returns its query; the tests
 * state which parameters it must contain.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

/** With what a page of the practice asks for a list. */
async function askedFor(path: string, route: string, user?: string) {
  const isAsked = ({ path: asked }: { path: string }) => asked.endsWith(path)
  // The stage may have recorded such calls before, for instance when a test asks twice, so the
  // wait is for a higher number.
  const before = stage.centre.calls.filter(isAsked).length
  await stage.inPhone('Dizuzavurere', route, { site: 'rownel', user })
  await expect.poll(() => stage.centre.calls.filter(isAsked).length).toBeGreaterThan(before)
  // `filter` makes a new array, so `pop` takes the latest call without removing it from the
  // stage's record.
  return stage.centre.calls.filter(isAsked).pop()!.query
}

test.each([
  ['practice-center', '1'],
  ['practice-point', '4'],
  ['practice-station', '2'],
  ['practice-point&level=3', '3'],
])('a search in "%s" finds stations of level %s', async (scene, level) => {
  // The scene goes in as it stands, so `&level=3` becomes a separate parameter and wins over the 4
  // that `practice-point` gives.
  const route = `/search?keyword=${encodeURIComponent('站')}&scene=${scene}`
  expect(await askedFor('getOrgListByLevel', route)).toMatchObject({ level, keyword: '站' })
})

test('services are searched for whom the reader is, unless the address says it', async () => {
  const party = accounts[1]!.name
  const search = (more = '') =>
    askedFor('queryServiceList', `/search?scene=order-service&keyword=a${more}`, party)
  expect(await search()).toMatchObject({ isParty: '1' })
  expect(await search('&isParty=2')).toMatchObject({ isParty: '2' })
})

test('wishes are narrowed by the words of their address', async () => {
  const route = `/wish-list?keyword=${encodeURIComponent('书')}`
  expect(await askedFor('wish/getWishList', route)).toMatchObject({ keyword: '书' })
})
