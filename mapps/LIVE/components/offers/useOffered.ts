import { computed, onScopeDispose, ref, shallowReactive, shallowRef } from 'vue'
import { toast } from 'kit/ui/toast'
import { serverTime } from '#clock'
import { takeIn } from '#room/takeIn'

/** Milliseconds after a message in which a published file may not know yet what it told. */
export const WRITTEN = 30_000

/** What a message told of something that is offered. */
interface News<Row> {
  isOn: boolean
  /** The server's time. */
  time: number
  /** Not all messages say what it is. */
  row?: Row
}

interface OfferedOptions<Row> {
  /** Reads the published file. */
  ask: () => Promise<Row[] | undefined>
  /** Files and messages may write the same one as a number and as a text. */
  idOf: (row: Row) => string | number
  emptyText?: string
}

/** What is offered to viewers, by a published file and the room's messages, and what of it they look at. */
export function useOffered<Row>({ ask, emptyText = '暂无活动', ...options }: OfferedOptions<Row>) {
  const idOf = (row: Row) => String(options.idOf(row))
  const published = shallowRef<Row[]>([])
  /** By id, until the file tells the same or is newer. */
  const told = shallowReactive(new Map<string, News<Row>>())
  /** What the producer has just given out is shown alone. */
  const latest = shallowRef<Row>()
  /** Nothing before they were first shown. */
  const areShown = ref<boolean>()

  const isIn = (rows: Row[], id: string) => rows.some((row) => idOf(row) === id)
  const rows = computed(() => {
    const known = published.value.filter((row) => told.get(idOf(row))?.isOn !== false)
    const news = [...told].flatMap(([id, { isOn, row }]) =>
      isOn && row && !isIn(known, id) ? [row] : [],
    )
    return [...known, ...news]
  })
  const ids = computed(() => {
    const news = [...told].filter(([, { isOn }]) => isOn).map(([id]) => id)
    return [...new Set([...rows.value.map(idOf), ...news])]
  })

  let question = 0
  /** What is known stays when this fails. */
  async function load() {
    const mine = ++question
    const asked = serverTime()
    const found = await ask()
    if (mine !== question || !found) return
    published.value = found
    for (const [id, { isOn, time }] of told) {
      if (isIn(found, id) === isOn || asked - time > WRITTEN) told.delete(id)
    }
    return found
  }
  takeIn(load, () => {})

  let timer: number | undefined
  onScopeDispose(() => clearTimeout(timer))

  /** Takes in what a message tells, and reads the file until it has that, too. */
  function hearOf(given: string | number, news: News<Row>) {
    const id = String(given)
    told.set(id, { row: told.get(id)?.row, ...news })
    load()
    clearTimeout(timer)
    timer = window.setTimeout(() => told.size && load(), WRITTEN + 1000)
  }

  return {
    rows,
    /** Of all that can be had now. */
    ids,
    shown: computed(() => (latest.value ? [latest.value] : rows.value)),
    areShown,
    load,
    hearOf,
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
