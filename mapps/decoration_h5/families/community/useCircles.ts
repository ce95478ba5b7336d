import { computed, onScopeDispose, shallowRef, watch } from 'vue'
import { listOf } from 'kit/api/responses'
import { isInHost } from 'kit/host/env'
import { usePage } from 'kit/pages'
import { useOptimisticToggle } from 'kit/submission/useOptimisticToggle'
import { toast } from 'kit/ui/toast'
import {
  batchGetPlateInfo,
  cancelRelatePlate,
  getHotPlateList,
  getPlateListByUser,
  relatePlate,
  type Plate,
} from '#api/community'
import { refreshWhileIncomplete, useBlockLoad } from '#components/page/blockLoad'
import { qv } from '#host'
import { readerNamed, requireUser, user } from '#reader'
import { variant } from '#variant'

const byId = (circles: Plate[]) => new Map(circles.map((circle) => [String(circle.id), circle]))

/** The reader's circles by their ids: every block reads them here. */
const joined = shallowRef(byId([]))
/** Nobody sees what somebody else has joined. */
watch(
  () => user.value.id,
  () => {
    joined.value = byId([])
  },
  { flush: 'sync' },
)

async function findJoined() {
  const list = user.value.id ? await listOf(getPlateListByUser()) : []
  return list && byId(list)
}

/** Loads the user's circles again. Returns whether they are known now. If not, the previous ones stay. */
async function readJoined() {
  await readerNamed()
  const userId = user.value.id
  const found = await findJoined()
  if (!found || userId !== user.value.id) return false
  joined.value = found
  return true
}

/** Chosen circles in their order, as the server knows them now; without those that are gone. */
async function findChosen(chosen: Plate[]) {
  if (!chosen.length) return []
  const list = await listOf(batchGetPlateInfo(chosen.map(({ id }) => id).join()))
  if (!list) return
  const known = byId(list)
  return chosen.flatMap(({ id, name }) => {
    const circle = known.get(String(id))
    return circle ? { ...circle, name: name || circle.name } : []
  })
}

/** Loads of all blocks with circles on the page: who joins one counts in all. */
const loads = new Set<() => Promise<void>>()

/**
 * Circles, read again each time that the page is found again.
 *
 * @param chosen nothing for those in which most goes on
 */
export function useCircles(chosen?: Plate[]) {
  const isIncomplete = refreshWhileIncomplete(() => refresh())
  const { data, state, refresh } = useBlockLoad(async () => {
    const [circles, hasJoined] = await Promise.all([
      chosen ? findChosen(chosen) : listOf(getHotPlateList({ pageNum: 1, pageSize: 100 })),
      readJoined(),
    ])
    isIncomplete.value = !hasJoined
    return circles
  })
  const circles = computed(() =>
    data.value?.map((circle) => {
      const own = joined.value.get(String(circle.id))
      return { ...circle, headImgList: own?.headImgList ?? circle.headImgList }
    }),
  )

  const { isVisible } = usePage()
  watch([isVisible, () => user.value.id], ([is]) => is && refresh())
  loads.add(refresh)
  onScopeDispose(() => loads.delete(refresh))

  return { circles, state }
}

/** Whether the reader has joined a circle. */
export function useMembership(circle: () => Plate) {
  const id = () => String(circle().id)
  return useOptimisticToggle({
    key: () => `join circle ${id()}`,
    isOn: () => joined.value.has(id()),
    requireAccess: async () => (isInHost() ? requireUser() : toast('请在客户端内操作')),
    async save(joins) {
      const result = await (joins ? relatePlate : cancelRelatePlate)(id())
      if (result[0] && joins && variant.countsJoins) {
        qv.execCustomMethod('cloudTrackingPoint', { type: 'shop', eventCode: 'joinPlate' })
      }
      // Also after a failure: it may count all the same.
      await Promise.all(Array.from(loads, (load) => load()))
      return result
    },
    fetchState: async () => (await findJoined())?.has(id()),
    updateRecord(joins) {
      const others = Array.from(joined.value.values()).filter((one) => String(one.id) !== id())
      joined.value = byId(joins ? [...others, circle()] : others)
    },
    successMessage: (joins) => (joins ? '加入成功' : '退出成功'),
  })
}
