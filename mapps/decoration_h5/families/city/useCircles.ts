import { computed, onScopeDispose, reactive, watch } from 'vue'
import { isInHost } from 'kit/env'
import { useLoad } from 'kit/load'
import { usePage } from 'kit/pages'
import { toast } from 'kit/toast'
import { isDone } from '#api/answer'
import {
  batchGetPlateInfo,
  cancelRelatePlate,
  getHotPlateList,
  getPlateListByUser,
  relatePlate,
  type Plate,
} from '#api/city'
import { editionName } from '#edition'
import { qv } from '#host'
import { readerNamed, requireUser, user } from '#reader'

export type Circle = Plate & { isJoin: boolean }

async function findHot() {
  const [answer] = await getHotPlateList({ pageNum: 1, pageSize: 100 })
  return isDone(answer) ? (answer.list ?? []) : undefined
}

/** Chosen circles in their order, as the server knows them now; without those that are gone. */
async function findChosen(chosen: Plate[]) {
  if (!chosen.length) return []
  const [answer] = await batchGetPlateInfo(chosen.map(({ id }) => id).join())
  if (!isDone(answer)) return
  const known = new Map(answer.list?.map((circle) => [String(circle.id), circle]))
  return chosen.flatMap(({ id, name }) => {
    const circle = known.get(String(id))
    return circle ? { ...circle, name: name || circle.name } : []
  })
}

/** The reader's circles by their ids; nothing when the server doesn't tell. */
async function findJoined() {
  await readerNamed()
  if (!user.value.id) return new Map<string, Plate>()
  const [answer] = await getPlateListByUser()
  if (isDone(answer)) return new Map(answer.list?.map((circle) => [String(circle.id), circle]))
}

/** Every block with circles on the page: what is joined in one is joined in all. */
const loads = new Set<() => Promise<void>>()
/** Ids of circles that the reader is joining or leaving. */
const sending = reactive(new Set<string>())

export const isSending = ({ id }: Circle) => sending.has(id)

/** Joins a circle, or leaves it. */
export async function toggleCircle({ id, isJoin }: Circle) {
  if (!isInHost()) return toast('请在客户端内操作')
  if (sending.has(id)) return
  sending.add(id)
  if (await requireUser()) await send(id, !isJoin)
  sending.delete(id)
}

async function send(id: string, joins: boolean) {
  const [answer] = await (joins ? relatePlate : cancelRelatePlate)(id)
  const done = isDone(answer)
  if (done && joins && editionName === 'rvd') {
    qv.execCustomMethod('cloudTrackingPoint', { type: 'shop', eventCode: 'joinPlate' })
  }
  // Also after a failure: it may count all the same.
  await Promise.all(Array.from(loads, (load) => load()))
  if (done) toast(joins ? '加入成功' : '退出成功')
}

interface Found {
  circles: Plate[]
  joined?: Map<string, Plate>
  /** Who has joined them. */
  reader?: string
}

/**
 * Circles, and which of them the reader has joined, read again each time that the page is found again.
 *
 * @param chosen nothing for those in which most goes on
 */
export function useCircles(chosen?: Plate[]) {
  const { data, state, load } = useLoad(async (): Promise<Found | undefined> => {
    const [circles, joined] = await Promise.all([
      chosen ? findChosen(chosen) : findHot(),
      findJoined(),
    ])
    if (!circles) return
    // Marks that didn't come leave the former ones.
    return joined ? { circles, joined, reader: user.value.id } : { ...data.value, circles }
  })

  const circles = computed(() => {
    if (!data.value) return
    const { joined, reader } = data.value
    return data.value.circles.map((circle): Circle => {
      const own = reader === user.value.id ? joined?.get(String(circle.id)) : undefined
      return { ...circle, headImgList: own?.headImgList ?? circle.headImgList, isJoin: !!own }
    })
  })

  const { shown } = usePage()
  watch([shown, () => user.value.id], ([is]) => is && load())
  loads.add(load)
  onScopeDispose(() => loads.delete(load))

  return { circles, state }
}
