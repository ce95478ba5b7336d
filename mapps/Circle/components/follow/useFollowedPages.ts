import { watch, type Ref } from 'vue'
import { useRowRemoval } from 'kit/lists/useRowRemoval'
import type { PageLoader } from 'kit/lists/usePaging'
import { circleStore, type Marks } from '#circleStore'

/**
 * Creates the page loader for a list of what the user follows, or of posts by the people whom they follow. If
 * the user unfollows something, it stays in the list, although the server no longer has it there.
 *
 * @param followed list of the ids that the user follows
 */
export function useFollowedPages<Row extends object>(
  followed: keyof Marks,
  rows: Ref<Row[]>,
  loadPage: PageLoader<Row>,
  getId?: (row: Row) => unknown,
) {
  const { load, expectMovedRows } = useRowRemoval(rows, loadPage, getId)
  watch(
    () => circleStore[followed],
    (ids, previousIds) => {
      if (previousIds.some((id) => !ids.includes(id))) expectMovedRows()
    },
  )
  return load
}
