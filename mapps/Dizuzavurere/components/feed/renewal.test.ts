/*
 * Runs the renewal of a list against a small in-memory server whose entries can be swapped between
 * loading and coming back. A helper reads two pages of three and taps one entry; a test then
 * changes the server and either calls the captured page-show callback or asks for the next page.
 * The ids left in the list show which entries were renewed, removed, pulled up or left out.
 */
import { expect, test, vi } from 'vitest'
import { reactive, ref } from 'vue'
import { useRenewal } from './renewal'

/**
 * Holds the callback of the latest useRenewal call, since each registration overwrites the one
 * before; calling it plays the reader's return.
 */
let comeBack: () => void
vi.mock('kit/pages', () => ({
  onPageShow: (run: () => void) => {
    comeBack = run
  },
}))

interface Row {
  id: string
  vtId: string
  title?: string
}

/** Entries of one and the same person. */
const entries = (ids: string) => ids.split(' ').map((id): Row => ({ id, vtId: 'p' }))

/** A list of pages of three, read up to the second one; the reader opens an entry. */
async function open(id: string) {
  const server = { entries: entries('a b c d e f g h i') }
  // Hands out copies, as a real answer would, so a title set on the server reaches the list only
  // through another fetch.
  const load = async (page: number, size: number) =>
    server.entries.slice((page - 1) * size, page * size).map((row) => ({ ...row }))
  const rows = ref<Row[]>([])
  const renewal = useRenewal<Row>({ load, rows, nameOf: (row) => row.id })
  const next = async (page: number) => {
    const found = await renewal.find(page, 3)
    rows.value = reactive([...rows.value, ...found!.rows])
  }
  await next(1)
  await next(2)
  const tapped = rows.value.find((row) => row.id === id)!
  renewal.tap(tapped)
  return { server, rows, next, tapped }
}

// Pages 2 and 3 both bring d, e and f. On the third call nothing is fresh and the names equal
// those of the call before, so hasMore turns false.
test('a service that gives its last page again for all that would follow ends the list', async () => {
  const rows = ref<Row[]>([])
  const load = async (page: number) => entries(page === 1 ? 'a b c' : 'd e f')
  const { find } = useRenewal<Row>({ load, rows, nameOf: ({ id }) => id })
  const told = []
  for (const page of [1, 2, 3]) {
    const found = (await find(page, 3))!
    rows.value = [...rows.value, ...found.rows]
    told.push(found.hasMore)
  }
  expect(idsOf(rows.value)).toBe('a b c d e f')
  expect(told).toEqual([true, true, false])
})

/**
 * Lets the chain of resolved promises run out before the next step; a row that merely stays gives
 * no change to wait for.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve))
const idsOf = (rows: Row[]) => rows.map(({ id }) => id).join(' ')

test.each([
  { told: 'nothing is new', opened: 'e', now: 'a b c d e f g h i' },
  { told: 'it has moved to the next page', opened: 'f', now: 'x a b c d e f g h i' },
  { told: 'it has moved to the page before', opened: 'd', now: 'a c d e f g h i' },
  { told: 'it has come to the front', opened: 'f', now: 'f a b c d e g h i' },
])('an entry is renewed in its place when $told', async ({ opened, now }) => {
  const { server, rows, tapped } = await open(opened)
  server.entries = entries(now)
  server.entries.find(({ id }) => id === opened)!.title = 'new'
  comeBack()
  await vi.waitFor(() => expect(tapped.title).toBe('new'))
  expect(idsOf(rows.value)).toBe('a b c d e f')
  expect(rows.value.filter(({ title }) => title)).toEqual([tapped])
})

// With e gone, page 2 is d, f, g: f stood behind e, so e counts as passed, and fetching that page
// again adds g. With seven new ones in front, pages 1 to 3 show neither e nor f, so nothing is
// removed.
test.each([
  {
    told: 'an entry that has gone makes way for the next',
    now: 'a b c d f g h i',
    left: 'a b c d f g',
  },
  { told: 'the last one too', now: 'a b c d', left: 'a b c d f' },
  {
    told: 'one that may stand further on stays',
    now: '1 2 3 4 5 6 7 a b c d e f g h i',
    left: 'a b c d e f',
  },
])('$told', async ({ now, left }) => {
  const { server, rows } = await open('e')
  server.entries = entries(now)
  comeBack()
  await settled()
  expect(idsOf(rows.value)).toBe(left)
})

test('the next page leaves out what the list has already', async () => {
  const { server, rows, next } = await open('a')
  // Two new entries in front make page 3 e, g, f, of which only g is new to the list.
  server.entries = entries('x y a b c d e g f h i')
  await next(3)
  expect(idsOf(rows.value)).toBe('a b c d e f g')
})
