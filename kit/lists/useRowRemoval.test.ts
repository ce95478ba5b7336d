import { expect, test } from 'vitest'
import { ref } from 'vue'
import { useRemoval } from './useRowRemoval'

interface Row {
  id: string
}

/** A server with so many rows, and the list that shows them page by page. */
function openList(length: number) {
  let stored: Row[] = Array.from({ length }, (_, index) => ({ id: `${index + 1}` }))
  let isDown = false
  const rows = ref<Row[]>([])
  const { load, remove } = useRemoval(rows, async (page, size) =>
    isDown ? undefined : stored.slice((page - 1) * size, page * size),
  )
  return {
    ids: () => rows.value.map(({ id }) => id).join(' '),
    break: (is: boolean) => {
      isDown = is
    },
    async show(page: number) {
      const found = await load(page, 3)
      if (!found || Array.isArray(found)) return
      rows.value = [...(page > 1 ? rows.value : []), ...found.rows]
      return found.hasMore
    },
    remove(id: string) {
      stored = stored.filter((row) => row.id !== id)
      remove(id)
    },
  }
}

test('no row is passed over when others were deleted, also after a failure', async () => {
  const list = openList(8)
  await list.show(1)
  list.remove('1')
  list.remove('3')
  list.break(true)
  await list.show(2)
  list.break(false)
  expect(await list.show(2)).toBe(true)
  expect(list.ids()).toBe('2 4 5 6 7 8')
  expect(await list.show(3)).toBe(false)
  expect(list.ids()).toBe('2 4 5 6 7 8')
})

test('a row that is deleted while the list reloads does not come back', async () => {
  const list = openList(4)
  await list.show(1)
  const reload = list.show(1)
  list.remove('2')
  await reload
  expect(list.ids()).toBe('1 3')
  await list.show(2)
  expect(list.ids()).toBe('1 3 4')
})
