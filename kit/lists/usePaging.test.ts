import { expect, test } from 'vitest'
import { effectScope, ref } from 'vue'
import { usePaging, type Page } from './usePaging'

interface Row {
  id: number
}

const page = (...ids: number[]) => ids.map((id) => ({ id }))

/** A list whose questions wait until the test answers them. */
function openList(options = {}) {
  const asked: { page: number; answer: (page?: Page<Row>) => Promise<void> }[] = []
  const rows = ref<Row[]>([])
  const load = (page: number) =>
    new Promise<Page<Row> | undefined>((done) => {
      asked.push({
        page,
        async answer(given) {
          done(given)
          await new Promise((next) => setTimeout(next))
        },
      })
    })
  const paging = effectScope().run(() => usePaging({ rows, load, size: () => 2, ...options }))!
  const ids = () => rows.value.map(({ id }) => id)
  return { ...paging, rows, asked, ids }
}

test.each<[string, Page<Row>, string]>([
  ['a full page', page(1, 2), 'more'],
  ['a short page', page(1), 'ended'],
  ['a page of which little is shown, though more follow', { rows: page(1), hasMore: true }, 'more'],
  ['a full page that is the last', { rows: page(1, 2), hasMore: false }, 'ended'],
])('after %s', async (_, given, state) => {
  const list = openList()
  list.reload()
  await list.asked[0]!.answer(given)
  expect(list.state.value).toBe(state)
})

test('a reload makes earlier questions void, whenever they are answered', async () => {
  const list = openList()
  list.reload()
  await list.asked[0]!.answer(page(1, 2))
  list.next()
  list.reload()
  expect(list.ids()).toEqual([])
  await list.asked[2]!.answer(page(8, 9))
  await list.asked[1]!.answer(page(3, 4))
  expect(list.ids()).toEqual([8, 9])

  list.next()
  expect(list.asked.map((question) => question.page)).toEqual([1, 2, 1, 2])
})

test('a first page that fails waits for another try, also when a newcomer stands there already', async () => {
  const list = openList()
  list.reload()
  list.rows.value = page(9)
  await list.asked[0]!.answer()
  expect(list.state.value).toBe('failed')
})

test('a page that failed is the next to be asked for', async () => {
  const list = openList()
  list.reload()
  await list.asked[0]!.answer(page(1, 2))
  list.next()
  list.next() // one question at a time
  await list.asked[1]!.answer(undefined)
  expect(list.state.value).toBe('failed')

  list.next()
  await list.asked[2]!.answer(page(3))
  expect(list.asked.map((question) => question.page)).toEqual([1, 2, 2])
  expect(list.ids()).toEqual([1, 2, 3])
})

test('a refresh that fails leaves the list as it was, able to go on', async () => {
  const list = openList()
  list.reload()
  await list.asked[0]!.answer(page(1, 2))
  list.next()
  list.refresh()
  await list.asked[2]!.answer(undefined)
  expect(list.ids()).toEqual([1, 2])
  expect(document.body.textContent).toContain('刷新失败')

  list.next()
  expect(list.asked[3]!.page).toBe(2)
})

test('where rows are added in front, the first page joins them, and rows taken away can come back', async () => {
  const list = openList({ keepsAdded: true })
  list.reload()
  list.rows.value = page(9)
  await list.asked[0]!.answer(page(1))
  expect(list.ids()).toEqual([9, 1])
  list.refresh()
  await list.asked[1]!.answer(page(2))
  expect(list.ids()).toEqual([9, 2])

  list.rows.value = page(9)
  list.next()
  expect(list.asked).toHaveLength(2)
  list.reopen()
  list.next()
  expect(list.asked).toHaveLength(3)
})
