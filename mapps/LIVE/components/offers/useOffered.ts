import { computed, ref, shallowRef } from 'vue'
import { toast } from 'kit/toast'

/** What a published file offers to viewers, and what of it they look at. */
export function useOffered<Row>(
  ask: () => Promise<Row[] | undefined>,
  { emptyText = '暂无活动' } = {},
) {
  const rows = shallowRef<Row[]>([])
  /** What the producer has just given out is shown alone. */
  const latest = shallowRef<Row>()
  /** Nothing before they were first shown. */
  const areShown = ref<boolean>()
  let question = 0

  /** What is known stays when this fails. */
  async function load() {
    const mine = ++question
    const found = await ask()
    if (mine === question && found) rows.value = found
  }
  load()

  return {
    rows,
    shown: computed(() => (latest.value ? [latest.value] : rows.value)),
    areShown,
    load,
    /** Shows what is known at once, and a moment later what there is now. */
    async showAll() {
      latest.value = undefined
      areShown.value = true
      await load()
      if (rows.value.length || !areShown.value) return
      areShown.value = false
      toast(emptyText)
    },
    showOne(row: Row) {
      latest.value = row
      areShown.value = true
    },
  }
}
